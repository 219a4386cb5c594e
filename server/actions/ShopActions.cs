using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Purchases, with energy and diamonds or with money in the store, and the free energy that each reader can claim.</summary>
internal sealed class ShopActions(
    PlayerStore players, Readers readers, Library library, EventCalendar events, Catalogue catalogue,
    ChallengeBoard board, RewardActions rewards, TimeProvider clock)
{
    private const int FreeEnergy = 20;

    /// <summary>Processes a purchase. If a transaction is sent again, nothing more is given, but the response contains the balances, too.</summary>
    public JsonObject Buy(Form form)
    {
        var offer = catalogue.Find(form.Text("item"));
        return Change(form, (player, reading) =>
        {
            var answer = AddAll(player, reading, Sell(offer, form, player, new ShopOrder(form, player, reading, library, rewards)));
            return offer.Goods.Any(static goods => goods.Kind == GoodsKind.GiftSeries) ? rewards.AddGifts(player, answer) : answer;
        });
    }

    /// <summary>Gives free energy, once to each reader.</summary>
    public JsonObject TakeFreeEnergy(Form form) => Change(form, (player, reading) =>
    {
        if (player.HasFreeEnergy)
            return Answers.Refused();
        player.HasFreeEnergy = true;
        var answer = Answers.Ok();
        if (reading is { Book.Kind: BookKind.Classic } && form.Find("gid") is not null)
        {
            reading.Save.BonusEnergy += FreeEnergy;
            return AddAll(player, reading, answer);
        }
        player.Energy += FreeEnergy;
        answer["energie_bonus"] = player.Energy.ToText();
        return answer;
    });

    private JsonObject Sell(ShopOffer offer, Form form, Player player, ShopOrder order)
    {
        var isPaidInStore = offer.IsPaidInStore(order.IsSingleStory);
        if (isPaidInStore && !offer.IsProvedBy(form.Find("receipt")))
            throw new RequestRefusedException("this receipt is for something else");
        if (players.IsProcessed(form.Text("tid")))
            return Answers.Ok();
        if (isPaidInStore)
        {
            // She paid for something she already owns: a refused purchase stays open in the store, where she can get a refund.
            if (order.Has(offer) || IsUsedUp(player, offer))
                return new() { ["ok"] = "0", ["owned"] = "1" };
        }
        else if (order.Has(offer))
            return Answers.Ok();                 // the response to her first purchase was lost: trying again costs nothing
        else if (IsUsedUp(player, offer) || order.IsTooLate(offer, events) || !Pay(player, offer))
            return Answers.Refused();
        order.Give(offer);
        player.BoughtItems[offer.Id] = player.BoughtItems.GetValueOrDefault(offer.Id) + 1;
        players.MarkProcessed(form.Text("tid"));
        return Answers.Ok();
    }

    private static bool IsUsedUp(Player player, ShopOffer offer) => offer.Limit > 0 && player.BoughtItems.GetValueOrDefault(offer.Id) >= offer.Limit;

    private static bool Pay(Player player, ShopOffer offer)
    {
        var (energy, diamonds) = (offer.Energy ?? 0, offer.Diamonds ?? 0);
        if (player.Energy < energy || player.Diamonds < diamonds)
            return false;
        player.Energy -= energy;
        player.Diamonds -= diamonds;
        return true;
    }

    /// <summary>Adds the balances that the app shows: in a game read as one book also that book's energy.</summary>
    private static JsonObject AddAll(Player player, Reading? reading, JsonObject answer)
    {
        if (reading is { Book.Kind: BookKind.Classic })
        {
            answer["energie"] = reading.Save.Energy.ToText();
            answer["energie_bonus"] = reading.Save.BonusEnergy.ToText();
        }
        return Goods.AddBalances(player, answer);
    }

    /// <summary>Runs a change and stores the player. The reading is null for a pack, because a pack belongs to no book.</summary>
    private JsonObject Change(Form form, Func<Player, Reading?, JsonObject> change)
    {
        var book = readers.FindBook(form);
        return players.Change(Readers.PlayerId(form), player =>
            board.Follow(player, () => change(player, book is null ? null : new Reading(player, book, library, clock))));
    }
}
