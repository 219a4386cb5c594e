/*
 * Shows a confirmation dialog and gives it Open as the action to run, which passes the store
 * address to UrlOpener. Without a UI_Confirm instance, nothing happens.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens the store's page with all our apps.</summary>
internal sealed class OpenAppStore : VantorComponent
{
    internal string urlApple = $"{ConfigSettings.Settings.storeHost}/developer/corvelle";
    internal string urlAndroid = $"{ConfigSettings.Settings.storeHost}/store/apps/dev?id=corvelle";

    public void Open() => UrlOpener.Instance.Open(urlAndroid);

    public void ConfirmBeforeOpen() => UI_Confirm.Instance?.Display(Open, i18n.Translate("PLUS_DE_JEUX_CONFIRM"));
}
