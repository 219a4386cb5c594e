using System.Globalization;

namespace Corvelle;

/// <summary>What a banner opens. At most one of the targets is set.</summary>
internal sealed record BannerTarget
{
    public static readonly BannerTarget None = new();

    public AbstractBook? Book { get; private init; }

    public Game? Game { get; private init; }

    public EventStories? EventStories { get; private init; }

    public Universe? Universe { get; private init; }

    /// <summary>A "goto?" link, with or without that beginning.</summary>
    public string DeepLink { get; private init; } = "";

    /// <summary>The universe whose colour the banner uses.</summary>
    public Universe? HomeUniverse => Book?.BookGame.Universe ?? Game?.Universe ?? Universe;

    /// <summary>Finds the target of an action that consists of two parts, such as "game" and "lantern". Logs an error if it doesn't exist.</summary>
    public static BannerTarget RetrieveBooks(string kind, string value)
    {
        var library = Progression.Instance;
        int id = int.TryParse(value, CultureInfo.InvariantCulture, out int number) ? number : 0;
        T? Or<T>(T? found, string message) where T : class
        {
            if (found == null)
                Log.Error($"{message} not found : {value}", source: nameof(AIOBannerSection));
            return found;
        }
        return kind switch
        {
            "bookId" when id > 0 => new() { Book = Or(library.GetBook(id), "BookId") },
            "gameId" when id > 0 => new() { Game = Or(library.GetAllGames()?.Find(game => game.ID == id), "GameId") },
            "game" => new() { Game = Or(library.TryGetGame(value, out var game) ? game : null, "GameId") },
            "event" => new() { EventStories = Or(library.GetEventStories(value), "Event Stories") },
            "universe" => new() { Universe = Or(library.GetUniverse(value), "Universe") },
            "deeplink" => new() { DeepLink = value },
            _ => None,
        };
    }
}
