using Corvelle.Engine;

namespace Corvelle;

/// <summary>The same over a story, where the cards run out of the window.</summary>
internal sealed class AIOPacksInGameSection : AIOPacksShopSection
{
    internal required SceneObject _scrollView;

    public static SceneObject InGameEnergy() => Template(Currencies.CurrencyTypeEnum.Energy);

    public static SceneObject InGameDiamonds() => Template(Currencies.CurrencyTypeEnum.Diamond);

    protected override AIOPackItem InstantiatePackItem() => AddTo(_scrollView);

    private static SceneObject Template(Currencies.CurrencyTypeEnum currency)
    {
        var cards = Look.Row("Packs", Look.Between);
        var strip = AIOHorizontalScrollRect.Template("Strip", cards);
        strip.Components.Add(new EdgeToEdge(cards.Get<LayoutGroup>()!));
        var section = new AIOPacksInGameSection { _sectionType = currency, _titleAndDescription = Header(), _list = cards, _scrollView = cards };
        return PageMargins.Section("InGamePacks", section, null, Look.Words(section._titleAndDescription, "Header"), new SceneObject("Window") { Children = { strip } }.Sized(height: PackCard.Height));
    }
}
