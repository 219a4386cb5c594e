using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks for a rating, once for each version of the app.</summary>
internal sealed class DeviceRater
{
    private const string NeverAsked = "-1", Ready = "0";

    private readonly string _lastRate = MyPrefs.GetString(VantorPrefs.SHOP_RATER, NeverAsked);

    public DeviceRater()
    {
        if (_lastRate == NeverAsked)
            MyPrefs.SetString(VantorPrefs.SHOP_RATER, Ready);
    }

    public static DeviceRater Instance => Services.Get<DeviceRater>();

    public bool UserHasAlreadyRated => _lastRate == ConfigSettings.Settings.bundleVersion;

    public void ShowRaterIfNeeded()
    {
        if (!UserHasAlreadyRated)
            ShowDeviceRater();
    }

    public void ShowDeviceRater()
    {
        MyPrefs.SetString(VantorPrefs.SHOP_RATER, ConfigSettings.Settings.bundleVersion);
        var tracking = TrackingSpooler.Instance;
        tracking.TrackNavigationEvent("Ingame", "Rater", "", null);
        tracking.TrackCustomEvent(TrackingEvents.PLAYER_RATED, new() { ["stars"] = 5 });
        UI_Alert.StaticDisplay(null, i18n.GetInstance().getTranslation("RATE_APP"));
    }
}
