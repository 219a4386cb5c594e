/*
 * Shows the pass of a mini-series either as an offer with its price or as bought. Template and
 * Card build two layouts around the same pair of status rows. SetSeason has to follow before there
 * is anything to sell: it stores the season with its shop item, and has UpdateUI run again
 * whenever the state of the season changes. A tap on the pay button then buys the stored item or
 * opens a shop.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Offers the pass for a mini-series, with which reading it costs no energy.</summary>
internal sealed class AIOGameOverviewShortStoryBanner : OfferBanner
{
    /// <summary>Only one of these is shown, depending on whether the pass was bought.</summary>
    internal readonly SceneObject _statusOn = Theme.Row("Bought", Theme.SmallGap,
        Theme.Image(IconName.Done, 40, Theme.SecondaryTextColor),
        Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("MINISERIES_PASS_BOUGHT"));
    internal readonly SceneObject _statusOff = Theme.Row("Offer", Theme.CardGap,
        Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor, Wrap = false }).Localized("MINISERIES_PASS_DESC"));

    private ShopItem? _shopItem;

    public static SceneObject Template()
    {
        var banner = new AIOGameOverviewShortStoryBanner();
        banner._statusOff.Children.Insert(0, banner.PayButton());
        return banner.Build(banner._statusOff, banner._statusOn);
    }

    public static SceneObject Card()
    {
        var banner = new AIOGameOverviewShortStoryBanner();
        banner._statusOff.Arranged(widths: ChildSize.Fit);
        banner._statusOff.GetBelow<Label>(inactive: true).First().Style = CardText;
        return banner.BuildCard(Theme.Column("Status", 0, banner._statusOff, banner._statusOn));
    }

    public void SetSeason(Season season)
    {
        // The old season is detached while _season still holds it. Setting the same season again
        // therefore leaves one handler, not two.
        _season?.OnStateChange -= UpdateUI;
        (_season, _shopItem) = (season, ShopModel.Instance.GetMiniseriesShopItemForId(season.ID));
        season.OnStateChange += UpdateUI;
        Dress(season, season.GetAsyncHeaderSprite);
        UpdateUI();
    }

    public override void UpdateUI()
    {
        _titleLabel.Text = i18n.Translate("MINISERIES_PASS");
        if (_shopItem != null)
            SetPrice(_shopItem.Cost);
        // The two rows are opposites: a purchased season shows _statusOn and no price, while a
        // season that isn't purchased, or null, shows _statusOff.
        _statusOn.Active = _season is { IsPurchased: true };
        _statusOff.Active = !_statusOn.Active;
        ShowPrice(_statusOff.Active);
        TriggerProcessScripts();
    }

    public override void UI_ClickPayPack()
    {
        // Both the item and its first reward are needed, because the reward names the book that
        // the purchase is for. If Progression finds no such book, -1 is passed as the game ID.
        if (_shopItem is not { FirstReward: { } reward } item)
        {
            Log.Error("UI_ClickPayPack: ", "_shopItem is null. You should call SetSeason with appropriate shopItem first.");
        }
        else if (!CurrencyManager.Instance.HasCost(item.Cost))
            UINavigationHelper.OpenMiniShop(item.Cost.CostCurrencyType, null);
        else
            Bank.Instance.StartPurchase(_season!.IsAIOBook, item, 0, Progression.Instance.GetBook(reward.BookId)?.BookGame.ID ?? -1, reward.BookId);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _season?.OnStateChange -= UpdateUI;
    }
}
