using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class Progression
{
    /// <summary>Stored instead of a time as long as the energy of some book isn't full.</summary>
    private const string Missing = "0";

    /// <summary>Tells the reader, once, that the energy of all books is full again. Ends when she has closed the message.</summary>
    public async Coroutine CheckDailyEnergyRefill()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() is not { } profile || Energie.GetInstance() is not { MaxEnergy: > 0 and var full })
            return;
        string key = $"{profile.Id}-{VantorPrefs.STORIES_REFILL_DAILY_ENERGY}", known = MyPrefs.GetString(key);
        if (_hostBookDict.Values.Any(book => book.Energy >= 0 && book.Energy < full))
        {
            MyPrefs.SetString(key, Missing);
            return;
        }
        // If the app was closed while reading, the lower energy was never noted here, so the time of reading counts, too.
        var read = DateTime.UnixEpoch.AddSeconds(Math.Max(0, GetLastPlayedSeason()?.LastChapterPlayedTimeStamp ?? 0));
        _ = long.TryParse(known, CultureInfo.InvariantCulture, out long told);
        bool hasReadBefore = read > DateTime.UnixEpoch && read.Ticks > told && read.Date < Clock.UtcNow.Date;
        if (known != Missing && !hasReadBefore)
            return;
        MyPrefs.SetString(key, Clock.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        if (UI_EnergyDailyRefilled.Instance is not { } popup)
        {
            await UI_Alert.Say(i18n.Translate("AIO_ENERGY_DAILY_REFILL"));
            return;
        }
        popup.Show();
        await Wait.Until(() => !Component.Alive(popup) || !popup.IsShown);
    }
}
