/*
 * Counts down the time for a choice and calls back when it has run out. DisplayTimer starts
 * DisplayTimerRoutine, which alone advances _elapsedTime; the routines for width, alert and volume
 * only read it, so holding the clock holds them all. They share IsCountingDown as their loop
 * condition, and StopTimer ends them by setting both times to zero. The countdown runs on
 * VantorRoutineHost, not on this component, and must therefore check that the bar still exists.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows how much time is left for a choice. A clock ticks ever louder, and in the last seconds the bar glows red.</summary>
internal sealed class DialogueChoiceTimerBar : VantorUI
{
    private const float AlertTime = 4, QuietestTick = 0.2f;

    /// <summary>Shrinks from full width to nothing.</summary>
    internal ScreenRect? _timerFillRectTransform;

    /// <summary>Used instead when <see cref="_timerFillRectTransform"/> is null.</summary>
    internal TweenUIScale? _timerTweenScale;
    internal required TweenUIRedAlpha _timerTweenRedAlpha;
    internal required Picture _timerBackgroundImage;
    internal MotionPlayer _hourglassAnimator = null!;
    internal SoundSource _audioSource = null!;

    private float _elapsedTime;
    private float _duration;
    /// <summary>
    /// Keeps the alert from being started again on each frame of the last seconds.
    /// </summary>
    private bool _redBackgroundLaunched;
    private Routine? _displayTimerRoutine;

    /// <summary>Called with true when the last seconds begin, and with false when the timer is reset.</summary>
    internal Action<bool>? AlertChanged { get; set; }

    public static SceneObject Template(Palette palette)
    {
        const float height = 10, icon = 72;
        var line = new ProgressBar { Color = palette.Accent, Value = 0.9999f, Track = Color.Clear };
        var hourglass = new Icon { Name = IconName.Timer, Size = 48, Color = palette.Accent };
        var fill = new SceneObject("Fill") { Components = { line } };
        // The fill hangs from the middle of the track with its pivot at its left end. Its width
        // and offset are set when a countdown starts.
        fill.Rect.AnchorMin = new(0.5f, 0);
        fill.Rect.AnchorMax = new(0.5f, 1);
        fill.Rect.Pivot = new(0, 0.5f);
        fill.Rect.SizeDelta = default;
        var red = Theme.Background(height / 2, Theme.WarningColor.WithAlpha(0));
        red.CatchesPointer = false;
        var pulse = new TweenUIRedAlpha { _image = red, Destination = 0.55f, Duration = 0.4f };
        // Each round of two seconds rests for 1.6 seconds, then makes a half turn in 0.4.
        var turn = new MotionClip("turn", 2) { Loops = true, Rotation = { { 0, 0 }, { 1.6f, 0 }, { 2, -180 } } };
        var bar = new DialogueChoiceTimerBar
        {
            _timerFillRectTransform = fill.Rect,
            _timerTweenRedAlpha = pulse,
            _timerBackgroundImage = red,
            _hourglassAnimator = new MotionPlayer { Clip = turn },
            _audioSource = new SoundSource { Clip = InterfaceSounds.Clock, Loop = true, Volume = QuietestTick },
            AlertChanged = isOn => line.Color = hourglass.Color = isOn ? Theme.WarningColor : palette.Accent,
        };
        var track = Theme.Background(height / 2, Color.White.WithAlpha(0.2f));
        track.CatchesPointer = false;
        var way = new SceneObject("Track")
        {
            Components = { track },
            Children = { new SceneObject("Red") { Components = { red, pulse } }.Filling(), fill },
        }.Filling(left: icon, top: 25, bottom: 25);
        var sign = new SceneObject("Hourglass")
        {
            Components = { hourglass, bar._hourglassAnimator },
            Rect = { Anchor = new(0, 0.5f), Pivot = new(0.5f), SizeDelta = new(48), AnchoredPosition = new(24, 0) },     // it turns around its centre
        };
        return new SceneObject(nameof(DialogueChoiceTimerBar))
        {
            Components =
            {
                new Canvas { Enabled = false },
                new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                bar,
                bar._audioSource,
            },
            Children = { sign, way },
        };
    }

    /// <summary>
    /// False at rest, when both times are zero. While it is true the duration is above zero, so the
    /// divisions by _duration in the loops are valid.
    /// </summary>
    private bool IsCountingDown => _elapsedTime < _duration;

    /// <summary>The timer is paused while something covers the answers.</summary>
    private static bool IsHeld => UI_TransitionPanel.Covers || !ReadyForMessage.OverStory();

    /// <summary>Shows the bar, then counts down.</summary>
    /// <param name="duration">Seconds.</param>
    public void DisplayTimer(float duration, Action? callback)
    {
        // The previous countdown is stopped first, so its callback isn't called once a new one has
        // begun.
        VantorRoutineHost.Stop(_displayTimerRoutine);
        _displayTimerRoutine = VantorRoutineHost.Start(DisplayTimerRoutine(duration, callback));
    }

    /// <summary>
    /// Ends the countdown without calling its callback and resets the alert. The bar itself stays
    /// shown.
    /// </summary>
    public void StopTimer()
    {
        _timerTweenRedAlpha.pingPong = false;
        _timerTweenRedAlpha.StopTweener(false);
        SetAlert(false);
        _elapsedTime = _duration = 0;
        VantorRoutineHost.Stop(_displayTimerRoutine);
        foreach (string routine in new[] { nameof(LaunchRedBackgroundAlertWhenReached), nameof(HandleSoundVolume), nameof(AnimateTimerRectTransformRoutine) })
            StopRoutine(routine);
        _hourglassAnimator.Stop();
        _audioSource.Stop();
    }

    private async Coroutine DisplayTimerRoutine(float duration, Action? callback)
    {
        StopTimer();
        InitTimerFillBackgroundSize();
        _duration = duration;
        // The time to appear isn't taken from the reader, as the clock starts after this wait. A
        // bar that is already shown starts counting without it.
        if (!IsShown)
        {
            Show();
            await Wait.Seconds(ConfigSettings.Settings.aioBuild ? 1.7 : 0.7);
        }
        // The bar may have been destroyed during the wait, while this routine went on. The same
        // check follows each frame below.
        if (!Alive(this))
            return;
        _hourglassAnimator.Play();
        _audioSource.Play();
        if (_timerFillRectTransform is { } fill)
            StartRoutine(nameof(AnimateTimerRectTransformRoutine), AnimateTimerRectTransformRoutine(fill));
        else if (_timerTweenScale is { } tween)
        {
            tween.Owner.Rect.Scale = new(1);
            tween.Duration = duration;
            tween.PlayForward();
        }
        StartRoutine(nameof(LaunchRedBackgroundAlertWhenReached), LaunchRedBackgroundAlertWhenReached());
        StartRoutine(nameof(HandleSoundVolume), HandleSoundVolume());
        while (IsCountingDown)
        {
            // Time that passes while the answers are covered isn't counted, so the choice can't
            // expire behind a message.
            if (!IsHeld)
                _elapsedTime += Host.FrameLength;
            await Wait.Frame;
            if (!Alive(this))
                return;
        }
        _audioSource.Stop();
        callback?.Invoke();
    }

    /// <summary>Makes the fill as wide as its parent.</summary>
    private float InitTimerFillBackgroundSize()
    {
        // Without a fill there is nothing to measure; the bar then uses _timerTweenScale, if it is
        // set.
        if (_timerFillRectTransform is not { } fill)
            return 0;
        float width = fill.Owner.Parent!.Rect.Width;
        fill.AnchorMin = fill.AnchorMin with { X = 0.5f };
        fill.AnchorMax = fill.AnchorMax with { X = 0.5f };
        fill.Width = width;
        // Places the pivot on the matching edge of the parent. With a width of 400 and a pivot of
        // 0 the offset is -200, the left edge, so the bar shrinks towards the left.
        fill.AnchoredPosition = fill.AnchoredPosition with { X = width * (fill.Pivot.X - 0.5f) };
        return width;
    }

    private async Coroutine AnimateTimerRectTransformRoutine(ScreenRect fill)
    {
        while (IsCountingDown)
        {
            // The parent is measured anew each frame, so the bar follows a resized window. With a
            // parent 400 wide and 2.5 of 10 seconds gone, the fill is 300 wide.
            fill.Width = InitTimerFillBackgroundSize() * (1 - _elapsedTime / _duration);
            await Wait.Frame;
        }
    }

    private async Coroutine LaunchRedBackgroundAlertWhenReached()
    {
        // Clears any red that the last pulse left behind.
        _timerBackgroundImage.Color = _timerBackgroundImage.Color.WithAlpha(0);
        while (IsCountingDown)
        {
            // A countdown of 10 seconds turns red after 6. One shorter than 4 seconds is red from
            // its start.
            if (_elapsedTime > _duration - AlertTime && !_redBackgroundLaunched)
            {
                SetAlert(true);
                _timerTweenRedAlpha.pingPong = true;
                _timerTweenRedAlpha.Owner.Active = true;
                _timerTweenRedAlpha.PlayForward();
            }
            await Wait.Frame;
        }
        _timerTweenRedAlpha.StopTweener(false);
    }

    private async Coroutine HandleSoundVolume()
    {
        while (IsCountingDown)
        {
            // Silent while held, otherwise as loud as the share of time that is gone, but at least
            // 0.2. Of 10 seconds, the first 2 tick at 0.2, and at 5 the volume is 0.5.
            _audioSource.Volume = IsHeld ? 0 : Math.Clamp(_elapsedTime / _duration, QuietestTick, 1);
            await Wait.Frame;
        }
    }

    /// <summary>
    /// Changes the flag and tells the listener together, so the colours match the state of the
    /// alert.
    /// </summary>
    private void SetAlert(bool isOn)
    {
        _redBackgroundLaunched = isOn;
        AlertChanged?.Invoke(isOn);
    }
}
