namespace Corvelle.Server;

/// <summary>One purchase: who gets what, and for which book.</summary>
internal sealed class ShopOrder(Player player, Reading? reading, Library library, RewardActions rewards, bool isSingleStory)
{
    private Reading Reading => reading ?? throw new Refusal("this is bought for a book");

    /// <summary>Who got no answer to her first purchase tries again, and pays once.</summary>
    public bool Has(ShopOffer offer)
    {
        var lasting = offer.Goods.Where(static goods => goods.Kind is "mini" or "side" or "side_pack" or "secret").ToList();
        return lasting.Count > 0 && lasting.TrueForAll(goods => goods.Kind == "secret" ? Reading.HasBought(Reading.Row) : BooksOf(goods, offer).All(player.BoughtBooks.Contains));
    }

    /// <summary>A story of an event that is over is sold no more.</summary>
    public bool IsTooLate(ShopOffer offer, EventCalendar events) =>
        offer.Goods.Where(static goods => goods.Kind == "side").SelectMany(goods => BooksOf(goods, offer)).Any(book => events.IsOver(library.Find(book)));

    public void Give(ShopOffer offer)
    {
        foreach (var goods in offer.Goods)
            Give(goods, offer);
    }

    private void Give(Goods goods, ShopOffer offer)
    {
        switch (goods.Kind)
        {
            case "nrg" when isSingleStory:
                Reading.Save.BonusEnergy += goods.Number;
                break;
            case "nrg":
                player.Energy += goods.Number;
                break;
            case "diam":
                player.Diamonds += goods.Number;
                break;
            case "secret" when Reading.Row.SecretNext is null:
                throw new Refusal("no secret scene is offered here");
            case "secret":
                Reading.BuySecretScene(Reading.Row);
                break;
            case "daily_login_bonus" when !rewards.SaveSeries(player):
                throw new Refusal("there is no series to save");
            case "daily_login_bonus":
                break;
            default:
                player.BoughtBooks.UnionWith(BooksOf(goods, offer));
                break;
        }
    }

    private IEnumerable<int> BooksOf(Goods goods, ShopOffer offer) => goods switch
    {
        { Kind: "side_pack" } => library.SideStories(Reading.Book.GameId).Where(static story => story.Kind == BookKind.Bonus).Select(static story => story.Id),
        { Number: > 0 } => [goods.Number],
        _ when Reading.Book.SoldAs == offer.Id => [Reading.Book.Id],
        _ => throw new Refusal("this book isn't sold as that"),
    };
}
