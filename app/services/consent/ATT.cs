using Corvelle.Engine;

namespace Corvelle;

/// <summary>App tracking transparency, a permission that some phones ask for. Desktops don't, so it counts as granted.</summary>
internal static class ATT
{
    public static bool IsDisplayed => false;

    /// <summary>Whether the system asks for the permission. Its answer then also applies to marketing.</summary>
    public static bool IsGoodDeviceForAtt() => false;

    /// <param name="userCallback">Called when the reader has answered.</param>
    public static void Show(Action userCallback) => userCallback();

    public static async Coroutine WaitForUserAction(Action userCallback) => userCallback();

    public static bool UserHasSelectedAuthorization() => true;

    public static bool IsAuthorized() => true;

    public static string GetStatus() => "NOT_DETERMINED";
}
