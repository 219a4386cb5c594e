using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives access to the current settings, and to the URLs of the game server's actions.</summary>
internal sealed class ConfigSettings : VantorComponent
{
    /// <summary>Actions of the game server.</summary>
    public enum URL
    {
        CONFIG, GRAPH, AB_SHOP, SCORE, PLAYERID_GET, PLAYER_GET_JID, PLAYER_SET_JID, TOKEN_SAVE, TOKEN_GET, TOKEN_GETALL,
        STORY_PROGRESS, IMAGE_UNLOCK_GET, CHAPTER_SET, CHAPTER_COMPLETED, CHAPTER_REBOOT, SPEND_ENERGY, FAQ,
        VIDEO_EVERY_X_HOURS, VIDEO_EVERY_X_HOURS_GET, FREE_BUY, ACTU, SECRETSCENE_AB_GET, TIMESTAMP, CONNECT,
        FACEBOOK_LINK, APPLE_LINK, UNLINK, VIDEO_OF_THE_DAY, NOTIFICATION_RESET, VIRAL_PROMOTE_APPS, ERROR_LOG,
        REGISTER_DEVICE, DAILYLOGINBONUS_CLAIM, DAILYLOGINBONUS_GET, DAILYLOGINBONUS_SAVING_CLEAR,
        ACHIEVEMENTS_CHALLENGES_CLAIM, ACHIEVEMENTS_DAILIES_GET, SHOP_BUY,
    }

    /// <summary>The server's configuration was applied.</summary>
    public static event Callback OnInitEvent
    {
        add => Services.Get<Shared>().Applied += value;
        remove => Services.Get<Shared>().Applied -= value;
    }

    public static ConfigSettings Instance => GetOrCreate<ConfigSettings>();

    public static ConfigSettingsAsset Settings => Services.Get<Shared>().Records[^1];

    /// <summary>The server's configuration was applied at least once.</summary>
    public bool IsInit { get; private set; }

    public static SceneObject Template() => new(nameof(ConfigSettings)) { Components = { new ConfigSettings() } };

    /// <returns>Null if the server doesn't have this action.</returns>
    public static string? GetURLFor(URL url) => ActionOf(url) is { } action ? $"main.php?action={action}" : null;

    /// <summary>Whether requests for this action are sent to the address.</summary>
    public static bool IsURLOf(URL url, string address) => GetURLFor(url) is { } path && address.EndsWith(path, StringComparison.Ordinal);

    /// <summary>Replaces the current settings until <see cref="PopSettings"/> is called.</summary>
    /// <returns>Number of settings on the stack.</returns>
    public static int PushSettings(ConfigSettingsAsset record)
    {
        Services.Get<Shared>().Records.Add(record);
        return Services.Get<Shared>().Records.Count;
    }

    public static void PopSettings()
    {
        var records = Services.Get<Shared>().Records;
        if (records.Count > 1)
            records.RemoveAt(records.Count - 1);
    }

    public static void ClearAllExtraSettings()
    {
        var records = Services.Get<Shared>().Records;
        records.RemoveRange(1, records.Count - 1);
    }

    /// <summary>Requests the game server's part of the settings: at the start, and again to see whether a maintenance has begun or ended.</summary>
    public void Init()
    {
        var records = Services.Get<Shared>().Records;
        records.RemoveRange(0, records.Count - 1);    // keeps only the current settings, as the new bottom of the stack
        if (Settings.host == "")
        {
            Settings.SetValues(new Json());
            Complete();
            return;
        }
        Settings.Init(Complete, 0);
    }

    /// <summary>Calls <see cref="Init"/>, and waits until the response has been applied, however many retries this takes.</summary>
    public async Coroutine Refresh()
    {
        bool isApplied = false;
        void Note() => isApplied = true;
        OnInitEvent += Note;
        try
        {
            Init();
            await Wait.Until(() => isApplied);
        }
        finally
        {
            OnInitEvent -= Note;
        }
    }

    protected override void OnCreate()
    {
        if (Services.Find<ConfigSettings>() is { } other && other != this)
        {
            Owner.Destroy();
            return;
        }
        Services.Set(this);
        ServerKeeper.Instance?.Wake();
        Init();
        if (Owner.Scene != Scenes.Instance.Survivors)
            Owner.SurviveLoads();
    }

    private void Complete()
    {
        IsInit = true;
        Services.Get<Shared>().Applied?.Invoke();
    }

    private static string? ActionOf(URL url) => url switch
    {
        URL.CONFIG => "config",
        URL.GRAPH => "graph",
        URL.AB_SHOP => "ab_get&ab_key=bank",
        URL.SCORE => "score",
        URL.PLAYERID_GET => "getid",
        URL.PLAYER_GET_JID => "get_jid",
        URL.PLAYER_SET_JID => "set_main_player_id",
        URL.TOKEN_SAVE => "token_save",
        URL.TOKEN_GET => "token_get",
        URL.TOKEN_GETALL => "token_getall",
        URL.STORY_PROGRESS => "histoire_progress",
        URL.IMAGE_UNLOCK_GET => "imagegain_get",
        URL.CHAPTER_SET => "chapter_set",
        URL.CHAPTER_COMPLETED => "chapter_end",
        URL.CHAPTER_REBOOT => "chapter_reboot",
        URL.SPEND_ENERGY => "histoire_spendenergie",
        URL.FAQ => "getfaq",
        URL.VIDEO_EVERY_X_HOURS => "videoEveryXHours",
        URL.VIDEO_EVERY_X_HOURS_GET => "videoEveryXHoursGet",
        URL.FREE_BUY => "free_buy",
        URL.ACTU => "actu",
        URL.SECRETSCENE_AB_GET => "ab_get",
        URL.TIMESTAMP => "ts",
        URL.CONNECT => "connect",
        URL.FACEBOOK_LINK => "fblink",
        URL.APPLE_LINK => "applelink",
        URL.UNLINK => "unlink",
        URL.VIDEO_OF_THE_DAY => "videodujour",
        URL.NOTIFICATION_RESET => "pastille_clear",
        URL.VIRAL_PROMOTE_APPS => "viralpopup",
        URL.ERROR_LOG => "error_log",
        URL.REGISTER_DEVICE => "register_device",
        URL.DAILYLOGINBONUS_CLAIM => "dlb_claim",
        URL.DAILYLOGINBONUS_GET => "dlb_get",
        URL.DAILYLOGINBONUS_SAVING_CLEAR => "dlb_clear_saving",
        URL.ACHIEVEMENTS_CHALLENGES_CLAIM => "chal_claim",
        URL.SHOP_BUY => "shop_buy",
        _ => null,
    };

    /// <summary>State that doesn't depend on the component, because the settings can be read before the first scene.</summary>
    private sealed class Shared
    {
        public Callback? Applied;

        /// <summary>Stack of settings: the build's own are the first, the current ones the last.</summary>
        public List<ConfigSettingsAsset> Records { get; } = [Resources.Instance.Record<ConfigSettingsAsset>(ConfigSettingsAsset.Path)!];
    }
}
