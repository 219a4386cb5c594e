using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays clips on an object, one after the other. What waits for a clip goes on when three quarters of it are over.</summary>
internal sealed class AiOAnimation : VantorComponent
{
    private const float WhenToGoOn = 0.75f;

    private Action? _onFinishedCallback;
    private MotionPlayer? _animationScript;
    private bool _isUnderWay;

    public MotionPlayer Animation
    {
        get
        {
            _animationScript ??= Owner.Get<MotionPlayer>();
            if (_animationScript == null)
                Owner.Components.Add(_animationScript = new MotionPlayer());
            return _animationScript;
        }
    }

    /// <summary>The one of this object; there is one from now on.</summary>
    public static AiOAnimation Create(SceneObject? root)
    {
        if (root == null)
            throw new ArgumentNullException(nameof(root), "No new AiOAnimation can be made: the root object is missing.");
        if (root.Get<AiOAnimation>() is { } found)
            return found;
        var made = new AiOAnimation();
        root.Components.Add(made);
        return made;
    }

    /// <summary>Who waits for the clip before goes on now.</summary>
    public void Play(MotionClip? clip, Action? callbackOnFinished)
    {
        GoOn();
        _onFinishedCallback = callbackOnFinished;
        if (clip == null)
        {
            GoOn();
            return;
        }
        Animation.Clips.TryAdd(clip.Name, clip);
        if (Owner.Active)
            StartRoutine(nameof(PlayRoutine), PlayRoutine(clip));
    }

    /// <param name="thresholdFinish">How much of the clip is enough, from 0 to 1.</param>
    public bool IsAnimationFinished(MotionClip? clip, float thresholdFinish) =>
        Animation.Clip == clip && (!Animation.IsPlaying || Animation.NormalizedTime >= thresholdFinish);

    /// <summary>What waited for a clip that is cut off never happens: nobody would expect it later.</summary>
    protected override void OnDeactivate()
    {
        if (_isUnderWay)
            _onFinishedCallback = null;
        _isUnderWay = false;
    }

    private async Coroutine PlayRoutine(MotionClip clip)
    {
        Animation.Clip = clip;
        Animation.Play();
        _isUnderWay = true;
        await Wait.Seconds(clip.Length * WhenToGoOn);
        _isUnderWay = false;
        GoOn();
    }

    private void GoOn()
    {
        var callback = _onFinishedCallback;
        _onFinishedCallback = null;
        callback?.Invoke();
    }
}
