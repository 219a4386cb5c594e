using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page that sells packs of energy in the menu over a story.</summary>
internal sealed class AIOMenuShop : AIOMenuBarSubPage, IShopModelUpdateListener, ISingleton<AIOMenuShop>
{
    internal required AIOPacksInGameSection _energyPack;

    private bool _isInterstitialDisplayEnabled = true;

    public static AIOMenuShop? Instance => Services.Find<AIOMenuShop>();

    public static SceneObject Template()
    {
        var packs = AIOPacksInGameSection.WholePage(Currencies.CurrencyTypeEnum.Energy);
        var list = AIOVerticalScrollRect.Template("List", Theme.Column("Content", 0, packs));
        list.Components.Add(new OrientationLayout(isTall =>
        {
            list.Filling(top: PauseHead.HeightIn(isTall));
            list.Children[0].Arranged(padding: new(isTall ? Theme.MarginTall : Theme.Margin, 0));
        }));
        return Build(new AIOMenuShop { _id = "shop", _energyPack = packs.Get<AIOPacksInGameSection>()! },
            list, PauseHead.Template("AIO_ENERGY_PACKS", AIOShopEnergyCounter.Template()));
    }

    public override void Show()
    {
        _isInterstitialDisplayEnabled = true;
        if (_needReload)
        {
            _energyPack.UpdateUI();
            _needReload = false;
            TriggerProcessScripts();
        }
        base.Show();
        _energyPack.Show();
    }

    /// <summary>An ad may be shown, unless the reader has pressed a price or has already watched an ad for a reward.</summary>
    public override void Hide()
    {
        if (IsShown && _isInterstitialDisplayEnabled)
            DisplayIV();
        _energyPack.Hide();
        base.Hide();
    }

    /// <summary>Prevents the ad when the page is hidden, until the next <see cref="Show()"/>.</summary>
    public void DisableIntersitialDisplay() => _isInterstitialDisplayEnabled = false;

    public static void DisplayIV() => TrackingSpooler.Instance.TrackIVAd("shopInGame", nameof(AIOMenuShop));

    public void OnShopModelUpdate() => _needReload = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Bank.RegisterToShopUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopUpdateEvent(this));
    }
}
