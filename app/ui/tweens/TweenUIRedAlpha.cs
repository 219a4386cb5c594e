/*
 * Fades the alpha of the Picture on the same object between Origine and Destination. Play records
 * the direction and starts either an inherited leg, which goes on from the current alpha, or a
 * curve, which runs from one end value to the other whatever the alpha is now.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fades one picture.</summary>
internal sealed class TweenUIRedAlpha : TweenUILegs
{
    internal float Origine;
    internal float Destination;
    internal bool _useCustomTweener = true;
    internal Picture? _image;

    /// <summary>
    /// Looked up at first use and then kept; an object without a Picture throws here.
    /// </summary>
    private Picture Image => _image ??= Owner.Get<Picture>() ?? throw new InvalidOperationException($"\"{Owner.Name}\" has no picture to fade.");

    public override void PlayForward() => Play(forward: true);

    public override void PlayReverse() => Play(forward: false);

    public void TweenedAlpha(float alpha) => Image.Color = Image.Color.WithAlpha(alpha);

    protected override void OnFirstFrame()
    {
        if (pingPong)
            PlayForward();
    }

    protected override Action<float> Begin(bool forward)
    {
        var (from, to) = (Image.Color.A, forward ? Destination : Origine);
        return time => TweenedAlpha(float.Lerp(from, to, time));
    }

    /// <summary>
    /// Expects Origine to be the lower value: with 0 and 1, forward arrives at 1 and reverse at 0.
    /// </summary>
    protected override bool HasArrived(bool forward) => forward ? Image.Color.A >= Destination : Image.Color.A <= Origine;

    private void Play(bool forward)
    {
        _stopRequested = false;
        played = forward;
        var (from, to) = forward ? (Origine, Destination) : (Destination, Origine);
        if (_useCustomTweener)
            StartLeg(forward);
        else
            StartCurve(forward, back => Tween.Value(from, to, Duration, TweenedAlpha, mode, back));
    }
}
