namespace Corvelle.Server;

/// <summary>One purchase: who gets what, and for which book.</summary>
internal sealed class ShopOrder(Form form, Player player, Reading? reading, Library library, RewardActions rewards)
{
    /// <summary>True if the purchase comes from the single-story app.</summary>
    public bool IsSingleStory => form.Find("gid") is not null;

    private Reading Reading => reading ?? throw new RequestRefusedException("this is bought for a book");

    /// <summary>The entrance to the secret scene that is bought. Purchases that were stored by an earlier version of the app don't name its line.</summary>
    private SecretDoor Door =>
        (form.FindNumber("scene") is { } scene ? Reading.FindDoor(form.Number("chapitre"), new Place(scene, form.Number("phrase"))) : Reading.FindDoor())
            ?? throw new RequestRefusedException("no secret scene is offered there");

    /// <summary>True if the player already has everything lasting in this offer. Energy and diamonds can always be bought again.</summary>
    public bool Has(ShopOffer offer)
    {
        var lasting = offer.Goods.Where(static goods => goods.Kind is not (GoodsKind.Energy or GoodsKind.Diamonds)).ToList();
        return lasting.Count > 0 && lasting.TrueForAll(goods => goods.Kind switch
        {
            GoodsKind.SecretScene => Door.IsBought,
            GoodsKind.GiftSeries => rewards.SeriesOf(player).GoesOn,
            _ => BooksOf(goods, offer).All(player.BoughtBooks.Contains),
        });
    }

    /// <summary>True if the offer contains a story of an event that is over, or restores a gift series when none is broken.</summary>
    public bool IsTooLate(ShopOffer offer, EventCalendar events) => offer.Goods.Any(goods => goods.Kind switch
    {
        GoodsKind.SideStory => BooksOf(goods, offer).Any(book => events.IsOver(library.Find(book))),
        GoodsKind.GiftSeries => !rewards.SeriesOf(player).IsBroken,
        _ => false,
    });

    public void Give(ShopOffer offer)
    {
        foreach (var goods in offer.Goods)
            Give(goods, offer);
    }

    private void Give(Goods goods, ShopOffer offer)
    {
        switch (goods.Kind)
        {
            case GoodsKind.Energy when IsSingleStory:
                Reading.Save.BonusEnergy += goods.Number;
                break;
            case GoodsKind.Energy or GoodsKind.Diamonds:
                goods.PayTo(player);
                break;
            case GoodsKind.SecretScene:
                Door.Buy();
                break;
            case GoodsKind.GiftSeries:
                rewards.SeriesOf(player).Restore();
                break;
            default:
                player.BoughtBooks.UnionWith(BooksOf(goods, offer));
                break;
        }
    }

    private IEnumerable<int> BooksOf(Goods goods, ShopOffer offer) => goods switch
    {
        { Kind: GoodsKind.SideStories } =>
            library.SideStories(Reading.Book.GameId).Where(static story => story.Kind == BookKind.Bonus).Select(static story => story.Id),
        { Number: > 0 } => [goods.Number],
        _ when Reading.Book.SoldAs == offer.Id => [Reading.Book.Id],
        _ => throw new RequestRefusedException("this book isn't sold as that"),
    };
}
