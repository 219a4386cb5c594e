/*
 * Moves the object's rectangle between Origine and Destination, either with Tween.Value or with
 * the inherited legs, as _useTweenEngine selects. PlayForward and PlayReverse both go through
 * Play, which records the direction in played before it starts the motion. The curve writes
 * AnchoredPosition, while Begin, HasArrived and Arrive work on LocalPosition.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Moves its object, perhaps with a sound each way.</summary>
internal sealed class TweenUIPosition : TweenUILegs
{
    internal Vector2 Origine;
    internal Vector2 Destination;
    internal SceneObject? GOSound;
    internal SoundClip? SoundOpen;
    internal SoundClip? SoundClose;
    internal bool _useTweenEngine = true;
    private bool _init;

    public override void PlayForward()
    {
        Play(forward: true);
        if (PlaySound(SoundOpen))
            Log.Debug($"soundOpen {SoundOpen!.Name}");
    }

    public override void PlayReverse()
    {
        Play(forward: false);
        PlaySound(SoundClose);
    }

    public void TweenedPosition(Vector2 position) => Rect.AnchoredPosition = position;

    protected override void OnFirstFrame()
    {
        if (pingPong)
            PlayForward();
    }

    protected override Action<float> Begin(bool forward)
    {
        // A leg starts from where the object is now, so one that begins halfway goes on without a
        // jump.
        var (from, to) = (Rect.LocalPosition, Target(forward));
        return time => Rect.LocalPosition = Vector2.Lerp(from, to, time);
    }

    protected override bool HasArrived(bool forward) => Vector2.Distance(Rect.LocalPosition, Target(forward)) < 0.00001f;

    protected override void Arrive(bool forward)
    {
        if (forward)
            Rect.LocalPosition = Destination;
    }

    private Vector2 Target(bool forward) => forward ? Destination : Origine;

    private void Play(bool forward)
    {
        // The first play puts the object at Origine, whichever direction it has.
        if (!_init)
            Rect.LocalPosition = Origine;
        _init = true;
        played = forward;
        if (_useTweenEngine)
            StartCurve(forward, back => Tween.Value(Target(!forward), Target(forward), Duration, TweenedPosition, mode, back));
        else
            StartLeg(forward);
    }

    private bool PlaySound(SoundClip? clip)
    {
        // Without a clip or a sound source the result is false, which keeps PlayForward from
        // reading the name of a null clip.
        if (clip == null || GOSound?.Get<SoundSource>() is not { } source)
            return false;
        source.Clip = clip;
        source.Play();
        return true;
    }
}
