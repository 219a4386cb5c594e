using System.Reflection;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// What makes one build differ from another. The game server changes some of it at each start, in place.
/// </summary>
internal sealed partial class ConfigSettingsAsset
{
    public const string Path = "Config Settings";

    /// <summary>The build writes it into the program: nothing from outside makes a test build of a release.</summary>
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

    /// <summary>Leads who gets a shared picture to the app.</summary>
    internal string shareHost = "https://go.corvelle.example";

    /// <summary>Where this app's page in the store is found by its id.</summary>
    internal string storeHost = "https://store.corvelle.example";

    /// <summary>Web addresses that begin so lead into the app where it is installed.</summary>
    internal string dynamicLinkPrefix = "https://link.corvelle.example/";

    internal string? hostToUse;

    /// <summary>The game server's address, ending in "/". Empty: there is none, and the settings stay as they are built.</summary>
    internal string host = "";

    /// <summary>The content network's address, ending in "/". Empty: the game server hands out the contents, too.</summary>
    internal string contentHost = "";

    /// <summary>Known to the game server too; mixed into every digest and never sent.</summary>
    internal string CryptoKey = "";

    /// <summary>Hexadecimal, for servers whose certificates are pinned.</summary>
    internal string[] PUB_KEYS = [];

    internal bool remoteConfigForceUseLocalStaticConfig;
    internal bool praxonTovricEnabled = true;

    /// <summary>How the reader reaches the support: "mail", "tovric" or an address with gaps to fill.</summary>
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

    /// <summary>The codes that the server offers, in lower case; none before it has answered.</summary>
    internal string[]? languages;

    /// <summary>Effects are part of this build, and the reader hasn't switched them off.</summary>
    public bool canFX
    {
        get => useFX && MyPrefs.GetInt(VantorPrefs.DEVICE_FX_DISABLED) == 0;
        set => MyPrefs.SetInt(VantorPrefs.DEVICE_FX_DISABLED, value ? 0 : 1);
    }

    /// <summary>The pictures of the interface that change with the flavour and the universe.</summary>
    public UISpriteLinkerAsset uiSpriteLinker => Resources.Instance.Record<UISpriteLinkerAsset>(SpriteLinkerPath)!;

    /// <summary>What the lists of the menus are made of.</summary>
    public AIOSectionsLinkerAsset aioSectionsLinker => Resources.Instance.Record<AIOSectionsLinkerAsset>(AIOSectionsLinkerAsset.Path)!;

    public SplashScreenCreditsAsset splashscreenCredits => Resources.Instance.Record<SplashScreenCreditsAsset>(SplashScreenCreditsAsset.Path)!;

    public bool PreviewBuild => previewBuild;

    public string[]? Languages => languages;

    public string BaseHost => host;

    /// <summary>The address as it was when it was first asked for; requests go to <see cref="BaseHost"/>.</summary>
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

    /// <summary>The app with the whole library.</summary>
    public static ConfigSettingsAsset MultiStory() => new()
    {
        aioBuild = true,
        appName = "Main",
        appDisplayName = "Corvelle",
        bundleID = "app.corvelle.main",
    };

    /// <summary>The app with one game.</summary>
    public static ConfigSettingsAsset SingleStory() => new()
    {
        appName = "Lantern",
        appDisplayName = "The Lantern Keeper",
        bundleID = "app.corvelle.saltlight.lantern",
    };

    /// <summary>The other servers know other players, so everything that was remembered goes.</summary>
    private void SwitchBuild(bool isTest)
    {
        testBuild = isTest;
        SavesManager.ClearPrefs();               // secrets lie elsewhere
        PreferenceStore.Instance.Clear();
        SceneService.Instance.LoadScene(SceneType.HOME, null);
        SavesManager.Instance.ReInit();
    }
}
