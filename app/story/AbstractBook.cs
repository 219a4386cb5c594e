namespace Corvelle;

/// <summary>What the game server knows by a number: a game, a season or a side story.</summary>
internal abstract class AbstractBook : AbstractGraphItem
{
    public abstract int ID { get; }

    /// <summary>The server of the multi-story app has it.</summary>
    public abstract bool IsAIOBook { get; }

    /// <summary>The game that it belongs to.</summary>
    public virtual Game? BookGame => null;

    /// <summary>The reader's number at the book's server; none before they have read in it.</summary>
    public virtual string? GetJIDFromSave() => null;
}
