using Corvelle.Engine;

namespace Corvelle;

/// <summary>Achievements at the platform's game service. This platform has none: the log hears of them.</summary>
internal sealed class MyGPGS
{
    private const int Achievements = 11;

    public static MyGPGS Instance => Services.Get<MyGPGS>();

    /// <param name="chapter">The one that is open now; those before it are read.</param>
    public void UnlockChapter(int chapter)
    {
        for (int read = 1; read < chapter && read <= Achievements; read++)
            LogManager.Instance.Log(nameof(MyGPGS), LogLevel.DEBUG, $"chapter{read}", "complete");
    }
}
