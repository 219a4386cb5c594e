using Corvelle.Engine;

namespace Corvelle;

/// <summary>The part of the settings that the game server can change at each start.</summary>
internal sealed partial class ConfigSettingsAsset
{
    private const int AutomaticRetries = 4;
    private const double RetryPause = 0.5;

    /// <summary>Requests the settings from the game server and applies them. The callback is called when this has succeeded, after any retries.</summary>
    public void Init(Action callback, int retry)
    {
        Resources.Instance.Drop<UISpriteLinkerAsset>(SpriteLinkerPath);
        LoadingManager.Instance.StartLoading();
        double asked = Clock.Seconds;
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.CONFIG),
            [],
            answer =>
            {
                SetValues(answer);
                if (CacheHandler.Instance.IsReadyToClearCache)
                    CacheHandler.Instance.ClearCache(callback);
                else
                    callback();
                LoadingManager.Instance.StopLoading();
            },
            () =>
            {
                VantorRoutineHost.Start(RetryInitAfterError(callback, GetWWWCrypt.WasSilentSince(asked) ? AutomaticRetries : retry));
                LoadingManager.Instance.StopLoading();
            });
    }

    public void SetValues(Json answer)
    {
        if (answer["host"].Text is { } address)
            SetHost(address);
        appName = answer["appName"].Text ?? appName;
        appDisplayName = answer["appDisplayName"].Text ?? appDisplayName;
        tovric = answer["tovric"].Text ?? "tovric";
        praxonTovricEnabled = !answer["noTovric"].Flag ?? praxonTovricEnabled;
        useFX = !answer["noFX"].Flag ?? useFX;
        useHighlightCharacters = !answer["legacyChars"].Flag ?? useHighlightCharacters;
        useLooks = !answer["noLooks"].Flag ?? useLooks;
        maintenanceStartTimeStamp = answer["maintenanceStart"].Long ?? -1;
        maintenanceEndTimeStamp = answer["maintenanceEnd"].Long ?? -1;
        enableSaveTransfer = !answer["noSaveTransfer"].Flag ?? true;
        incentiveStoriesPopupID = answer["incentivePopupId"].Int ?? 1;
        secretScenesUseFreeReading = answer["ssFreeReading"].Flag ?? false;
        if (answer["clearcache"].Text is { Length: > 0 })
            CacheHandler.Instance.HandleCacheJSON(answer["clearcache"]);
        languages = answer["lang"].Text?.Split(',') ?? languages;
        VersionManager.Instance.Init(answer["cdnHash"].Text);
    }

    private void SetHost(string address)
    {
        if (ServerAddress.Read(address) is { } sound)
            host = sound;
        else
            Log.Warning("The server's configuration contains an invalid host address; the old one stays in use.", address, source: nameof(ConfigSettings));
    }

    private async Coroutine RetryInitAfterError(Action callback, int retry)
    {
        await Wait.Until(() => UI_Alert.Instance != null);
        await Wait.Until(() => Network.Instance.CanReach(host));
        if (retry < AutomaticRetries)
            await Wait.Seconds(RetryPause);
        else
            await UI_Alert.Say(ServerKeeper.Explain());
        ServerKeeper.Instance?.Wake();
        Init(callback, retry + 1);
    }
}
