using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A tween that moves a property from its current value to one of its two end values, and optionally back and forth between them.
/// Each such movement is called a leg. It ends when the property has reached the end value; if it is there already, that is at once.
/// </summary>
internal abstract class TweenUILegs : TweenUIBase
{
    internal float Duration = 1;
    internal Ease mode;
    internal bool played;
    internal bool pingPong;
    private bool _fadingIn;
    private bool _fadingOut;

    public void PlayToggle()
    {
        if (played)
            PlayReverse();
        else
            PlayForward();
    }

    /// <summary>Starts or restarts a leg. One that is running in the other direction ends at its next frame.</summary>
    protected void StartLeg(bool forward) => StartRoutine(NameOf(forward), Leg(forward));

    protected void StopLegs()
    {
        StopRoutine(NameOf(true));
        StopRoutine(NameOf(false));
    }

    /// <summary>Animates with a tween of the engine instead of a leg. <see cref="TweenUIBase.StopTweener"/> and the progression don't work with it.</summary>
    protected void StartCurve(bool forward, Func<Action?, Coroutine> move)
    {
        Action back = forward ? PlayReverse : PlayForward;
        StartRoutine("curve", move(pingPong ? back : null));
    }

    /// <summary>Reads the current value of the property, and returns the function that sets it for a progress from 0 to 1.</summary>
    protected abstract Action<float> Begin(bool forward);

    protected abstract bool HasArrived(bool forward);

    /// <summary>Called at the end of a leg that wasn't interrupted.</summary>
    protected virtual void Arrive(bool forward) { }

    /// <summary>Called at the end of every leg, once the progression is updated.</summary>
    protected virtual void Rest(bool forward) { }

    private static string NameOf(bool forward) => forward ? "forward" : "reverse";

    private bool IsOwn(bool forward) => forward ? _fadingIn && !_fadingOut : _fadingOut && !_fadingIn;

    private async Coroutine Leg(bool forward)
    {
        _progressionType = ProgressionType.In_Progress;
        (_fadingIn, _fadingOut) = (forward, !forward);
        var move = Begin(forward);
        long start = Host.Current.FrameNumber;
        for (float time = Duration > 0 ? 0 : 1, last = 0; IsOwn(forward) && !HasArrived(forward) && last < 1; time += Host.FrameLength / Duration)
        {
            last = Math.Min(time, 1);
            move(last);
            if (last < 1 || Duration > 0)
                await Wait.Frame;
        }
        if (IsOwn(forward))
            Arrive(forward);
        _progressionType = forward ? ProgressionType.Destination : ProgressionType.Origin;
        if (forward)
            _fadingIn = false;
        else
            _fadingOut = false;
        Rest(forward);
        if (_stopRequested && _stopResetToDestination == forward)
        {
            _stopRequested = false;
            return;
        }
        if (!pingPong)
            return;
        if (Host.Current.FrameNumber == start)
            await Wait.Frame;             // if both end values are equal, legs end at once and would restart each other forever within one call
        StartLeg(!forward);
    }
}
