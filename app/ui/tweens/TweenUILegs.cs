using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// A tween that goes from where its property is to one of its ends, frame by frame, and perhaps back again and again.
/// A leg is done when its property has arrived, so one that begins there ends at once.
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

    /// <summary>Starts a leg anew. A running one the other way notices it at its next frame and gives way.</summary>
    protected void StartLeg(bool forward) => StartRoutine(NameOf(forward), Leg(forward));

    protected void StopLegs()
    {
        StopRoutine(NameOf(true));
        StopRoutine(NameOf(false));
    }

    /// <summary>Moves a value with the engine's curves instead. Such a leg has no progression and can't be asked to stop.</summary>
    protected void StartCurve(bool forward, Func<Action?, Coroutine> move)
    {
        Action back = forward ? PlayReverse : PlayForward;
        StartRoutine("curve", move(pingPong ? back : null));
    }

    /// <summary>Takes the property as it is now, and gives what sets it between there and the end of the leg.</summary>
    protected abstract Action<float> Begin(bool forward);

    protected abstract bool HasArrived(bool forward);

    /// <summary>After a leg that nothing has cut short.</summary>
    protected virtual void Arrive(bool forward) { }

    /// <summary>The progression says where the tween is now.</summary>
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
            await Wait.Frame;             // ends that are equal would chase each other within one call
        StartLeg(!forward);
    }
}
