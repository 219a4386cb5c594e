namespace Corvelle;

/// <summary>Several tweens that are played together.</summary>
internal sealed class TweenUICollection : VantorComponent
{
    internal TweenUIBase?[] _tweeners = [];

    /// <summary>Takes all tweens at and below its object instead of the given ones.</summary>
    internal bool _referenceAllChildrenTweeners;

    public enum PlayMode { None, Forward, Reverse }

    public PlayMode LastPlayMode { get; private set; }

    public void PlayForward()
    {
        _tweeners.PlayAllTweenersForward();
        LastPlayMode = PlayMode.Forward;
    }

    public void PlayReverse()
    {
        _tweeners.PlayAllTweenersReverse();
        LastPlayMode = PlayMode.Reverse;
    }

    protected override void OnCreate()
    {
        if (_referenceAllChildrenTweeners)
            _tweeners = [.. Owner.GetBelow<TweenUIBase>()];
    }
}
