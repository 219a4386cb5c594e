/*
 * Lays out one product for sale and reports the outcome through the two callbacks passed to Open.
 * Buy leads to the first; cancelling and the test button lead to the second, with a reason. Either
 * way the panel closes before the callback runs, so DesktopStore writes the payment or notifies
 * the bank only after that.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel in which the reader pays, in place of the window of a phone's store. It contains a note that no money is taken.</summary>
internal sealed class StorePanel : DesktopPanel
{
    private const float PictureHeight = 345;

    private static readonly TextStyle _price = Theme.PageTitle with { Wrap = false, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Right) };

    /// <summary>
    /// Open sets both callbacks while it creates the panel, before there is a button that could use
    /// them.
    /// </summary>
    private Action _bought = null!;
    private Action<PurchaseFailureReason> _failed = null!;

    /// <param name="image">Name of a file among the shop's pictures; empty if there is none.</param>
    public static void Open(StoreProduct product, string image, Action bought, Action<PurchaseFailureReason> failed)
    {
        var panel = new StorePanel { _bought = bought, _failed = failed };
        var buy = Theme.Button("Buy", panel.Buy, ButtonKind.Primary).Localized("BUY");
        var offer = Theme.Row("Product", Theme.CardGap,
            Theme.Text(product.LocalizedDescription.FormatIconsMarkup(), image == "" ? Theme.SectionTitle : Theme.PageTitle),
            Theme.Text(product.LocalizedPrice, _price, "Price"))
                .Arranged(widths: ChildSize.Fit);
        var words = Theme.Column("Words", Theme.SmallGap,
            offer,
            Theme.Text("", Theme.Small with { Color = Theme.TestInk }).Localized("STORE_TEST"),
            Theme.Buttons(Theme.Button("Cancel", panel.Dismiss).Localized("CANCEL"), buy));
        if (ConfigSettings.Settings.testBuild)
            words.Children.Add(Theme.Button("Fail", panel.Fail, ButtonKind.Words));
        // With a picture above them the words need no padding at the top; without one they get
        // GroupGap there too.
        words.Arranged(padding: new(Theme.GroupGap) { Top = image == "" ? Theme.GroupGap : 0 });
        panel.OpenPanel(buy, image == "" ? [words] : [Art(image), words]).Arranged(padding: new(0), spacing: 0);
    }

    /// <summary>
    /// Cancelling is reported as a failed purchase, so the bank gets an answer in this case too.
    /// </summary>
    protected override void Dismiss() => Fail(PurchaseFailureReason.UserCancelled);

    private static SceneObject Art(string image)
    {
        var picture = new Picture();
        var art = Theme.Framed("Art", picture, Theme.PanelCorner).Sized(height: PictureHeight);
        // The shade covers the lower half of the picture: it starts 345 / 2 = 172.5 below the top.
        art.Children.Add(new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom, Color = Theme.Palette.Lift, Deepest = 1 } } }
            .Filling(top: PictureHeight / 2));
        picture.Expect(show => Artwork.LoadFromShop(image, show));
        return art;
    }

    private void Buy()
    {
        Close();
        _bought();
    }

    /// <summary>For test builds: simulates a declined payment.</summary>
    private void Fail() => Fail(PurchaseFailureReason.PaymentDeclined);

    private void Fail(PurchaseFailureReason reason)
    {
        Close();
        _failed(reason);
    }
}
