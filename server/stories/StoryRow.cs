using System.Globalization;

namespace Corvelle.Server;

/// <summary>Where a line stands in its chapter, both counted from 1.</summary>
internal readonly record struct Place(int Scene, int Phrase)
{
    public static readonly Place First = new(1, 1);

    /// <summary>Format in saves: "scene.phrase".</summary>
    public string Name => string.Create(CultureInfo.InvariantCulture, $"{Scene}.{Phrase}");

    public bool IsAfter(Place other) => (Scene, Phrase).CompareTo((other.Scene, other.Phrase)) > 0;
}

/// <summary>One line of a chapter. Cells contains what is sent to the app unchanged: the stage, the speaker, the name asked for.</summary>
internal sealed class StoryRow
{
    public required Place Place { get; init; }

    /// <summary>Line number in the table, for messages.</summary>
    public required int Line { get; init; }

    /// <summary>Reference to the next lines, as written in the table. The app sends it back to move on.</summary>
    public required string Next { get; init; }

    public required IReadOnlyList<string> Types { get; init; }

    public required IReadOnlyDictionary<string, string> Cells { get; init; }

    /// <summary>Text by language code.</summary>
    public required IReadOnlyDictionary<string, string> Texts { get; init; }

    /// <summary>What this answer adds to the chapter's score.</summary>
    public int Influence { get; init; }

    /// <summary>The score that opens the secret scene offered here.</summary>
    public int SecretScore { get; init; }

    public string? WonPicture { get; init; }

    public bool IsAnswer => Types.Contains("choix");

    /// <summary>It belongs to a secret scene.</summary>
    public bool IsSecret => Types.Any(static type => type is "in_secretscene" or "out_secretscene");

    public bool EndsSequence => Types.Any(type => type.StartsWith("seq", StringComparison.Ordinal));

    public bool EndsChapter => Next is "-2" or "-3";

    public bool EndsStory => Next == "-5";

    /// <summary>The phrase that follows when the clock of this choice runs out.</summary>
    public string? TimeoutNext => Types is [var first, ..] && first.Split(',') is ["timer", _, var next] ? next : null;

    /// <summary>The first phrase of the secret scene offered here.</summary>
    public string? SecretNext => Types.Select(type => type.Split(',')).FirstOrDefault(parts => parts is ["secret", _, ..])?[1];
}
