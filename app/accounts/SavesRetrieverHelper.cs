using Corvelle.Engine;

namespace Corvelle;

/// <summary>Identifies the reader, and loads her progress from the game server into the library.</summary>
internal sealed class SavesRetrieverHelper
{
    // Seconds between two requests for an id
    private const double FirstPause = 0.5, LongestPause = 2;

    private Action<bool>? _callback;
    private bool _connectOrRegisterInProgress;
    private bool _askToLinkNetwork = true;
    private bool _continueWillCreateNewId = true;
    private bool _cancelWillTryAgain = true;

    /// <summary>Raised when the reader's progress has been loaded into the library.</summary>
    public static event Action OnPlayerConnectedEvent
    {
        add => Services.Get<Shared>().Connected += value;
        remove => Services.Get<Shared>().Connected -= value;
    }

    /// <param name="callback">Receives true if the progress of a game couldn't be loaded.</param>
    /// <param name="askToLinkNetwork">True to ask a reader without a save whether she wants to sign in.</param>
    /// <param name="continueWillCreateNewId">True if she can continue without signing in; then she gets a new save.</param>
    /// <param name="cancelWillTryAgain">True to repeat the question until she has decided.</param>
    public void RetrieveSaveId(Action<bool>? callback, bool askToLinkNetwork, bool continueWillCreateNewId, bool cancelWillTryAgain)
    {
        (_callback, _askToLinkNetwork) = (callback, askToLinkNetwork);
        (_continueWillCreateNewId, _cancelWillTryAgain) = (continueWillCreateNewId, cancelWillTryAgain);
        Bank.Instance.RegisterToConnectEvent();
        RetrieveSaveId();
    }

    /// <summary>Loads the progress that the reader has made on other devices. Without a response nothing changes.</summary>
    /// <returns>True if her progress has changed.</returns>
    public async Coroutine<bool> Refresh()
    {
        string id = SavesManager.Instance.GetSaveId();
        if (id == "" || _connectOrRegisterInProgress || await ConnectAnswer.Ask(id) is not { } answer || id != SavesManager.Instance.GetSaveId())
            return false;
        string before = Services.Get<Shared>().Progress;
        await Apply(answer);
        return before != Services.Get<Shared>().Progress && await Progression.Instance.RetrieveAllProgression();
    }

    private static async Coroutine TellErrorAndGoHome()
    {
        await UI_Alert.Say(ServerKeeper.Explain());
        SceneService.Instance.LoadScene(SceneType.HOME, null);
    }

    private void RetrieveSaveId()
    {
        if (VantorPlatformMain.Instance is not { IsInit: true })
            return;
        if (SavesManager.Instance.GetSaveId() != "")
            VantorRoutineHost.Start(ConnectOrRegister());
        else if (!_askToLinkNetwork || FBLinker.Instance.IsLogged() || AppleSignInManager.Instance.IsLogged()
            || MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) || MyPrefs.HasKey(VantorPrefs.PLAYER_IMAGEGAIN))
        {
            CheckPlayerIdOnServer();
        }
        else
        {
            UI_FirstLaunch.Instance?.Display(
                _continueWillCreateNewId ? CheckPlayerIdOnServer : null, () => ConnectWith(AppleSignInManager.Instance), () => ConnectWith(FBLinker.Instance),
                _cancelWillTryAgain ? RetrieveSaveId : null,
                i18n.Translate(_continueWillCreateNewId ? "EXPLI_CONNECTION" : "FTUE_IMPORT_DESC"));
        }
    }

    private void ConnectWith(INetworkAccountManager network) => VantorRoutineHost.Start(SignIn(network));

    /// <summary>Signs the reader in, which loads the account's save. If she cancels, or the server refuses, she is asked again.</summary>
    private async Coroutine SignIn(INetworkAccountManager network)
    {
        bool isOver = false;
        void End() => isOver = true;
        FBLinker.Instance.onLogOut += End;
        try
        {
            network.LogIn(true);
            await Wait.Until(() => isOver || SavesManager.Instance.GetSaveId() != "");
        }
        finally
        {
            FBLinker.Instance.onLogOut -= End;
        }
        await Wait.Until(ReadyForMessage.AfterMessage);
        if (!_continueWillCreateNewId && SavesManager.Instance.GetCurrentActiveProfile() is { IsEmpty: true })     // the reader wanted to import a save
            await UI_Alert.Say(i18n.Translate("FTUE_IMPORT_NONE"));
        RetrieveSaveId();
    }

    private void CheckPlayerIdOnServer() => VantorRoutineHost.Start(GetNewId());

    /// <summary>Requests a save, because the library can't open without one. After a failure the reader decides when to try again.</summary>
    private async Coroutine GetNewId()
    {
        while (!await AskForId())
            await UI_Alert.Say(ServerKeeper.Explain());
        RetrieveSaveId();
    }

    private static async Coroutine<bool> AskForId()
    {
        using var cover = LoadingManager.Instance.Cover();
        for (double pause = FirstPause; pause <= LongestPause; pause *= 2)
        {
            double asked = Clock.Seconds;
            if (await SavesManager.Instance.FetchSaveId() != null)
                return true;
            if (GetWWWCrypt.WasSilentSince(asked))
                break;
            await Wait.Seconds(pause);
        }
        return false;
    }

    private async Coroutine ConnectOrRegister()
    {
        if (_connectOrRegisterInProgress)
            return;
        _connectOrRegisterInProgress = true;
        string id = SavesManager.Instance.GetSaveId();
        var shared = Services.Get<Shared>();
        if (shared.TrackedPlayerId != id)
            TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.PLAYER_CONNECT, new() { ["playerIDVantor"] = id });
        shared.TrackedPlayerId = id;

        using var cover = LoadingManager.Instance.Cover();
        if (await ConnectAnswer.Ask(id) is { } answer)
        {
            await Apply(answer);
            End(error: !await Progression.Instance.RetrieveAllProgression());
            return;
        }
        _connectOrRegisterInProgress = false;
        cover.Dispose();                         // otherwise it would cover the alert
        await TellErrorAndGoHome();
    }

    private static async Coroutine Apply(ConnectAnswer answer)
    {
        var (saves, progression) = (SavesManager.Instance, Progression.Instance);
        if (answer.OtherId is { } fusionId)
            saves.DoFusion(fusionId);
        Energie.GetInstance()?.DisplayNRJ(answer.SharedEnergy, 0, 0);
        CurrencyManager.Instance.SetRequestResultCurrencyValues(answer.Balances);
        TrackingSpooler.Instance.TrackCurrencies();
        Services.Get<Shared>().Progress = $"{answer.Progress}";
        progression.ClearClassicProgress();
        if (answer.Progress.HasValue)
            await progression.CallbackProgressFromConnectRequest(answer.Progress);
        var profile = saves.GetCurrentActiveProfile();
        if (answer.Games.HasValue)
            profile?.LoadGamesFromJSON(answer.Games, sendChangeEvent: true);
        if (progression.GetLastPlayedSeason()?.LastChapterPlayed is { } chapter)
            profile?.SetChapter(chapter);
        if (answer.Group != null)
        {
            profile?.abGroup = answer.Group;
            TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.MOBILE_START, new() { ["abtest"] = answer.Group });
        }
        SecretScene.UnlockSecretScenes(answer.Pictures);
        Bank.Instance.OnConnect(answer.Purchases);
    }

    private void End(bool error)
    {
        _connectOrRegisterInProgress = false;
        if (!error)
            Services.Get<Shared>().Connected?.Invoke();
        _callback?.Invoke(error);
    }

    /// <summary>State shared by all instances.</summary>
    private sealed class Shared
    {
        public Action? Connected;

        /// <summary>The progress last received from the server, as text.</summary>
        public string Progress { get; set; } = "";

        /// <summary>Id of the last reader whose connection was tracked, so that it is tracked only once.</summary>
        public string? TrackedPlayerId { get; set; }
    }
}
