using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the packs of one currency when the reader has too little of it. After a purchase it closes.</summary>
internal abstract class AIOMiniShopPage : AIOAbstractPage
{
    internal readonly Label _title = new() { Style = Theme.PageTitle };
    internal readonly Label _subTitle = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    internal Currencies.CurrencyTypeEnum _currencyPacksType;

    /// <summary>The packs, cheapest first. They can't simply be sorted, because a store price and a price in a currency can't be compared.</summary>
    protected List<ShopItem> Packs
    {
        get
        {
            var packs = new List<ShopItem>();
            foreach (var pack in ShopModel.Instance.PacksOfCurrencyType(_currencyPacksType))
                packs.Insert(packs.FindLastIndex(other => other.Cost.CompareTo(pack.Cost) <= 0) + 1, pack);
            return packs;
        }
    }

    protected override bool IsOverOthers => true;

    public void UIClick_NavigationGoBack() => NavigationService.Instance.GoBack();

    protected override void OnLocalizeEventHandler()
    {
        if (_currencyPacksType == Currencies.CurrencyTypeEnum.Undefined)
            return;
        string key = $"AIO_MINISHOP_{_currencyPacksType}".ToUpperInvariant();
        _title.Text = i18n.Translate($"{key}_TITLE");
        _subTitle.Text = i18n.Translate($"{key}_SUBTITLE");
    }

    protected SceneObject Words() => Theme.Column("Words", Theme.TinyGap, Theme.Text(_title, "Title"), Theme.Text(_subTitle, "Subtitle"));
}
