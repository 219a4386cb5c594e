/*
 * Reuses the loading and the animation of AIOPacksShopSection for a story's menu and only changes
 * the cards' form and place. Both variants use one object as _list and _scrollView, so the cards
 * land in the list that is displayed. Neither sets a header label, so the inherited header text is
 * skipped.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The packs of one currency in the menu of a story: narrow cards among other offers, or a whole page.</summary>
internal sealed class AIOPacksInGameSection : AIOPacksShopSection
{
    internal required SceneObject _scrollView;

    public static SceneObject InGameEnergy() => Among(Currencies.CurrencyTypeEnum.Energy);

    public static SceneObject InGameDiamonds() => Among(Currencies.CurrencyTypeEnum.Diamond);

    public static SceneObject WholePage(Currencies.CurrencyTypeEnum currency)
    {
        var cards = PackCard.List("Packs");
        return PageMargins.Section("Packs", new AIOPacksInGameSection { _sectionType = currency, _list = cards, _scrollView = cards }, null, cards);
    }

    protected override AIOPackItem InstantiatePackItem() => AddTo(_scrollView);

    private static SceneObject Among(Currencies.CurrencyTypeEnum currency)
    {
        var cards = CardColumns.Template("Packs", PackCard.Narrow);
        // The narrow template replaces the inherited one, from which WholePage still makes cards
        // of the normal form.
        var section = new AIOPacksInGameSection
        {
            _sectionType = currency,
            _list = cards,
            _scrollView = cards,
            _packItemTemplate = new(AIOPackItem.Narrow),
        };
        return PauseCards.Section(section, null, cards);
    }
}
