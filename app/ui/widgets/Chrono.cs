/*
 * Counts down to the moment in _endTime and writes the remaining time into a label. SetSec and
 * SetCallback prepare a run and Go starts it by turning the duration into an end time. OnFrame
 * then calls Display until nothing remains, when the callback is invoked.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Counts down in a label.</summary>
internal sealed class Chrono : VantorUI
{
    internal Label? _label;
    private double _endTime = -1;
    private float _duration = -1;
    private bool _isEnded;
    private bool _isStarted;
    private CallbackEventHandler? _onTimerEndedCallback;
    private bool _disableAfterEnd;

    public delegate void CallbackEventHandler();

    public bool IsEnded => _isEnded;

    /// <summary>Seconds; below 0 when it is over.</summary>
    public double Remaining => _endTime - Clock.Seconds;

    public void SetSec(float s) => _duration = s;

    public void SetCallback(bool disableAfterEnd, CallbackEventHandler? c) => (_disableAfterEnd, _onTimerEndedCallback) = (disableAfterEnd, c);

    public void Go()
    {
        _endTime = Clock.Seconds + _duration;
        if (_duration > 0)
            Owner.Active = true;
        _label ??= Owner.Get<Label>();
        (_isEnded, _isStarted) = (false, true);
        // A duration of 0 or less, such as the initial -1, ends here at once instead of at the
        // next frame.
        if (Remaining <= 0)
            Display();
    }

    protected override void OnFrame()
    {
        if (_isStarted)
            Display();
    }

    private void Display()
    {
        double remaining = Remaining;
        if (remaining <= 0)
        {
            (_isEnded, _isStarted) = (true, false);
            // The flags are already changed, so the callback sees IsEnded as true.
            _onTimerEndedCallback?.Invoke();
            if (_disableAfterEnd)
                Owner.Active = false;
            // The format writes no minus sign, so being 1.2 seconds late would otherwise read as
            // 00:01.
            remaining = 0;
        }
        var left = TimeSpan.FromSeconds(remaining);
        // 90 seconds give 01:30, and 3700 seconds give 01:01:40.
        string text = left.ToString(left.Hours < 1 ? @"mm\:ss" : @"hh\:mm\:ss");
        if (_label != null && _label.Text != text)
            _label.Text = text;
    }
}
