/*
 * Builds a popup with a single button that opens a web address. Template wires the button to
 * UI_OpenUrl, and Display stores the address before it shows the popup, so the button has its
 * target by then.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Tells the reader that this version no longer works. The only button leads to the store.</summary>
internal sealed class UI_VersionOutOfDate : VantorUI, ISingleton<UI_VersionOutOfDate>
{
    private string? _url;

    public static UI_VersionOutOfDate? Instance => Services.Find<UI_VersionOutOfDate>();

    public static SceneObject Template()
    {
        var popup = new UI_VersionOutOfDate { _displayInterfaceBackground = true };
        return Popup.Stage(popup, Popup.Panel(IconName.Lamp,
            Theme.Text("", Theme.Question).Localized("VERSION_OUT_OF_DATE"),
            Theme.Buttons(Theme.Button("Update", popup.UI_OpenUrl, ButtonKind.Primary).Localized("VERSION_UPDATE").Sized(width: 400))), ZOrder.Popups);
    }

    public void Display(string url)
    {
        _url = url;
        Show();
    }

    public void UI_OpenUrl()
    {
        // Until Display has supplied an address that isn't empty, a press does nothing.
        if (!string.IsNullOrEmpty(_url))
            UrlOpener.Instance.Open(_url);
    }
}
