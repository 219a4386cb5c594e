using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Actions that identify the reader, report what she owns, and store the names she typed.</summary>
internal sealed class AccountActions(PlayerStore players, Readers readers, OwnerActions owners, SaveReport saves, ProgressReport report, RewardActions rewards)
{
    public JsonObject NamePlayerOfGame(Form form) =>
        new() { ["jid"] = players.Read(Readers.PlayerId(form), player => player.NameIn(form.Number("gameid"))) };

    /// <summary>
    /// Returns the reader's save. If it isn't the one that the app named, the response
    /// says so, and the app switches to it. If her save is gone, it says whether it was deleted or lost.
    /// </summary>
    public JsonObject Connect(Form form) => players.Together(() =>
    {
        var id = Readers.PlayerId(form);
        var (known, isNew) = owners.Welcome(form, id);
        var name = $"{known}{form.Text("id")[id.Length..]}";
        var answer = ConnectKnown(form.With("id", name), known);
        if (known != id)
            answer["fusion_id"] = name;
        if (players.IsDeleted(id))
            (answer["deleted"], answer["successor"]) = (id, known);
        else if (isNew)
            answer["lost"] = 1;
        return answer;
    });

    /// <summary>Gives the reward for the daily video, once a day.</summary>
    public JsonObject PayVideo(Form form) => readers.Change(form, reading =>
    {
        if (!reading.IsVideoOpen)
            throw new RequestRefusedException("today's video was already rewarded");
        reading.PayVideo();
        return new() { ["energie"] = reading.Save.Energy.ToText(), ["energie_bonus"] = reading.Save.BonusEnergy.ToText() };
    });

    public JsonObject SaveName(Form form) => readers.Change(form, reading =>
    {
        saves.SaveOfNames(reading.Player, reading.Book).Names[form.Text("token_name")] = form.Find("token_value") ?? "";
        return Answers.Ok();
    });

    private JsonObject ConnectKnown(Form form, string id)
    {
        owners.SeeDevice(form, id);
        return readers.FindBook(form) switch
        {
            null => players.Read(id, ConnectHome),
            { Kind: BookKind.Classic } when form.Find("gid") is not null => readers.Change(form, ConnectSingleStory),
            _ => readers.Read(form, ConnectBook),
        };
    }

    private JsonObject ConnectHome(Player player) => AddHistory(player, rewards.AddAll(player, Goods.AddBalances(player, new JsonObject
    {
        ["nrj"] = player.Energy.ToText(),
        ["max_nrj"] = Reading.FullEnergy.ToText(),
        ["games"] = saves.Games(player).ToText(),
        ["progress"] = report.Of(player).ToText(),
    })));

    /// <summary>Adds what only the single-story app shows: the energy of a new day, and the reward for the daily video.</summary>
    private JsonObject ConnectSingleStory(Reading reading)
    {
        var answer = ConnectBook(reading);
        if (IsInLibrary(reading.Player, reading.Book.GameId))
            answer["mco"] = "1";
        if (reading.EnergyOfTheDay > 0)
            answer["energieDuJour"] = reading.EnergyOfTheDay.ToText();
        if (reading.IsVideoOpen)
            answer["dv"] = Reading.VideoEnergy.ToText();
        return answer;
    }

    /// <summary>True if everything read or bought in the single-story app was transferred into the library. Otherwise a transfer is still offered.</summary>
    private bool IsInLibrary(Player player, int game) => player.PaidLibrary is { } home && players.Has(home)
        && players.Read(home, library => library.MainPlayers.GetValueOrDefault(game) == player.Id
            && library.StepsTaken.GetValueOrDefault(game) == player.FindLastStep() && library.BoughtBooks.IsSupersetOf(player.BoughtBooks));

    private JsonObject ConnectBook(Reading reading) => AddHistory(reading.Player, new JsonObject
    {
        ["energie"] = reading.Save.Energy.ToText(),
        ["energie_bonus"] = reading.Save.BonusEnergy.ToText(),
        ["max_nrj"] = reading.MaxEnergy.ToText(),
        ["token"] = saves.NamesOf(reading.Player, reading.Book).ToText(),
        ["progress"] = reading.Book.Kind == BookKind.Classic ? report.OfClassic(reading).ToText() : "{}",
    });

    /// <summary>Adds the time of her first visit, her purchases, and the pictures that she has won.</summary>
    private static JsonObject AddHistory(Player player, JsonObject answer)
    {
        // The app compares this time with the real one, not with the reader's calendar.
        answer["reg"] = player.Since - (long)TimeSpan.FromDays(player.DaysAhead).TotalSeconds;
        if (player.BoughtItems.Count > 0)
            answer["bought_items"] = new JsonObject(player.BoughtItems.Select(static item => KeyValuePair.Create(item.Key, (JsonNode?)item.Value))).ToText();
        if (player.Pictures.Count > 0)
            answer["image"] = string.Join(',', player.Pictures);
        return answer;
    }
}
