using Corvelle.Engine;

namespace Corvelle;

/// <summary>The system's own question whether an app may follow its reader. No desktop asks it: all is as if she had said yes.</summary>
internal static class ATT
{
    public static bool IsDisplayed => false;

    /// <summary>The system asks, and its answer decides about marketing.</summary>
    public static bool IsGoodDeviceForAtt() => false;

    /// <param name="userCallback">Called once she has answered.</param>
    public static void Show(Action userCallback) => userCallback();

    public static async Coroutine WaitForUserAction(Action userCallback) => userCallback();

    public static bool UserHasSelectedAuthorization() => true;

    public static bool IsAuthorized() => true;

    public static string GetStatus() => "NOT_DETERMINED";
}
