using System.Globalization;

namespace Corvelle.Server;

/// <summary>
/// Reads the cells that are sent to the app unchanged: the stage, the speaker,
/// the name asked for. Pictures, sounds and words that don't exist are left out.
/// </summary>
internal sealed class StageCells(UniversePage page, Action<string> onMistake)
{
    /// <summary>A blank keeps what the line above shows, "-" clears it.</summary>
    private static readonly string[] _kept = ["pnj1img", "pnj2img", "bg1img", "fg1img", "looks", "fx", "sound1"];
    private static readonly string[] _momentary = ["var", "pnj", "pnjspeaking", "sound2", "vibrationimage"];
    private static readonly string[] _lookingCloser = ["bg1zoom", "bg1translation"];
    private const string Music = "music", MusicSlot = "sound3";

    /// <summary>Volume of the background sound while music plays: both are recorded at the same volume.</summary>
    private const string VolumeUnderMusic = "0.5";

    /// <summary>Every table has these.</summary>
    public static IEnumerable<string> Columns => _momentary.Concat(_kept);

    /// <summary>These may be missing.</summary>
    public static IEnumerable<string> FurtherColumns => _lookingCloser.Append(Music);

    public Dictionary<string, string> Read(TableRow cells, IReadOnlyDictionary<string, string>? above)
    {
        var shown = new Dictionary<string, string>();
        foreach (var column in _momentary.Concat(_lookingCloser))
            Put(column, Known(column, cells[column]));
        foreach (var column in _kept.Append(Music))
        {
            var sent = column == Music ? MusicSlot : column;
            Put(sent, cells[column] switch
            {
                "" => above?.GetValueOrDefault(sent),
                "-" => column == "looks" ? StageWords.Neutral : null,
                var value => Known(column, value),
            });
        }
        if (shown.ContainsKey("sound1") && shown.ContainsKey(MusicSlot))
            shown["sound1volume"] = VolumeUnderMusic;
        PlaceFigures(shown);
        return shown;

        void Put(string column, string? value)
        {
            if (!string.IsNullOrEmpty(value))
                shown[column] = value;
        }
    }

    /// <summary>The value of a cell without the parts that the app can't show or play.</summary>
    public string? Known(string column, string value) => value == "" ? null : column switch
    {
        "pnj1img" or "pnj2img" => Figure(column, value),
        "bg1img" or "fg1img" or "sound1" or "sound2" or Music or "imagegain" => Listed(column, value, page.Lists(value)),
        "looks" => StageWords.MoodsIn(value).All(mood => IsKnown(column, mood, StageWords.Moods)) ? value : StageWords.Neutral,
        "fx" => string.Join(';', value.Split(';').Where(effect => IsKnown(column, StageWords.EffectOf(effect), StageWords.Effects))),
        "bg1zoom" => Numbers(column, value, 1, 2),
        "bg1translation" => Numbers(column, value, 2, 3, 5),
        _ => value,
    };

    /// <summary>One figure stands in the middle, two stand apart. A figure that is already there moves aside.</summary>
    private static void PlaceFigures(Dictionary<string, string> shown)
    {
        var figures = new[] { "pnj1", "pnj2" }.Where(figure => shown.ContainsKey($"{figure}img")).ToList();
        foreach (var figure in figures)
        {
            var x = figures.Count == 1 ? "0" : figure == "pnj1" ? "-4" : "4";
            shown[$"{figure}x"] = x;
            shown[$"{figure}translation"] = $"{x}|0|0.4";
        }
    }

    /// <summary>Checks a figure: a name with a face or pose, and optionally a distance. An unknown distance is left out.</summary>
    private string? Figure(string column, string value)
    {
        if (page.Shows(value))
            return value;
        var end = value.LastIndexOf('_');
        if (end < 0 || !page.Shows(value[..end]))
        {
            onMistake($"{column}: \"{value}\" is left out; write a figure's name from {page.Name}.md with a mood or pose, such as \"NAME_calm\"");
            return null;
        }
        return IsKnown(column, value[(end + 1)..], StageWords.Distances) ? value : value[..end];
    }

    private string? Listed(string column, string name, bool isListed)
    {
        if (!isListed)
            onMistake($"{column}: \"{name}\" is left out, because {page.Name}.md doesn't list it in `backticks`");
        return isListed ? name : null;
    }

    private string? Numbers(string column, string value, params int[] counts)
    {
        var parts = value.Split('|');
        if (counts.Contains(parts.Length) && parts.All(part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out _)))
            return value;
        onMistake($"{column}: \"{value}\" is left out; write {string.Join(" or ", counts)} numbers such as 1.9, with | between them");
        return null;
    }

    private bool IsKnown(string column, string word, string[] words)
    {
        if (words.Contains(word))
            return true;
        onMistake($"{column}: \"{word}\" is unknown; use {string.Join(", ", words)}");
        return false;
    }
}
