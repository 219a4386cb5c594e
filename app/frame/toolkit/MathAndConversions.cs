using System.Globalization;

namespace Corvelle;

internal static class MathAndConversions
{
    private static readonly CultureInfo _french = CultureInfo.GetCultureInfo("fr-FR");

    /// <summary>Reads a number with a decimal comma or point; returns 0 if the text isn't a number.</summary>
    public static float FloatParse(string text) => FloatTryParse(text, out float value) ? value : 0;

    public static bool FloatTryParse(string text, out float value)
    {
        bool negative = text.StartsWith('-');
        bool isNumber = float.TryParse(negative ? text[1..] : text, NumberStyles.Any, text.Contains(',') ? _french : CultureInfo.InvariantCulture, out value);
        if (negative)
            value = -value;
        return isNumber;
    }
}
