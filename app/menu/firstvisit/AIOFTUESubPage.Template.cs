/*
 * Assembles the page of a question without its answers. Question leaves the "Answers" object empty
 * and hands it over as _parentItem, together with a card template. CreateScrollViewItem later uses
 * both to add a card for each choice that has none yet.
 */
using Corvelle.Engine;

namespace Corvelle;

internal partial class AIOFTUESubPage
{
    /// <summary>Creates the page of a question with its answers side by side, or below each other in portrait.</summary>
    protected static SceneObject Question(int step)
    {
        // The same player sits on the words and is the page's show animation, so only the question
        // fades in. The cards follow separately in ShowItemsRoutine.
        var question = new MotionPlayer { Clip = new("asks", 2 * Theme.ArriveTime) { Alpha = { { 0, 0 }, { 2 * Theme.ArriveTime, 1 } } } };
        // The ID has to match the "step_" name that ShowPage forms from a step's PageIndex. The
        // two delays replace the slower defaults of the class.
        var page = new AIOFTUESubPage
        {
            _id = $"step_{step}",
            _itemTemplate = new Template(AIOFTUEButton.Template),
            _animationOnShow = question,
            _animationOnlyOnce = true,
            _timeScrollRectAppeareance = Theme.ArriveTime,
            _timeItemScrollRectAppeareance = Theme.ReleaseTime,
        };
        var words = Theme.Column("Question", Theme.TinyGap, Theme.Text(page._titleLabel, "Title"), Theme.Text(page._descriptionLabel, "Text"))
            .With(new CanvasGroup(), question);
        var head = Theme.Row("Head", Theme.GroupGap, Theme.IconButton("Back", IconName.Back, () => page.GoBack(step)), words)
            .Arranged(widths: ChildSize.Fit, alignment: new(0, 1));
        // The padding and the line spacing leave room for the figures, which extend above their cards.
        page._parentItem = new SceneObject("Answers")
        {
            Components =
            {
                new LayoutGroup
                {
                    Flow = Flow.Wrap,
                    Spacing = Theme.CardGap,
                    LineSpacing = AIOFTUEButton.RoomAbove + Theme.CardGap,
                    Padding = new(0, 0, 2 * AIOFTUEButton.RoomAbove, Theme.Margin),
                },
            },
        };
        var content = Theme.Column("Content", 0, head, page._parentItem).With(new PageMargins { IsBelowHeader = true, IsLast = false });
        return Build(page, page._id, AIOVerticalScrollRect.Template("List", content));
    }
}
