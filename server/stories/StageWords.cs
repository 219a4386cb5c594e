namespace Corvelle.Server;

/// <summary>The words that the app's stage knows in every universe.</summary>
internal static class StageWords
{
    /// <summary>How near a figure stands: the end of its name.</summary>
    public static readonly string[] Distances = ["dezoom", "medium", "zoom", "closeup"];

    public static readonly string[] Moods =
    [
        Neutral, "warm", "warm1", "warm2", "warm3", "cold", "cold1", "cold2", "cold3", "sepia", "sepiacold", "sepiawarm",
        "sunny", "love", "tension", "dream", "nature", "creamy",
    ];

    public static readonly string[] Effects = ["dust", "godrays", "rain", "fog", "vignette"];

    public const string Neutral = "neutral";

    /// <summary>The moods in "mood(percent)|seconds" or "loop(mood,mood)|seconds".</summary>
    public static IEnumerable<string> MoodsIn(string looks)
    {
        var parts = looks.Split('|')[0].Split('(', ')');
        return parts is ["loop", var moods, ..] ? moods.Split(',', StringSplitOptions.TrimEntries) : parts.Take(1);
    }

    /// <summary>The word of "rain(density=2)", or of "rain_2", a second rain.</summary>
    public static string EffectOf(string entry) => entry.Split('(', '_')[0].Trim().ToLowerInvariant();
}
