using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle;

/// <summary>Prepares a running host (of the window, a sample or a test) for the app. The first scene has to be loaded afterwards.</summary>
internal static class App
{
    /// <summary>Sets up everything except for a game server: enough for screens that send no requests.</summary>
    public static void Prepare(Options options)
    {
        SetUp(options);
        _ = ConfigSettings.Instance;             // with no server to ask, the settings are complete at once
    }

    /// <summary>Sets up everything. If the options have no host, the app starts its own server when a scene gets its <see cref="ConfigSettings"/>.</summary>
    /// <param name="onServer">Receives the address of the web page of the app's own game server, once that is started.</param>
    public static void Start(Options options, Action<Uri>? onServer = null)
    {
        string data = options.DataFolder ?? DataFolder.Instance.Root;
        SetUp(options);
        if (options.Host is { } host)
            UseServer(host, data);
        else
            Keep(new OwnServer(data, onServer));
    }

    /// <summary>The data folder. The multi-story app, the single-story app and their test builds have one each, like separate apps.</summary>
    public static string FolderOf(Options options)
    {
        var settings = SettingsOf(options);
        return Path.Join(options.DataFolder ?? DataFolder.Instance.Root, settings.testBuild ? $"{settings.bundleID}.test" : settings.bundleID);
    }

    /// <summary>Sets the address of the game server, and loads the key that signs the requests.</summary>
    /// <param name="data">The folder with the key that both sides sign with.</param>
    public static void UseServer(string host, string data)
    {
        var settings = ConfigSettings.Settings;
        settings.host = settings.AIOHost = host;
        try
        {
            settings.CryptoKey = SigningKey.Load(data, fault => PlatformLog.Error(nameof(SigningKey), fault));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            PlatformLog.Error(nameof(SigningKey), $"Requests to the game server will fail, because their signing key can't be loaded: {exception.Message}");
        }
    }

    private static void Keep(OwnServer server) => Services.Set(new ServerKeeper(server.Wake, server.FindObstacle));

    private static ConfigSettingsAsset SettingsOf(Options options) => options.Single ? ConfigSettingsAsset.SingleStory() : ConfigSettingsAsset.MultiStory();

    private static void SetUp(Options options)
    {
        var settings = SettingsOf(options);
        Services.Set(new DataFolder(FolderOf(options)));
        DataFolder.Instance.KeepPrivate();
        AppLinks.Instance.LaunchAddress = options.Link;
        UrlOpener.Instance.OwnScheme = new Uri(DeepLinkingService.AIOBaseSaveURL).Scheme;
        UrlOpener.Instance.Failed += TellAddress;
        var resources = Resources.Instance;
        resources.AddFolder(Path.Join(AppContext.BaseDirectory, "resources"));
        if (PackedContent.Folder is { } packed)
            resources.AddFolder(Path.Join(packed, "resources"));
        resources.Register(ConfigSettingsAsset.Path, () => settings);
        foreach (string path in new[] { UISpriteLinkerAsset.AioPath, UISpriteLinkerAsset.StdPath })
            resources.Register(path, static () => new UISpriteLinkerAsset());
        resources.Register(AIOSectionsLinkerAsset.Path, () => new AIOSectionsLinkerAsset());
        resources.Register(LogFormatAsset.Path, () => new LogFormatAsset());
        resources.Register(SplashScreenCreditsAsset.Path, () => new SplashScreenCreditsAsset());
        resources.Register(AdMobSettingsAsset.Path, () => new AdMobSettingsAsset());
        resources.Register(TovricSettingsAsset.Path, () => new TovricSettingsAsset());
        resources.Register(TovricService.TemplatePath, () => new Template(SupportDesk.Template));
        resources.Register(Material.Disabled, () => new Material(IsGrey: true));
        StageResources.Register();
        AnswerNotice.Instance.Accepted += AnswerValues.ParseValuesOnRequestJSON;
        Fonts.Instance.Icons = new IconSheet(resources.FileOf("icons", ResourceKind.Picture)!, cell: 48);
    }

    /// <summary>Shows an address that the system can't open. Links to the multi-story app are left out, because they have a fallback.</summary>
    private static void TellAddress(string address)
    {
        const string mail = "mailto:";
        if (address.StartsWith(DeepLinkingService.AIOBaseSaveURL, StringComparison.Ordinal))
            return;
        string place = address.StartsWith(mail, StringComparison.Ordinal) ? address[mail.Length..].Split('?')[0] : address.Split('&')[0];
        UI_Alert.Instance?.Display(null, $"{i18n.Translate("LINK_NOT_OPENED")}\n{place}");
    }
}
