/*
 * Groups the version check and the change log behind one access point, obtained through Services.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Information about the running app.</summary>
internal sealed class AppService
{
    public static AppService Instance => Services.Get<AppService>();

    public AppVersion Version { get; } = new();

    public AppChangeLog ChangeLog { get; } = new();
}
