/*
 * Fills a section with a card for each pack of its currency and reveals them in turn. UpdateUI
 * creates the cards, Show starts the routine that displays them, and Hide stops it. The routine
 * and the cards in _itemList belong together: whoever removes or hides cards stops the routine
 * first. Subclasses choose the place of the cards through InstantiatePackItem.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The packs of one currency. They appear one after another.</summary>
internal class AIOPacksShopSection : AIOAbstractSection
{
    internal Template _packItemTemplate = new(AIOPackItem.Template);

    /// <summary>Seconds from card to card.</summary>
    internal float _displayTime = 0.2f;

    /// <summary>
    /// Null in a section without a header; the text is then not set.
    /// </summary>
    internal Label? _titleAndDescription;
    internal Currencies.CurrencyTypeEnum _sectionType;

    /// <summary>Where the cards go.</summary>
    internal required SceneObject _list;

    private readonly List<AIOPackItem> _itemList = [];

    public static SceneObject Energy() => Template(Currencies.CurrencyTypeEnum.Energy);

    public static SceneObject Diamonds() => Template(Currencies.CurrencyTypeEnum.Diamond);

    /// <summary>Recreates the cards from the current catalogue.</summary>
    public override void UpdateUI()
    {
        Clear();
        OnLocalizeEventHandler();
        foreach (var shopItem in ShopModel.Instance.PacksOfCurrencyType(_sectionType))
        {
            var item = InstantiatePackItem();
            item.SetModel(shopItem, displayRewardBonusPercentage: true);
            _itemList.Add(item);
        }
        // Without packs the whole section disappears, header included; it returns when a later
        // update finds some.
        _isDisplayable = Owner.Active = _itemList.Count > 0;
        TriggerProcessScripts();
    }

    public void Clear()
    {
        // Otherwise the routine could go on to show cards that have been destroyed.
        StopRoutine(nameof(DisplayAllItemsAnimation));
        _itemList.DestroyAll();
    }

    public override void Show()
    {
        base.Show();
        // Checked after base.Show, because the section may have stayed hidden.
        if (IsShown)
            StartRoutine(nameof(DisplayAllItemsAnimation), DisplayAllItemsAnimation());
    }

    public override void Hide()
    {
        base.Hide();
        // Stopped before the cards are hidden, so that none of them is shown again afterwards.
        StopRoutine(nameof(DisplayAllItemsAnimation));
        foreach (var item in _itemList)
            item.Hide();
    }

    protected virtual AIOPackItem InstantiatePackItem() => AddTo(_list);

    protected AIOPackItem AddTo(SceneObject place) => _packItemTemplate.MakeIn<AIOPackItem>(place);

    protected override void OnLocalizeEventHandler()
    {
        var (title, description) = _sectionType switch
        {
            Currencies.CurrencyTypeEnum.Diamond => ("AIO_DIAMONDS_PACKS", "AIO_SHOP_DIAMONDS_DESC"),
            Currencies.CurrencyTypeEnum.Energy => ("AIO_ENERGY_PACKS", "AIO_SHOP_ENERGYPACK_DESC"),
            _ => ("", ""),
        };
        // One label holds both texts: the title in the label's own style and, on the next line,
        // the description with the font, size and colour given by the tags.
        _titleAndDescription?.Text = $"{i18n.Translate(title)}\n<font=\"ROBOTO-REGULAR SDF\"><size={Theme.Body.Size}><color={Theme.SecondaryTextColor.ToHex(true)}>{i18n.Translate(description)}";
    }

    protected static Label Header() => new() { Style = Theme.SectionTitle with { MaxLines = 0, LineSpacing = 64 } };

    private static SceneObject Template(Currencies.CurrencyTypeEnum currency)
    {
        var list = PackCard.List("Packs");
        var section = new AIOPacksShopSection { _sectionType = currency, _titleAndDescription = Header(), _list = list };
        return PageMargins.Section("Packs", section, null, Theme.Text(section._titleAndDescription, "Header"), list);
    }

    private async Coroutine DisplayAllItemsAnimation()
    {
        // Goes through a copy, because UpdateUI can change the list during a wait. With 0.2
        // seconds per card the fourth one appears after 0.6 seconds.
        foreach (var item in _itemList.ToArray())
        {
            item.Show();
            await Wait.Seconds(_displayTime);
        }
    }
}
