/*
 * Lays out the controls over the slide show and passes their taps on to it. The constructor makes
 * the two arrows, and Build then places them with the title, the counter and the row of buttons.
 * Texts and the visibility of the arrows come in through the setters.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The buttons and the page number of the slide show. They are shown over the pictures for some seconds after each touch.</summary>
internal sealed class AutoHideDiaporamaWidget : AutoHideWidget
{
    private const float ShadeDepth = 240, ArrowSize = 96, Top = Theme.GroupGap, CounterWidth = 240;

    internal readonly Label _titleLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _pageCounterLabel = new() { Style = Theme.SectionTitle with { Alignment = Theme.Centered } };
    internal readonly SceneObject _previousArrow;
    internal readonly SceneObject _nextArrow;

    /// <summary>
    /// Null until SetDiaporama is called, and until then taps on the controls do nothing.
    /// </summary>
    private UI_AlbumSecretScenesDiaporama? _diaporama;

    private AutoHideDiaporamaWidget()
    {
        // Made here because a field initializer can't refer to the instance methods that the
        // arrows call.
        _previousArrow = Arrow("Previous", GoPrevious, side: 0);
        _nextArrow = Arrow("Next", GoNext, side: 1);
    }

    /// <param name="margin">From the edges of the window.</param>
    public static SceneObject Template(string name, float margin) =>
        new AutoHideDiaporamaWidget { _deactivateObjectByDefaultOnHide = false }.Build(name, margin);

    public void SetDiaporama(UI_AlbumSecretScenesDiaporama diaporama) => _diaporama = diaporama;

    public void SetTitle(string text) => _titleLabel.Text = text;

    public void SetPageCount(string text) => _pageCounterLabel.Text = text;

    public void SetPreviousArrowStatus(bool visible) => _previousArrow.Active = visible;

    public void SetNextArrowStatus(bool visible) => _nextArrow.Active = visible;

    public void ShareCurrentSecretScene() => _diaporama?.ShareCurrentSecretScene();

    public void ToggleFullScreen() => _diaporama?.ToggleFullScreen();

    public void GoPrevious() => _diaporama?.GoPrevious();

    public void GoNext() => _diaporama?.GoNext();

    public void HideDiaporama() => _diaporama?.Hide();

    /// <param name="side">0 is the left one.</param>
    private static SceneObject Arrow(string name, Action clicked, float side)
    {
        var arrow = Theme.IconButtonOnPicture(name, IconName.Right, clicked, ArrowSize);
        // The icon points right, so only the left arrow is turned: side 0 gives 180 degrees, side
        // 1 gives 0.
        arrow.GetBelow<Icon>().First().Rect.Rotation = 180 * (1 - side);
        // The side is also the horizontal anchor, 0 for the left edge and 1 for the right, at half
        // the height.
        return arrow.FromPoint(new(side, 0.5f), new(ArrowSize));
    }

    private SceneObject Build(string name, float margin)
    {
        var shade = new SceneObject("Shade") { Components = { new Shade { From = FillSide.Top } } }.AtEdge(Edge.Top, new(0, ShadeDepth));
        var counter = Theme.Text(_pageCounterLabel, "Counter").FromPoint(new(0.5f, 1), new(CounterWidth, 72), new(0, -Top));
        var buttons = Theme.Row("Buttons", Theme.SmallGap,
            Theme.IconButtonOnPicture("Share", IconName.Share, ShareCurrentSecretScene), Theme.IconButtonOnPicture("Turn", IconName.Turn, ToggleFullScreen),
            Theme.IconButtonOnPicture("CloseShow", IconName.Close, HideDiaporama)).Arranged(alignment: new(1));
        // The offsets have opposite signs because both arrows move inwards from their own edge.
        _previousArrow.Rect.AnchoredPosition = new(margin, 0);
        _nextArrow.Rect.AnchoredPosition = new(-margin, 0);
        // Kept in the inherited field and also added as a component, next to a CanvasGroup whose
        // alpha of 0 makes the controls start invisible.
        _tweenerAuto = new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime };
        var title = Theme.Text(_titleLabel, "Title").Filling(margin, 0, Top);
        // Ends the title before the centred counter. At a width of 1920 the title stops at 806 and
        // the counter begins at 960 - 120 = 840; they stay apart down to a width of 1500. A wider
        // counter needs a smaller share here.
        title.Rect.AnchorMax = new(0.42f, 1);
        return new SceneObject(name)
        {
            Components = { new CanvasGroup { Alpha = 0 }, _tweenerAuto, this },
            Children = { shade, title, counter, buttons.Filling(margin, margin, Top), _previousArrow, _nextArrow },
        }.Filling();
    }
}
