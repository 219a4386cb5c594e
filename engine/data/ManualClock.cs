namespace Corvelle.Engine;

/// <summary>A clock that only moves when <see cref="Advance"/> or <see cref="Sleep"/> is called.</summary>
public sealed class ManualClock : Clock
{
    private DateTime _date = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
    private double _elapsed;

    public override TimeZoneInfo Zone => LocalZone;

    /// <summary>The reader's time zone.</summary>
    public TimeZoneInfo LocalZone { get; set; } = TimeZoneInfo.Utc;

    protected override DateTime Date => _date;

    protected override double Elapsed => _elapsed;

    public void Advance(double seconds)
    {
        _elapsed += seconds;
        _date = _date.AddSeconds(seconds);
    }

    /// <summary>Simulates a sleeping computer: the date advances, but not the seconds since the start.</summary>
    public void Sleep(double seconds) => _date = _date.AddSeconds(seconds);
}
