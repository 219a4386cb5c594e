using System.Text.Json.Serialization;

namespace Corvelle.Server;

/// <summary>One reader, stored whole: what a request changes is kept together or not at all.</summary>
internal sealed class Player
{
    public required string Id { get; init; }

    /// <summary>Spent when a book's own energy is used up.</summary>
    public int Energy { get; set; } = 100;

    public int Diamonds { get; set; } = 20;

    /// <summary>How far this reader's calendar runs ahead of the real one.</summary>
    public int DaysAhead { get; set; }
}

/// <summary>Written at build time, because looking types up at run time would hold up the first answers.</summary>
[JsonSerializable(typeof(Player))]
internal sealed partial class PlayerJson : JsonSerializerContext;
