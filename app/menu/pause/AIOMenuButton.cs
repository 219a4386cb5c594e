using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button that opens the menu over the story.</summary>
internal sealed class AIOMenuButton : VantorUI
{
    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var menu = new AIOMenuButton();
        return Theme.IconButtonOnPicture("Menu", IconName.Menu, menu.UI_OnClick, size: 80).With(menu);
    }

    public void UI_OnClick() => AIOMenuBar.Instance?.Show();
}
