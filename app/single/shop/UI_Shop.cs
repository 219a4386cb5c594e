using Corvelle.Engine;

namespace Corvelle;

/// <summary>The shop of the single-story app: packs of energy, a daily ad, and a gift that each reader gets once.</summary>
internal sealed class UI_Shop : VantorUI, IShopModelUpdateListener, IShopPurchaseStateUpdateListener, ISingleton<UI_Shop>
{
    private const int SlotCount = 4;

    /// <summary>Whether another app was advertised in this run. That happens when the shop is first closed; later an ordinary ad is shown.</summary>
    private static readonly PerRun<bool> _isCrossPromoDisplayed = new(static () => false);

    /// <summary>Shows a question about an order, and its answer.</summary>
    internal readonly VantorUI _popupErrorContact = new();

    internal readonly Label _question = new() { Style = Theme.SectionTitle with { Alignment = Theme.Centered } };
    internal readonly Label _response = new() { Style = Theme.Question };
    internal readonly List<EnergySlot> _buyEnergySlots = [.. Enumerable.Range(1, SlotCount).Select(static number => new EnergySlot(number))];
    internal readonly AIODailyAdRewardSection _dailyAdReward = AIODailyAdRewardSection.Template().Get<AIODailyAdRewardSection>()!;
    internal SceneObject freeOneGO = null!;

    /// <summary>Hidden while the gift is shown, to make room for it.</summary>
    internal List<SceneObject> HideIfFreeOne = [];

    /// <summary>Called each time that the shop is opened.</summary>
    internal Action? OnBanqueOpen;

    private bool _needUIUpdate = true;
    private bool _displayIVOnHide = true;

    public static UI_Shop? Instance => Services.Find<UI_Shop>();

    public static SceneObject Template() => new UI_Shop { _registerBackButtonOnShowHide = true, PlaysSounds = true }.Build();

    public override void Show()
    {
        base.Show();
        freeBuy.Recall();
        _dailyAdReward.Show();
        _dailyAdReward.OnEnterViewport();
        ShowOffers();
        _displayIVOnHide = true;
        OnBanqueOpen?.Invoke();
        TrackNavigationEvent("Shop", "Shop", "");
        MyPrefs.SetInt(VantorPrefs.SHOP_TOTAL_VISITS, MyPrefs.GetInt(VantorPrefs.SHOP_TOTAL_VISITS) + 1);
        Bank.Instance.ClearNotification();
    }

    public override void Hide()
    {
        if (_popupErrorContact.IsShown)
            _popupErrorContact.Hide();
        if (IsShown)
        {
            if (!_isCrossPromoDisplayed.Value)
                OpenCrossPromo();
            else if (_displayIVOnHide)
                DisplayIV();
        }
        base.Hide();
        _dailyAdReward.OnExitViewport();
    }

    /// <summary>Updates the packs, and shows the gift until it is taken. Until then, the button of the gift is the only highlighted one.</summary>
    public void ShowOffers()
    {
        if (_needUIUpdate)
            UpdateUI();
        bool isFree = Config.GetInstance() is { FreeBuy: true };
        freeOneGO.Active = isFree;
        foreach (var item in HideIfFreeOne)
            item.Active = !isFree;
        _dailyAdReward.UpdateUI();
    }

    /// <summary>Fills the slots with the packs, the smallest one first. Slots without a pack are hidden.</summary>
    public void UpdateUI()
    {
        _needUIUpdate = false;
        var packs = ShopModel.Instance.PacksOfCurrencyType(Currencies.CurrencyTypeEnum.Energy).OrderBy(static pack => pack.FirstReward!.Amount).ToList();
        for (int i = 0; i < _buyEnergySlots.Count; i++)
            _buyEnergySlots[i].Show(packs.ElementAtOrDefault(i));
    }

    /// <summary>The new prices are shown when the shop is next opened. Otherwise a price could change in the moment in which the reader presses it.</summary>
    public void OnShopModelUpdate() => _needUIUpdate = true;

    public void OnShopPurchaseStateUpdate(Bank.PurchaseState state)
    {
        if (state is Bank.PurchaseState.PURCHASING or Bank.PurchaseState.VALIDATING)
            _displayIVOnHide = false;
    }

    public void AdDisplayed() => _displayIVOnHide = false;

    public static void OpenCrossPromo()
    {
        _isCrossPromoDisplayed.Value = true;
        UI_MoreApps.Instance?.AsyncDisplayCrossPromo();
    }

    public static bool DisplayIV() => TrackingSpooler.Instance.TrackIVAd("shopInGame", nameof(UI_Shop));

    public void OpenReponse(string quest, string resp)
    {
        NavigationService.Instance.AddHistory(_popupErrorContact, _popupErrorContact.Parameters);
        _popupErrorContact.Show();
        (_question.Text, _response.Text) = (quest, resp);
    }

    public void CloseResponse()
    {
        NavigationService.Instance.RemoveHistory(_popupErrorContact, _popupErrorContact.Parameters);
        _popupErrorContact.Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AdsService.Instance.OnRVDisplayed += AdDisplayed;
        WhenDestroyed(() => AdsService.Instance.OnRVDisplayed -= AdDisplayed);
        Bank.RegisterToShopUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopUpdateEvent(this));
        Bank.RegisterToShopPurchaseStateUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopPurchaseStateUpdateEvent(this));
    }

    /// <summary>Updates the prices, whose format depends on the language.</summary>
    protected override void OnLocalizeEventHandler() => UpdateUI();

    private SceneObject Build()
    {
        var gift = new freeBuy();
        freeOneGO = Theme.Row("Gift", Theme.CardGap, Theme.Image(IconName.Rewards, 60, Theme.Palette.Accent).Sized(60),
            Theme.Text("", Theme.Body).Localized("SHOP_GIFT"),
            Theme.Button("TakeGift", gift.OnClick, ButtonKind.Primary).Localized("SHOP_GIFT_TAKE").Sized(width: 320))
                .Arranged(padding: new(Theme.GroupGap, Theme.CardGap), widths: ChildSize.Fit)
                .With(Theme.Background(Theme.CardCorner, Theme.Palette.Paper), gift);
        var description = Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("AIO_SHOP_ENERGYPACK_DESC");
        HideIfFreeOne = [description];
        var head = Theme.Row("Head", Theme.CardGap, Theme.Text("", Theme.PageTitle).Localized("AIO_ENERGY_PACKS"),
            Theme.IconButton("CloseShop", IconName.Close, Hide))
            .Arranged(widths: ChildSize.Fit);
        var film = _dailyAdReward.Owner.Arranged(padding: default(Padding));
        film.Get<LayoutElement>()!.FlexibleWidth = 0;
        // In landscape the daily ad is beside the packs, so that everything is visible at once.
        var place = new LayoutGroup { Spacing = Theme.GroupGap, Widths = ChildSize.Fit };
        var offers = new SceneObject("Offers")
        {
            Components = { place, new OrientationLayout(isTall => place.Flow = isTall ? Flow.Column : Flow.Row) },
            Children =
            {
                Theme.Column("Energy", Theme.GroupGap,
                    freeOneGO, PackCard.List("Slots", wide: 2, [.. _buyEnergySlots.Select(static slot => slot.Card)])).Sized(width: 0).Growing(),
                film,
            },
        };
        var content = Theme.Column("Content", Theme.GroupGap, head, description, offers);
        content.Components.Add(new OrientationLayout(isTall => content.Arranged(padding: new(isTall ? Theme.MarginTall : Theme.Margin, Theme.SectionGap))));
        var list = AIOVerticalScrollRect.Template("List", content);
        return Cover.BuildScreen(this, ZOrder.Popups, Theme.Palette.Background, list, Popup.Stage(_popupErrorContact,
            Popup.Panel(null, Theme.Text(_question, "Text_question"), Theme.Text(_response, "Text_reponse"),
                Theme.Buttons(Theme.Button("CloseResponse", CloseResponse, ButtonKind.Primary).Localized("OK").Sized(width: 320))),
            ZOrder.Questions));
    }
}
