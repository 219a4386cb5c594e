/*
 * Holds only the marker strings, short punctuation or bracketed names, and does no replacing
 * itself.
 */
namespace Corvelle;

/// <summary>Placeholders in texts that are replaced by icons.</summary>
internal static class VantorUIAtlas
{
    public const string ICON_DIAMOND = "*";
    /// <summary>
    /// Contains ICON_DIAMOND twice, so a plain text replacement has to handle this one first, or
    /// "**" turns into two of the other icon.
    /// </summary>
    public const string ICON_DIAMOND_BLUED = "**";
    public const string ICON_PLAY = ">>";
    public const string ICON_TIMER = "[ICON_TIMER]";
    public const string ICON_STORY = "[ICON_STORY]";
    /// <summary>
    /// Shares its string with ICON_STORY, so a text can't tell the two apart.
    /// </summary>
    public const string ICON_SIDE_STORY = ICON_STORY;
    public const string ICON_DAILY_ENERGY = "[ICON_DAILY_ENERGY]";
    public const string ICON_FREE_READING = "[ICON_FREE_READING]";
    public const string ICON_PREMIUM_READING = "[ICON_PREMIUM_READING]";
    public const string ICON_PREVIOUS = "[ICON_PREVIOUS]";
    public const string ICON_UNLOCK = "[ICON_UNLOCK]";
    public const string ICON_SKIP = "[ICON_SKIP]";
    public const string ICON_ENERGY = "[ICON_ENERGY]";
    /// <summary>
    /// Its text is spelled like the name of ICON_DIAMOND, whose own marker is "*".
    /// </summary>
    public const string ICON_CURR_DIAMOND = "[ICON_DIAMOND]";
    public const string ICON_AD = "[ICON_AD]";
}
