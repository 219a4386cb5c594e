using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays one animation clip at a time on an object. The callback of a clip is called when three quarters of the clip are over.</summary>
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

    /// <summary>Returns the component of this type on an object. It is added if there is none.</summary>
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

    /// <summary>Plays a clip. If the callback of the previous clip is still due, it is called first.</summary>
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

    /// <param name="thresholdFinish">The part of the clip, from 0 to 1, after which it counts as finished.</param>
    public bool IsAnimationFinished(MotionClip? clip, float thresholdFinish) =>
        Animation.Clip == clip && (!Animation.IsPlaying || Animation.NormalizedTime >= thresholdFinish);

    /// <summary>Drops the callback of an interrupted clip; otherwise it would be called unexpectedly when the next clip is played.</summary>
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
