using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens the menu over the story.</summary>
internal sealed class AIOMenuButton : VantorUI
{
    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var menu = new AIOMenuButton();
        var button = Look.IconButton("Menu", IconName.Menu, menu.UI_OnClick, ButtonKind.Words, size: 80);
        var ground = Look.Ground(Look.FieldCorner, Look.Here.Night.WithAlpha(0.72f));
        ground.CatchesPointer = false;
        button.Components.Add(ground);
        button.Components.Add(menu);
        return button;
    }

    public void UI_OnClick() => AIOMenuBar.Instance?.Show();
}
