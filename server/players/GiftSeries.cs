namespace Corvelle.Server;

/// <summary>How many days in a row a reader has taken the day's gift. Levels count from 0.</summary>
internal sealed class GiftSeries
{
    /// <summary>Maximum number of nights to process: by then a series without a new gift is lost completely.</summary>
    private const int Longest = 3;

    /// <summary>Level of the gift taken last. If it is above Current, the series was broken yesterday and can still be restored.</summary>
    public int Previous { get; set; }

    /// <summary>Level of today's gift.</summary>
    public int Current { get; set; }

    public bool IsTaken { get; set; }

    /// <summary>Day, in the reader's calendar, for which these values are valid.</summary>
    public DateOnly Day { get; set; }

    public bool IsBroken => Current < Previous;

    /// <summary>True if the series is unbroken or was restored, and today's gift hasn't been taken yet.</summary>
    public bool GoesOn => Current == Previous + 1 && !IsTaken;

    /// <summary>
    /// Updates the series for each night since the last update. If Day is in the
    /// future, because the clock was ahead, it counts as yesterday: no gift is lost.
    /// </summary>
    public GiftSeries On(DateOnly today)
    {
        if (Day > today)
            Day = today.AddDays(-1);
        for (var nights = Math.Min(Longest, today.DayNumber - Day.DayNumber); nights > 0; nights--)
        {
            (Previous, Current) = IsTaken ? (Current, Current + 1) : (IsBroken ? 0 : Previous, 0);
            IsTaken = false;
        }
        Day = today;
        return this;
    }

    public void Take()
    {
        if (!IsBroken)
            Previous = Current;
        IsTaken = true;
    }

    /// <summary>Restores a broken series: its next gift can be taken at once.</summary>
    public void Restore() => (Current, IsTaken) = (Previous + 1, false);

    public void GiveUp() => Previous = Math.Min(Previous, Current);
}
