using Corvelle.Engine;

namespace Corvelle;

/// <summary>Keeps one ad of a unit loaded. The next one is requested when the last was watched or closed, or failed to load.</summary>
internal sealed class UnitIdManager
{
    private readonly AdsComponent _parent;
    private readonly UnitIdType _type;
    private readonly string _unitId;
    private MobileAd? _ad;
    private bool _isRequesting;

    public UnitIdManager(RewardingVideoAds parent, string unitId) => (_type, _parent, _unitId) = (UnitIdType.REWARD_VIDEO, parent, unitId);

    public UnitIdManager(InterstitialAds parent, string unitId) => (_type, _parent, _unitId) = (UnitIdType.INTERSTITIAL_VIDEO, parent, unitId);

    public enum UnitIdType { REWARD_VIDEO, INTERSTITIAL_VIDEO }

    public bool IsLoaded => _ad is { IsLoaded: true };

    /// <summary>Requests an ad after a delay, as soon as the ad network can be reached. Ignored while another request is waiting.</summary>
    public async Coroutine RequestIn(double seconds)
    {
        await AdMobManager.Instance.WaitForInitialization();
        if (_isRequesting)
            return;
        _isRequesting = true;
        await (seconds > 0 ? Wait.Seconds(seconds) : Wait.Frame);
        await Wait.Until(static () => MobileAds.CanReach);
        Request();
        _isRequesting = false;
    }

    /// <returns>Whether an ad was loaded.</returns>
    public bool Show()
    {
        ScreenTurn.Instance.MayTurnTo = ScreenOrientation.Automatic;
        if (!IsLoaded)
            return false;
        _ad!.Show();
        return true;
    }

    /// <summary>Replaces a loaded ad if it is personalised.</summary>
    public void ForgetPersonalised()
    {
        if (_ad is not { IsPersonalised: true })
            return;
        _ad = null;
        RequestAgain();
    }

    private void Request()
    {
        _parent.TriggerOnVideoReady(false);
        _ad = new MobileAd(_unitId, isRewarded: _type == UnitIdType.REWARD_VIDEO);
        _ad.Happened += what => VantorRoutineHost.Start(Handle(what));
        _ad.Load(AdMobManager.Instance.CreateAdRequest());
    }

    /// <summary>Handles the event one frame later: its listeners may show the next ad, for which the network has to be done with this one.</summary>
    private async Coroutine Handle(AdEvent what)
    {
        await Wait.Frame;
        bool hasFailed = what is AdEvent.OnAdFailedToLoad or AdEvent.OnAdFailedToShow;
        Log.Add(hasFailed ? LogLevel.ERROR : LogLevel.DEBUG, $"Unit ID {_unitId} : {what} event received");
        switch (what)
        {
            case AdEvent.OnAdLoaded:
                _parent.TriggerOnVideoReady(true);
                break;
            case AdEvent.OnAdFailedToLoad:
                RequestAgain(AdMobManager.delayBeforeRetry);
                break;
            case AdEvent.OnAdFailedToShow:
                RequestAgain();
                SafeArea.MainSafeArea?.ApplySafeArea();
                UI_Alert.StaticDisplay(null, i18n.Translate("ERROR_OCCURED"));
                break;
            case AdEvent.OnUserEarnedReward:
                RequestAgain();
                _parent.TriggerOnVideoWatchedCallbackEvent(true);
                break;
            case AdEvent.OnAdClosed:
                RequestAgain();
                SafeArea.MainSafeArea?.ApplySafeArea();
                _parent.TriggerOnVideoClosed();
                break;
        }
    }

    private void RequestAgain(double delay = 0) => VantorRoutineHost.Start(RequestIn(delay));
}
