/*
 * Builds the toast for one achievement and takes it through its short life. Template makes it
 * inactive, so that AIOChallengesToastList can keep it in a queue. DisplayAchievementCompleted
 * then places and activates it and starts Display, which fills it, shows it, hides it and raises
 * OnDisplayFinished. The toast doesn't remove itself: the list does so on that event, and calls
 * AnimateToYPosition on the others to close the gap.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A short notification that the goal of a challenge is reached.</summary>
internal sealed class AIOChallengesToast : VantorUI
{
    public const float Width = 624, Height = 120;

    /// <summary>
    /// TimeToFade is only the wait between Hide and OnDisplayFinished. The tweens take their
    /// duration from Theme.ArriveTime, so the two values have to be kept in step.
    /// </summary>
    private const double DisplayTime = 5, TimeToFade = 0.5;
    private const float TransformPositionTime = 0.5f, PictureWidth = 160;

    internal readonly Picture _icon = new FadingPicture { CatchesPointer = false };
    internal readonly Label _titleLabel = new() { Style = Theme.CardTitle with { MaxLines = 1 } };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Small.InLines(2) with { LineSpacing = 30 } };

    /// <summary>Raised when the toast has faded out.</summary>
    public event Action<AIOChallengesToast>? OnDisplayFinished;

    public required Achievement Data { get; init; }

    public static SceneObject Template(Achievement achievement) =>
        new AIOChallengesToast { Data = achievement, _deactivateObjectByDefaultOnHide = false }.Build();

    /// <summary>
    /// The list passes 0 or a negative y: with a height of 120 and a spacing of 10, the second
    /// toast is at -130. The position is set before the activation, so the toast never appears in
    /// another place.
    /// </summary>
    public void DisplayAchievementCompleted(float y)
    {
        Rect.AnchoredPosition = new(0, y);
        Owner.Active = true;
        StartRoutine(nameof(Display), Display());
    }

    public void AnimateToYPosition(float destinationY)
    {
        float from = Rect.AnchoredPosition.Y;
        Glide.Play(this, nameof(AnimateToYPosition), from == destinationY ? 0 : TransformPositionTime,
            way => Rect.AnchoredPosition = new(0, float.Lerp(from, destinationY, way)), CubicBezierCurve.EaseInOut);
    }

    private async Coroutine Display()
    {
        _icon.Expect(_ => Data.DisplayAsyncSpriteTypeIcon(_icon));
        (_titleLabel.Text, _descriptionLabel.Text) = (Data.DisplayTitle, Data.DisplayDescription);
        // Remembered when the display starts and not when it ends, so a toast that is cut short
        // counts as announced too.
        Data.RememberAnnounced();
        Show();
        await Wait.Seconds(DisplayTime);
        Hide();
        await Wait.Seconds(TimeToFade);
        // Raised 5.5 seconds after Show: 5 for reading and 0.5 for the fade. The list destroys the
        // toast in its handler, so nothing may follow this line.
        OnDisplayFinished?.Invoke(this);
    }

    private SceneObject Build()
    {
        // The words start to the right of the picture, which takes the first 160 units.
        var words = Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), Theme.Text(_descriptionLabel, "Description"))
            .Filling(PictureWidth + Theme.CardGap, Theme.Margin)
            .Arranged(alignment: new(0, 0.5f));
        var art = new SceneObject("Art") { Components = { _icon, new CropToFit(_icon) } }.At(0, 0, PictureWidth, Height);
        var check = Theme.Image(IconName.Done, 44, Theme.Palette.Accent);
        // Anchored to the middle of the right edge; the offset of -54 below moves it inwards.
        check.Rect.Anchor = new(1, 0.5f);
        check.Rect.SizeDelta = new(44);
        check.Rect.AnchoredPosition = new(-54, 0);
        // The toast slides in from the right edge of the window.
        var arrive = new TweenUIPosition { Origine = new(Width, 0), Duration = Theme.ArriveTime, mode = Ease.CubicOut };
        var ground = Theme.PanelBackground(corner: Theme.CardCorner);
        ground.CatchesPointer = false;           // the controls below can still be pressed
        _tweenCollection = new TweenUICollection { _tweeners = [arrive] };
        var card = new SceneObject("Card")
        {
            Components = { OuterEffect.Shadow(Theme.CardCorner), ground, arrive },
            Children = { new SceneObject("Inside") { Components = { new Mask { Corner = Theme.CardCorner } }, Children = { art } }.Filling(), words, check },
        }.Filling();
        return new SceneObject(Data.MachineName)
        {
            Active = false,
            Components = { new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, _tweenCollection, this },
            Children = { card },
        }.FromPoint(new(1), new(Width, Height));
    }
}
