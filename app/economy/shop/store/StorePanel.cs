using Corvelle.Engine;

namespace Corvelle;

/// <summary>Where one pays: it stands in for the window of a phone's store, and says that no money is taken.</summary>
internal sealed class StorePanel : Popup, IOnly<StorePanel>
{
    private const float PanelWidth = 656, PictureHeight = 345;

    private static readonly Color _testInk = Color.Hex("#FFD999");

    internal readonly Picture _picture = new();
    internal readonly Label _priceLabel = new() { Style = Look.PageTitle with { Wrap = false, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Right) } };
    private SceneObject _art = null!;
    private Action? _bought;
    private Action<PurchaseFailureReason>? _failed;

    public static StorePanel? Instance => Services.Find<StorePanel>();

    public static SceneObject Template() => new StorePanel().Build();

    /// <param name="image">Among the shop's pictures; empty when there is none.</param>
    public void Display(StoreProduct product, string image, Action bought, Action<PurchaseFailureReason> failed)
    {
        (_bought, _failed) = (bought, failed);
        _priceLabel.Text = product.LocalizedPrice;
        _art.Active = image != "";
        if (_art.Active)
            _picture.Expect(show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("shop_folder") + image, show));
        Ask(product.LocalizedDescription.FormatIconsMarkup());
    }

    public void Buy() => Answer(() => _bought?.Invoke());

    public void Cancel() => Answer(() => _failed?.Invoke(PurchaseFailureReason.UserCancelled));

    /// <summary>For test builds.</summary>
    public void Fail() => Answer(() => _failed?.Invoke(PurchaseFailureReason.PaymentDeclined));

    protected override void Dismiss() => Cancel();

    /// <summary>The panel is narrow, whatever the window is.</summary>
    protected override void SetMargins() { }

    private SceneObject Build()
    {
        (_displayInterfaceBackground, _soundOnShow, _soundOnHide) = (true, InterfaceSounds.Open, InterfaceSounds.Close);
        _mainTextLabel.Style = Look.PageTitle;
        _art = Look.Framed("Art", _picture, corner: 0).Sized(height: PictureHeight);
        _art.Children.Add(new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom, Color = Look.Here.Lift, Deepest = 1 } } }.Filling());
        _mainButton = Look.Button("Buy", Buy, ButtonKind.Lit).Saying("BUY");
        _buttonsContainerTransform = Look.Buttons(Look.Button("Cancel", Cancel).Saying("CANCEL"), _mainButton);
        var words = Look.Column("Words", Look.Tight,
            Look.Row("Product", Look.Between, Look.Words(_mainTextLabel), Look.Words(_priceLabel, "Price")),
            Look.Text("", Look.Small with { Color = _testInk }).Saying("STORE_TEST"),
            _buttonsContainerTransform);
        if (ConfigSettings.Settings.testBuild)
            words.Children.Add(Look.Button("Fail", Fail, ButtonKind.Words));
        words.Get<LayoutGroup>()!.Padding = new(Look.Groups);
        var panel = Look.Column("Panel", 0, _art, words).Sized(width: PanelWidth);
        panel.Components.Add(Surround.Shadow(Look.PanelCorner));
        panel.Components.Add(Look.PanelGround());
        panel.Components.Add(new Mask { Corner = Look.PanelCorner });
        return Stage(this, panel, Order.Questions);
    }
}
