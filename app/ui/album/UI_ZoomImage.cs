using Corvelle.Engine;

namespace Corvelle;

/// <summary>One picture, as large as the window.</summary>
internal sealed class UI_ZoomImage : VantorUI, IOnly<UI_ZoomImage>
{
    public static UI_ZoomImage? Instance => Services.Find<UI_ZoomImage>();

    internal Picture? _image;

    public void SetSprite(Sprite? sprite) => _image?.Sprite = sprite;
}
