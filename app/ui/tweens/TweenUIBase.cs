namespace Corvelle;

/// <summary>Moves one property between two values: forward when a screen shows, back when it hides.</summary>
internal abstract class TweenUIBase : VantorComponent
{
    internal bool _playOnEnable;
    protected ProgressionType _progressionType;
    protected bool _stopRequested;
    protected bool _stopResetToDestination;

    public enum ProgressionType { Origin, In_Progress, Destination }

    public ProgressionType Progression => _progressionType;

    public abstract void PlayForward();

    public abstract void PlayReverse();

    /// <summary>Ends a tween that moves back and forth when it reaches its origin the next time, or its destination if that is requested.</summary>
    public void StopTweener(bool resetToDestination = false)
    {
        _stopResetToDestination = resetToDestination;
        _stopRequested = true;
    }

    protected override void OnActivate()
    {
        if (_playOnEnable)
            PlayForward();
    }
}
