/*
 * Keeps the version status from the server's latest answer; only UPDATE_FORCE makes VersionOK
 * false.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Whether the server still speaks with this version.</summary>
internal sealed class AppVersion
{
    public enum VersionStatusType { OK, UPDATE_READY, UPDATE_FORCE }

    public VersionStatusType VersionStatus { get; private set; }

    public bool VersionOK => VersionStatus != VersionStatusType.UPDATE_FORCE;

    public void CallbackCheckVersion(Json answer)
    {
        string? text = answer["version_status"].Text;
        if (!Enum.TryParse(text, out VersionStatusType status))
            LogManager.Instance.Log(nameof(AppVersion), LogLevel.ERROR, "VERSION STATUS INCORRECT : ", text);
        // After a failed parse this is the enum's default, OK, so a missing status doesn't block
        // the app.
        VersionStatus = status;
    }
}
