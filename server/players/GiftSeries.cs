namespace Corvelle.Server;

/// <summary>How many days in a row a reader has taken the day's gift. Levels count from 0.</summary>
internal sealed class GiftSeries
{
    /// <summary>After so many days without a gift nothing is left of a series.</summary>
    private const int Longest = 3;

    /// <summary>The level taken last. Above today's, the series was broken yesterday and can still be saved.</summary>
    public int Previous { get; set; }

    /// <summary>Today's.</summary>
    public int Current { get; set; }

    public bool IsTaken { get; set; }

    /// <summary>The reader's day on which this held.</summary>
    public DateOnly Day { get; set; }

    public bool IsBroken => Current < Previous;

    /// <summary>Nothing was missed, or it was saved, and the next gift waits.</summary>
    public bool GoesOn => Current == Previous + 1 && !IsTaken;

    /// <summary>Goes through the midnights since it was last looked at. A clock that ran ahead by then costs no gift.</summary>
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

    /// <summary>Goes on where it was broken: that gift can be taken at once.</summary>
    public void Restore() => (Current, IsTaken) = (Previous + 1, false);

    public void GiveUp() => Previous = Math.Min(Previous, Current);
}
