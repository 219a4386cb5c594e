/*
 * Lets other code find the accounts page through Services and open it with a plain call.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The accounts among the settings.</summary>
internal sealed class AIOSettingsAccountsSubPage : VantorUI, IOnly<AIOSettingsAccountsSubPage>
{
    public static AIOSettingsAccountsSubPage? Instance => Services.Find<AIOSettingsAccountsSubPage>();

    public void ShowThisPage() => Show();
}
