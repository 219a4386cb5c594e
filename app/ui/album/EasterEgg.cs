using Corvelle.Engine;

namespace Corvelle;

/// <summary>Who taps its object in the right rhythm sees the picture that it hides, once.</summary>
internal sealed class EasterEgg : Component, IPointerDown
{
    /// <summary>How often to tap, group by group.</summary>
    internal required int[] sequence;

    /// <summary>Seconds from the first tap of a group until it counts.</summary>
    internal float pauseBetweenSequence = 1;

    /// <summary>Seconds after which a group with too few taps means that all begins anew.</summary>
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
