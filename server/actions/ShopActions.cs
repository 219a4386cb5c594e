using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Buying a story, or the secret scene that lies open.</summary>
internal sealed class ShopActions(Readers readers, Library library)
{
    private const string SecretScene = "secret_scene";
    private const string AllSideStories = "default_shop_item_side_stories_pack";

    /// <summary>In diamonds, as in the app's catalogue.</summary>
    private static readonly Dictionary<string, int> _prices = new()
    {
        ["default_shop_item_mini_series"] = 60,
        ["side_story"] = 20,
        [AllSideStories] = 50,
        [SecretScene] = 10,
    };

    public JsonObject Buy(Form form) => readers.Change(form, reading =>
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
