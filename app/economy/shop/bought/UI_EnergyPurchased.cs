using Corvelle.Engine;

namespace Corvelle;

/// <summary>Confirms a purchase of energy. After a moment the amount is added to the reader's balance, while the popup counts down to 0.</summary>
internal sealed class UI_EnergyPurchased : PurchasePopup, ISingleton<UI_EnergyPurchased>
{
    private const float PictureHeight = 347;

    internal readonly Picture _mainImage = new() { CatchesPointer = false };

    /// <summary>The same picture, but faint. It becomes visible while the other one fades out.</summary>
    internal readonly Picture _mainImageDisabled = new() { CatchesPointer = false };

    /// <summary>Seconds.</summary>
    internal float _timeBeforeUpdate = 1;

    internal required AIOShopEnergyCounter _counter;
    private SceneObject _art = null!;
    private int _rewardAmount;

    public static UI_EnergyPurchased? Instance => Services.Find<UI_EnergyPurchased>();

    public static SceneObject Template()
    {
        var number = new Label { CatchesPointer = false };
        var popup = new UI_EnergyPurchased { _counter = new AIOShopEnergyCounter { _energyBonusCounter = number, _inverted = true } };
        popup._subAnimation.Clip = new("pouring", 2.4f) { Alpha = { { 0, 1 }, { 1, 1 }, { 2.4f, 0 } } };
        return popup.BuildWithArt(number);
    }

    public void Display(ShopItem item)
    {
        int amount = (int)(item.FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum.Energy)?.Amount ?? 0);
        _art.Active = item.Image != "";          // a purchase that was stored before the last start has no picture
        if (_art.Active)
        {
            _mainImage.Expect(show => Artwork.LoadFromShop(item.Image, show));
            _mainImageDisabled.Expect(show => Artwork.LoadFromShop(item.Image, show), alpha: 0.35f);
        }
        Display(amount, string.Join("   ", item.Rewards.Select(AmountOf)), toAdd: amount);
    }

    /// <summary>Shows energy that the reader was given. The balance already contains it.</summary>
    public void Display(int gift)
    {
        _art.Active = false;
        Display(gift, $"{gift} [ICON_ENERGY]".FormatIconsMarkup(), toAdd: 0);
    }

    /// <summary>Also closes the small shop if it is open.</summary>
    public override void Hide()
    {
        bool wasShown = IsShown;
        base.Hide();
        if (wasShown)
            Bank.OnPurchaseFeedbackClosed();
    }

    private void Display(int amount, string what, int toAdd)
    {
        if (IsShown)
        {
            Bank.Instance.ShowBoughtEnergy(0);
            return;
        }
        _rewardAmount = toAdd;
        _counter.SetEnergy(amount);
        Ask($"{i18n.Translate("PURCHASE_ARRIVED")}\n<size=130%>{what}");
        StartRoutine(nameof(Pour), Pour());
    }

    private SceneObject BuildWithArt(Label number)
    {
        static SceneObject Art(string name, Picture picture) => new SceneObject(name) { Components = { picture, new CropToFit(picture) } }.Filling();
        var counter = Theme.Counter(IconName.Energy, number).With(_counter)
            .FromPoint(new(1, 0), new(120, Theme.SmallHeight), new(-Theme.CardGap, Theme.CardGap));
        // The counter fades out too, or a 0 would remain above the amount that was bought.
        var full = new SceneObject("Full") { Components = { new CanvasGroup(), _subAnimation }, Children = { Art("Picture", _mainImage), counter } }.Filling();
        _art = new SceneObject("Art")
        {
            Components = { new Mask { Corner = Theme.CardCorner } },
            Children = { Art("Empty", _mainImageDisabled), full },
        };
        return Build(_art.Sized(height: PictureHeight));
    }

    private async Coroutine Pour()
    {
        await Wait.Seconds(_timeBeforeUpdate);
        Bank.Instance.ShowBoughtEnergy(_rewardAmount);
    }
}
