namespace Corvelle;

/// <summary>Finds things in the library.</summary>
internal sealed partial class Progression
{
    /// <summary>Null until the library is loaded.</summary>
    public IReadOnlyList<Universe>? GetAllUniverses() => _universes;

    /// <param name="universeName">Machine name or short name.</param>
    public Universe? GetUniverse(string universeName) =>
        _universes?.Find(universe => universe.MachineName == universeName || universe.ShortName == universeName);

    public List<Game>? GetAllGames() => _universes?.SelectMany(universe => universe.GetAllGames()).ToList();

    public Game? GetGame(string machineName) => FindGame(machineName, universe => universe.FindGame(machineName));

    public Game? GetGame(int id) => FindGame($"{id}", universe => universe.FindGame(id));

    /// <summary>Unlike the other look-ups, it logs nothing if there is no such game.</summary>
    public bool TryGetGame(string machineName, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Game? game)
    {
        game = _universes?.Select(universe => universe.FindGame(machineName)).FirstOrDefault(found => found != null);
        return game != null;
    }

    /// <summary>A season or a side story.</summary>
    public AbstractBook? GetBook(int bookId) => _bookDict.GetValueOrDefault(bookId);

    /// <summary>The host books of all universes.</summary>
    public List<AbstractBook> GetAllBooks() => [.. _universes?.SelectMany(universe => universe.GetAllBooks()) ?? []];

    public IReadOnlyList<EventStories> GetAllEventStories() => _eventStories;

    public EventStories? GetEventStories(string machineName) => _eventStories.Find(group => group.MachineName == machineName);

    /// <summary>The season that was read last in each game, most recent first.</summary>
    public List<Season> GetAllLastPlayedSeason() =>
    [
        .. (GetAllGames() ?? []).Select(game => game.GetLastPlayedSeason()).OfType<Season>().OrderByDescending(season => season.LastChapterPlayedTimeStamp),
    ];

    public Season? GetLastPlayedSeason()
    {
        var season = GetAllLastPlayedSeason().FirstOrDefault();
        string name = season == null ? "" : $"{season.Game.DisplayName} season: {season.SeasonIndex}";
        Log.Debug("Last Season Played", $"Last season played is {name}");
        return season;
    }

    private Game? FindGame(string name, Func<Universe, Game?> find)
    {
        if (_universes is not { Count: > 0 })
        {
            Log.Error($"Universe list is null or empty. Game cannot be retrieved : {name}");
            return null;
        }
        var game = _universes.Select(find).FirstOrDefault(found => found != null);
        if (game == null)
            Log.Error($"Game has not been found : {name}");
        return game;
    }
}
