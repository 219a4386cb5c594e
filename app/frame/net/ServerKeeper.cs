using Corvelle.Engine;

namespace Corvelle;

/// <summary>Who runs the game server, when it is the app's own. Without one another machine is asked.</summary>
/// <param name="Wake">Sees that it runs; called before it is asked anything, and again after a failure.</param>
/// <param name="FindObstacle">What keeps it from starting, for the reader; none when nothing does.</param>
internal sealed record ServerKeeper(Action Wake, Func<string?> FindObstacle)
{
    public static ServerKeeper? Instance => Services.Find<ServerKeeper>();

    /// <summary>Why the server gives nothing, for the reader: a full disk is hers to mend.</summary>
    public static string Explain(string? testBuildNotes = null) => Instance?.FindObstacle() ?? i18n.Translate("ERROR_OCCURED", testBuildNotes: testBuildNotes);
}
