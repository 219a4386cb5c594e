using Corvelle.Engine;

namespace Corvelle;

/// <summary>The names of the pictures, sounds and figures that a story can use: built-in ones, and those of the content network for the current game.</summary>
internal static class KnownAssets
{
    private const string PictureEnding = "-etc.pvr", SoundEnding = ".ogg", FigureEnding = ".json";

    /// <returns>A list of names for each type. The keys are the names of <see cref="MissingAssetType"/>.</returns>
    public static Dictionary<string, List<string>> ByType()
    {
        var (backgrounds, figures) = (BuiltIn("bg/", ResourceKind.Picture), BuiltIn("CH/", ResourceKind.Picture));
        var (sounds, won) = (BuiltIn("sounds/", ResourceKind.Sound), BuiltIn("gain/", ResourceKind.Picture));
        if (Progression.Instance.CurrentGame is { } game)
        {
            string[] owners = [game.MachineName.ToLowerInvariant(), game.Universe.MachineName.ToLowerInvariant()];
            foreach (string path in ContentManager.Instance.Handlers.Keys)
            {
                // Paths look like "saltlight/assets/bg/pier-etc.pvr", those of figures like "ch/saltlight/mara.json".
                string rest = path[(path.IndexOf('/') + 1)..].Replace("assets/", "");
                if (path.StartsWith("ch/", StringComparison.Ordinal) && path.EndsWith(FigureEnding, StringComparison.Ordinal))
                    figures.Add(rest.Replace(FigureEnding, ""));
                else if (owners.Any(owner => path.StartsWith($"{owner}/", StringComparison.Ordinal))
                    && !path.Contains(".json")
                    && rest.Split('/', 2) is [var folder, var name])
                    (folder switch { "bg" => backgrounds, "sounds" => sounds, "gain" => won, _ => null })
                        ?.Add(name.Replace(PictureEnding, "").Replace(SoundEnding, ""));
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
