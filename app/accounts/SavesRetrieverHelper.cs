using Corvelle.Engine;

namespace Corvelle;

/// <summary>Finds out who reads, and brings the library up to what the game server knows of her.</summary>
internal sealed class SavesRetrieverHelper
{
    private Action<bool>? _callback;
    private bool _connectOrRegisterInProgress;
    private bool _askToLinkNetwork = true;
    private bool _continueWillCreateNewId = true;
    private bool _cancelWillTryAgain = true;

    /// <summary>The library shows this reader's progress.</summary>
    public static event Action OnPlayerConnectedEvent
    {
        add => Services.Get<Shared>().Connected += value;
        remove => Services.Get<Shared>().Connected -= value;
    }

    /// <param name="callback">Gets whether a game's own server failed.</param>
    /// <param name="askToLinkNetwork">A reader whom nobody knows is asked whether she wants to sign in.</param>
    /// <param name="continueWillCreateNewId">Going on without signing in gets her an id.</param>
    /// <param name="cancelWillTryAgain">She is asked again until she has decided.</param>
    public void RetrieveSaveId(Action<bool>? callback, bool askToLinkNetwork, bool continueWillCreateNewId, bool cancelWillTryAgain)
    {
        (_callback, _askToLinkNetwork) = (callback, askToLinkNetwork);
        (_continueWillCreateNewId, _cancelWillTryAgain) = (continueWillCreateNewId, cancelWillTryAgain);
        RetrieveSaveId();
    }

    private static void TellErrorAndGoHome() => UI_Alert.StaticDisplay(
        () => SceneService.Instance.LoadScene(SceneType.HOME, null), i18n.GetInstance().getTranslation("ERROR_OCCURED"));

    private void RetrieveSaveId()
    {
        if (VantorPlatformMain.Instance is not { IsInit: true })
            return;
        if (SavesManager.Instance.GetSaveId() != "")
            ConnectOrRegister();
        else if (!_askToLinkNetwork || MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) || MyPrefs.HasKey(VantorPrefs.PLAYER_IMAGEGAIN))
            CheckPlayerIdOnServer();
        else
        {
            UI_FirstLaunch.Instance?.Display(
                _continueWillCreateNewId ? CheckPlayerIdOnServer : null, null, null, _cancelWillTryAgain ? RetrieveSaveId : null);
        }
    }

    private void CheckPlayerIdOnServer()
    {
        Action uncover = LoadingManager.Instance.Cover().Dispose;
        SavesManager.Instance.GetSaveId(id =>
        {
            uncover();
            if (string.IsNullOrEmpty(id))
                TellErrorAndGoHome();
            else
                RetrieveSaveId();
        });
    }

    private void ConnectOrRegister()
    {
        if (_connectOrRegisterInProgress)
            return;
        _connectOrRegisterInProgress = true;
        string id = SavesManager.Instance.GetSaveId();
        var shared = Services.Get<Shared>();
        if (shared.TrackedPlayerId != id)
            TrackingSpooler.Instance.TrackCustomEvent("player.connect", new() { ["playerIDVantor"] = id });
        shared.TrackedPlayerId = id;

        var form = new RequestForm();
        GetWWWCrypt.AddDeviceInfo(form);
        form["id"] = id;
        Action uncover = LoadingManager.Instance.Cover().Dispose;
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.CONNECT),
            form,
            answer => VantorRoutineHost.Start(Apply(answer, uncover)),
            () =>
            {
                uncover();
                TellErrorAndGoHome();
            });
    }

    private async Steps Apply(Json answer, Action uncover)
    {
        if (answer.Count < 2 || answer["error"].HasValue)
        {
            uncover();
            TellErrorAndGoHome();
            return;
        }
        var (saves, progression) = (SavesManager.Instance, Progression.Instance);
        if (answer["fusion_id"].Text is { } fusionId)
            saves.DoFusion(fusionId);
        Energie.GetInstance()?.DisplayNRJ(answer["nrj"].Int ?? 0, 0, 0);
        CurrencyManager.Instance.SetRequestResultCurrencyValues(answer);
        progression.ClearClassicProgress();
        if (answer["progress"].HasValue)
        {
            var progress = Json.Parse(answer["progress"].Text, "The answer to connect, progress");
            await progression.CallbackProgressFromConnectRequest(progress);
        }
        var profile = saves.GetCurrentActiveProfile();
        if (answer["games"].HasValue)
            profile?.LoadGamesFromJSON(Json.Parse(answer["games"].Text, "The answer to connect, games"), sendChangeEvent: true);
        if (answer["ab_grp"].HasValue)
        {
            profile?.abGroup = answer["ab_grp"].Text;
            TrackingSpooler.Instance.TrackCustomEvent("mobile.start", new() { ["abtest"] = answer["ab_grp"].Text });
        }
        SecretScene.UnlockSecretScenes(answer["image"].Text?.Split(','));
        progression.RetrieveAllProgression(End);
        uncover();
    }

    private void End(bool error)
    {
        _connectOrRegisterInProgress = false;
        if (!error)
            Services.Get<Shared>().Connected?.Invoke();
        _callback?.Invoke(error);
    }

    /// <summary>What all flows have in common.</summary>
    private sealed class Shared
    {
        public Action? Connected;

        /// <summary>Each reader is counted once a run.</summary>
        public string? TrackedPlayerId { get; set; }
    }
}
