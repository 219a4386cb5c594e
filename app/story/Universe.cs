namespace Corvelle;

/// <summary>The world that several games share, with its people and pictures.</summary>
internal sealed class Universe : AbstractGraphItem
{
    public Universe() => Assets = new(this);

    public UniverseAssets Assets { get; }
}
