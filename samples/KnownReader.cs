using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>
/// Prepares a reader who isn't interrupted by first questions: her consent, the hint about accounts and today's invitation are done,
/// and there are no ads. If her first visit begins all the same, it is skipped.
/// </summary>
internal static class KnownReader
{
    /// <summary>Call after the app was prepared and before its first scene is loaded.</summary>
    /// <param name="skipsFirstVisit">Whether to skip the first visit. Otherwise a new reader stays on its start page.</param>
    public static void Enter(bool skipsFirstVisit = true)
    {
        GDPRService.Instance.SaveSettings();
        MyPrefs.SetInt(VantorPrefs.PLAYER_TUTO_SEEN + "SAVE", 1);
        MyPrefs.SetString(VantorPrefs.STD_POPUP_STORIES_LAST_VIEWED, DateParser.Today);
        MobileAds.Instance.IsOff = true;
        if (skipsFirstVisit)
            VantorRoutineHost.Start(LookAround());
    }

    private static async Coroutine LookAround()
    {
        await Wait.Until(static () => AIOFirstTimeUserExperience.Instance is { IsShown: true });
        AIOFirstTimeUserExperience.Instance!.Skip(1);
    }
}
