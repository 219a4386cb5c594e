using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Who reads, what she owns, and the names she typed.</summary>
internal sealed class AccountActions(PlayerStore players, Readers readers, Library library, ProgressReport report, RewardActions rewards, TimeProvider clock)
{
    public JsonObject MakePlayer(Form form) => new() { ["id"] = MakePlayer(form, PlayerStore.NewId()) };

    public JsonObject NamePlayerOfGame(Form form) =>
        new() { ["jid"] = players.Read(Readers.PlayerId(form), player => player.NameIn(form.Number("gameid"))) };

    public JsonObject Connect(Form form)
    {
        var id = Readers.PlayerId(form);
        if (!players.Has(id))
        {
            if (!PlayerStore.IsId(id))
                return ConnectStranger(form, id);
            MakePlayer(form, id);                // the players were lost here: she begins anew under the id that the app has kept
        }
        return readers.FindBook(form) is null ? players.Read(id, ConnectHome) : readers.Read(form, ConnectBook);
    }

    public JsonObject SaveName(Form form) => readers.Change(form, reading =>
    {
        NamesOf(reading)[form.Text("token_name")] = form.Find("token_value") ?? "";
        return Answers.Ok();
    });

    /// <summary>Nobody here was ever given such an id. She gets one, which the app takes over.</summary>
    private JsonObject ConnectStranger(Form form, string id)
    {
        var known = $"{MakePlayer(form, PlayerStore.NewId())}{form.Text("id")[id.Length..]}";
        var answer = Connect(form.With("id", known));
        answer["fusion_id"] = known;
        return answer;
    }

    /// <summary>The single-story app knows no energy shared by all books, so there is none to start with.</summary>
    private string MakePlayer(Form form, string id)
    {
        var player = new Player { Id = id, Since = clock.GetUtcNow().ToUnixTimeSeconds() };
        if (form.Find("gid") is not null)
            player.Energy = 0;
        players.Add(player);
        return id;
    }

    private JsonObject ConnectHome(Player player) => AddHistory(player, rewards.AddAll(player, new JsonObject
    {
        ["nrj"] = player.Energy.ToText(),
        ["nrg"] = player.Energy.ToText(),
        ["diam"] = player.Diamonds.ToText(),
        ["max_nrj"] = Reading.FullEnergy.ToText(),
        ["games"] = GamesOf(player).ToText(),
        ["progress"] = report.Of(player).ToText(),
    }));

    /// <summary>What the app calls this reader in each game that she has begun.</summary>
    private JsonObject GamesOf(Player player) => new(library.Books.Where(player.HasBegun).Select(static book => book.GameId).Distinct()
        .Select(game => KeyValuePair.Create(game.ToText(), (JsonNode?)player.NameIn(game))));

    private JsonObject ConnectBook(Reading reading)
    {
        var names = new JsonObject();
        foreach (var (name, value) in NamesOf(reading))
            names[name] = value;
        var answer = new JsonObject
        {
            ["energie"] = reading.Save.Energy.ToText(),
            ["energie_bonus"] = reading.Save.BonusEnergy.ToText(),
            ["max_nrj"] = reading.MaxEnergy.ToText(),
            ["token"] = names.ToText(),
            ["progress"] = reading.Book.Kind == BookKind.Classic ? report.OfClassic(reading).ToText() : "{}",
        };
        if (reading.Book.Kind == BookKind.Classic && reading.Player.IsInLibrary)
            answer["mco"] = "1";
        return AddHistory(reading.Player, answer);
    }

    private Dictionary<string, string> NamesOf(Reading reading) =>
        (library.Find(reading.Book.NamesFrom) is { } named ? reading.Player.Save(named) : reading.Save).Names;

    /// <summary>Since when she reads, what she has bought, and the pictures that she has won.</summary>
    private static JsonObject AddHistory(Player player, JsonObject answer)
    {
        answer["reg"] = player.Since - (long)TimeSpan.FromDays(player.DaysAhead).TotalSeconds;
        if (player.BoughtItems.Count > 0)
            answer["bought_items"] = new JsonObject(player.BoughtItems.Select(static item => KeyValuePair.Create(item.Key, (JsonNode?)item.Value))).ToText();
        if (player.Pictures.Count > 0)
            answer["image"] = string.Join(',', player.Pictures);
        return answer;
    }
}
