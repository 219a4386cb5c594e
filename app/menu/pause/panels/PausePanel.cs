using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the small panels over the menu of a story. Escape, a tap beside the panel, or the button in its corner closes it.</summary>
internal static class PausePanel
{
    public static SceneObject Template(AIOAbstractPage popin, SceneObject title, params SceneObject[] content)
    {
        popin._displayInterfaceBackground = true;
        popin._registerBackButtonOnShowHide = popin._useCurrentNavigationFrame = true;
        popin._deactivateObjectByDefaultOnHide = false;
        popin.PlaysSounds = true;
        var close = Theme.IconButton("Close", IconName.Close, popin.Hide);
        var head = Theme.Row("Head", Theme.CardGap, title, close).Arranged(widths: ChildSize.Fit);
        title.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        var panel = Popup.Panel(null, [head, .. content]).Arranged(padding: new(Theme.GroupGap), spacing: Theme.CardGap).With(new Tappable(null));
        return Popup.Stage(popin, panel, ZOrder.Popups).With(new Tappable(popin.Hide));
    }

    /// <summary>Adapts a row of the settings page to the look of a panel.</summary>
    public static SceneObject Row(SceneObject row)
    {
        var button = row.Get<AIOSettingsSubPageButton>()!;
        (button._background.Color, button._icon.Color) = (Theme.Palette.Key, Theme.Palette.Accent);
        return Theme.Column("Row", 0, row).With(new Mask { Corner = Theme.FieldCorner });
    }

    public static SceneObject Title(string key) => Theme.Text("", Theme.SectionTitle, "Title").Localized(key);
}
