/*
 * Builds the text of a log entry for three kinds of display from one sequence of steps.
 * AppendLogTextWithColors writes source, message and details in this order, and two flags derived
 * from the display add colour tags and the console's time, line breaks and indent. All methods
 * append to the caller's builder and leave clearing it to the caller.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Colour is left out for Device alone, so a new member would get colour tags unless
/// AppendLogTextWithColors is changed too.
/// </summary>
internal enum DisplayType
{
    /// <summary>Plain text, for the engine's log.</summary>
    Device,

    /// <summary>One coloured line.</summary>
    Editor,

    /// <summary>Coloured and indented, for the log console.</summary>
    UI,
}

/// <summary>The colours of the log, and how an entry is laid out.</summary>
internal sealed class LogFormatAsset
{
    /// <summary>
    /// Inside this class the bare name Path means this constant, not System.IO.Path.
    /// </summary>
    public const string Path = "LogFormat_Settings";

    internal Color errorColor = new(1, 0, 0);
    internal Color warningColor = new(1, 0.92f, 0.016f);
    internal Color debugColor = Color.White;
    internal Color infosColor = new(0.8f, 0.5f, 0);
    internal Color detailsColor = Color.White;

    public static LogFormatAsset Instance => Resources.Instance.Record<LogFormatAsset>(Path)!;

    /// <summary>
    /// Leaves the tag open; the caller has to append the closing one.
    /// </summary>
    public static void AppendColorTag(StringBuilder builder, Color color) =>
        builder.Append("<color=").Append(color.ToHex(addHashtag: true)).Append('>');

    public void AppendLogTextWithColors(StringBuilder builder, LogInfos line, DisplayType display)
    {
        // For Device, source "Shop", message "Opened" and details "a" give "Shop Opened a".
        bool coloured = display != DisplayType.Device;
        bool window = display == DisplayType.UI;
        if (coloured)
        {
            if (line.level != LogLevel.NONE)
                AppendColorTag(builder, ColorOf(line.level));
            builder.Append("<b>");
        }
        if (window)
            builder.Append(line.time).Append(" / ");
        builder.Append(line.type).Append(' ');
        if (window)
            builder.AppendLine().Append("<indent=20>");
        if (coloured)
        {
            builder.Append("</b></color>");
            AppendColorTag(builder, infosColor);
        }
        builder.Append(line.infos).Append(' ');
        if (window)
            builder.AppendLine();
        if (coloured)
            builder.Append("</color>");
        // Details that are null or only blanks add nothing, not even a pair of tags.
        if (!string.IsNullOrWhiteSpace(line.details))
            AppendDetails(builder, line.details, coloured);
        if (window)
            builder.Append("</indent>").AppendLine().AppendLine();
    }

    private Color ColorOf(LogLevel level) => level switch
    {
        LogLevel.ERROR => errorColor,
        LogLevel.WARNING => warningColor,
        _ => debugColor,
    };

    private void AppendDetails(StringBuilder builder, string details, bool coloured)
    {
        // Each line gets its own pair of tags, so no colour runs across a line break. Two lines
        // give two pairs with one break between them.
        string[] parts = details.Split('\n');
        for (int i = 0; i < parts.Length; i++)
        {
            if (i > 0)
                builder.AppendLine();
            if (coloured)
                AppendColorTag(builder, detailsColor);
            builder.Append(parts[i]);
            if (coloured)
                builder.Append("</color>");
        }
    }
}
