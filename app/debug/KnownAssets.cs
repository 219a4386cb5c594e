using Corvelle.Engine;

namespace Corvelle;

/// <summary>The names of all pictures, sounds and figures that a story could use: those built in, then those that the content network has for the game being read.</summary>
internal static class KnownAssets
{
    private const string PictureEnding = "-etc.pvr", SoundEnding = ".ogg", FigureEnding = ".json";

    /// <returns>By the name of their <see cref="MissingAssetType"/>.</returns>
    public static Dictionary<string, List<string>> ByType()
    {
        var (backgrounds, figures) = (BuiltIn("bg/", ResourceKind.Picture), BuiltIn("CH/", ResourceKind.Picture));
        var (sounds, won) = (BuiltIn("sounds/", ResourceKind.Sound), BuiltIn("gain/", ResourceKind.Picture));
        if (Progression.Instance.CurrentGame is { } game)
        {
            string[] owners = [game.MachineName.ToLowerInvariant(), game.Universe.MachineName.ToLowerInvariant()];
            foreach (string path in ContentManager.Instance.Handlers.Keys)
            {
                // "saltlight/assets/bg/pier-etc.pvr"; figures stand beside the games: "ch/saltlight/mara.json".
                string rest = path[(path.IndexOf('/') + 1)..].Replace("assets/", "");
                if (path.StartsWith("ch/", StringComparison.Ordinal) && path.EndsWith(FigureEnding, StringComparison.Ordinal))
                    figures.Add(rest.Replace(FigureEnding, ""));
                else if (owners.Any(owner => path.StartsWith($"{owner}/", StringComparison.Ordinal)) && !path.Contains(".json") && rest.Split('/', 2) is [var folder, var name])
                    (folder switch { "bg" => backgrounds, "sounds" => sounds, "gain" => won, _ => null })?.Add(name.Replace(PictureEnding, "").Replace(SoundEnding, ""));
            }
        }
        return new()
        {
            [$"{MissingAssetType.BACKGROUND}"] = backgrounds,
            // A figure has several files: "mara_0", "mara.layers"; "gull_happy", "gull_sad".
            [$"{MissingAssetType.CHARACTER}"] = [.. figures.Select(static name => name.Split('.', '_')[0]).Distinct()],
            [$"{MissingAssetType.SOUND}"] = sounds,
            [$"{MissingAssetType.SECRET_SCENE}"] = won,
        };
    }

    private static List<string> BuiltIn(string folder, ResourceKind kind) =>
        [.. Resources.Instance.PathsFrom(folder, kind).Select(path => path[folder.Length..])];
}
