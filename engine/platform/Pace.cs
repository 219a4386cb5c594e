using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>
/// When the frames of a window begin. There are 60 a second, whatever a picture takes. What a reader does, and what comes back for it,
/// begins the next one at once; those after it wait a little longer until the clock has caught up. All times are ticks of <see cref="Stopwatch"/>.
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
    private long _pressedAt;                     // a start is a press, too: somebody waits for it
    private bool _isHurried;

    /// <summary>Ticks until the next frame; none are left when it is due.</summary>
    public long Left(long now)
    {
        if (_isHurried)
            return _next - MostAhead * FrameLength - now;
        if (_frame - _changedAt > Memory)
            return _next + 3 * FrameLength - now;                              // four frames in one go wake the processor once
        return Math.Min(_next, _began + FrameLength * 3 / 2) - now;            // after haste: rain that stood still would be seen
    }

    /// <summary>Begins what is due, and says how many frames that are. Only the last needs to be drawn.</summary>
    public int Begin(long now)
    {
        int due = (int)Math.Clamp((now - _next) / FrameLength + 1, 1, MostMissed);
        _next = Math.Max(_next + due * FrameLength, now);
        _began = now;
        _frame += due;
        _isHurried = false;
        return due;
    }

    /// <summary>The picture has changed, or may soon: frames come one by one again.</summary>
    public void NoteChange() => _changedAt = _frame;

    /// <summary>The reader pressed something.</summary>
    public void Press()
    {
        _pressedAt = _frame;
        _isHurried = true;
    }

    /// <summary>Work has come back from another thread. Soon after a press the reader waits for it.</summary>
    public void NoteResult() => _isHurried |= _frame - _pressedAt <= Memory;
}
