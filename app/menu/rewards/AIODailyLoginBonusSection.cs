/*
 * Shows the gift of the day on a card, all days of the series in a scrolling row, and an offer to
 * save a broken series. UpdateUI makes the day items on the first call, refreshes the offer and
 * the items, chooses state and gift for the card, and scrolls to the current day. Show and
 * OnEnterViewport register for the controller's events, and OnExitViewport and destruction remove
 * the handlers. UI_ClaimReward only starts a request; its reward is announced when
 * OnResponseChanged arrives. The layout depends on the orientation and is redone in
 * OnAccessibilityChangeEventHandler.
 */
using System.Globalization;
using Corvelle.Engine;
using static Corvelle.DailyAdsBonusController;

namespace Corvelle;

/// <summary>The gift of the day, the series of days to which it belongs, and an offer to save the series after a missed day.</summary>
internal sealed class AIODailyLoginBonusSection : RewardCardSection
{
    /// <summary>
    /// LadderHeight has to be at least the height of the current day in
    /// AIODailyLoginBonusLevelItem, which is 430 too. If that one grows, this must follow.
    /// </summary>
    private const float Width = 1352, CardHeight = 424, LadderHeight = 430, SavingHeight = 96;

    internal readonly Label _nextClaimAvailableLabel = new() { Style = Theme.Body.InLines(2) with { Color = Theme.SecondaryTextColor } };
    internal readonly Label _savingMainLabel = new()
    {
        Style = Theme.Body.InLines(2) with { LineSpacing = 36, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) },
    };
    internal readonly Label _savingPriceLabel = new();
    internal readonly SceneObject _parentContent = Theme.Row("Days", Theme.CardGap);
    internal readonly Template _itemTemplate = new(AIODailyLoginBonusLevelItem.Template);
    /// <summary>
    /// Set in Build, like _savingContainer and _saveButtons, before Template returns the section;
    /// "null!" only silences the compiler.
    /// </summary>
    internal AIOHorizontalScrollRect _scrollRectFrieze = null!;
    internal SceneObject _savingContainer = null!;

    private readonly List<AIODailyLoginBonusLevelItem> _itemsList = [];
    /// <summary>
    /// The translated text with {X} still in it, so that ShowCountdown can insert the time again
    /// and again without a new translation.
    /// </summary>
    private string _nextClaimRawText = "";
    /// <summary>
    /// Null until an offer has been shown, or if the shop has no such item. UI_BuySaving then does
    /// nothing.
    /// </summary>
    private ShopItem? _shopItemSaving;
    private SceneObject _saveButtons = null!;
    /// <summary>
    /// The width for which the days were last sized; OnAfterFrame compares it to notice a change.
    /// </summary>
    private float _ladderWidth;

    protected override string Countdown => Bonus.TimerDisplayCountdown;

    protected override NotificationsHandler News => Bonus.NotificationsHandler;

    protected override string PictureName => "gift";

    private static DailyLoginBonusController Bonus => RewardsManager.DailyLoginBonusController;

    public static SceneObject Template() => new AIODailyLoginBonusSection().Build();

    public override void UpdateUI()
    {
        // The items have to exist before the loop below and before the scrolling at the end.
        GenerateUIScrollViewItems();
        UpdateUISavingContainer();
        foreach (var item in _itemsList)
            item.UpdateUI();
        _nextClaimRawText = i18n.Translate("DAILYLOGINBONUS_NEXT_CLAIM_IN");
        // A missing configuration or a running claim is tested first, so the card isn't claimable
        // during a claim even if IsAvailable is still true.
        var state = !Bonus.ConfigLoaded || Bonus.IsClaiming ? Availability.Not_Available
            : Bonus.IsAvailable ? Availability.User_Can_Claim
            : Availability.User_Can_Not_Claim;
        // Once today's gift is taken, the card shows the next one, to which the countdown belongs.
        // A missing gift gives an empty title and a null reward.
        var gift = state == Availability.User_Can_Not_Claim ? Bonus.NextLevelItem : Bonus.CurrentLevelItem;
        UpdateCard(state, gift?.DisplayLevel ?? "", gift?.Reward);
        ScrollToCurrentDay();
    }

    public override void Show()
    {
        // Registered before base.Show, so that a change raised during it is already handled.
        RegisterToDailyLoginEvents();
        base.Show();
    }

    public override void OnEnterViewport()
    {
        RegisterToDailyLoginEvents();
        base.OnEnterViewport();
    }

    public override void OnExitViewport()
    {
        base.OnExitViewport();
        UnregisterToDailyLoginEvents();
    }

    public void UI_ClaimReward() => Bonus.AsyncClaimServerSide();

    public void UI_CancelSaving() => Bonus.AsyncSavingClear();

    public void UI_BuySaving()
    {
        // Without a shop item, or while a purchase is running or being validated, the press is
        // ignored, so a second press doesn't start a second purchase.
        if (_shopItemSaving is not { } saving || Bank.Instance.CurrentPurchaseState is Bank.PurchaseState.PURCHASING or Bank.PurchaseState.VALIDATING)
            return;
        // If the currency isn't enough, the mini shop opens and the method ends before the buttons
        // are hidden, so the saving can be tried again afterwards.
        if (!CurrencyManager.Instance.HasCost(saving.Cost))
        {
            UINavigationHelper.OpenMiniShop(saving.Cost.CostCurrencyType, AIORewardsPage.Instance);
            return;
        }
        _saveButtons.Active = false;             // until the server has responded
        Bonus.UserHasRequestedSaving();
        Bank.Instance.StartPurchase(isAiOBook: true, saving, sideStoryToBuy: 0, gameId: -1, bookToPurchase: -1);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The section can be destroyed without leaving the viewport first, so the handlers are
        // removed here too.
        WhenDestroyed(UnregisterToDailyLoginEvents);
        // Applies the layout for the present orientation, which Build leaves open.
        OnAccessibilityChangeEventHandler();
    }

    /// <summary>Updates the width of the days: in landscape they fill the same width as the card above them, unless there are too many.</summary>
    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        float width = _scrollRectFrieze.Rect.Width;
        // Runs after every frame but goes on only when the width has changed. With no items it
        // returns before storing the width, so the days are sized once they exist, and the
        // division below never has a zero divisor.
        if (width == _ladderWidth || _itemsList.Count == 0)
            return;
        _ladderWidth = width;
        // There is one gap fewer than days: with 7 days, a width of 1352 and a gap of 20, each
        // gets (1352 - 120) / 7 = 176. SetWidth doesn't go below its minimum, so a long series
        // runs past the edge and scrolls.
        float? share = SafeArea.IsLandscape ? (width - (_itemsList.Count - 1) * Theme.CardGap) / _itemsList.Count : null;
        foreach (var item in _itemsList)
            item.SetWidth(share);
        // The new widths move the days, so the current one has to be found again.
        ScrollToCurrentDay();
    }

    protected override void ShowCountdown()
    {
        base.ShowCountdown();
        _nextClaimAvailableLabel.Text = _nextClaimRawText.Replace("{X}", Countdown);
    }

    /// <summary>In portrait the days extend to both edges of the window, and the buttons about a lost series are below the text.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        bool isWide = SafeArea.IsLandscape;
        _savingContainer.Arranged(
            flow: isWide ? Flow.Row : Flow.Column,
            padding: new(Theme.GroupGap, Theme.SmallGap, isWide ? 0 : Theme.CardGap, isWide ? 0 : Theme.CardGap));
        // The fixed height fits a single row only. In a column null removes it, so that the text
        // and the buttons below it can decide.
        _savingContainer.Get<LayoutElement>()!.PreferredHeight = isWide ? SavingHeight : null;
        _nextClaimAvailableLabel.Owner.AtMost(isWide ? 600 : 480);      // leaves the subject of the picture visible
        float outside = isWide ? 0 : PageMargins.Side;
        // Negative margins push the scrolling area out to the window's edges. The same amount
        // returns as padding below, so the first day still lines up with the page at rest.
        _scrollRectFrieze.Rect.Fill(-outside, -outside, 0, -Theme.CardGap);
        _parentContent.Arranged(padding: new(outside, outside, 0, Theme.CardGap));       // room for the glow below the current day
    }

    /// <summary>Shows the reward, which the controller has already credited. The controller also reports errors.</summary>
    private void OnDailyLoginBonusServerResponseChanged(DailyLoginClaimServerResponse response)
    {
        if (response.IsValidated)
            TellWon(response.Reward);
    }

    private void RegisterToDailyLoginEvents()
    {
        // Show and OnEnterViewport can both run. Without the removal, UpdateUI would run twice for
        // a change and a reward would be announced twice. Removing a handler that isn't there does
        // nothing.
        UnregisterToDailyLoginEvents();          // the handlers may have been added before
        Bonus.OnChangeEvent += UpdateUI;
        Bonus.OnResponseChanged += OnDailyLoginBonusServerResponseChanged;
    }

    private void UnregisterToDailyLoginEvents()
    {
        Bonus.OnChangeEvent -= UpdateUI;
        Bonus.OnResponseChanged -= OnDailyLoginBonusServerResponseChanged;
    }

    private void ScrollToCurrentDay()
    {
        // CurrentLevel serves as an index into the items. If it lies outside the list, for example
        // while the list is empty, nothing scrolls.
        if (_itemsList.ElementAtOrDefault(Bonus.CurrentLevel) is { } current)
            _scrollRectFrieze.AutoScrollToX(current.ScreenRect, center: true, 1, resetPositionBeforeScroll: false, 0);
    }

    private void GenerateUIScrollViewItems()
    {
        // If the controller had no levels yet, the list stays empty and the next UpdateUI tries
        // again. Items must keep the order of LevelItems, because ScrollToCurrentDay finds them by
        // index.
        if (_itemsList.Count > 0)
            return;
        foreach (var level in Bonus.LevelItems)
        {
            var item = _itemTemplate.MakeIn<AIODailyLoginBonusLevelItem>(_parentContent);
            item.SetDataModel(level);
            _itemsList.Add(item);
        }
    }

    private void UpdateUISavingContainer()
    {
        _savingContainer.Active = Bonus.UserCanLooseSeries;
        if (!Bonus.UserCanLooseSeries)
            return;
        // Brings back the buttons that UI_BuySaving has hidden, if the series is still at risk at
        // the next update.
        _saveButtons.Active = true;
        // SavingLevel counts from 0, so 4 is shown as day 5. The invariant culture makes the
        // number independent of the system's language.
        _savingMainLabel.Text = i18n.Translate("DAILYLOGINBONUS_LOST").Replace("{X}", (Bonus.SavingLevel + 1).ToString(CultureInfo.InvariantCulture));
        // Kept in the field because UI_BuySaving needs the same item. If it is null, the price
        // label keeps its text and the error is logged.
        _shopItemSaving = ShopModel.Instance.DailyLoginBonusSavingDefaultShopItem;
        if (_shopItemSaving != null)
            _savingPriceLabel.Text = i18n.Translate("DAILYLOGINBONUS_SAVE").Replace("{X}", _shopItemSaving.Cost.GetPriceText());
        else
            Log.Error("There is no ShopItem for DailyLoginBonusSaving", source: "Daily Login Bonus Section");
    }

    private SceneObject Build()
    {
        _buttonClaimOn = Theme.Button("TakeGift", UI_ClaimReward, ButtonKind.Primary).Localized("DAILYLOGINBONUS_CLAIM");
        var buttons = Theme.Row("Buttons", 0, _buttonClaimOn, _buttonClaimOff, _loader.Sized(width: Theme.ButtonHeight))
            .Arranged(padding: new(0, 0, Theme.SmallGap, 0));
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_headerLabel, "Title"), Number(110), Theme.Text(_nextClaimAvailableLabel, "Next"), buttons)
            .Arranged(alignment: new(0, 0.5f));
        var card = BuildCard(words.Filling(Theme.SectionGap), FillSide.Left, kept: (1, 0.2f)).Sized(height: CardHeight);

        var frieze = AIOHorizontalScrollRect.Template("Ladder", _parentContent).With(new Mask());
        _parentContent.Arranged(alignment: new(0));
        _scrollRectFrieze = frieze.Get<AIOHorizontalScrollRect>()!;
        // The save button gets _savingPriceLabel as its words, so UpdateUISavingContainer can
        // change the price without touching the button.
        _saveButtons = Theme.Row("Buttons", Theme.SmallGap,
            Small(Theme.Button("LetGo", UI_CancelSaving).Localized("DAILYLOGINBONUS_LET_GO")),
            Small(Theme.Button("Save", UI_BuySaving, words: _savingPriceLabel)))
                .With(new LayoutElement { FlexibleWidth = 0 });
        var question = Theme.Text(_savingMainLabel, "Question");
        question.Components.Add(new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1 });   // takes the width that the buttons leave
        _savingContainer = Theme.Row("Broken", Theme.CardGap, question, _saveButtons).Sized(height: SavingHeight)
            .Arranged(widths: ChildSize.Fit).With(Theme.Background(Theme.CardCorner, Theme.Saltlight.Paper));
        // The place reserves the fixed height in the section, while the scrolling area inside it
        // is free to reach beyond its edges, as OnAccessibilityChangeEventHandler sets it.
        return PageMargins.Section("DailyGift", this, Width,
            card, new SceneObject("Place") { Children = { frieze } }.Sized(height: LadderHeight), _savingContainer);
    }

    private static SceneObject Small(SceneObject button)
    {
        button.Sized(height: Theme.SmallHeight);
        // Relies on a child named "Face" in the button; the padding belongs to it and not to the
        // button itself.
        button.Find("Face")!.Arranged(padding: new(28, 0));
        return button;
    }
}
