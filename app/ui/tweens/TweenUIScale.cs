/*
 * Scales the object's rectangle between Origine and Destination along an eased curve. Each play
 * starts at an end value and not at the current scale.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

internal sealed class TweenUIScale : TweenUIBase
{
    internal Vector2 Origine;
    internal Vector2 Destination;
    internal float Duration = 1;
    internal Ease mode;
    internal bool played;
    internal bool pingPong;

    public override void PlayForward() => Play(forward: true);

    public override void PlayReverse() => Play(forward: false);

    /// <summary>
    /// Goes against the last direction played; as played starts as false, the first toggle goes
    /// forward.
    /// </summary>
    public void PlayToggle() => Play(!played);

    public void TweenedScale(Vector2 scale) => Rect.Scale = scale;

    protected override void OnFirstFrame()
    {
        if (pingPong)
            PlayForward();
    }

    private void Play(bool forward)
    {
        played = forward;
        var (from, to) = forward ? (Origine, Destination) : (Destination, Origine);
        // With pingPong the curve gets a callback that plays the opposite direction.
        StartRoutine("curve", Tween.Value(from, to, Duration, TweenedScale, mode, pingPong ? () => Play(!forward) : null));
    }
}
