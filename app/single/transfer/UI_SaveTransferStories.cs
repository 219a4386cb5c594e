/*
 * Lays out the transfer popup in code and ties its buttons to their actions. Template creates the
 * component first and then builds the panel around it. Show and Hide each report a navigation
 * event before the base class does the work. The three button handlers are static and keep no
 * state here: they pass the click on to the transfer service, the URL opener or the contact
 * screen.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The popup that transfers the save to the multi-story app. It also offers to install that app, or to contact the support team.</summary>
internal sealed class UI_SaveTransferStories : VantorUI, ISingleton<UI_SaveTransferStories>
{
    /// <summary>
    /// Can be null, so callers have to check the result before they use it.
    /// </summary>
    public static UI_SaveTransferStories? Instance => Services.Find<UI_SaveTransferStories>();

    public static SceneObject Template()
    {
        // Has to exist before the header is built, because the close button is bound to this
        // instance's Hide. Closing that way therefore runs the override below and is tracked too.
        var screen = new UI_SaveTransferStories { _registerBackButtonOnShowHide = true, PlaysSounds = true };
        var title = Theme.Text("", Theme.SectionTitle).Localized("SAVE_TRANSFER_TITLE").Growing();
        var head = Theme.Row("Head", Theme.CardGap, title, Theme.IconButton("CloseTransfer", IconName.Close, screen.Hide)).Arranged(widths: ChildSize.Fit);
        var stage = Popup.Stage(screen, Popup.Panel(null, head,
            Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("SAVE_TRANSFER_DESC"),
            Theme.Column("Buttons", Theme.CardGap,
                Theme.Button("TakeAlong", UI_TransferSaveToStories, ButtonKind.Primary).Localized("SAVE_TRANSFER_BUTTON"),
                Theme.Button("GetLibrary", UI_DownloadApp).Localized("SAVE_TRANSFER_GET"),
                Theme.Button("Contact", UI_ContactSupport, ButtonKind.Words).Localized("CONTACT_US"))), ZOrder.Popups);
        stage.Components.Add(new Picture { Color = Theme.Dim });     // also darkens the UI_PopupStoriesIncentive, from which this popup can be opened
        return stage;
    }

    public override void Show()
    {
        TrackNavigationEvent("SaveTransfer", "SaveTransfer:Show", null);
        base.Show();
    }

    public override void Hide()
    {
        TrackNavigationEvent("SaveTransfer", "SaveTransfer:Hide", null);
        base.Hide();
    }

    public static void UI_TransferSaveToStories() => SaveTransferService.HandOver();

    public static void UI_DownloadApp() => UrlOpener.Instance.Open(SaveTransferService.AIO_STORE_URL);

    public static void UI_ContactSupport() => ContactUs.ShowContact();
}
