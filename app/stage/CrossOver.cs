using Corvelle.Engine;

namespace Corvelle;

/// <summary>A name like "farorbit/garden" borrows from another universe or game.</summary>
/// <param name="Universe">Its machine name.</param>
internal readonly record struct CrossOver(string Name, string? Universe, string? Game)
{
    public static CrossOver Read(string name)
    {
        string[] parts = name.Trim().Split('/');
        if (parts.Length == 1)
            return new(parts[0], null, null);
        var progression = Progression.Instance;
        return progression.GetUniverse(parts[0]) is { } universe
            ? new(parts[^1], universe.MachineName, null)
            : new(parts[^1], null, progression.TryGetGame(parts[0], out _) ? parts[0] : null);
    }

    /// <summary>The game whose list of contents has to be known: the named one, or the first of the universe.</summary>
    public Game? FindOwner()
    {
        var progression = Progression.Instance;
        if (Universe != null)
            return progression.GetUniverse(Universe)?.GetAllGames().FirstOrDefault();
        return Game != null && progression.TryGetGame(Game, out var game) ? game : null;
    }

    /// <summary>Ends when that list is known, or can't be had.</summary>
    public async Coroutine EnsureCDNConfigForCrossOver()
    {
        if (FindOwner() is { IsCDNHashSet: false } owner)
            await owner.UpdateCDNWithHash();
    }
}
