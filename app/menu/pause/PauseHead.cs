using Corvelle.Engine;

namespace Corvelle;

/// <summary>The upper edge of a page over a story: the way on or back, and what else can be done. In a tall window that has a line of its own.</summary>
internal static class PauseHead
{
    private const float Top = 56;

    /// <summary>Where the cards below begin.</summary>
    public static float HeightIn(bool isTall) => isTall ? Top + 2 * Theme.ButtonHeight + Theme.SectionGap : 208;

    /// <param name="way">At the left.</param>
    public static SceneObject Template(SceneObject way, params SceneObject[] others)
    {
        var (left, right) = (Theme.Row("Way", Theme.CardGap, way).Arranged(widths: ChildSize.Fit), Theme.Row("Others", Theme.SmallGap, others));
        return new SceneObject("Head") { Children = { left, right } }.Filling().With(new OrientationLayout(isTall =>
        {
            PlaceAtTop(left, isTall, Top);
            PlaceAtTop(right, isTall, isTall ? Top + Theme.ButtonHeight + Theme.CardGap : Top);
            right.Arranged(alignment: new(isTall ? 0 : 1, 0.5f));
        }));
    }

    /// <summary>For a page that one goes back from.</summary>
    public static SceneObject Template(string titleKey, params SceneObject[] others)
    {
        var title = Theme.Text("", Theme.PageTitle with { MaxLines = 1, Wrap = false }, "Title").Localized(titleKey);
        return Template(Theme.Row("Back", Theme.GroupGap - Theme.TinyGap, Theme.IconButton("Back", IconName.Back, static () => NavigationService.Instance.GoBack()), title).Arranged(widths: ChildSize.Fit), others);
    }

    public static SceneObject Small(string name, IconName? icon, Action clicked, string key)
    {
        var button = Theme.Button(name, clicked, icon: icon).Localized(key).Sized(height: Theme.SmallHeight);
        button.Find("Face")!.Arranged(padding: new(28, 0));
        button.GetBelow<Label>(inactive: true).First().Style = Theme.SmallButtonWords;
        return button;
    }

    private static void PlaceAtTop(SceneObject row, bool isTall, float top)
    {
        row.AtEdge(Edge.Top, new(-2 * (isTall ? Theme.MarginTall : Theme.Margin), Theme.ButtonHeight), new(0, -top));
    }
}
