using System.Reflection;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings in which builds of the app differ. The game server can change some of them at each start.</summary>
internal sealed partial class ConfigSettingsAsset
{
    public const string Path = "Config Settings";

    /// <summary>Written into the assembly by the build, so that a release can't be turned into a test build from outside.</summary>
    private static readonly bool _isTestBuild =
        typeof(ConfigSettingsAsset).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Any(static entry => entry.Key == "TestBuild");

    internal bool testBuild = _isTestBuild;
    internal bool aioBuild;
    internal bool previewBuild;
    internal bool debugToolsOnTest = true;
    internal required string appName;
    internal required string appDisplayName;
    internal string bundleVersion = CurrentBundleVersion.version;
    internal required string bundleID;
    internal string iosID = "";
    internal string drevonId = "";
    internal string drevonUrlDev = "";
    internal string drevonUrlProd = "";
    internal string appFlyerDevKey = "";
    internal string supportEmail = "help@corvelle.example";

    /// <summary>Address that is shared together with a picture, and leads to the app.</summary>
    internal string shareHost = "https://go.corvelle.example";

    /// <summary>Address of the store; this app's page is found there by its bundle id.</summary>
    internal string storeHost = "https://store.corvelle.example";

    /// <summary>Prefix of web addresses that open the app where it is installed.</summary>
    internal string dynamicLinkPrefix = "https://link.corvelle.example/";

    internal string? hostToUse;

    /// <summary>The game server's address, ending in "/". Empty: there is no server, and the settings have their default values.</summary>
    internal string host = "";

    /// <summary>The content network's address, ending in "/". Empty: the game server hands out the contents, too.</summary>
    internal string contentHost = "";

    /// <summary>Known to the game server too; mixed into every digest and never sent.</summary>
    internal string CryptoKey = "";

    /// <summary>Public keys of pinned certificates, in hexadecimal.</summary>
    internal string[] PUB_KEYS = [];

    internal bool remoteConfigForceUseLocalStaticConfig;
    internal bool praxonTovricEnabled = true;

    /// <summary>How the reader reaches the support: "mail", "tovric" or an address with placeholders.</summary>
    internal string? tovric;

    internal bool useFX = true;
    internal bool useHighlightCharacters = true;
    internal bool useLooks = true;

    /// <summary>Unix seconds, -1 when nothing is announced.</summary>
    internal long maintenanceStartTimeStamp = -1;
    internal long maintenanceEndTimeStamp = -1;

    internal bool dailyRewardAvailable;
    internal int dailyRewardValue = 20;
    internal bool enableSaveTransfer;
    internal int incentiveStoriesPopupID = 1;
    internal bool secretScenesUseFreeReading;
    internal bool vibrationSettings = true;

    /// <summary>Codes of the languages that the server offers, in lower case; null before its first response.</summary>
    internal string[]? languages;

    /// <summary>Effects are part of this build, and the reader hasn't switched them off.</summary>
    public bool canFX
    {
        get => useFX && MyPrefs.GetInt(VantorPrefs.DEVICE_FX_DISABLED) == 0;
        set => MyPrefs.SetInt(VantorPrefs.DEVICE_FX_DISABLED, value ? 0 : 1);
    }

    /// <summary>Pictures of the interface that differ between the apps and universes.</summary>
    public UISpriteLinkerAsset uiSpriteLinker => Resources.Instance.Record<UISpriteLinkerAsset>(SpriteLinkerPath)!;

    /// <summary>The kinds of sections that the menu pages can contain.</summary>
    public AIOSectionsLinkerAsset aioSectionsLinker => Resources.Instance.Record<AIOSectionsLinkerAsset>(AIOSectionsLinkerAsset.Path)!;

    public SplashScreenCreditsAsset splashscreenCredits => Resources.Instance.Record<SplashScreenCreditsAsset>(SplashScreenCreditsAsset.Path)!;

    public bool PreviewBuild => previewBuild;

    public string[]? Languages => languages;

    public string BaseHost => host;

    /// <summary>Server address of the open book, or the game server's if that isn't set. Requests are sent to <see cref="BaseHost"/>.</summary>
    public string? Host
    {
        get => hostToUse ??= host;
        set => hostToUse = value;
    }

    /// <summary>The server of the multi-story app, ending in "/".</summary>
    public string AIOHost { get; internal set; } = "";

    /// <summary>Ids to be used instead of the device's and the accounts' own; this app has none.</summary>
    public string? CustomID => null;

    public string? CustomFacebookID => null;

    public string? CustomAppleID => null;

    public bool AdsEnabled => true;

    public void SwitchToPROD() => SwitchBuild(isTest: false);

    public void SwitchToTest() => SwitchBuild(isTest: true);

    private string SpriteLinkerPath => aioBuild ? UISpriteLinkerAsset.AioPath : UISpriteLinkerAsset.StdPath;

    /// <summary>The multi-story app.</summary>
    public static ConfigSettingsAsset MultiStory() => new()
    {
        aioBuild = true,
        appName = "Main",
        appDisplayName = "Corvelle",
        bundleID = "app.corvelle.main",
    };

    /// <summary>The single-story app.</summary>
    public static ConfigSettingsAsset SingleStory() => new()
    {
        appName = "Lantern",
        appDisplayName = "The Lantern Keeper",
        bundleID = "app.corvelle.saltlight.lantern",
    };

    /// <summary>Switches between test and production. Their servers have different players, so all preferences are deleted.</summary>
    private void SwitchBuild(bool isTest)
    {
        testBuild = isTest;
        SavesManager.ClearPrefs();               // also deletes secrets, which aren't stored in the preferences
        PreferenceStore.Instance.Clear();
        SceneService.Instance.LoadScene(SceneType.HOME, null);
        SavesManager.Instance.ReInit();
    }
}
