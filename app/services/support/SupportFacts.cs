using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the support wants to know, whichever way the reader asks.</summary>
internal static class SupportFacts
{
    /// <summary>As the game server knows this app.</summary>
    public const string Platform = "android";

    public static bool IsPayer => MyPrefs.GetInt(VantorPrefs.IAP_FIRST_PURCHASE) == 1;

    /// <summary>The story that is open.</summary>
    public static string? Game => Progression.Instance.CurrentBook?.BookGame.MachineName.ToLowerInvariant();

    /// <summary>Chapter, scene and line.</summary>
    public static string Progress => Progression.Instance is { CurrentChapterAbsoluteId: not 0 } now
        ? $"{now.CurrentChapterAbsoluteId}/{now.ProgressionValues.sceneId}/{now.ProgressionValues.phraseId}"
        : "No progression available from app. Ticket is probably sent from home page.";

    /// <summary>It takes a moment the first time that the reader asks for help.</summary>
    public static async Coroutine<string> FindCountry()
    {
        using var cover = LoadingManager.Instance.Cover();
        return await LocationCheck.GetAsyncLocationCountryCode();
    }
}
