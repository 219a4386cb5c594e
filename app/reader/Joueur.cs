/*
 * Connects or registers the reader on the scene's first frame and spreads the server's answer over
 * saves, names, energy, secret scenes and purchases. ConnectOrRegister gets the answer, and Apply
 * distributes it, raises OnPlayerConnectedEvent and starts LaunchStory. LaunchStory has the story
 * player request its progress, then shows messages one after another. The static methods give
 * other code, such as VideoOfTheDay, the device's data and the low-energy ad. Handlers must
 * subscribe before the answer arrives, because the event isn't repeated for latecomers.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Connects the reader to the book that is opened in the game scene; then the story player can request its first screen.</summary>
internal sealed class Joueur : VantorComponent, ISingleton<Joueur>
{
    private const double MaxSecondsAway = 300;
    private const double SecondsToFirstLine = 0.5;
    private const double SecondsToNews = 3;

    private readonly VideoOfTheDay _video;
    private DateTime? _pausedAt;

    public Joueur() => _video = new(this);

    /// <summary>
    /// Raised by Apply once the book counts as connected, so not after a failed request, for a save
    /// that is no longer played, or without a current book.
    /// </summary>
    public event Action? OnPlayerConnectedEvent;

    public static Joueur? Instance => Services.Find<Joueur>();

    /// <summary>
    /// True from the start of a request until Apply has marked the book as connected. While it is
    /// true, ConnectOrRegister returns without asking again.
    /// </summary>
    public bool ConnectOrRegisterInProgress { get; private set; }

    /// <summary>The first identifier that this device got.</summary>
    public static string GetFirstDeviceId()
    {
        // A null or empty stored value counts as missing. Once stored, the identifier is returned
        // unchanged, even if the device later reports another one.
        if (MyPrefs.GetString(VantorPrefs.DEVICE_FIRST_ID) is { Length: > 0 } known)
            return known;
        MyPrefs.SetString(VantorPrefs.DEVICE_FIRST_ID, Device.Instance.Id);
        return Device.Instance.Id;
    }

    public static string GetUserID() => Device.Instance.Id;

    public static string GetDeviceId() => Device.Instance.Id;

    /// <summary>The system's language, by its English name.</summary>
    public static string GetLang() => Device.Instance.Language.EnglishName;

    public static string GetPlatform() => Device.Instance.System;

    public static int GetDailyVideoReward() => ConfigSettings.Settings.dailyRewardValue;

    // The ad that is offered when little energy is left.

    public static bool IsMediatorReady() => AdsSetupController.Instance.IsRVMediatorReady(AdsSetupContent.SETUP_RV_INGAMELOWENERGY);

    public static bool IsAvailableNowOrSoon() => AdsSetupController.Instance.IsRVAvailableNowOrSoon(AdsSetupContent.SETUP_RV_INGAMELOWENERGY);

    public static double SecUntilNextOne() => AdsSetupController.Instance.SecUntilNextRV(AdsSetupContent.SETUP_RV_INGAMELOWENERGY);

    public static bool DisplayRV(Action<bool> callback) => AdsSetupController.Instance.WatchRV(AdsSetupContent.SETUP_RV_INGAMELOWENERGY, callback);

    /// <summary>Call when little energy is left: offers the video of the day.</summary>
    public static void VideoDuJourStatic() => Instance?._video.Offer();

    protected override void OnFirstFrame() => StartRoutine(ConnectOrRegister());

    /// <summary>Reloads the scene after a long pause, as the reader may have read on with another device.</summary>
    protected override void OnPause(bool paused)
    {
        // Without an earlier pause _pausedAt is null, the comparison is false and nothing is
        // reloaded. After 301 seconds away the scene is reloaded, after exactly 300 it isn't.
        if (paused)
            _pausedAt = Clock.UtcNow;            // the monotonic clock stops while the computer sleeps
        else if ((Clock.UtcNow - _pausedAt)?.TotalSeconds > MaxSecondsAway)
            SceneService.Instance.ReloadScene(null);
    }

    private static async Coroutine LaunchStory(int energyOfTheDay)
    {
        // The wait ends when Quality is no longer AUTO, so the benchmark is over before the first
        // line is requested. With a quality already chosen, this step is skipped.
        if (ConfigSettings.Settings.canFX && Performance.Instance.Quality == PerformanceQuality.AUTO)
        {
            FXController.Instance.LaunchBenchmark(null);
            await Wait.Until(() => Performance.Instance.Quality != PerformanceQuality.AUTO);
        }
        await Wait.Seconds(SecondsToFirstLine);
        // Looked up after the waits, as the scene may have been left meanwhile. Without a player,
        // the messages below are dropped too.
        if (HistoireGoogleFU.GetInstance() is not { } player)
            return;
        player.GetStoryProgressOnServer();
        if (!ConfigSettings.Settings.aioBuild)
        {
            await Wait.Until(ReadyForMessage.InStory);
            UI_PopupStoriesIncentive.Instance?.Show();
            if (energyOfTheDay > 0)
            {
                // Readiness is checked again after the delay, because something may have covered
                // the story during these three seconds.
                await Wait.Seconds(SecondsToNews);
                await Wait.Until(ReadyForMessage.InStory);
                await UI_Alert.Say(VideoOfTheDay.Translate("VOUS_AVEZ_GAGNE_X_ENERGIE", energyOfTheDay));
            }
        }
        if (!NewsHandler.Instance.IsReadyToShowNews)
            return;
        await Wait.Seconds(SecondsToNews);
        await Wait.Until(ReadyForMessage.InStory);
        NewsHandler.Instance.DisplayNews();
    }

    private async Coroutine ConnectOrRegister()
    {
        if (ConnectOrRegisterInProgress)
            return;
        ConnectOrRegisterInProgress = true;
        string? reader = Progression.Instance.CurrentBook?.GetJIDFromSave();
        if (await ConnectAnswer.Ask(reader) is { } answer)
        {
            // The request took time, so the save in play is compared with the successor of the
            // identifier that was sent. Without an identifier there is nothing to compare, and the
            // answer is applied.
            if (reader == null || SavesManager.Instance.IsPlayed(SavesManager.FindSuccessor(reader)))    // otherwise the scene is reloaded for another save
                await Apply(answer);
            return;
        }
        await UI_Alert.Say(ServerKeeper.Explain());
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }

    private async Coroutine Apply(ConnectAnswer answer)
    {
        var (progression, saves) = (Progression.Instance, SavesManager.Instance);
        var book = progression.CurrentBook;
        bool isMultiStory = ConfigSettings.Settings.aioBuild;
        if (!isMultiStory)
        {
            SaveTransferService.StandaloneSynchronizationStatus = answer.IsInLibrary
                ? SaveTransferService.StandaloneSyncStatus.Player_Id_Synced
                : SaveTransferService.StandaloneSyncStatus.Player_Id_Not_Synced;
        }
        // The group is taken over only while the book's game isn't marked as connected, which
        // happens further down. A later answer therefore leaves abGroup as it is.
        if (answer.Group != null && book is { BookGame.IsGameConnected: false })
            saves.GetCurrentActiveProfile()?.abGroup = answer.Group;
        // The single-story app passes the other identifier to DoFusion, the multi-story app
        // records it for this book's game alone. This comes before the names, which go to the
        // profile that is active afterwards.
        if (answer.OtherId is { } fusionId)
        {
            if (!isMultiStory)
                saves.DoFusion(fusionId);
            else if (book != null)
                saves.GetCurrentActiveProfile()?.SetGameInfos(book.BookGame, fusionId);
        }
        if (saves.GetCurrentActiveProfile() is { } profile)
        {
            profile.SetTokens(book?.HostBook, answer.Names);
            // The page that asks for the heroine's name reads it from here.
            if (book != null && profile.GetTokens(book.BookOfNames).Count == 0)
                profile.SetTokens(book.BookOfNames, answer.Names);
        }
        // A missing field is logged but doesn't end the connection: energy, pictures and the event
        // still follow.
        if (!answer.Progress.HasValue)
            Log.Error("Connect request reponse without 'progress' field");
        else if (!isMultiStory)
            await progression.CallbackProgressFromConnectRequest(answer.Progress);
        if (!isMultiStory)
            StoryReminders.Schedule();
        Energie.GetInstance()?.DisplayNRJ(Energie.AiOBonusEnergy, answer.Energy, answer.BonusEnergy);
        if (isMultiStory)
            TrackingSpooler.Instance.TrackCurrencies();
        SecretScene.UnlockSecretScenes(answer.Pictures);
        if (!isMultiStory)                       // the multi-story app has done this in its library
            Bank.Instance.OnConnect(answer.Purchases);
        // The steps above tolerate a missing book. From here on one is needed, so without it no
        // event is raised and no story starts.
        if (book == null)
        {
            Log.Error("Something wrong happened. Current Book is null");
            return;
        }
        // Both flags change before the event, so that its handlers already see a finished
        // connection. The story is launched after they have been called.
        book.BookGame.IsGameConnected = true;
        ConnectOrRegisterInProgress = false;
        OnPlayerConnectedEvent?.Invoke();
        VantorRoutineHost.Start(LaunchStory(answer.EnergyOfTheDay));
    }
}
