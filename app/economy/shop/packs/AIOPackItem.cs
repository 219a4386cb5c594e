/*
 * Displays a pack for sale and starts its purchase. Template or Narrow builds the card, and
 * SetModel gives it an item; until then the updates do nothing. UpdateUI sets what depends on the
 * item alone and then calls OnLocalizeEventHandler for what also depends on the language: badge
 * picture, bonus and price. After each frame the card measures the room left for the bonus and
 * shortens its text if needed.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The card of a pack of energy or diamonds: its amount, its price and its advantages.</summary>
internal sealed class AIOPackItem : VantorUI
{
    private const float BadgeHeight = 48, RoomForWords = 96;

    internal readonly Picture _icon = new();
    internal readonly Label _rewardAmount = new() { Style = Theme.PageTitle with { Size = 56, MaxSize = 56, MaxLines = 1, Wrap = false } };
    internal readonly Label _priceText = new();
    internal readonly Picture _macaronImage = new() { UnitsPerPixel = Shapes.UnitsPerPixel, CatchesPointer = false };
    internal readonly SceneObject _promoMacaron = new("Badge");
    internal readonly Label _pricePromoPercentage = new() { Style = Theme.Note with { Color = Theme.Saltlight.Accent, Alignment = Theme.Centered } };
    internal readonly SceneObject _rewardBonusPercentage;
    internal readonly Label _rewardBonusPercentageText = new()
    {
        Style = Theme.Small with { LineSpacing = 28, Color = Theme.Saltlight.Accent, AutoSize = true, MaxSize = 24, MinSize = 16, MaxLines = 2 },
    };
    /// <summary>
    /// Both margins are 30 by default, so a reduced price moves the text only if one of them is
    /// given another value.
    /// </summary>
    internal float _priceTextRightMarginWithoutMacaron = 30;
    internal float _priceTextRightMarginWithMacaron = 30;

    private readonly Icon _currency = new() { Size = 40, Color = Color.White };
    private ShopItem? _shopItem;
    /// <summary>
    /// The result of the last measurement in OnAfterFrame. ShowBonus reads it, so a new model or
    /// language keeps the short form until the width says otherwise.
    /// </summary>
    private bool _isBonusBrief;

    public AIOPackItem() => _rewardBonusPercentage = Theme.Text(_rewardBonusPercentageText, "Bonus").Sized(width: 0).Growing();     // takes the remaining width

    public static SceneObject Template() => Template(PackCard.Shop);

    public static SceneObject Narrow() => Template(PackCard.Narrow);

    /// <param name="displayRewardBonusPercentage">Whether to show the bonus compared with the worst pack, if the catalogue enables that for this item.</param>
    public void SetModel(ShopItem shopItem, bool displayRewardBonusPercentage)
    {
        Owner.Name = shopItem.Id;
        _shopItem = shopItem;
        UpdateUI(displayRewardBonusPercentage);
    }

    public void UpdateUI(bool displayRewardBonusPercentage)
    {
        if (_shopItem is not { } item)
            return;
        if (!string.IsNullOrWhiteSpace(item.Image))
            _icon.Expect(show => Artwork.LoadFromShop(item.Image, show), ShowPicture);
        // Only diamonds have an icon of their own here; a pack with another first reward, or with
        // none, gets the one for energy.
        _currency.Name = item.FirstReward?.CurrencyType == Currencies.CurrencyTypeEnum.Diamond ? IconName.Diamonds : IconName.Energy;
        _rewardAmount.Text = item.FirstReward?.Amount.ToString(CultureInfo.InvariantCulture) ?? "";
        _promoMacaron.Active = item.GetTagType != ShopItem.TagType.NONE;
        // The other badges have their words in the picture, so the label is needed only for the
        // percentage.
        _pricePromoPercentage.Owner.Active = item.GetTagType == ShopItem.TagType.PROMO_PERCENTAGE;
        if (_pricePromoPercentage.Owner.Active)
            _pricePromoPercentage.Text = BuildPricePromotionPercentageText(item.Cost.GetPricePromoPercentage());
        // Has to be set before OnLocalizeEventHandler is called below, because ShowBonus writes
        // the bonus only if this object is active.
        _rewardBonusPercentage.Active = displayRewardBonusPercentage && item.DisplayRewardBonusPercentage;
        // The padding belongs to the object around the price label, so the label must already be
        // placed in a parent with a LayoutGroup, as it is after Build.
        var margins = _priceText.Owner.Parent!.Get<LayoutGroup>()!;
        margins.Padding = margins.Padding with { Right = item.IsPricePromotion ? _priceTextRightMarginWithMacaron : _priceTextRightMarginWithoutMacaron };
        OnLocalizeEventHandler();
    }

    /// <summary>Path of the badge's picture. It contains text in the reader's language, except for the badge that shows a percentage.</summary>
    public string GetMacaronPath()
    {
        if (_shopItem is not { } item)
            return "";
        string? name = item.GetTagType switch
        {
            ShopItem.TagType.POPULAR => "popular",
            ShopItem.TagType.PROMO => "promo",
            ShopItem.TagType.TIME_LIMITED => "time",
            ShopItem.TagType.PROMO_PERCENTAGE => "promo_percent",
            _ => null,
        };
        // A tag without a picture of its own falls back to the popular badge. NONE would end up
        // here too, which is why OnLocalizeEventHandler checks for it before it asks for the path.
        if (name == null)
            Log.Warning(nameof(GetMacaronPath), $"{item.GetTagType} is not handled.");
        string path = AssetsFilesService.Instance.GetAssetFilePathFormat("shop_macaron", name ?? "popular") ?? "";
        // For a popular pack and the language "EN" the path ends in "_en"; the percentage badge
        // gets no such ending, because its number is written by a label.
        return item.GetTagType == ShopItem.TagType.PROMO_PERCENTAGE ? path : $"{path}_{i18n.GetInstance().GetCurrentAppLanguage().ToLowerInvariant()}";
    }

    public static string BuildPricePromotionPercentageText(int promotionPercentage) => $"-{promotionPercentage}%";

    /// <summary>
    /// The cast cuts the fraction off and doesn't round: a bonus of 25.9 on energy gives "+25%", a
    /// space and the translated word. The space matters, because ShowBonus splits the text there.
    /// Without an item or a first reward the text is empty.
    /// </summary>
    public string BuildRewardBonusPercentageText()
    {
        if (_shopItem is not { FirstReward: { } reward } item)
            return "";
        string key = reward.CurrencyType switch
        {
            Currencies.CurrencyTypeEnum.Energy => "ENERGY",
            Currencies.CurrencyTypeEnum.Diamond => "DIAMONDS",
            _ => "",
        };
        return $"+{(int)item.GetRewardPromotionPercentage(reward)}% {i18n.Translate(key)}";
    }

    /// <summary>
    /// The shop pages are told first, whether or not a purchase follows; a page that doesn't exist
    /// is skipped. The purchase starts only if HasCost confirms the item's cost.
    /// </summary>
    public void Purchase()
    {
        AIOShopPage.Instance?.DisableIntersitialDisplay();
        AIOMenuShop.Instance?.DisableIntersitialDisplay();
        if (_shopItem is not { } item)
            Log.Error("Purchase: ", "_shopItem is null, did you call SetModel ?");
        else if (CurrencyManager.Instance.HasCost(item.Cost))
            Bank.Instance.StartPurchase(isAiOBook: true, item, 0, -1, -1);
    }

    /// <summary>
    /// Runs at the end of UpdateUI and must not depend on it otherwise, so it reads everything from
    /// the stored item.
    /// </summary>
    protected override void OnLocalizeEventHandler()
    {
        if (_shopItem is not { } item)
            return;
        if (item.GetTagType != ShopItem.TagType.NONE)
            _macaronImage.Expect(show => Artwork.Load(GetMacaronPath(), show));
        ShowBonus();
        _priceText.Text = item.Cost.GetPriceText();
    }

    /// <summary>
    /// The width is known only after the layout, so it is checked here and not in UpdateUI. The
    /// text is rewritten only when the width crosses RoomForWords: at 80 units "+25% Energy"
    /// becomes "+25%", and at 120 it has both words again.
    /// </summary>
    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        bool isBrief = _rewardBonusPercentage.Rect.Width < RoomForWords;
        if (isBrief == _isBonusBrief)
            return;
        _isBonusBrief = isBrief;
        ShowBonus();
    }

    /// <summary>Shows the bonus. If a long price leaves little room, only the percentage is shown, because the text would be tiny.</summary>
    private void ShowBonus()
    {
        // Split returns at least one element, even for an empty text, so words[0] and words[^1]
        // exist. The long form breaks before the last word: "+25% more energy" becomes "+25% more"
        // above "energy".
        string[] words = _rewardBonusPercentage.Active ? BuildRewardBonusPercentageText().Split(' ') : [""];
        _rewardBonusPercentageText.Text = _isBonusBrief ? words[0] : $"{string.Join(' ', words[..^1])}\n{words[^1]}";
    }

    /// <summary>
    /// Without a sprite the card stays as it is. The glow takes its colour from the picture, so the
    /// card must have a CardGlow.
    /// </summary>
    private void ShowPicture(Sprite? sprite)
    {
        if (sprite == null)
            return;
        _icon.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        Owner.Get<CardGlow>()!.ShineLike(sprite);
    }

    private static SceneObject Template(PackCard.Form form) => new AIOPackItem { _deactivateObjectByDefaultOnHide = false }.Build(form);

    private SceneObject Build(PackCard.Form form)
    {
        _promoMacaron.With(_macaronImage, new LayoutElement { MinHeight = BadgeHeight });
        _promoMacaron.Children.Add(Theme.Text(_pricePromoPercentage, "Percentage").Filling());
        // The badge is on the left, because the bottles in the pictures are higher on the right.
        var badges = Theme.Row("Badges", 0, _promoMacaron).Filling(top: Theme.SmallGap, left: Theme.SmallGap).Arranged(alignment: new(0, 1));
        // Icon and amount don't stretch, so the bonus gets the whole rest of the row. That rest is
        // the width OnAfterFrame measures.
        var content = Theme.Row("Content", Theme.TinyGap,
            new SceneObject("Currency") { Components = { _currency, new LayoutElement { FlexibleWidth = 0 } } },
            Theme.Text(_rewardAmount, "Amount").With(new LayoutElement { FlexibleWidth = 0 }),
            _rewardBonusPercentage)
                .Arranged(widths: ChildSize.Fit);
        var card = PackCard.Template(form, "Pack", _icon, content, _priceText, Purchase, onPicture: [badges]);
        return AddFadingTo(card);
    }
}
