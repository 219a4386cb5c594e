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
        (popin._soundOnShow, popin._soundOnHide) = (InterfaceSounds.Open, InterfaceSounds.Close);
        var close = Look.IconButton("Close", IconName.Close, popin.Hide);
        var head = Look.Row("Head", Look.Between, title, close);
        head.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        title.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        var panel = Popup.Panel(null, [head, .. content]);
        panel.Get<LayoutGroup>()!.Padding = new(Look.Groups);
        panel.Get<LayoutGroup>()!.Spacing = Look.Between;
        panel.Components.Add(new Tappable(null));
        var stage = Popup.Stage(popin, panel, Order.Popups);
        stage.Components.Add(new Tappable(popin.Hide));
        return stage;
    }

    /// <summary>A row of the settings, as it stands on a panel.</summary>
    public static SceneObject Row(SceneObject row)
    {
        var button = row.Get<AIOSettingsSubPageButton>()!;
        (button._background.Color, button._icon.Color) = (Look.Here.Key, Look.Here.Accent);
        var place = Look.Column("Row", 0, row);
        place.Components.Add(new Mask { Corner = Look.FieldCorner });
        return place;
    }

    public static SceneObject Title(string key) => Look.Text("", Look.SectionTitle, "Title").Saying(key);
}
