using System.Globalization;

namespace Corvelle.Server;

/// <summary>Keywords of the story tables that the app supports in every universe.</summary>
internal static class StageWords
{
    /// <summary>Endings of a figure's name that set how near it stands.</summary>
    public static readonly string[] Distances = ["dezoom", "medium", "zoom", "closeup"];

    /// <summary>Backgrounds of one colour, for which there is no picture.</summary>
    public static readonly string[] PlainBackgrounds = ["noir", "blanc"];

    public static readonly string[] Moods =
    [
        Neutral, "warm", "warm1", "warm2", "warm3", "cold", "cold1", "cold2", "cold3", "sepia", "sepiacold", "sepiawarm",
        "sunny", "love", "tension", "dream", "nature", "creamy",
    ];

    public static readonly string[] Effects = ["dust", "godrays", "rain", "fog", "vignette"];

    public const string Neutral = "neutral";

    /// <summary>Values of the "type" column. Words in capitals stand for numbers.</summary>
    public static readonly string[] Types = ["choix", "timer,SECONDS,PHRASE", "input", "seq", "secret,PHRASE", "in_secretscene", "out_secretscene"];

    /// <summary>Markup tags allowed within a text, such as "&lt;b&gt;".</summary>
    public static readonly string[] Tags =
        ["b", "i", "s", "uppercase", "color", "alpha", "size", "font", "align", "indent", "line-indent", "voffset", "sprite"];

    public static bool IsType(string entry) => entry.Split(',') switch
    {
        ["timer", var seconds, var phrase] =>
            float.TryParse(seconds, NumberStyles.Float, CultureInfo.InvariantCulture, out var time) && time > 0 && IsPhrase(phrase),
        ["secret", var phrase, ..] => IsPhrase(phrase),
        _ => Types.Contains(entry),
    };

    /// <summary>The moods in "mood(percent)|seconds" or "loop(mood,mood)|seconds".</summary>
    public static IEnumerable<string> MoodsIn(string looks)
    {
        var parts = looks.Split('|')[0].Split('(', ')');
        return parts is ["loop", var moods, ..] ? moods.Split(',', StringSplitOptions.TrimEntries) : parts.Take(1);
    }

    /// <summary>Name of an effect without options and number: "rain" for "rain(density=2)" and for "rain_2", a second rain.</summary>
    public static string EffectOf(string entry) => entry.Split('(', '_')[0].Trim().ToLowerInvariant();

    private static bool IsPhrase(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _);
}
