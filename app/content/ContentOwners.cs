namespace Corvelle;

/// <summary>The game and the universe whose folders are searched for content.</summary>
/// <param name="Universe">Null if no name was given and no book is open.</param>
/// <param name="HasBook">A book is open.</param>
internal readonly record struct ContentOwners(string Game, string? Universe, bool HasBook)
{
    /// <summary>The names that were given, else those of the current book, else the app's own.</summary>
    public static ContentOwners Of(string? gameName, string? universName)
    {
        var book = Progression.Instance.CurrentBook;
        var game = book?.BookGame;
        return new(gameName ?? game?.MachineName ?? ConfigSettings.Settings.appName, universName ?? game?.Universe.MachineName, book != null);
    }
}
