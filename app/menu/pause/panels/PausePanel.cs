using Corvelle.Engine;

namespace Corvelle;

/// <summary>A small panel over the menu of a story. Escape, a tap beside it and its corner close it.</summary>
internal static class PausePanel
{
    public static SceneObject Template(AIOAbstractPage popin, SceneObject title, params SceneObject[] content)
    {
        popin._displayInterfaceBackground = true;
        popin._registerBackButtonOnShowHide = popin._useCurrentNavigationFrame = true;
        popin._deactivateObjectByDefaultOnHide = false;
        popin.IsHeard = true;
        var close = Look.IconButton("Close", IconName.Close, popin.Hide);
        var head = Look.Row("Head", Look.Between, title, close).Arranged(widths: ChildSize.Fit);
        title.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        var panel = Popup.Panel(null, [head, .. content]).Arranged(padding: new(Look.Groups), spacing: Look.Between).With(new Tappable(null));
        return Popup.Stage(popin, panel, Order.Popups).With(new Tappable(popin.Hide));
    }

    /// <summary>A row of the settings, as it stands on a panel.</summary>
    public static SceneObject Row(SceneObject row)
    {
        var button = row.Get<AIOSettingsSubPageButton>()!;
        (button._background.Color, button._icon.Color) = (Look.Here.Key, Look.Here.Accent);
        return Look.Column("Row", 0, row).With(new Mask { Corner = Look.FieldCorner });
    }

    public static SceneObject Title(string key) => Look.Text("", Look.SectionTitle, "Title").Saying(key);
}
