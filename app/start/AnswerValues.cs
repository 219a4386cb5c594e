using Corvelle.Engine;

namespace Corvelle;

/// <summary>Handles the values that any response of the game server may contain, before the caller gets the response.</summary>
internal static class AnswerValues
{
    /// <summary>The order of the values matters, because handling one may depend on what an earlier one has set.</summary>
    /// <param name="address">Address that the request was sent to.</param>
    public static void ParseValuesOnRequestJSON(Json answer, string address)
    {
        var settings = ConfigSettings.Settings;
        if (answer["deleted"].Text is { } deleted)
            SavesManager.Instance.FollowDeletion(deleted, answer["successor"].Text);
        // Another save has replaced this one. Connecting returns it; a story that is being opened connects by itself.
        if (answer["error"].Text == "unknown player" && AIO_LoadProgression.Instance is { } library
            && !ConfigSettings.IsURLOf(ConfigSettings.URL.CONNECT, address) && !ConfigSettings.IsURLOf(ConfigSettings.URL.CHAPTER_SET, address))
        {
            VantorRoutineHost.Start(library.Refresh());
        }
        if (answer["lost"].HasValue)
            VantorRoutineHost.Start(SavesManager.TellLoss());
        if (answer["actu_id"].HasValue && (!settings.aioBuild || address.Contains(settings.AIOHost + ConfigSettings.GetURLFor(ConfigSettings.URL.CONNECT))))
            NewsHandler.Instance.DeserializeNewsJSON(answer);
        if (answer["version_status"].HasValue)
            AppService.Instance.Version.CallbackCheckVersion(answer);
        if (answer["max_nrj"].HasValue)
            Energie.GetInstance()?.CallbackMaxEnergy(answer);
        if (settings.aioBuild && answer["dlb"].HasValue)
            RewardsManager.DailyLoginBonusController.DeserializeConnectJSON(answer);
        if (settings.aioBuild && answer["chal"].HasValue)
            RewardsManager.AchievementsChallengesController.DeserializeConnectJSON(answer);
        if (answer["reload"].Int == 1)
            Progression.SetCurrentStory(0, reload: true);
        if (answer["histoire_progression"].Int == 1 && IsAtTheBeginning(Progression.Instance))
        {
            Log.Debug("Reload Reload Reload Reload Reload !!", source: GetWWWCrypt.Source);
            SceneService.Instance.LoadScene(SceneType.GAME, null);
        }
        if (answer["dv"].Int is { } reward)
            (settings.dailyRewardAvailable, settings.dailyRewardValue) = (reward > 0, reward);
        if (answer["clearcache"].HasValue)
            CacheHandler.Instance.HandleCacheJSON(answer["clearcache"]);
    }

    private static bool IsAtTheBeginning(Progression progression) =>
        progression is { CurrentChapterAbsoluteId: 1, ProgressionValues: { sceneId: 1, phraseId: 1 } };
}
