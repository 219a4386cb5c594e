using Corvelle.Engine;

namespace Corvelle;

/// <summary>Manages the timed offers of the current reader. There are none until the game server has sent the date of her registration.</summary>
internal sealed class TimedOfferController : IStartable
{
    private readonly Dictionary<string, TimedOffer> _timedOffers = [];
    private DateTime _registrationDate = DateTime.MinValue;
    private string _saveId = "";

    public delegate void OnOfferUpdate(string id);

    /// <summary>Raised when an offer has started or ended.</summary>
    public event Action<string>? OnTimedOfferUpdate;

    public static TimedOfferController Instance => Services.Get<TimedOfferController>();

    public void Start()
    {
        _saveId = SavesManager.Instance.GetSaveId();
        SavesManager.Instance.onSwitchActiveProfile += OnSwitchActiveProfile;
    }

    /// <summary>Sets the date of the reader's registration. Later calls are ignored until the reader changes.</summary>
    public void SetPlayerRegisterationDate(long unixDateInSec)
    {
        _saveId = SavesManager.Instance.GetSaveId();     // the answer that contains the date may have given the reader another id
        if (unixDateInSec <= 0 || _registrationDate != DateTime.MinValue)
            return;
        _registrationDate = TimedOffer.ComputeEndDate(DateTime.UnixEpoch, unixDateInSec);
        CreateTimedOffers();
    }

    /// <summary>Call when the catalogue or the reader has changed.</summary>
    public void CreateTimedOffers()
    {
        if (_registrationDate == DateTime.MinValue)
            return;
        Clear();
        foreach (var item in ShopModel.Instance.TimedOffersShopItems)
        {
            item.SetRegistrationDate(_registrationDate);
            if (item.StartDate is { } start && item.EndDate > Clock.UtcNow)
                _timedOffers[item.Id] = new(item.Id, start, item.EndDate, OnOfferStartsDelegate, OnOfferEndsDelegate);
        }
    }

    public TimeSpan GetRemainingTime(string id) => _timedOffers.GetValueOrDefault(id)?.GetTimeLeft() ?? TimeSpan.Zero;

    public bool IsEndlessOffer(string id) => _timedOffers.GetValueOrDefault(id) is { IsEndlessOffer: true };

    public bool IsAvailable(string id) => _timedOffers.GetValueOrDefault(id)?.IsAvailable() ?? false;

    private void Clear()
    {
        foreach (var offer in _timedOffers.Values)
            offer.Dispose();
        _timedOffers.Clear();
    }

    private void OnOfferStartsDelegate(string id) => OnTimedOfferUpdate?.Invoke(id);

    private void OnOfferEndsDelegate(string id)
    {
        if (_timedOffers.Remove(id, out var offer))
            offer.Dispose();
        OnTimedOfferUpdate?.Invoke(id);
    }

    /// <summary>The event is also raised when the reader stays the same. The date must be kept then, because the server doesn't send it again.</summary>
    private void OnSwitchActiveProfile()
    {
        string saveId = SavesManager.Instance.GetSaveId();
        if (saveId == _saveId)
            return;
        _saveId = saveId;
        Clear();
        _registrationDate = DateTime.MinValue;
    }
}
