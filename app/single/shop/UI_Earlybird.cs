/*
 * Keeps two views in step with one shop item: the popup itself and the button over the story that
 * opens it. Bank reports changes in availability to OnShopItemAvailabilityUpdate, which hides both
 * views if there is no starter pack and otherwise fills the popup before it shows the button. The
 * id stored there is what Show later uses to decide on a countdown and to start it, so an update
 * has to come before the popup is opened.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The popup that sells the starter pack in the single-story app. It is opened by a button over the story.</summary>
internal sealed class UI_Earlybird : VantorUI, IShopItemAvailabilityUpdateListener, ISingleton<UI_Earlybird>
{
    internal readonly Label _chronoText = new() { Style = Theme.Note with { Color = Theme.Palette.Accent } };
    internal SceneObject _countDown = null!;
    /// <summary>
    /// Hiding this button doesn't deactivate its object, whose Active flag the two screenshot
    /// methods switch on their own.
    /// </summary>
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

    /// <param name="button">The button over the story, visible while the starter pack is available.</param>
    public static SceneObject Template(out SceneObject button)
    {
        var widget = new UI_Earlybird { _displayInterfaceBackground = true, _registerBackButtonOnShowHide = true, PlaysSounds = true };
        button = Theme.IconButtonOnPicture("StarterPack", IconName.Rewards, widget.Show, size: 80)
            .With(new Canvas { Enabled = false }, new HitTester(), widget._gameEarlyBirdButton);
        return widget.Build();
    }

    public void OnShopItemAvailabilityUpdate()
    {
        if (ShopModel.Instance.EarlyBirdShopItem is not { } item)
        {
            _gameEarlyBirdButton.Hide();
            // An open popup would go on offering a pack that is no longer available.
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
        // The cast cuts off the fraction: 24.9 is shown as +24%, and 0.9 becomes 0, so that the
        // bonus is hidden below instead of showing +0%.
        int percentage = (int)item.GetRewardPromotionPercentage(reward);
        _price.SetPriceText(item.Cost.GetPriceText());
        _energy.SetEnergyValue(reward.Amount.ToString(CultureInfo.InvariantCulture), prefixWithEnergy: true);
        _bonus.SetPercentageValue(percentage.ToString(CultureInfo.InvariantCulture));
        _bonusObject.Active = percentage > 0;
        _buy.SetShopItem(item);
        _picture.Expect(show => Artwork.LoadFromShop(item.Image, show));
        // The button appears last, so a click on it finds the popup filled with this item.
        _gameEarlyBirdButton.Show();
    }

    public override void Show()
    {
        base.Show();
        Selection.Current = _priceButton;
        // An endless offer has no time to count down to, so its row is hidden and the countdown
        // isn't started.
        _countDown.Active = !TimedOfferController.Instance.IsEndlessOffer(_shopItemId);
        if (_countDown.Active)
            StartCountDown();
    }

    public override void Hide()
    {
        // Focus returns to the button only if the popup was open; otherwise a call on a hidden
        // popup would take it from another control. IsShown is read before the base class hides
        // the popup.
        if (IsShown)
            Selection.Current = _gameEarlyBirdButton.Owner;
        StopCountDown();
        base.Hide();
    }

    public void StartCountDown() => _countdown.StartCountDown(_shopItemId);

    public void StopCountDown() => _countdown.StopCountDown();

    /// <summary>Hides the button, so that it isn't visible on a screenshot of the story.</summary>
    public void EnterScreenShotMode() => _gameEarlyBirdButton.Owner.Active = false;

    /// <summary>
    /// Asks Bank again, because the pack can have become unavailable during the screenshot.
    /// </summary>
    public void ExitScreenShotMode() => _gameEarlyBirdButton.Owner.Active = Bank.IsStarterPackAvailable();

    protected override void OnCreate()
    {
        base.OnCreate();
        _gameEarlyBirdButton.Hide();
    }

    protected override void OnFirstFrame()
    {
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        // Paired with the registration, so that Bank doesn't go on notifying a popup that is gone.
        WhenDestroyed(() => Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this));
    }

    /// <summary>
    /// Texts such as the price are filled in by code, so a new language needs the whole update.
    /// </summary>
    protected override void OnLocalizeEventHandler() => OnShopItemAvailabilityUpdate();

    private SceneObject Build()
    {
        static SceneObject Words(Label label, string name, Component part) => Theme.Text(label, name).With(part);
        _countDown = Theme.Row("CountDown", Theme.TinyGap, Theme.Image(IconName.Timer, 32, Theme.Palette.Accent), Theme.Text(_chronoText, "Time"))
            .With(_countdown);
        _bonusObject = Words(new Label { Style = Theme.Note with { Color = Theme.Palette.Accent } }, "Bonus", _bonus);
        var price = new Label();
        _priceButton = Theme.Button("BuyStarterPack", _buy.OnClick, ButtonKind.Primary, words: price).With(_buy);
        var art = Theme.Framed("Art", _picture).Sized(height: 302);
        var panel = Popup.Panel(null, art,
            Theme.Row("Title", Theme.CardGap, Theme.Text("", Theme.PageTitle).Localized("SHOP_STARTER_TITLE"), _countDown),
            Theme.Row("Energy", Theme.CardGap, Words(new Label { Style = Theme.SectionTitle }, "Amount", _energy), _bonusObject),
            Theme.Buttons(Theme.Button("Later", Hide).Localized("LATER"), _priceButton));
        price.Owner.Components.Add(_price);
        return Popup.Stage(this, panel, ZOrder.Popups);
    }
}
