using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class Progression
{
    /// <summary>Tells, once, that the energy of all books is full again since the reader has last read. It ends when she has seen it.</summary>
    public IEnumerator<Wait> CheckDailyEnergyRefill()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() is not { } profile || Energie.GetInstance() is not { MaxEnergy: > 0 and var full })
            yield break;
        string key = $"{profile.Id}-{VantorPrefs.STORIES_REFILL_DAILY_ENERGY}";
        _ = long.TryParse(MyPrefs.GetString(key), CultureInfo.InvariantCulture, out long told);
        var read = DateTime.UnixEpoch.AddSeconds(Math.Max(0, GetLastPlayedSeason()?.LastChapterPlayedTimeStamp ?? 0));
        bool isNewDay = read > DateTime.UnixEpoch && read.Ticks > told && read.Date < Clock.UtcNow.Date;
        if (!isNewDay || _hostBookDict.Values.Any(book => book.Energy >= 0 && book.Energy < full))
            yield break;
        MyPrefs.SetString(key, Clock.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture));
        if (UI_EnergyDailyRefilled.Instance is not { } popup)
        {
            yield return Wait.For(UI_Alert.Say(i18n.GetInstance().getTranslation("AIO_ENERGY_DAILY_REFILL")));
            yield break;
        }
        popup.Show();
        yield return Wait.Until(() => !Component.Alive(popup) || !popup.IsShown);
    }
}
