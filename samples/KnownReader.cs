using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>
/// Somebody who has said what may be counted, knows what an account is good for, has had today's invitation, and is interrupted by no ad:
/// all that would stand in the way of what is looked at. Who is new in the library looks around there first.
/// </summary>
internal static class KnownReader
{
    /// <summary>After the app was prepared, and before its first scene.</summary>
    /// <param name="skipsFirstVisit">Else a new reader stays where a first visit begins.</param>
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
