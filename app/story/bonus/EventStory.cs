using Corvelle.Engine;

namespace Corvelle;

/// <summary>A side story of an event: available for a limited time, and without having to be found.</summary>
internal sealed class EventStory : SideStory
{
    public EventStory(AbstractBook bookParent, int bookId, int index) : base(bookParent, bookId, index)
    {
        Type = BookType.ExtraEvent;
        _progressionType = ProgressionType.Available_not_paid;
        _toUnlock = false;
    }

    public bool IsExpired => ExpirationDate <= Clock.UtcNow;

    public override void Reset()
    {
        _progress = 0;
        _progressionType = IsExpired && !_purchased ? ProgressionType.Locked : ProgressionType.Available_not_paid;
        _paymentType = PaymentType.Payable;
        InvokeOnStateChange();
    }
}
