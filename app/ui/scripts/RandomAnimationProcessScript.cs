using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays one of several clips now and then, never the same twice in a row.</summary>
internal sealed class RandomAnimationProcessScript : UIProcessScript
{
    internal MotionPlayer? _animation;

    /// <summary>Seconds, at least X and at most Y.</summary>
    internal Vector2 _randomStartDelay;

    /// <inheritdoc cref="_randomStartDelay"/>
    internal Vector2 _randomTime = new(0, 10);

    internal List<MotionClip> _animationClips = [];

    public override void LaunchProcess()
    {
        if (Enabled && _animation != null && _animationClips.Count > 0)
            StartRoutine(nameof(PlayNowAndThen), PlayNowAndThen(_animation));
    }

    private async Coroutine PlayNowAndThen(MotionPlayer animation)
    {
        animation.Clip = GetARandomAnimationClip(null);      // not played, but excludes this clip from being the first one
        await Wait.Seconds(Between(_randomStartDelay));
        while (Enabled)
        {
            if (!animation.IsPlaying)
            {
                await Wait.Seconds(Between(_randomTime));
                animation.Clip = GetARandomAnimationClip(animation.Clip);
                animation.Play();
            }
            await Wait.Frame;
        }
    }

    private MotionClip GetARandomAnimationClip(MotionClip? previousClip)
    {
        var others = _animationClips.Count == 1 ? _animationClips : _animationClips.FindAll(clip => clip != previousClip);
        return others[Random.Shared.Next(others.Count)];
    }

    private static float Between(Vector2 range) => float.Lerp(range.X, range.Y, Random.Shared.NextSingle());
}
