/*
 * Builds the object tree of the event header and colors it. Template sets the two heights, the
 * threshold and the list that the base works with, then calls Build. The words exist in two
 * layouts that share one area: a column for the open header and a band for the folded one.
 * SetColors is called by the other half of the class when an event is set.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOExtraEventHeader
{
    private const float FoldedHeight = 240, OpenHeight = 680, WordsWidth = 1000;

    /// <summary>
    /// Static, so it is ready before the instance labels that use it are created.
    /// </summary>
    private static readonly TextStyle _note = Theme.ButtonWords with { AutoSize = false, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) };

    private readonly Shade _beside = new() { Deepest = 0.94f }, _below = new() { From = FillSide.Bottom, Deepest = 1 };

    /// <param name="list">The list whose scrolling folds the header.</param>
    public static SceneObject Template(AIOVerticalScrollRect list) =>
        new AIOExtraEventHeader { _targetHeight = (FoldedHeight, OpenHeight), _threshold = 350, _scrollRect = list }.Build();

    private static SceneObject Sign(IconName icon, Label text) => Theme.Row($"{icon}", Theme.SmallGap, Theme.Image(icon, 36), Theme.Text(text));

    private SceneObject Build()
    {
        // The art keeps the open height, whatever the header's own height is. The mask on the
        // header cuts off the rest, so folding doesn't squeeze the picture.
        var art = new SceneObject("Art")
        {
            Children =
            {
                new SceneObject("Picture") { Components = { _backgroundImage, new CropToFit(_backgroundImage) } }.Filling(),
                new SceneObject("Beside") { Components = { _beside } }.Filling(), new SceneObject("Below") { Components = { _below } }.Filling(),
            },
        }.AtEdge(Edge.Top, new(0, OpenHeight));
        var open = Theme.Column("Open", Theme.CardGap,
            Theme.Text(_extraEventTitle[0], "Title"), Theme.Text(_extraEventDescription, "Text").AtMost(WordsWidth),
            Theme.Row("Signs", Theme.GroupGap, Sign(IconName.Timer, _daysCount[0]), Sign(IconName.Story, _storiesUnlocked[0])))
                .Arranged(alignment: new(0, 0)).With(new CanvasGroup(), new AiOCanvasGroup());
        // Starts transparent and has the inverse behavior, so that it takes turns with the open
        // column. It uses the labels with index 1, the column those with index 0.
        var band = Theme.Row("Band", Theme.GroupGap, Theme.Text(_extraEventTitle[1], "Name"), Sign(IconName.Timer, _daysCount[1]))
            .With(new CanvasGroup { Alpha = 0 }, new AiOCanvasGroup { _inverseBehaviour = true });
        var words = new SceneObject("Words") { Children = { open.Filling(bottom: Theme.SectionGap), band.Filling(top: AIONavBar.Height) } };
        return new SceneObject("Header")
        {
            Components = { new HitArea(), new Mask(), new LayoutElement(), this },
            Children = { art, new SceneObject("Sides") { Components = { new PageSides() }, Children = { words.Filling() } }.Filling() },
        };
    }

    private void SetColors(Palette colors)
    {
        // Both shades take the background color, so the picture blends into the page beside and
        // below it.
        _beside.Color = _below.Color = colors.Background;
        // Includes inactive objects; icons hidden at this moment would otherwise keep their old
        // color.
        foreach (var icon in Owner.GetBelow<Icon>(inactive: true))
            icon.Color = colors.Accent;
    }
}
