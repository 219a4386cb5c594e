using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>
/// Decides when the frames of a window begin: 60 a second, however long drawing takes. After input, or a result that the reader waits for,
/// the next frame begins immediately, and later ones are delayed until the clock has caught up. Times are ticks of <see cref="Stopwatch"/>.
/// </summary>
internal sealed class Pace(long now)
{
    private const int MostMissed = 15;
    private const int MostAhead = 6;
    private const int Memory = 30;               // frames

    public static readonly long FrameLength = (long)(Stopwatch.Frequency * (double)Host.FrameLength);

    private long _next = now;
    private long _began = now;
    private long _frame;
    private long _changedAt;
    private long _pressedAt;                     // 0: the start of the program counts as a press, because the reader waits for it
    private bool _isHurried;

    /// <summary>Ticks until the next frame; 0 or less if it is due.</summary>
    public long Left(long now)
    {
        if (_isHurried)
            return _next - MostAhead * FrameLength - now;
        if (_frame - _changedAt > Memory)
            return _next + 3 * FrameLength - now;                              // nothing changes: four frames at a time wake the CPU less often
        return Math.Min(_next, _began + FrameLength * 3 / 2) - now;            // limits the delay after an early frame, so that animations don't stop visibly
    }

    /// <summary>Begins the frames that are due, and returns their number. Only the last one needs to be drawn.</summary>
    public int Begin(long now)
    {
        int due = (int)Math.Clamp((now - _next) / FrameLength + 1, 1, MostMissed);
        _next = Math.Max(_next + due * FrameLength, now);
        _began = now;
        _frame += due;
        _isHurried = false;
        return due;
    }

    /// <summary>Call when the picture has changed or may change soon: frames then run one by one again.</summary>
    public void NoteChange() => _changedAt = _frame;

    /// <summary>Call when the reader has pressed something: the next frame then begins immediately.</summary>
    public void Press()
    {
        _pressedAt = _frame;
        _isHurried = true;
    }

    /// <summary>Call when another thread has returned a result. Soon after a press the next frame then begins immediately.</summary>
    public void NoteResult() => _isHurried |= _frame - _pressedAt <= Memory;
}
