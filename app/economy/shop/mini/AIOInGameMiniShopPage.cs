/*
 * Offers packs of one currency on cards that are created once, together with the page, and then
 * only refilled or switched off. Init just stores the currency, so it has to come before Show,
 * which refreshes the cards from the catalogue each time. The inherited Packs supplies the items,
 * cheapest first, and card i shows pack i.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The small shop in a story. It has a fixed number of cards; those that aren't needed are hidden.</summary>
internal sealed class AIOInGameMiniShopPage : AIOMiniShopPage, ISingleton<AIOInGameMiniShopPage>
{
    private const int Places = 4;

    internal readonly List<AIOPackItem> _shopPacks = [.. Enumerable.Range(0, Places).Select(static _ => AIOPackItem.Template().Get<AIOPackItem>()!)];

    public static AIOInGameMiniShopPage? Instance => Services.Find<AIOInGameMiniShopPage>();

    public static SceneObject Template() => new AIOInGameMiniShopPage { _deactivateObjectByDefaultOnHide = false }.Build();

    public void Init(Currencies.CurrencyTypeEnum currencyPacksType) => _currencyPacksType = currencyPacksType;

    public override void Show()
    {
        UpdateUI();
        // The page needs a current frame in the navigation; one is selected only if there is none,
        // so that an open frame stays selected.
        if (NavigationService.Instance.CurrentFrame == null)
            NavigationService.Instance.SelectFrame(NavigationFrame.Screens, hidePrevious: false);
        base.Show();
    }

    public void UpdateUI()
    {
        if (_currencyPacksType == Currencies.CurrencyTypeEnum.Undefined)
        {
            Log.Error(nameof(UpdateUI), "Currency type not set, you should call Init first.");
            return;
        }
        var packs = Packs;
        for (int i = 0; i < _shopPacks.Count; i++)
        {
            // Set in both directions, because a card switched off earlier may be needed again.
            // With three packs, cards 0 to 2 are active and card 3 is not; packs after the fourth
            // get no card.
            _shopPacks[i].Owner.Active = i < packs.Count;
            if (i >= packs.Count)
                continue;
            _shopPacks[i].SetModel(packs[i], displayRewardBonusPercentage: false);
            _shopPacks[i].Show();
        }
        OnLocalizeEventHandler();
    }

    private SceneObject Build()
    {
        var head = Theme.Row("Head", Theme.CardGap, Words(), Theme.IconButton("CloseMiniShop", IconName.Close, UIClick_NavigationGoBack))
            .Arranged(widths: ChildSize.Fit);
        var content = Theme.Column("Content", Theme.SectionGap, head, PackCard.List("Packs", [.. _shopPacks.Select(static card => card.Owner)]));
        content.Components.Add(new OrientationLayout(isTall => content.Arranged(padding: new(isTall ? Theme.MarginTall : Theme.Margin, isTall ? 160 : 260))));
        return Cover.BuildScreen(this, ZOrder.MiniShop, Theme.Palette.Background, AIOVerticalScrollRect.Template("List", content));
    }
}
