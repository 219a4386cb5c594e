using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tween that always takes its whole time, wherever it begins.</summary>
internal abstract class TweenUITimed : TweenUIBase
{
    internal float _duration = 0.3f;

    public override void PlayForward() => StartRoutine("forward", Leg(forward: true));

    public override void PlayReverse() => StartRoutine("reverse", Leg(forward: false));

    /// <summary>Returns the function that sets the property for a progress from 0 to 1. At 1 the property must have exactly its end value.</summary>
    protected abstract Action<float> Begin(bool forward);

    private async Coroutine Leg(bool forward)
    {
        var move = Begin(forward);
        if (_duration > 0)
            await Tween.Value(0, 1, _duration, move, Ease.Linear);
        else
            move(1);
    }
}
