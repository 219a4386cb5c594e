using Corvelle.Engine;

namespace Corvelle;

internal partial class AIOFTUESubPage
{
    /// <summary>A question, and its answers side by side; one below the other in a tall window.</summary>
    /// <param name="step">Its number.</param>
    protected static SceneObject Question(int step)
    {
        var question = new MotionPlayer { Clip = new("asks", 2 * Look.ArriveTime) { Alpha = { { 0, 0 }, { 2 * Look.ArriveTime, 1 } } } };
        var page = new AIOFTUESubPage
        {
            _id = $"step_{step}",
            _itemTemplate = new Template(AIOFTUEButton.Template),
            _animationOnShow = question,
            _animationOnlyOnce = true,
            _timeScrollRectAppeareance = Look.ArriveTime,
            _timeItemScrollRectAppeareance = Look.ReleaseTime,
        };
        var words = Look.Column("Question", Look.Hair, Look.Words(page._titleLabel, "Title"), Look.Words(page._descriptionLabel, "Text")).With(new CanvasGroup(), question);
        var head = Look.Row("Head", Look.Groups, Look.IconButton("Back", IconName.Back, () => page.GoBack(step)), words).Arranged(widths: ChildSize.Fit, alignment: new(0, 1));
        // Above their cards the figures need room for their heads.
        page._parentItem = new SceneObject("Answers")
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Look.Between, LineSpacing = AIOFTUEButton.RoomAbove + Look.Between, Padding = new(0, 0, 2 * AIOFTUEButton.RoomAbove, Look.Margin) } },
        };
        var content = Look.Column("Content", 0, head, page._parentItem).With(new PageMargins { IsBelowHeader = true, IsLast = false });
        return Build(page, page._id, AIOVerticalScrollRect.Template("List", content));
    }
}
