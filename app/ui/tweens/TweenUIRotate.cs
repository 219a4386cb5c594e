/*
 * Starts a spin on the first frame if _autoStart is set, or when PlayForward is called;
 * PlayReverse does nothing, so it does not stop the spin.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Spins its object for ever.</summary>
internal sealed class TweenUIRotate : TweenUIBase
{
    internal bool _autoStart = true;

    /// <summary>Turns per second.</summary>
    internal float _speed = 1;

    public override void PlayForward() => StartRoutine("spin", Tween.Spin(Owner, _speed));

    public override void PlayReverse() { }

    protected override void OnFirstFrame()
    {
        if (_autoStart)
            PlayForward();
    }
}
