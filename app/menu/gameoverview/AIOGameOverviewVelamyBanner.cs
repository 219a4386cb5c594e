/*
 * Sells the bonus stories of a season as one pack, and hides itself when there is no pack to sell.
 * SetSeason stores the season, its stories and the shop item, and UpdateUI derives from them
 * whether the banner is visible. While the pack is on offer, the season and each story call
 * UpdateUI when they change, so buying a single story can withdraw the offer. Clear and OnDestroy
 * end this through StopWatching.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Offers all bonus stories of a season for one price, as long as none of them was bought.</summary>
internal sealed class AIOGameOverviewVelamyBanner : OfferBanner
{
    internal readonly Label _bonusEnergyLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor, Wrap = false } };

    private IReadOnlyList<SideStory> _velamyStories = [];
    private ShopItem? _shopItem;
    /// <summary>
    /// The result of the last UpdateUI, which SetSeason reads right after calling it.
    /// </summary>
    private bool _packAvailable = true;

    public static SceneObject Template()
    {
        var banner = new AIOGameOverviewVelamyBanner();
        return banner.Build(Theme.Row("Offer", Theme.CardGap, banner.PayButton(), Theme.Text(banner._bonusEnergyLabel, "Bonus")));
    }

    public static SceneObject Card()
    {
        var banner = new AIOGameOverviewVelamyBanner();
        banner._bonusEnergyLabel.Style = CardText;
        return banner.BuildCard(Theme.Text(banner._bonusEnergyLabel, "Bonus"));
    }

    public void SetSeason(Season season, ShopItem? packShopItem)
    {
        // Has to come before the fields are replaced, because StopWatching finds the old handlers
        // through them.
        StopWatching();
        (_season, _velamyStories, _shopItem) = (season, season.ListVelamyStories, packShopItem);
        UpdateUI();
        // Without a pack, no picture is requested and no handler is attached.
        if (!_packAvailable)
            return;
        Dress(season, season.ListVelamyStories[0].GetAsyncThumbnail);
        season.OnStateChange += UpdateUI;
        foreach (var story in _velamyStories)
            story.OnStateChange += UpdateUI;
    }

    /// <summary>Hides the banner and clears its data, so that a change of the language or of a story doesn't show it again.</summary>
    public void Clear()
    {
        StopWatching();
        (_season, _velamyStories, _shopItem) = (null, [], null);
        // With _shopItem null the pack counts as unavailable, so this call hides the banner.
        UpdateUI();
    }

    public override void UpdateUI()
    {
        _packAvailable = SideStory.IsPackAvailable(_velamyStories) && _shopItem != null;
        if (_packAvailable)
        {
            uint energy = _shopItem!.FirstRewardOfCurrencyType(Currencies.CurrencyTypeEnum.Energy)?.Amount ?? 0;
            // Event stories aren't counted: with five stories, two of them event stories, the
            // title says 3.
            _titleLabel.Text = i18n.Translate("VELAMYSTORIES_COUNT_PLURAL").ReplaceAll("{X}", $"{_velamyStories.Count(static story => !story.IsEventStory)}");
            // A pack without an energy reward gives 0 and leaves the label empty, instead of
            // promising "+ 0".
            _bonusEnergyLabel.Text = energy == 0 ? "" : $"+ {i18n.Translate("VELAMY_PACK_BONUS_VAR").ReplaceAll("{X}", $"{energy}")}";
            SetPrice(_shopItem.Cost);
        }
        Owner.Active = _packAvailable;
    }

    public override void UI_ClickPayPack()
    {
        // A reader who can't pay is sent to a shop for the missing currency: the main shop during
        // a game, the mini shop elsewhere.
        if (_season is not { } season || _shopItem is not { } item)
        {
            Log.Error("UI_ClickPayPack: ", "_season or _shopItem is null. You should call SetSeason with appropriate shopItem first.");
        }
        else if (CurrencyManager.Instance.HasCost(item.Cost))
            Bank.Instance.StartPurchase(season.IsAIOBook, item, 0, season.BookGame.ID, season.ID);
        else if (SceneService.GetCurrentSceneType() == SceneType.GAME)
            UINavigationHelper.OpenMainShop(item.Cost.CostCurrencyType);
        else
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, null);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopWatching();
    }

    private void StopWatching()
    {
        _season?.OnStateChange -= UpdateUI;
        foreach (var story in _velamyStories)
            story.OnStateChange -= UpdateUI;
    }
}
