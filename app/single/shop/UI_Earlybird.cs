using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The starter pack in the app with one game: a button over the story says that there is one, and this what it holds and for how long.</summary>
internal sealed class UI_Earlybird : VantorUI, IShopItemAvailabilityUpdateListener, IOnly<UI_Earlybird>
{
    internal readonly Label _chronoText = new() { Style = Look.Note with { Color = Look.Here.Accent } };
    internal SceneObject _countDown = null!;
    internal readonly VantorUI _gameEarlyBirdButton = new() { _deactivateObjectByDefaultOnHide = false };
    internal SceneObject _priceButton = null!;

    private readonly OfferCountdown _countdown;
    private readonly DisplayInAppPrice _price = new();
    private readonly DisplayInAppEnergie _energy = new();
    private readonly DisplayInAppEnergieBonus _bonus = new();
    private readonly buyOnclick _buy = new();
    private readonly Picture _picture = new();
    private SceneObject _bonusObject = null!;
    private string _shopItemId = "";

    private UI_Earlybird() => _countdown = new(_chronoText, addSup: true);

    public static UI_Earlybird? Instance => Services.Find<UI_Earlybird>();

    /// <param name="button">Advertises it.</param>
    public static SceneObject Template(out SceneObject button)
    {
        var widget = new UI_Earlybird { _displayInterfaceBackground = true, _registerBackButtonOnShowHide = true, IsHeard = true };
        button = Look.IconButtonOnPicture("StarterPack", IconName.Rewards, widget.Show, size: 80).With(new Canvas { Enabled = false }, new HitTester(), widget._gameEarlyBirdButton);
        return widget.Build();
    }

    public void OnShopItemAvailabilityUpdate()
    {
        if (ShopModel.Instance.EarlyBirdShopItem is not { } item)
        {
            _gameEarlyBirdButton.Hide();
            if (IsShown)
                Hide();
            return;
        }
        _shopItemId = item.Id;
        if (item.FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum.Energy) is not { } reward)
        {
            Log.Error(nameof(OnShopItemAvailabilityUpdate), "No reward of type energy found in starter pack shopitem.");
            return;
        }
        int percentage = (int)item.GetRewardPromotionPercentage(reward);
        _price.SetPriceText(item.Cost.GetPriceText());
        _energy.SetEnergyValue(reward.Amount.ToString(CultureInfo.InvariantCulture), prefixWithEnergy: true);
        _bonus.SetPercentageValue(percentage.ToString(CultureInfo.InvariantCulture));
        _bonusObject.Active = percentage > 0;
        _buy.SetShopItem(item);
        _picture.Expect(show => Artwork.LoadFromShop(item.Image, show));
        _gameEarlyBirdButton.Show();
    }

    public override void Show()
    {
        base.Show();
        Selection.Current = _priceButton;
        _countDown.Active = !TimedOfferController.Instance.IsEndlessOffer(_shopItemId);
        if (_countDown.Active)
            StartCountDown();
    }

    public override void Hide()
    {
        if (IsShown)
            Selection.Current = _gameEarlyBirdButton.Owner;
        StopCountDown();
        base.Hide();
    }

    public void StartCountDown() => _countdown.StartCountDown(_shopItemId);

    public void StopCountDown() => _countdown.StopCountDown();

    /// <summary>A picture of the story is to show the story.</summary>
    public void EnterScreenShotMode() => _gameEarlyBirdButton.Owner.Active = false;

    public void ExitScreenShotMode() => _gameEarlyBirdButton.Owner.Active = Bank.IsStarterPackAvailable();

    protected override void OnCreate()
    {
        base.OnCreate();
        _gameEarlyBirdButton.Hide();
    }

    protected override void OnFirstFrame()
    {
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        WhenGone(() => Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this));
    }

    protected override void OnLocalizeEventHandler() => OnShopItemAvailabilityUpdate();

    private SceneObject Build()
    {
        static SceneObject Words(Label label, string name, Component part) => Look.Words(label, name).With(part);
        _countDown = Look.Row("CountDown", Look.Hair, Look.Image(IconName.Timer, 32, Look.Here.Accent), Look.Words(_chronoText, "Time")).With(_countdown);
        _bonusObject = Words(new Label { Style = Look.Note with { Color = Look.Here.Accent } }, "Bonus", _bonus);
        var price = new Label();
        _priceButton = Look.Button("BuyStarterPack", _buy.OnClick, ButtonKind.Lit, words: price).With(_buy);
        var art = Look.Framed("Art", _picture).Sized(height: 302);
        var panel = Popup.Panel(null, art,
            Look.Row("Title", Look.Between, Look.Text("", Look.PageTitle).Saying("SHOP_STARTER_TITLE"), _countDown),
            Look.Row("Energy", Look.Between, Words(new Label { Style = Look.SectionTitle }, "Amount", _energy), _bonusObject),
            Look.Buttons(Look.Button("Later", Hide).Saying("LATER"), _priceButton));
        price.Owner.Components.Add(_price);
        return Popup.Stage(this, panel, Order.Popups);
    }
}
