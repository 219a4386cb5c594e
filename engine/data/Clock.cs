using System.Diagnostics;

namespace Corvelle.Engine;

/// <summary>Real time: dates, and seconds since the program started. Frames have their own time in <see cref="Host.Time"/>.</summary>
public class Clock
{
    private readonly long _start = Stopwatch.GetTimestamp();

    private static Clock Instance => Services.Get<Clock>();

    public static DateTime UtcNow => Instance.Date;

    /// <summary><see cref="UtcNow"/> in the reader's time zone.</summary>
    public static DateTime LocalNow => ToLocal(UtcNow);

    /// <summary>Real seconds since the start; never goes back.</summary>
    public static double Seconds => Instance.Elapsed;

    public virtual TimeZoneInfo Zone => TimeZoneInfo.Local;

    /// <summary>Converts a time in UTC to the reader's time zone.</summary>
    public static DateTime ToLocal(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(utc, Instance.Zone);

#pragma warning disable RS0030 // the one place that asks the system
    protected virtual DateTime Date => DateTime.UtcNow;
#pragma warning restore RS0030

    protected virtual double Elapsed => Stopwatch.GetElapsedTime(_start).TotalSeconds;
}
