using Corvelle.Engine;

namespace Corvelle;

/// <summary>A timer in real time, which continues through scene changes. It checks the clock once a second, so it may end up to a second late.</summary>
/// <param name="duration">Seconds.</param>
/// <param name="loop">Starts again by itself.</param>
internal sealed class Timer(double duration, bool loop)
{
    private const double Period = 1;

    private (double Seconds, DateTime Date) _startTimeStamp;
    private bool _running;
    private int _run;                            // a start or stop makes the routine of an earlier run end

    /// <summary>A run is over. The listener may stop or restart the timer.</summary>
    public event Callback? OnTimerFinishedEvent;

    public double Duration { get; set; } = duration;

    public bool Loop { get; set; } = loop;

    /// <summary>Seconds since the start, as of the last check of the clock.</summary>
    public double ElapsedTime { get; private set; }

    public double Countdown => Duration - ElapsedTime;

    /// <summary>Whole days are left out.</summary>
    public string DisplayCountdown => TimeSpan.FromSeconds(Countdown).ToString(@"hh\:mm\:ss");

    public double Percent => ElapsedTime / Duration;

    public void StartTimer()
    {
        if (_running)
            return;
        _running = true;
        ResetTimer();
        VantorRoutineHost.Start(Check(++_run));
    }

    public void StopTimer()
    {
        _running = false;
        _run++;
    }

    /// <summary>Measures from now on.</summary>
    public void ResetTimer() => (_startTimeStamp, ElapsedTime) = ((Clock.Seconds, Clock.UtcNow), 0);

    /// <summary>The steady clock stands still while the computer sleeps, and the date can be set back: the longer time is the true one.</summary>
    private double Measure() => Math.Max(Clock.Seconds - _startTimeStamp.Seconds, (Clock.UtcNow - _startTimeStamp.Date).TotalSeconds);

    private async Coroutine Check(int run)
    {
        while (run == _run)
        {
            ElapsedTime = Measure();
            if (ElapsedTime >= Duration)
            {
                _running = false;
                OnTimerFinishedEvent?.Invoke();
                if (!Loop || run != _run)
                    return;
                _running = true;
                ResetTimer();
            }
            await Wait.RealSeconds(Period);
        }
    }
}
