using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Transfers what was read in the single-story app into the library.</summary>
internal sealed class TransferActions(PlayerStore players, OwnerActions owners, Library library)
{
    /// <summary>Replaces this reader's progress in a game by that of another save. If she already has progress, this needs "overwrite" in the form.</summary>
    public JsonObject SetMainPlayer(Form form) => players.Together(() =>
    {
        var (id, game, jid) = (Readers.PlayerId(form), form.Number("gameid"), form.Text("jid"));
        var classic = library.FindClassic(game) ?? throw new RequestRefusedException("no such game");
        var other = players.Read(jid, static other => other);
        if (!other.Books.TryGetValue(classic.Key, out var read))
            throw new RequestRefusedException("that save has read nothing of this game");
        var lastStep = other.FindLastStep();
        var isFirst = other.PaidLibrary is not { } first || first == id || !players.Has(first);
        var isHome = isFirst || owners.HaveSameAccount(id, jid);
        if (!isHome)
            other.ForgetPurchases();
        var answer = players.Change(id, player =>
        {
            var present = player.NameIn(game);
            var isForced = form.IsSet("overwrite");
            var isHere = present == jid && player.StepsTaken.GetValueOrDefault(game) == lastStep;      // nothing was read with it since its last transfer
            if (!isForced && !isHere && library.SeasonsOf(game).Any(season => player.HasBegun(season)))
                return new JsonObject { ["id"] = present, ["oldMainPlayerId"] = present };
            if (isForced || !isHere)
            {
                TakeOver(player, game, read, bringsEnergy: isFirst && !player.MainPlayers.ContainsKey(game));
                TakeStories(player, game, other);
            }
            player.Pictures.UnionWith(other.Pictures);
            player.FoundStories.UnionWith(other.FoundStories);
            player.BoughtBooks.UnionWith(other.BoughtBooks);
            (player.MainPlayers[game], player.StepsTaken[game]) = (jid, lastStep);
            return new JsonObject { ["id"] = jid };
        });
        if ((string?)answer["id"] == jid && isHome)
            players.Change(jid, taken => taken.PaidLibrary = id);
        return answer;
    });

    /// <summary>Copies the progress. The other save counts the chapters through all seasons, the library starts with 1 in each season.</summary>
    private void TakeOver(Player player, int game, BookSave read, bool bringsEnergy)
    {
        var before = 0;
        foreach (var season in library.SeasonsOf(game))
        {
            var save = player.Save(season);
            var number = read.Chapter - before;
            var isOpen = number >= 1 && number <= season.Chapters.Count;
            save.Chapter = Math.Clamp(number, 1, season.Chapters.Count);
            save.HasJustEnded = isOpen && read.HasJustEnded;
            if (isOpen && bringsEnergy)
            {
                save.Energy = Math.Max(save.Energy, read.Energy);
                save.BonusEnergy = Math.Max(save.BonusEnergy, read.BonusEnergy);
            }
            if (season.NamesFrom == 0)
                save.TakeNames(read);
            save.TakeChapters(read.Chapters.Where(chapter => chapter.Key > before && chapter.Key <= before + season.Chapters.Count)
                .Select(chapter => KeyValuePair.Create(chapter.Key - before, chapter.Value)));
            before += season.Chapters.Count;
        }
    }

    /// <summary>Copies the progress in bonus stories, except for those that are finished only here.</summary>
    private void TakeStories(Player player, int game, Player other)
    {
        foreach (var story in library.SideStories(game).Where(other.HasBegun))
        {
            if (player.HasRead(story) && !other.HasRead(story))
                continue;
            var (save, read) = (player.Save(story), other.Books[story.Key]);
            save.TakeNames(read);
            save.TakeChapters(read.Chapters);
        }
    }
}
