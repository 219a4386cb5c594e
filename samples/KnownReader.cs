namespace Corvelle.Samples;

/// <summary>Somebody whom no ad interrupts.</summary>
internal static class KnownReader
{
    /// <summary>After the app was prepared, and before its first scene.</summary>
    public static void Enter() => MobileAds.Instance.IsOff = true;
}
