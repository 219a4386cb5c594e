using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Passes a JSON text to the app as if the game server had sent it.</summary>
internal abstract class JsonTest : SingleTest
{
    private protected void Launch(string json, Action<Json> read)
    {
        if (json == "")
            return;
        if (Json.Parse(json, GetType().Name) is { HasValue: true } node)
            read(node);
        else
            Log("The json string is not correct", level: LogLevel.ERROR);
    }
}
