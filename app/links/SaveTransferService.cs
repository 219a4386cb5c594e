using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Transfers a save from the single-story app to the multi-story app, by a link ("save?") that the first opens and the second handles.</summary>
internal sealed class SaveTransferService : VantorComponent, ISingleton<SaveTransferService>
{
    private const string SaveTranformUrlFix = "save?";
    private const double SecondsToLeave = 1;

    private static readonly PerRun<bool> _standaloneSyncedWithAio = new(static () => false);

    /// <summary>Links that were handled. They are stored, because the last link is received again each time that the home scene is loaded.</summary>
    private static readonly PerRun<HashSet<string>> _redeemed = new(static () => []);

    private string _deeplinkReceived = "";

    public enum StandaloneSyncStatus { No_Player_Id_Found, Player_Id_Not_Synced, Player_Id_Synced }

    /// <summary>Raised when the multi-story app has taken over this app's save, or no longer has it.</summary>
    public static event Action? OnStandaloneSyncChangeToAioEvent
    {
        add => Services.Get<Listeners>().Changed += value;
        remove => Services.Get<Listeners>().Changed -= value;
    }

    public static SaveTransferService? Instance => Services.Find<SaveTransferService>();

    /// <summary>Whether there is a save on this device, and whether the multi-story app has it.</summary>
    public static StandaloneSyncStatus StandaloneSynchronizationStatus
    {
        get => _standaloneSyncedWithAio.Value ? StandaloneSyncStatus.Player_Id_Synced
            : SavesManager.Instance._currentSaveId == "" ? StandaloneSyncStatus.No_Player_Id_Found
            : StandaloneSyncStatus.Player_Id_Not_Synced;
        set
        {
            bool isSynced = value == StandaloneSyncStatus.Player_Id_Synced;
            if (_standaloneSyncedWithAio.Value == isSynced)
                return;
            _standaloneSyncedWithAio.Value = isSynced;
            Services.Get<Listeners>().Changed?.Invoke();
        }
    }

    /// <summary>The store page of the multi-story app. The parameters tell the store which app the reader comes from.</summary>
    public static string AIO_STORE_URL =>
        $"{AppVersion.StorePage(ConfigSettingsAsset.MultiStory().bundleID)}&pid=crosssale&c={ConfigSettings.Settings.appName.ToLowerInvariant()}_home";

    public static bool IsSave(string code) => code.StartsWith(SaveTranformUrlFix, StringComparison.Ordinal);

    public static SceneObject Template() => new(nameof(SaveTransferService)) { Components = { new SaveTransferService() } };

    public static string GetRedeemCodeFromSave(SavesManager.Profile.GameSaveTransfer save) =>
        DeepLinkingService.AIOBaseSaveURL + SaveTranformUrlFix + string.Join(DeepLinkingService.linkParamSeparators[0], new (string Key, object Value)[]
        {
            ("gameid", save.id), ("jid", save.jid), ("ch", save.chapter), ("s", save.season), ("sch", save.season_chapter), ("nrj", save.energy),
            ("bonus", save.bonus_energy), ("ss", save.secret_scenes), ("vly", save.vly),
            ("ticks", Clock.LocalNow.Ticks),     // a repeated link would be ignored
        }.Select(static pair => string.Create(CultureInfo.InvariantCulture, $"{pair.Key}={pair.Value}")));

    /// <summary>Reads the save in a link. Invalid numbers become 0; unknown parameters are kept in hashTokens.</summary>
    public static SavesManager.Profile.GameSaveTransfer GetSaveFromRedeemCode(string code)
    {
        var save = new SavesManager.Profile.GameSaveTransfer();
        foreach (var (key, value) in DeepLinkingService.ReadParameters(code))
        {
            int number = int.TryParse(value, CultureInfo.InvariantCulture, out int read) ? read : 0;
            switch (key)
            {
                case "gameid": save.id = number; break;
                case "jid": save.jid = value; break;
                case "ch": save.chapter = number; break;
                case "s": save.season = number; break;
                case "sch": save.season_chapter = number; break;
                case "nrj": save.energy = number; break;
                case "bonus": save.bonus_energy = number; break;
                case "ss": save.secret_scenes = number; break;
                case "vly": save.vly = number; break;
                default: save.hashTokens[key] = value; break;
            }
        }
        return save;
    }

    /// <summary>Opens an address, or another one if the system can't open the first.</summary>
    /// <param name="callback">Receives whether the first address was opened, which takes the reader out of this app.</param>
    public static void OpenURLWithFallback(string baseURL, string fallbackURL, Action<bool>? callback) =>
        Instance?.StartRoutine(OpenWithFallback(baseURL, fallbackURL, callback));

    /// <summary>Opens the multi-story app and passes it this app's save, or opens its store page if it isn't installed.</summary>
    public static void HandOver()
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() == null)
            return;
        if (Progression.Instance.CurrentBook is { } book)
            Instance?.StartRoutine(nameof(HandOver), HandOver(book.BookGame));
        else
            UrlOpener.Instance.Open(AIO_STORE_URL);
    }

    public void DeepLinkReceived(string code)
    {
        if (IsSave(code) && !_redeemed.Value.Contains(code))
            StartRoutine(nameof(Follow), Follow(code));
    }

    /// <summary>Asks the reader which save to continue with: the one in the link or the one on this device.</summary>
    public void DoRedeem(string code)
    {
        var save = GetSaveFromRedeemCode(code);
        if (Progression.Instance.GetGame(save.id) == null || save.jid == "")
        {
            Tell("SAVE_TRANSFER_ERROR_CODE");
            return;
        }
        if (SavesManager.Instance.GetCurrentActiveProfile() is not { } profile)
        {
            Tell("SAVE_TRANSFER_ERROR_NO_ACCOUNT");
            return;
        }
        StartRoutine(Offer(profile, save, profile.GetGameTransferInfo(save.id)));
    }

    public void ValidateSaveTransfer(SavesManager.Profile.GameSaveTransfer save, bool overwriteAccountSave)
    {
        if (SavesManager.Instance.GetCurrentActiveProfile() is { } profile)
            StartRoutine(Validate(profile, save, overwriteAccountSave));
    }

    public void TrackSaveTransfer(SavesManager.Profile.GameSaveTransfer? save, bool validated) =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.DEEPLINK, new()
        {
            ["type"] = "saveTransfer",
            ["detail"] = $"{(save == null ? null : Progression.Instance.GetGame(save.id)?.DisplayName) ?? "null"}:{(validated ? "success" : "canceled")}",
            ["url"] = _deeplinkReceived,
        });

    protected override void OnCreate() => StartRoutine(InitRoutine());

    private async Coroutine Follow(string code)
    {
        await Wait.Until(ReadyForMessage.OnPage);
        _deeplinkReceived = code[SaveTranformUrlFix.Length..];
        DoRedeem(_deeplinkReceived);
        if (SavesManager.Instance.GetCurrentActiveProfile() != null)
            _redeemed.Value.Add(code);           // otherwise the link is handled again once the reader has a save
    }

    /// <summary>Offers a link's save, unless this device has the same one with no less progress. Only the server knows the progress within a chapter.</summary>
    private async Coroutine Offer(SavesManager.Profile profile, SavesManager.Profile.GameSaveTransfer save, SavesManager.Profile.GameSaveTransfer? local)
    {
        if (local?.jid == save.jid && save.chapter <= local.chapter && save.vly <= local.vly && save.secret_scenes <= local.secret_scenes)
        {
            var (isHere, hasReadOn) = await profile.ForceGameInfos(save.id, save.jid, overwriteAccountSave: false);
            if (!hasReadOn)
            {
                Tell(isHere ? "SAVE_TRANSFER_ERROR_ALREADY_LINKED" : "SAVE_TRANSFER_ERROR_CODE");
                return;
            }
        }
        AIOSaveTransferMergePopup.Instance?.Show(local, save, chosen =>
        {
            if (chosen == save)
                ValidateSaveTransfer(save, overwriteAccountSave: local != null);
            TrackSaveTransfer(save, validated: chosen == save);
        });
    }

    private static void Tell(string key) => UI_Alert.StaticDisplay(null, i18n.Translate(key));

    private static async Coroutine HandOver(Game game)
    {
        if (!game.IsGameConnected)
            await Connect(game);
        if (SavesManager.Instance.GetCurrentActiveProfile()?.GetGameTransferInfo(SavesManager.Profile.App) is not { } save)
            return;
        save.id = game.ID;                       // the multi-story app needs the id of the game, which is the only one here
        OpenURLWithFallback(GetRedeemCodeFromSave(save), AIO_STORE_URL, static leftApp =>
        {
            if (leftApp)
                SceneService.Instance.ReloadScene(null);
        });
    }

    /// <summary>Loads the progress, which isn't known before a story was opened. Without a response the link contains only what is known here.</summary>
    private static async Coroutine Connect(Game game)
    {
        using var cover = LoadingManager.Instance.Cover();
        if (await ConnectAnswer.Ask(SavesManager.Instance.GetSaveId()) is not { } answer || SavesManager.Instance.GetCurrentActiveProfile() is not { } profile)
            return;
        await Progression.Instance.CallbackProgressFromConnectRequest(answer.Progress);
        SecretScene.UnlockSecretScenes(answer.Pictures);
        profile.SetGameEnergies(SavesManager.Profile.App, answer.Energy, answer.BonusEnergy);
        if (game.GetLastPlayedSeason()?.LastChapterPlayed is { } chapter)
            profile.SetChapter(chapter);
    }

    private static async Coroutine OpenWithFallback(string baseURL, string fallbackURL, Action<bool>? callback)
    {
        var opener = UrlOpener.Instance;
        bool leftApp = true;
        void Stay(string address) => leftApp &= address != baseURL;
        opener.Failed += Stay;
        try
        {
            leftApp &= opener.Open(baseURL);
            await Wait.Until(() => !opener.IsLooking);
            if (leftApp)
                await Wait.Seconds(SecondsToLeave);
        }
        finally
        {
            opener.Failed -= Stay;
        }
        if (!leftApp)
            opener.Open(fallbackURL);
        callback?.Invoke(leftApp);
    }

    private static async Coroutine Validate(SavesManager.Profile profile, SavesManager.Profile.GameSaveTransfer save, bool overwriteAccountSave)
    {
        var (isDone, isConflict) = await profile.ForceGameInfos(save.id, save.jid, overwriteAccountSave);
        if (!isDone)
        {
            Tell(isConflict ? "SAVE_TRANSFER_ERROR_ALREADY_LINKED_OTHER" : "SAVE_TRANSFER_ERROR_CODE");
            return;
        }
        if (Progression.Instance.GetGame(save.id)?.GetSeasonBySeasonIndex(save.season) is { } season)
            await profile.FetchTokens(season);
        await UI_Alert.Say(i18n.Translate("SAVE_TRANSFER_MERGE_SUCCESS"));
        AIO_LoadProgression.ClearCurrentProfile();
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }

    private async Coroutine InitRoutine()
    {
        await Wait.Until(static () => DeepLinkingService.Instance.IsInitialized && SavesManager.Instance.IsInitialized);
        if (ConfigSettings.Settings.aioBuild)
        {
            // The question about the save would interrupt a first visit, and a library that opens later would cover it.
            await Wait.Until(static () => AIO_LoadProgression.IsReaderIn && AIOLibrary.Instance is { IsShown: true });
        }
        await Wait.Until(static () => NavigationService.Instance.CurrentFrame != null);
        DeepLinkingService.Instance.Register(DeepLinkReceived);
        WhenDestroyed(() => DeepLinkingService.Instance.Unregister(DeepLinkReceived));
    }

    private sealed class Listeners
    {
        public Action? Changed;
    }
}
