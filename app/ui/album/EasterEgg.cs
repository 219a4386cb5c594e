using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows a hidden picture, once, when its object is tapped in the right rhythm.</summary>
internal sealed class EasterEgg : Component, IPointerDown
{
    /// <summary>The number of taps in each group.</summary>
    internal required int[] sequence;

    /// <summary>Seconds from the first tap of a group until its taps are counted.</summary>
    internal float pauseBetweenSequence = 1;

    /// <summary>Seconds after which a group with too few taps restarts the whole sequence.</summary>
    internal float pauseBeforeEnd = 3;

    private float _elapsedTime;
    private int _taps;
    private int _step;
    private bool _wasFound;

    public void OnPointerDown(PointerEvent e) => _taps++;

    protected override void OnFrame()
    {
        if (_taps > 0)
            Count();
        if (_step < sequence.Length || _wasFound)
            return;
        _wasFound = true;
        Owner.Get<ClickToZoom>()!.Zoom();
    }

    private void Count()
    {
        _elapsedTime += Host.FrameLength;
        if (_elapsedTime > pauseBeforeEnd)
            (_elapsedTime, _taps, _step) = (0, 0, 0);
        else if (_step >= sequence.Length)
            return;
        else if (_elapsedTime <= pauseBetweenSequence)
        {
            if (_taps > sequence[_step])
                (_elapsedTime, _taps, _step) = (0, 0, 0);
        }
        else if (_taps == sequence[_step])
            (_elapsedTime, _taps, _step) = (0, 0, _step + 1);
    }
}
