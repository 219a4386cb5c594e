using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the pages of the debug menu are made of.</summary>
internal static class DebugParts
{
    /// <summary>Some parts that stay in their places, and below them a list that scrolls.</summary>
    public static SceneObject Page(SceneObject list, params SceneObject[] head)
    {
        var view = AIOVerticalScrollRect.Template("List", list);
        view.Components.Add(new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 });
        foreach (var part in head)
            part.Sized().Get<LayoutElement>()!.FlexibleHeight = 0;
        var page = Look.Column("Content", Look.Between, [.. head, view]);
        page.Get<LayoutGroup>()!.Heights = ChildSize.Fit;
        return page;
    }

    /// <summary>The names of a choice, side by side. Each has the id of its value and says what a press does.</summary>
    public static SceneObject Choice(string title, TabsWidget choice, params (string Id, string Name, Action Chosen)[] values)
    {
        var tabs = TabLine.Build(title, choice, [.. values.Select(static value => Tab(value.Name, new TabButton { _id = value.Id, _canSelectOnStart = false, _onSelectEvent = value.Chosen }))]);
        tabs.Find("Tabs")!.Get<LayoutGroup>()!.Spacing = Look.Between;
        return Look.Column(title, 0, Look.Text(title, Look.Note), tabs);
    }

    /// <summary>A switch that shows whether a tab button is selected, which may happen at any time.</summary>
    public static SceneObject Switch(string text, TabButton state, Action turn)
    {
        var toggle = new Toggle { Changed = _ => turn() };
        state.OnSelectEvent += _ => toggle.SetQuietly(true);
        state.OnDeselectEvent += _ => toggle.SetQuietly(false);
        (state._autoHandleClick, state._canSelectOnStart, state._deactivateObjectByDefaultOnHide) = (false, false, false);
        var words = Look.Text(text, Look.Body);
        words.Components.Add(new LayoutElement { FlexibleWidth = 1 });
        var row = Look.Row(text, Look.Between, words, Look.Toggle("Toggle", toggle));
        row.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        row.Components.Add(state);
        return row.Sized(height: Look.ButtonHeight);
    }

    public static SceneObject Tab(string name, TabButton tab)
    {
        var built = TabLine.Tab(tab);
        built.GetBelow<Label>(inactive: true).First().Text = name;
        return built;
    }
}
