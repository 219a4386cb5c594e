using Corvelle.Engine;

namespace Corvelle;

/// <summary>Takes the save of the one game over into the library, and helps where that doesn't work.</summary>
internal sealed class UI_SaveTransferStories : VantorUI, IOnly<UI_SaveTransferStories>
{
    public static UI_SaveTransferStories? Instance => Services.Find<UI_SaveTransferStories>();

    public static SceneObject Template()
    {
        var screen = new UI_SaveTransferStories { _registerBackButtonOnShowHide = true, IsHeard = true };
        var title = Look.Text("", Look.SectionTitle).Saying("SAVE_TRANSFER_TITLE").Growing();
        var head = Look.Row("Head", Look.Between, title, Look.IconButton("CloseTransfer", IconName.Close, screen.Hide)).Arranged(widths: ChildSize.Fit);
        var stage = Popup.Stage(screen, Popup.Panel(null, head,
            Look.Text("", Look.Body with { Color = Look.Soft }).Saying("SAVE_TRANSFER_DESC"),
            Look.Column("Buttons", Look.Between,
                Look.Button("TakeAlong", UI_TransferSaveToStories, ButtonKind.Lit).Saying("SAVE_TRANSFER_BUTTON"),
                Look.Button("GetLibrary", UI_DownloadApp).Saying("SAVE_TRANSFER_GET"),
                Look.Button("Contact", UI_ContactSupport, ButtonKind.Words).Saying("CONTACT_US"))), Order.Popups);
        stage.Components.Add(new Picture { Color = Look.Dim });      // also over the invitation that leads here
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
