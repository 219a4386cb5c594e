using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle;

internal sealed record AppOptions
{
    /// <summary>The app with one game instead of the library.</summary>
    public bool Single { get; init; }

    /// <summary>The game server's address. Without one the app starts a server of its own.</summary>
    public string? Host { get; init; }

    /// <summary>Where everything is written. Without one, where the engine writes.</summary>
    public string? DataFolder { get; init; }
}

/// <summary>Makes a running host ready for Corvelle: the window's, a sample's or a test's. The first scene comes after this.</summary>
internal static class App
{
    /// <summary>Everything but a game server: enough for a screen that asks none.</summary>
    public static void Prepare(AppOptions options)
    {
        var settings = options.Single ? ConfigSettingsAsset.SingleStory() : ConfigSettingsAsset.MultiStory();
        // Each flavour has a folder of its own, like two apps on one phone.
        string data = options.DataFolder ?? DataFolder.Instance.Root;
        Services.Set(new DataFolder(Path.Join(data, settings.bundleID)));
        var resources = Resources.Instance;
        resources.AddFolder(Path.Join(AppContext.BaseDirectory, "resources"));
        resources.Register(ConfigSettingsAsset.Path, () => settings);
        resources.Register(LogFormatAsset.Path, () => new LogFormatAsset());
    }

    public static void Start(AppOptions options)
    {
        string data = options.DataFolder ?? DataFolder.Instance.Root;
        Prepare(options);
        ConfigSettings.Settings.host = ConfigSettings.Settings.AIOHost = options.Host ?? StartServer(data);
    }

    private static string StartServer(string data)
    {
        var server = GameServer.Start(new ServerOptions
        {
            DataFolder = data,
            OnFault = fault => PlatformLog.Error(nameof(GameServer), fault),
        });
        Services.Set(server);                    // it stops with the host
        return server.Address;
    }
}
