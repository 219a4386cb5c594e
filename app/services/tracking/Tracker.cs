using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base class for analytics services. One that is added to <see cref="TrackingService"/> gets all events.</summary>
internal abstract class Tracker : IInitializable
{
    private bool _isInit;

    public event Action<IInitializable>? OnInitializedEvent;

    public bool TrackingConsent { get; set; } = true;

    public bool MarketingConsent { get; set; } = true;

    public virtual bool IsLoggedIn => false;

    public virtual string? ClientToken => null;

    public virtual string? ProfileID => null;

    public virtual bool IsInit => _isInit;

    public virtual TrackerType GetTrackerType() => TrackerType.NOT_DEFINED;

    public virtual void Create() { }

    /// <summary>Starts the service; <see cref="SetAsInitialized"/> follows when it is ready.</summary>
    public abstract void Init();

    public virtual bool IsActivated() => false;

    public virtual void SetConsent(bool trackingConsent, bool marketingConsent) => (TrackingConsent, MarketingConsent) = (trackingConsent, marketingConsent);

    public virtual void Login() { }

    public virtual void Logout() { }

    public virtual void ApplicationStop() { }

    /// <returns>False if the event has to be sent again.</returns>
    public virtual bool TrackEvent(string eventName, Json eventParameters) => true;

    protected void SetAsInitialized()
    {
        if (_isInit)
            return;
        _isInit = true;
        Log.Debug("Tracker Initialized", $"{GetTrackerType()}");
        OnInitializedEvent?.Invoke(this);
    }
}
