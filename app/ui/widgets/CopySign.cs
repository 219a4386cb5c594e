using Corvelle.Engine;

namespace Corvelle;

/// <summary>An icon beside a text that can be copied. It turns into a check mark for a moment when the text was copied.</summary>
internal sealed class CopySign : Component
{
    private const double SecondsToConfirm = 1.5;

    private readonly Icon _icon = new() { Name = IconName.Copy, Size = 32, Color = Theme.SecondaryTextColor };

    public SceneObject Build() => new SceneObject("Copy") { Components = { _icon, this } }.Sized(40, 40);

    public void Copy(string text)
    {
        text.CopyToClipboard();
        StartRoutine(nameof(Confirm), Confirm());
    }

    private async Coroutine Confirm()
    {
        (_icon.Name, _icon.Color) = (IconName.Done, Theme.Palette.Accent);
        await Wait.Seconds(SecondsToConfirm);
        (_icon.Name, _icon.Color) = (IconName.Copy, Theme.SecondaryTextColor);
    }
}
