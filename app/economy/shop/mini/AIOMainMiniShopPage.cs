/*
 * Shows the packs of a currency under a picture that belongs to it. Init is the entry point: it
 * compares the new currency and packs with those on display and replaces only what differs. Fill
 * creates the cards and remembers their packs in _shown, while Clear removes both together. The
 * list and the picture are fields, because Build places them once and Init changes them later.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The small shop over the library.</summary>
internal sealed class AIOMainMiniShopPage : AIOMiniShopPage, ISingleton<AIOMainMiniShopPage>
{
    /// <summary>In landscape the proportions are those of a pack's picture, so that nothing of it is cut off.</summary>
    private const float PictureWidth = 684, PictureHeight = 360, TallPictureWidth = 450;

    internal readonly Template _packItemTemplate = new(AIOPackItem.Template);
    internal readonly SceneObject _scrollViewContent = PackCard.List("Packs");
    internal readonly Picture _titleImage = new() { CatchesPointer = false };
    internal List<ByCurrencyImageName> _byCurrencyImageNames =
    [
        new(Currencies.CurrencyTypeEnum.Energy, "pack_e4"),
        new(Currencies.CurrencyTypeEnum.Diamond, "pack_d4"),
    ];

    /// <summary>
    /// The packs that the current cards stand for, in the same order. It has to change together
    /// with the cards, or Init would take outdated cards for current ones.
    /// </summary>
    private List<ShopItem> _shown = [];

    public static AIOMainMiniShopPage? Instance => Services.Find<AIOMainMiniShopPage>();

    public static SceneObject Template() => new AIOMainMiniShopPage().Build();

    /// <summary>Shows the packs of a currency. The cards are only recreated if the packs have changed.</summary>
    public void Init(Currencies.CurrencyTypeEnum currencyPacksType)
    {
        // Compared before the field is overwritten. The field in turn must be set before Packs is
        // read, because Packs selects by it.
        bool isOther = currencyPacksType != _currencyPacksType;
        _currencyPacksType = currencyPacksType;
        var packs = Packs;
        // The order counts too: the same packs in another order, for example after a price change,
        // are filled in again.
        if (!packs.SequenceEqual(_shown))
            Fill(packs);
        // The picture depends on the currency alone, so it is loaded only when that changes. A
        // currency without an entry, or with an empty name, leaves the picture as it is.
        if (isOther && _byCurrencyImageNames.Find(image => image.Currency == currencyPacksType) is { ImageName: not "" } picture)
            _titleImage.Expect(show => Artwork.LoadFromShop(picture.ImageName, show));
        OnLocalizeEventHandler();
    }

    /// <summary>
    /// Also forgets the packs, so that the next Init creates the cards again even if the catalogue
    /// is the same.
    /// </summary>
    public void Clear()
    {
        foreach (var card in _scrollViewContent.Children)
            card.Destroy();
        _shown = [];
    }

    private void Fill(List<ShopItem> packs)
    {
        // Has to come before _shown is set, because Clear empties it.
        Clear();
        _shown = packs;
        foreach (var pack in packs)
        {
            var card = _packItemTemplate.MakeIn<AIOPackItem>(_scrollViewContent);
            card.SetModel(pack, displayRewardBonusPercentage: true);
            card.Show();
        }
        CheckChildrenComponentsReferences();
    }

    private SceneObject Build()
    {
        var words = Words().Filling(left: Theme.GroupGap).Arranged(alignment: new(0, 0.5f));
        var art = new SceneObject("Art")
        {
            Components = { _titleImage, new CropToFit(_titleImage) },
            Children = { new SceneObject("Shade") { Components = { new Shade { Deepest = 1, Color = Theme.Saltlight.Lift } } }.Filling() },
        };
        // The head keeps its height of 360 in both orientations; only the picture's width changes,
        // from 684 to 450 in a tall window.
        art.Components.Add(new OrientationLayout(isTall => art.AtEdge(Edge.Right, new(isTall ? TallPictureWidth : PictureWidth, 0))));
        var head = new SceneObject("Head")
        {
            Components = { Theme.Background(Theme.CardCorner, Theme.Saltlight.Lift), new Mask { Corner = Theme.CardCorner } },
            Children = { art, words },
        }.Sized(height: PictureHeight);
        var top = Theme.Column("Top", 0, head).Arranged(padding: new(0, 0, AIOAbstractLibrarySection.GapAbove, 0));
        var content = Theme.Column("Content", Theme.GroupGap, top, _scrollViewContent).With(new PageMargins());
        return Build(this, "MiniShop", AIOVerticalScrollRect.Template("List", content));
    }

    /// <param name="ImageName">Name of a file among the shop's pictures.</param>
    internal sealed record ByCurrencyImageName(Currencies.CurrencyTypeEnum Currency, string ImageName);
}
