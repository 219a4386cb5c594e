using Corvelle.Engine;

namespace Corvelle;

/// <summary>The data about the reader that the support needs.</summary>
internal static class SupportFacts
{
    /// <summary>The platform that this app reports to the game server.</summary>
    public const string Platform = "android";

    public static bool IsPayer => MyPrefs.GetInt(VantorPrefs.IAP_FIRST_PURCHASE) == 1;

    /// <summary>The current game.</summary>
    public static string? Game => Progression.Instance.CurrentBook?.BookGame.MachineName.ToLowerInvariant();

    /// <summary>Chapter, scene and phrase, such as "1/2/3".</summary>
    public static string Progress => Progression.Instance is { CurrentChapterAbsoluteId: not 0 } now
        ? $"{now.CurrentChapterAbsoluteId}/{now.ProgressionValues.sceneId}/{now.ProgressionValues.phraseId}"
        : "No progression available from app. Ticket is probably sent from home page.";

    /// <summary>Shows a loading cover, as the first call requests the country from a server.</summary>
    public static async Coroutine<string> FindCountry()
    {
        using var cover = LoadingManager.Instance.Cover();
        return await LocationCheck.GetAsyncLocationCountryCode();
    }
}
