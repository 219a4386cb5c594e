namespace Corvelle.Samples;

/// <summary>Somebody who has said what may be counted, knows what an account is good for, and is interrupted by no ad: all that would stand in the way of what is looked at.</summary>
internal static class KnownReader
{
    /// <summary>After the app was prepared, and before its first scene.</summary>
    public static void Enter()
    {
        GDPRService.Instance.SaveSettings();
        MyPrefs.SetInt(VantorPrefs.PLAYER_TUTO_SEEN + "SAVE", 1);
        MobileAds.Instance.IsOff = true;
    }
}
