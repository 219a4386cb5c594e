/*
 * Swaps the sprite and alpha of the Picture on the same object at each Toggle.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed class SwitchBackgroundImage : Component
{
    internal Sprite? DefaultImage;
    internal Sprite? ChangedImage;
    internal float DefaultAlpha = 0.5f;
    internal float ChangedAlpha = 1;
    internal bool Changed;

    public void Toggle()
    {
        // Flips even without a Picture, so the state still follows the number of calls.
        Changed = !Changed;
        if (Owner.Get<Picture>() is not { } image)
            return;
        image.Sprite = Changed ? ChangedImage : DefaultImage;
        image.Color = image.Color.WithAlpha(Changed ? ChangedAlpha : DefaultAlpha);
    }
}
