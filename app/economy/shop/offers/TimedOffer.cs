/*
 * Tracks one offer from its start to its end with at most one running timer. SetupTimer waits for
 * the start or, once the offer runs, for the end; the start event calls it again to move on to the
 * second phase. Whoever drops an offer early must dispose it, or its timer would still call back.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An offer with a limited time. It calls back when it starts and when it ends.</summary>
internal sealed class TimedOffer : IDisposable
{
    private readonly string _id = "";
    private readonly DateTime _start;
    private readonly DateTime _end;
    private readonly TimedOfferController.OnOfferUpdate? _onOfferStartsDelegate;
    private readonly TimedOfferController.OnOfferUpdate? _onOfferEndsDelegate;
    private Timer? _timer;

    /// <param name="UTCEndDate"><see cref="DateTime.MaxValue"/> for an offer without end.</param>
    public TimedOffer(string id, DateTime UTCstartDate, DateTime UTCEndDate,
        TimedOfferController.OnOfferUpdate onOfferStartsDelegate, TimedOfferController.OnOfferUpdate onOfferEndsDelegate)
    {
        // An outdated offer keeps the default values: no timer, no delegates, and both dates at
        // DateTime.MinValue, so that IsAvailable returns false.
        if (Clock.UtcNow >= UTCEndDate)
        {
            Log.Warning("Constructor", "You try to create a timed offer already outdated. You should compare to DateTime.UtcNow first.");
            return;
        }
        (_id, _start, _end) = (id, UTCstartDate, UTCEndDate);
        (_onOfferStartsDelegate, _onOfferEndsDelegate) = (onOfferStartsDelegate, onOfferEndsDelegate);
        SetupTimer();
    }

    public bool IsEndlessOffer => _end == DateTime.MaxValue;

    /// <returns><see cref="DateTime.MaxValue"/> if the result would be even later.</returns>
    public static DateTime ComputeEndDate(DateTime UTCstartDate, long durationInSec) =>
        durationInSec >= (DateTime.MaxValue - UTCstartDate).TotalSeconds ? DateTime.MaxValue : UTCstartDate.AddSeconds(durationInSec);

    /// <summary>
    /// The start is included and the end is not: an offer from 10:00 to 12:00 is available at 10:00
    /// but no longer at 12:00.
    /// </summary>
    public bool IsAvailable() => _start <= Clock.UtcNow && Clock.UtcNow < _end;

    /// <summary>Negative when the offer is over.</summary>
    public TimeSpan GetTimeLeft() => _end - Clock.UtcNow;

    /// <summary>
    /// Can be called repeatedly: the end event disposes the offer, and TimedOfferController does so
    /// again when it removes it.
    /// </summary>
    public void Dispose()
    {
        _timer?.StopTimer();
        _timer = null;
    }

    /// <summary>
    /// The constructor has ruled out a past end, so an offer that isn't available there is still to
    /// start. An endless offer that is running needs no timer.
    /// </summary>
    private void SetupTimer()
    {
        if (!IsAvailable())
            CreateAndStartTimer(_start - Clock.UtcNow, OnOfferStartsTimerEvent);
        else if (!IsEndlessOffer)
            CreateAndStartTimer(GetTimeLeft(), OnOfferEndsTimerEvent);
    }

    private void CreateAndStartTimer(TimeSpan interval, Callback callback)
    {
        _timer = new(interval.TotalSeconds, loop: false);
        _timer.OnTimerFinishedEvent += callback;
        _timer.StartTimer();
    }

    /// <summary>
    /// The timer for the end is set up before the delegate runs, so a delegate that disposes the
    /// offer stops that timer as well.
    /// </summary>
    private void OnOfferStartsTimerEvent()
    {
        Dispose();
        SetupTimer();
        _onOfferStartsDelegate?.Invoke(_id);
    }

    private void OnOfferEndsTimerEvent()
    {
        Dispose();
        _onOfferEndsDelegate?.Invoke(_id);
    }
}
