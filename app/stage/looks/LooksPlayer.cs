/*
 * Moves the controller's Grading from its present value to that of a mood picked from the list.
 * Callers set the controller once, then call Reset, the setters and Play in that order. Run reads
 * the list, range and loop mode while it is running.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Changes the colours of the stage gradually to a random mood from a list. In loop mode this is repeated.</summary>
internal sealed class LooksPlayer : VantorComponent
{
    private LooksController _controller = null!;
    private List<LooksParameters> _looksList = [];
    private Between _timeRange = new(1);
    private bool _loopMode;

    /// <summary>The mood that was reached last.</summary>
    public LooksParameters CurrentLook { get; private set; }

    public void Reset()
    {
        _loopMode = false;
        _looksList = [];
        _timeRange = new(1);
    }

    public void AddMood(LooksParameters look) => _looksList.Add(look);

    /// <summary>
    /// Replaces the list and keeps the caller's own object, so a later AddMood would change that
    /// too.
    /// </summary>
    public void AddMoods(List<LooksParameters> looks) => _looksList = looks;

    public void SetTimeRange(float seconds) => _timeRange = new(seconds);

    public void SetTimeRange(Between range) => _timeRange = range;

    public void SetLoopMode(bool loopMode) => _loopMode = loopMode;

    public void SetController(LooksController controller) => _controller = controller;

    public void Play() => StartRoutine(nameof(Play), Run());

    private async Coroutine Run()
    {
        do
        {
            // Gives way to other work at least once a round, so even a loop with a time of 0 can't
            // block the program.
            await Wait.Frame;
            var look = _looksList.Count == 0 ? LooksParameters.Default : _looksList[Random.Shared.Next(_looksList.Count)];
            var (start, target) = (_controller.Grading, look.Grading);
            var easing = CubicBezierCurve.EaseInOut;
            // At 2 seconds and frames of 0.02, t grows by 0.01. The divisor is at least one frame,
            // which limits the step to 1.
            for (float t = 0; t < 1 && _timeRange.Max > 0; t += Host.FrameLength / Math.Max(_timeRange.Pick(), Host.FrameLength))
            {
                _controller.Grading = Grading.Lerp(start, target, easing.GetPoint(t).Y);
                await Wait.Frame;
            }
            // The loop ends before it shows t = 1, so the exact target is set here.
            _controller.Grading = target;
            CurrentLook = look;
        }
        while (_loopMode);
    }
}
