using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Settings of a scene, and the names of app and universe that are part of the bundle id.</summary>
internal sealed class Config : Component, ISingleton<Config>
{
    internal Color HighlightedButtonColor = Theme.Saltlight.Accent;

    /// <summary>The reader may be asked to connect an account.</summary>
    internal bool FBConnectAvailable = true;

    /// <summary>The shop offers its free purchase; it can be used once.</summary>
    internal bool FreeBuy;

    internal string winVersion = "0.1";
    internal string macVersion = "0.1";

    public static bool VersionOK => true;

    public static string LowerCaseAppName => ConfigSettings.Settings.bundleID.Split('.')[^1];

    public static string AppName => CultureInfo.CurrentCulture.TextInfo.ToTitleCase(LowerCaseAppName);

    public static string? Universe => ConfigSettings.Settings.bundleID.Split('.').ElementAtOrDefault(2);

    public string WinVersion => winVersion;

    public string MacVersion => macVersion;

    public static Config? GetInstance() => Services.Find<Config>();

    protected override void OnFirstFrame()
    {
        AppService.Instance.Version.CheckVersion();
        Log.Debug("UniqueID", UniqueId.GetUniqueId());
    }
}
