namespace Corvelle.Server;

/// <summary>One purchase: who gets what, and for which book.</summary>
internal sealed class ShopOrder(Form form, Player player, Reading? reading, Library library, RewardActions rewards)
{
    /// <summary>The app with one game.</summary>
    public bool IsSingleStory => form.Find("gid") is not null;

    private Reading Reading => reading ?? throw new RequestRefusedException("this is bought for a book");

    /// <summary>Where it was paid. What an earlier version of the app has kept names no place.</summary>
    private SecretDoor Door =>
        (form.FindNumber("scene") is { } scene ? Reading.FindDoor(form.Number("chapitre"), new Place(scene, form.Number("phrase"))) : Reading.FindDoor())
            ?? throw new RequestRefusedException("no secret scene is offered there");

    /// <summary>Nobody needs it twice.</summary>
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

    /// <summary>A story of an event that is over is sold no more, and a series that is gone can't be saved.</summary>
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
        { Kind: GoodsKind.SideStories } => library.SideStories(Reading.Book.GameId).Where(static story => story.Kind == BookKind.Bonus).Select(static story => story.Id),
        { Number: > 0 } => [goods.Number],
        _ when Reading.Book.SoldAs == offer.Id => [Reading.Book.Id],
        _ => throw new RequestRefusedException("this book isn't sold as that"),
    };
}
