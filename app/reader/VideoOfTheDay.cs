using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// In the single-story app, offers energy for an ad once a day when little is left. If the reader declines, she is asked again on that day
/// only when none is left.
/// </summary>
internal sealed class VideoOfTheDay(Joueur player)
{
    private bool _isOffering;

    private static string RefusalKey => SavesManager.Instance.GetSaveId() + VantorPrefs.VIDEO_REFUSED;

    private static bool IsDue => ConfigSettings.Settings.dailyRewardAvailable
        && (MyPrefs.GetString(RefusalKey) != DateParser.Today || Energie.GetInstance() is { TotalEnergy: 0 });

    public void Offer()
    {
        if (Config.GetInstance() != null && !_isOffering && IsDue)
            player.StartRoutine(nameof(AskAndShow), AskAndShow());
    }

    /// <summary>Replaces "{X}" by the energy that the ad brings.</summary>
    public static string Translate(string key, int energy) => i18n.Translate(key).Replace("{X}", energy.ToString(CultureInfo.InvariantCulture));

    /// <summary>Offers the ad and, if the reader agrees, shows it.</summary>
    private async Coroutine AskAndShow()
    {
        _isOffering = true;
        try
        {
            await Wait.Until(ReadyForMessage.InStory);
            if (!Joueur.IsAvailableNowOrSoon() || Joueur.SecUntilNextOne() > 0)
                return;
            var settings = ConfigSettings.Settings;
            string question = Translate("VIDEO_REWARD_PROMPT", settings.dailyRewardValue);
            if (await UI_Confirm.GetAnswer(question, i18n.Translate("OUI"), i18n.Translate("NON")) is not { } isWanted)
                return;
            if (!isWanted)
            {
                MyPrefs.SetString(RefusalKey, DateParser.Today);
                return;
            }
            settings.dailyRewardAvailable = false;
            TrackingSpooler.Instance.TrackRVAd(AdsSetupContent.SETUP_RV_INGAMELOWENERGY, "Video_of_the_day", settings.dailyRewardValue, OnVideoSeen);
        }
        finally
        {
            _isOffering = false;
        }
    }

    private static void OnVideoSeen(bool isWatched)
    {
        if (isWatched)
            VantorRoutineHost.Start(GetPaid());
        else
            Log.Warning("user cancel video.", source: "Reward Ad Display");
    }

    private static async Coroutine GetPaid()
    {
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.VIDEO_OF_THE_DAY, new() { ["id"] = SavesManager.Instance.GetSaveId() });
        if (answer?["energie"].Int is not { } energy)
        {
            await UI_Alert.Say(ServerKeeper.Explain());
            SceneService.Instance.ReloadScene(null);
            return;
        }
        Energie.GetInstance()?.DisplayNRJ(Energie.AiOBonusEnergy, energy, answer["energie_bonus"].Int ?? 0);
        await UI_Alert.Say(Translate("VOUS_AVEZ_GAGNE_X_ENERGIE", ConfigSettings.Settings.dailyRewardValue));
    }
}
