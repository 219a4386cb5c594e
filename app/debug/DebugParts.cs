using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the parts that the pages of the debug menu have in common.</summary>
internal static class DebugParts
{
    public static readonly TextStyle Line = Theme.Body with
    {
        LineSpacing = 0,
        MaxLines = 1,
        Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left),
    };

    /// <summary>Padding for selection rings and glows, which the list's mask would cut off otherwise.</summary>
    private const float Edge = 12;

    /// <summary>Builds a page: fixed parts at the top, and below them a list that scrolls.</summary>
    public static SceneObject Page(SceneObject list, params SceneObject[] head)
    {
        list.Arranged(padding: new(Edge));
        var view = AIOVerticalScrollRect.Template("List", list).With(new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 });
        foreach (var part in head)
            part.Sized().Get<LayoutElement>()!.FlexibleHeight = 0;
        return Theme.Column("Content", Theme.CardGap, [.. head, view]).Arranged(heights: ChildSize.Fit);
    }

    /// <summary>Builds a row of options of which one is selected. Each has an id, a text and a callback.</summary>
    public static SceneObject Choice(string title, TabsWidget choice, params (string Id, string Name, Action Chosen)[] values)
    {
        var tabs = TabLine.Build(title, choice,
            [.. values.Select(static value => Tab(value.Name, new TabButton { _id = value.Id, _canSelectOnStart = false, _onSelectEvent = value.Chosen }))]);
        tabs.Find("Tabs")!.Arranged(spacing: Theme.CardGap);
        return Theme.Column(title, 0, Theme.Text(title, Theme.Note), tabs);
    }

    /// <summary>Builds a switch that shows whether a tab button is selected. It is updated whenever that changes.</summary>
    public static SceneObject Switch(string text, TabButton state, Action turn)
    {
        var toggle = new Toggle { Changed = _ => turn() };
        state.OnSelectEvent += _ => toggle.SetQuietly(true);
        state.OnDeselectEvent += _ => toggle.SetQuietly(false);
        state._autoHandleClick = false;
        state._canSelectOnStart = false;
        state._deactivateObjectByDefaultOnHide = false;
        return Row(new Label { Text = text }, Theme.Toggle("Toggle", toggle)).With(state);
    }

    /// <summary>Builds a row with a label on the left and its controls or values on the right.</summary>
    public static SceneObject Row(Label name, params SceneObject[] content)
    {
        name.Style = Line;
        var words = Theme.Text(name).Growing();
        foreach (var item in content)
            item.Sized().Get<LayoutElement>()!.FlexibleWidth = 0;
        return Theme.Row(name.Text, Theme.SmallGap, [words, .. content]).Arranged(widths: ChildSize.Fit).Sized(height: Theme.SmallHeight);
    }

    /// <summary>Builds an arrow button that selects the previous or the next item.</summary>
    public static SceneObject Arrow(string name, Action clicked, bool isBack)
    {
        var arrow = Theme.IconButton(name, IconName.Right, clicked, size: Theme.SmallHeight);
        if (isBack)
            arrow.GetBelow<Icon>().First().Rect.Scale = new(-1, 1);
        return arrow;
    }

    public static SceneObject Tab(string name, TabButton tab)
    {
        var built = TabLine.Tab(tab);
        built.GetBelow<Label>(inactive: true).First().Text = name;
        return built;
    }
}
