namespace Corvelle.Server;

internal enum BookKind
{
    Season,
    MiniSeries,
    Bonus,
    Event,

    /// <summary>All seasons of a game as one book with one count of chapters, as the single-story app reads it.</summary>
    Classic,
}

/// <summary>A unit of reading with its own position, energy and typed names: a season, a mini-series, a bonus story or a whole game.</summary>
internal sealed class Book
{
    /// <summary>Key of its saves in <see cref="Player.Books"/>.</summary>
    public required string Key { get; init; }

    /// <summary>For the control page.</summary>
    public required string Title { get; init; }

    public required int Id { get; init; }

    public required int GameId { get; init; }

    public required string Universe { get; init; }

    public required BookKind Kind { get; init; }

    /// <summary>Season, or index of the bonus story, within the game.</summary>
    public required int Number { get; init; }

    /// <summary>One entry for each announced chapter; null while it isn't released.</summary>
    public required IReadOnlyList<Chapter?> Chapters { get; init; }

    /// <summary>The book whose typed names are used here; its own when 0.</summary>
    public int NamesFrom { get; init; }

    /// <summary>The scene that opens this bonus story.</summary>
    public Opening? Opens { get; init; }

    /// <summary>The shop item that buys it.</summary>
    public string? SoldAs { get; init; }

    /// <summary>Name of the event during which the story is sold.</summary>
    public string? Event { get; init; }

    public bool IsSideStory => Kind is BookKind.Bonus or BookKind.Event;

    /// <summary>Number of chapters up to the last released one.</summary>
    public int ReleasedCount => Chapters.Count - Chapters.Reverse().TakeWhile(chapter => chapter is null).Count();

    public Chapter? Chapter(int number) => number >= 1 && number <= Chapters.Count ? Chapters[number - 1] : null;
}

/// <summary>A scene of a season's chapter; chapter 0 when the story is open from the start.</summary>
internal readonly record struct Opening(int Book, int Chapter, int Scene);
