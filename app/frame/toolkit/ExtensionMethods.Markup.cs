/*
 * Converts texts in up to three passes, for icons, headings and credits, each driven by a table of
 * tokens and tags. FormatAllMarkup chains the passes, and each can also be called alone. TintIcons
 * works on the finished sprite tags, so it has to come after the icon pass; it matches only tags
 * without a colour, and the blue diamond keeps its own.
 */
using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Replaces the markup that the app's texts are written in by the tags that labels support.</summary>
internal static partial class ExtensionMethods
{
    // The order matters: "**" has to be replaced before "*".
    private static readonly (string Token, string Tag)[] _icons =
    [
        (VantorUIAtlas.ICON_DIAMOND_BLUED, "<sprite index=0 color=#a3d5f4>"),
        (VantorUIAtlas.ICON_DIAMOND, "<sprite index=0>"),
        (VantorUIAtlas.ICON_PLAY, "<sprite index=1>"),
        (VantorUIAtlas.ICON_TIMER, "<sprite index=2>"),
        (VantorUIAtlas.ICON_STORY, "<sprite index=3>"),
        (VantorUIAtlas.ICON_DAILY_ENERGY, "<sprite index=4>"),
        (VantorUIAtlas.ICON_FREE_READING, "<sprite index=5>"),
        (VantorUIAtlas.ICON_PREMIUM_READING, "<sprite index=6>"),
        (VantorUIAtlas.ICON_PREVIOUS, "<sprite index=7>"),
        (VantorUIAtlas.ICON_UNLOCK, "<sprite index=8>"),
        (VantorUIAtlas.ICON_SKIP, "<sprite index=9>"),
        (VantorUIAtlas.ICON_ENERGY, "<sprite index=10>"),
        (VantorUIAtlas.ICON_CURR_DIAMOND, "<sprite index=11>"),
        (VantorUIAtlas.ICON_AD, "<sprite index=12>"),
    ];

    /// <summary>
    /// Opening and closing tokens are separate rows and are replaced independently; nothing checks
    /// that they form pairs. "&lt;h1&gt;Hi&lt;/h1&gt;" becomes "&lt;size=200%&gt;Hi&lt;/size&gt;".
    /// </summary>
    private static readonly (string Token, string Tag)[] _content =
    [
        ("<h1>", "<size=200%>"), ("</h1>", "</size>"),
        ("<h3>", "<b><color=#d45b84>"), ("</h3>", "</b></color>"),
        ("<h4>", "<size=80><uppercase>"), ("</h4>", "</size></uppercase>"),
        ("<h5>", "<b><size=60><uppercase>"), ("</h5>", "</b></size></uppercase>"),
        ("<h6>", "<size=80><uppercase>"), ("</h6>", "</size></uppercase>"),
    ];

    private static readonly (string Token, string Tag)[] _credits = [("<name>", "<size=120%>"), ("</name>", "</size>")];

    /// <summary>
    /// No tag inserted by one pass contains a token of a later pass, so later passes leave the
    /// inserted tags intact. Keep this true when adding rows.
    /// </summary>
    public static string FormatAllMarkup(this string text) => text.FormatIconsMarkup().FormatContentMarkup().FormatCreditsMarkup();

    public static string FormatIconsMarkup(this string text) => Format(text, _icons);

    public static string FormatContentMarkup(this string text) => Format(text, _content);

    public static string FormatCreditsMarkup(this string text) => Format(text, _credits);

    /// <summary>Sets the colour of all icons in a text, because their own colours aren't visible on every background.</summary>
    public static string TintIcons(this string text, Color color) =>
        Regex.Replace(text, "<sprite index=([0-9]+)>", $"<sprite index=$1 color={color.ToHex(true)}>");

    private static string Format(string text, (string Token, string Tag)[] table)
    {
        // Each row works on the result of the rows before it. A token that is part of a longer one
        // must therefore come later, or it would break the longer one up before its turn.
        foreach (var (token, tag) in table)
            text = text.ReplaceAll(token, tag);
        return text;
    }
}
