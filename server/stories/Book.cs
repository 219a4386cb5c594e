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

/// <summary>What a reader has a position, energy and names in.</summary>
internal sealed class Book
{
    /// <summary>The name its saves go by.</summary>
    public required string Key { get; init; }

    /// <summary>For the control page.</summary>
    public required string Title { get; init; }

    public required int Id { get; init; }

    public required int GameId { get; init; }

    public required string Universe { get; init; }

    public required BookKind Kind { get; init; }

    /// <summary>Season, or index of the bonus story, within the game.</summary>
    public required int Number { get; init; }

    /// <summary>A place for each announced chapter; empty while that one isn't out.</summary>
    public required IReadOnlyList<Chapter?> Chapters { get; init; }

    /// <summary>The book whose typed names are used here; its own when 0.</summary>
    public int NamesFrom { get; init; }

    /// <summary>Where a bonus story is found.</summary>
    public Opening? Opens { get; init; }

    /// <summary>The shop item that buys it.</summary>
    public string? SoldAs { get; init; }

    /// <summary>While this one lasts the story is sold.</summary>
    public string? Event { get; init; }

    public bool IsSideStory => Kind is BookKind.Bonus or BookKind.Event;

    /// <summary>Up to the last chapter that is out.</summary>
    public int ReleasedCount => Chapters.Count - Chapters.Reverse().TakeWhile(chapter => chapter is null).Count();

    public Chapter? Chapter(int number) => number >= 1 && number <= Chapters.Count ? Chapters[number - 1] : null;
}

/// <summary>A scene of a season's chapter; chapter 0 when the story is open from the start.</summary>
internal readonly record struct Opening(int Book, int Chapter, int Scene);
