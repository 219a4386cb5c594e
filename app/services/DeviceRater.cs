/*
 * Opens the review panel at most once per bundle version when asked through ShowRaterIfNeeded, by
 * comparing the stored version with the current one; ShowDeviceRater skips that check.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks for a rating, once for each version of the app.</summary>
internal sealed class DeviceRater
{
    private const string NeverAsked = "-1", Ready = "0";

    private string _lastRate = MyPrefs.GetString(VantorPrefs.SHOP_RATER, NeverAsked);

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
        // Stored before the panel opens, so this version counts as rated even if the reader closes
        // the panel without answering.
        _lastRate = ConfigSettings.Settings.bundleVersion;
        MyPrefs.SetString(VantorPrefs.SHOP_RATER, _lastRate);
        var tracking = TrackingSpooler.Instance;
        tracking.TrackNavigationEvent("Ingame", "Rater", "", null);
        tracking.TrackRated(5);
        ReviewPanel.Open();
    }
}
