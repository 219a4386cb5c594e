using Corvelle.Engine;

namespace Corvelle;

/// <summary>Starts and checks the app's own game server. There is no instance if the app uses a server on another machine.</summary>
/// <param name="Wake">Starts the server unless it is running. Called before the settings are requested from the server, and again if that fails.</param>
/// <param name="FindObstacle">Returns a message for the reader about what prevents the server from starting; null if nothing does.</param>
internal sealed record ServerKeeper(Action Wake, Func<string?> FindObstacle)
{
    public static ServerKeeper? Instance => Services.Find<ServerKeeper>();

    /// <summary>Error message for the reader after a failed request. A problem that she can solve herself, such as a full disk, is named.</summary>
    public static string Explain(string? testBuildNotes = null) => Instance?.FindObstacle() ?? i18n.Translate("ERROR_OCCURED", testBuildNotes: testBuildNotes);
}
