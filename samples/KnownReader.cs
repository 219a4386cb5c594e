namespace Corvelle.Samples;

/// <summary>Somebody who has already said what may be counted, and whom no ad interrupts: both would stand in the way of what is looked at.</summary>
internal static class KnownReader
{
    /// <summary>After the app was prepared, and before its first scene.</summary>
    public static void Enter()
    {
        GDPRService.Instance.SaveSettings();
        MobileAds.Instance.IsOff = true;
    }
}
