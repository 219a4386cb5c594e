using Corvelle.Engine;

namespace Corvelle;

/// <summary>Where one pays: it stands in for the window of a phone's store, and says that no money is taken.</summary>
internal sealed class StorePanel : DesktopPanel
{
    private const float PictureHeight = 345;

    private static readonly TextStyle _price = Look.PageTitle with { Wrap = false, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Right) };

    private Action _bought = null!;
    private Action<PurchaseFailureReason> _failed = null!;

    /// <param name="image">Among the shop's pictures; empty when there is none.</param>
    public static void Open(StoreProduct product, string image, Action bought, Action<PurchaseFailureReason> failed)
    {
        var panel = new StorePanel { _bought = bought, _failed = failed };
        var buy = Look.Button("Buy", panel.Buy, ButtonKind.Lit).Saying("BUY");
        var offer = Look.Row("Product", Look.Between,
            Look.Text(product.LocalizedDescription.FormatIconsMarkup(), image == "" ? Look.SectionTitle : Look.PageTitle), Look.Text(product.LocalizedPrice, _price, "Price"))
                .Arranged(widths: ChildSize.Fit);
        var words = Look.Column("Words", Look.Tight,
            offer,
            Look.Text("", Look.Small with { Color = Look.TestInk }).Saying("STORE_TEST"),
            Look.Buttons(Look.Button("Cancel", panel.Dismiss).Saying("CANCEL"), buy));
        if (ConfigSettings.Settings.testBuild)
            words.Children.Add(Look.Button("Fail", panel.Fail, ButtonKind.Words));
        words.Arranged(padding: new(Look.Groups) { Top = image == "" ? Look.Groups : 0 });
        panel.OpenPanel(buy, image == "" ? [words] : [Art(image), words]).Arranged(padding: new(0), spacing: 0);
    }

    protected override void Dismiss() => Fail(PurchaseFailureReason.UserCancelled);

    private static SceneObject Art(string image)
    {
        var picture = new Picture();
        var art = Look.Framed("Art", picture, Look.PanelCorner).Sized(height: PictureHeight);
        art.Children.Add(new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom, Color = Look.Here.Lift, Deepest = 1 } } }.Filling(top: PictureHeight / 2));
        picture.Expect(show => Artwork.LoadFromShop(image, show));
        return art;
    }

    private void Buy()
    {
        Close();
        _bought();
    }

    /// <summary>For test builds: the store takes nothing.</summary>
    private void Fail() => Fail(PurchaseFailureReason.PaymentDeclined);

    private void Fail(PurchaseFailureReason reason)
    {
        Close();
        _failed(reason);
    }
}
