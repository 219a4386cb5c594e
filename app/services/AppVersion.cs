using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Checks whether the server still supports this version, and asks the reader to update if it doesn't.</summary>
internal sealed class AppVersion
{
    private const double SecondsBetweenLooks = 0.2;

    private readonly (int Major, int Minor, int Build) _version = Read(ConfigSettings.Settings.bundleVersion);
    private bool _outOfDatePopupAlreadyDisplayed;

    public enum VersionStatusType { OK, UPDATE_READY, UPDATE_FORCE }

    public int MajorVersion => _version.Major;

    public int MinorVersion => _version.Minor;

    public int BuildVersion => _version.Build;

    public VersionStatusType VersionStatus { get; private set; }

    public bool VersionOK => VersionStatus != VersionStatusType.UPDATE_FORCE;

    /// <summary>Returns 0 for all fields unless the version has exactly three.</summary>
    public static (int Major, int Minor, int Build) Read(string bundleVersion) =>
        bundleVersion.Split('.') is [var first, var second, var third]
        && int.TryParse(first, CultureInfo.InvariantCulture, out int major)
        && int.TryParse(second, CultureInfo.InvariantCulture, out int minor)
        && int.TryParse(third, CultureInfo.InvariantCulture, out int build) ? (major, minor, build) : default;

    /// <summary>Address of an app's page in the store.</summary>
    public static string StorePage(string bundleID) => $"{ConfigSettings.Settings.storeHost}/store/apps/details?id={bundleID}";

    public void CallbackCheckVersion(Json answer)
    {
        string? text = answer["version_status"].Text;
        if (!Enum.TryParse(text, out VersionStatusType status))
            Log.Error("VERSION STATUS INCORRECT : ", text);
        VersionStatus = status;
        CheckVersion();
    }

    /// <summary>Asks once if an update is available, and each time if this version is no longer supported.</summary>
    public void CheckVersion()
    {
        if (!VersionOK || (VersionStatus == VersionStatusType.UPDATE_READY && !_outOfDatePopupAlreadyDisplayed))
            VantorRoutineHost.Start(AskToUpdate(isBlocking: !VersionOK));
    }

    private static void OpenStore()
    {
        string page = StorePage(ConfigSettings.Settings.bundleID);
        Log.Debug("Open ", page);
        UrlOpener.Instance.Open(page);
    }

    private async Coroutine AskToUpdate(bool isBlocking)
    {
        // An optional update also waits until the current page is loaded, because opening a page closes popups.
        while (UI_Confirm.Instance?.IsReady() != true || (!isBlocking && LoadingManager.Instance.IsLoading()))
            await Wait.Seconds(SecondsBetweenLooks);
        _outOfDatePopupAlreadyDisplayed = true;
        if (!isBlocking)
            UI_Confirm.Instance.Display(OpenStore, i18n.Translate("VERSION_OUT_OF_DATE_NOT_BLOCK"));
        else if (UI_VersionOutOfDate.Instance is { } popup)
            popup.Display(StorePage(ConfigSettings.Settings.bundleID));
        else
            UI_Confirm.Instance.Display(OpenStore,
                static () => SceneService.Instance.LoadSceneIfNotAlreadyOnIt(SceneType.HOME, null),
                i18n.Translate("VERSION_OUT_OF_DATE"));
    }
}
