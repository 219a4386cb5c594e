/*
 * Wraps the theme's texts and buttons with defaults for samples, and gives a page its own canvas,
 * scaler and hit tester, so that a sample can return it directly as its root.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Builds pages, texts and buttons in the style of the app, for simple samples.</summary>
internal static class Parts
{
    /// <summary>For a single line, vertically centred.</summary>
    public static readonly TextStyle Body = Theme.Body with { LineSpacing = 0, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) };

    /// <summary>
    /// The copy made by "with" leaves the theme's own style as it is.
    /// </summary>
    public static readonly TextStyle Note = Theme.Note with { LineSpacing = 0, Alignment = default };

    public static SceneObject Page(string name, params SceneObject[] children)
    {
        var page = new SceneObject(name)
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Picture { Color = Theme.Saltlight.Background } },
        };
        page.Children.AddRange(children);
        return page;
    }

    /// <summary>
    /// Falls back to Note when no style is given, since a static field can't be a default argument.
    /// </summary>
    public static SceneObject Text(string text, TextStyle? style = null) => Theme.Text(text, style ?? Note);

    public static SceneObject Button(string text, Action? clicked = null, bool isLit = false) =>
        Theme.Button(text, clicked, isLit ? ButtonKind.Primary : ButtonKind.Plain);
}
