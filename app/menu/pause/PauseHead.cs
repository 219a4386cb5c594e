using Corvelle.Engine;

namespace Corvelle;

/// <summary>The top of the pages over a story: buttons to read on or go back, and others at the right, which have a line of their own in portrait.</summary>
internal static class PauseHead
{
    private const float Top = 56;

    /// <summary>The height of the head. The cards begin below it.</summary>
    public static float HeightIn(bool isTall) => isTall ? Top + 2 * Theme.ButtonHeight + Theme.SectionGap : 208;

    /// <param name="way">Shown at the left.</param>
    public static SceneObject Template(SceneObject way, params SceneObject[] others)
    {
        var left = Theme.Row("Way", Theme.CardGap, way).Arranged(widths: ChildSize.Fit);
        var right = Theme.Row("Others", Theme.SmallGap, others);
        return new SceneObject("Head") { Children = { left, right } }.Filling().With(new OrientationLayout(isTall =>
        {
            PlaceAtTop(left, isTall, Top);
            PlaceAtTop(right, isTall, isTall ? Top + Theme.ButtonHeight + Theme.CardGap : Top);
            right.Arranged(alignment: new(isTall ? 0 : 1, 0.5f));
        }));
    }

    /// <summary>Creates the head of a page with a back button and a title.</summary>
    public static SceneObject Template(string titleKey, params SceneObject[] others)
    {
        var title = Theme.Text("", Theme.PageTitle with { MaxLines = 1, Wrap = false }, "Title").Localized(titleKey);
        var back = Theme.IconButton("Back", IconName.Back, static () => NavigationService.Instance.GoBack());
        return Template(Theme.Row("Back", Theme.GroupGap - Theme.TinyGap, back, title).Arranged(widths: ChildSize.Fit), others);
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
