using Corvelle.Engine;

namespace Corvelle;

/// <summary>The name of an asset, which may belong to another universe or game, as in "farorbit/garden".</summary>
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

    /// <summary>The game whose list of contents is needed to find the asset: the named game, or the first one of the named universe.</summary>
    public Game? FindOwner()
    {
        var progression = Progression.Instance;
        if (Universe != null)
            return progression.GetUniverse(Universe)?.GetAllGames().FirstOrDefault();
        return Game != null && progression.TryGetGame(Game, out var game) ? game : null;
    }

    /// <summary>Loads the list of contents of the other game, unless it is known already.</summary>
    public async Coroutine EnsureCDNConfigForCrossOver()
    {
        if (FindOwner() is { IsCDNHashSet: false } owner)
            await owner.UpdateCDNWithHash();
    }
}
