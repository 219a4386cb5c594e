using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Buying a story, the secret scene that lies open, or a broken series of daily gifts.</summary>
internal sealed class ShopActions(PlayerStore players, Readers readers, Library library, RewardActions rewards)
{
    private const string SecretScene = "secret_scene";
    private const string AllSideStories = "default_shop_item_side_stories_pack";
    private const string GiftSeries = "daily_login_bonus";

    /// <summary>In diamonds, as in the app's catalogue.</summary>
    private static readonly Dictionary<string, int> _prices = new()
    {
        ["default_shop_item_mini_series"] = 60,
        ["side_story"] = 20,
        [AllSideStories] = 50,
        [SecretScene] = 10,
        [GiftSeries] = 5,
    };

    public JsonObject Buy(Form form) => form.Text("item") == GiftSeries ? SaveSeries(form) : readers.Change(form, reading =>
    {
        var item = form.Text("item");
        if (!_prices.TryGetValue(item, out var price))
            throw new Refusal("no such item");
        var player = reading.Player;
        // Who got no answer to her first purchase tries again, and pays once.
        if (player.Purchases.Contains(form.Text("tid")) || Has(reading, item))
            return Answers.Ok();
        // The single-story app has been paid by the store already.
        if (form.Find("gid") is null)
        {
            if (player.Diamonds < price)
                return Answers.Refused();
            player.Diamonds -= price;
        }
        Give(reading, item);
        player.Purchases.Add(form.Text("tid"));
        return Answers.Ok();
    });

    /// <summary>It belongs to no book.</summary>
    private JsonObject SaveSeries(Form form) => players.Change(Readers.PlayerId(form), player =>
    {
        if (!player.Purchases.Contains(form.Text("tid")))
        {
            if (player.Diamonds < _prices[GiftSeries] || !rewards.SaveSeries(player))
                return rewards.AddGifts(player, Answers.Refused());
            player.Diamonds -= _prices[GiftSeries];
            player.Purchases.Add(form.Text("tid"));
        }
        return rewards.AddGifts(player, Answers.Ok());
    });

    private bool Has(Reading reading, string item) => item switch
    {
        SecretScene => reading.HasBought(reading.Row),
        AllSideStories => BonusStories(reading).All(story => reading.Player.BoughtBooks.Contains(story.Id)),
        _ => reading.Book.SoldAs == item && reading.Player.BoughtBooks.Contains(reading.Book.Id),
    };

    private IEnumerable<Book> BonusStories(Reading reading) =>
        library.SideStories(reading.Book.GameId).Where(static story => story.Kind == BookKind.Bonus);

    private void Give(Reading reading, string item)
    {
        if (item == SecretScene)
        {
            if (reading.Row.SecretNext is null)
                throw new Refusal("no secret scene is offered here");
            reading.BuySecretScene(reading.Row);
        }
        else if (item == AllSideStories)
        {
            foreach (var story in BonusStories(reading))
                reading.Player.BoughtBooks.Add(story.Id);
        }
        else if (reading.Book.SoldAs == item)
            reading.Player.BoughtBooks.Add(reading.Book.Id);
        else
            throw new Refusal("this book isn't sold as that");
    }
}
