using Corvelle.Engine;

namespace Corvelle;

/// <summary>The upper edge of a page over a story: the way on or back, and what else can be done. In a tall window that has a line of its own.</summary>
internal static class PauseHead
{
    private const float Top = 56;

    /// <summary>Where the cards below begin.</summary>
    public static float HeightIn(bool isTall) => isTall ? Top + 2 * Look.ButtonHeight + Look.Sections : 208;

    /// <param name="way">At the left.</param>
    public static SceneObject Template(SceneObject way, params SceneObject[] others)
    {
        var (left, right) = (Look.Row("Way", Look.Between, way).Arranged(widths: ChildSize.Fit), Look.Row("Others", Look.Tight, others));
        return new SceneObject("Head") { Children = { left, right } }.Filling().With(new WideOrTall(isTall =>
        {
            Hang(left, isTall, Top);
            Hang(right, isTall, isTall ? Top + Look.ButtonHeight + Look.Between : Top);
            right.Arranged(alignment: new(isTall ? 0 : 1, 0.5f));
        }));
    }

    /// <summary>For a page that one goes back from.</summary>
    public static SceneObject Template(string titleKey, params SceneObject[] others)
    {
        var title = Look.Text("", Look.PageTitle with { MaxLines = 1, Wrap = false }, "Title").Saying(titleKey);
        return Template(Look.Row("Back", Look.Groups - Look.Hair, Look.IconButton("Back", IconName.Back, static () => NavigationService.Instance.GoBack()), title).Arranged(widths: ChildSize.Fit), others);
    }

    public static SceneObject Small(string name, IconName? icon, Action clicked, string key)
    {
        var button = Look.Button(name, clicked, icon: icon).Saying(key).Sized(height: Look.SmallHeight);
        button.Find("Face")!.Arranged(padding: new(28, 0));
        button.GetBelow<Label>(inactive: true).First().Style = Look.SmallButtonWords;
        return button;
    }

    private static void Hang(SceneObject row, bool isTall, float top)
    {
        row.AtEdge(Edge.Top, new(-2 * (isTall ? Look.MarginTall : Look.Margin), Look.ButtonHeight), new(0, -top));
    }
}
