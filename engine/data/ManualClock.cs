namespace Corvelle.Engine;

/// <summary>A clock that stands still until it is moved.</summary>
public sealed class ManualClock : Clock
{
    private DateTime _date = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
    private double _elapsed;

    public override TimeZoneInfo Zone => LocalZone;

    /// <summary>Where the reader is.</summary>
    public TimeZoneInfo LocalZone { get; set; } = TimeZoneInfo.Utc;

    protected override DateTime Date => _date;

    protected override double Elapsed => _elapsed;

    public void Advance(double seconds)
    {
        _elapsed += seconds;
        _date = _date.AddSeconds(seconds);
    }

    /// <summary>The computer sleeps: only the date goes on.</summary>
    public void Sleep(double seconds) => _date = _date.AddSeconds(seconds);
}
