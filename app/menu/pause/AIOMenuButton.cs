namespace Corvelle;

/// <summary>Opens the menu over the story.</summary>
internal sealed class AIOMenuButton : VantorUI
{
    protected override bool IsPart => true;

    public void UI_OnClick() => AIOMenuBar.Instance?.Show();
}
