namespace Corvelle.Engine;

[Flags]
public enum FontStyle { Normal = 0, Bold = 1, Italic = 2 }

/// <summary>How a text looks. Sizes are in canvas units.</summary>
public sealed record TextStyle
{
    public Font Font { get; init; } = Font.Default;

    public float Size { get; init; } = 32;

    /// <summary>Uses the largest size between the two limits at which the text fits its box. Sizes and distances in tags shrink in proportion.</summary>
    public bool AutoSize { get; init; }

    public float MinSize { get; init; } = 18;

    public float MaxSize { get; init; } = 32;

    /// <summary>From one line to the next, at full size; 0 is the font's own distance.</summary>
    public float LineSpacing { get; init; }

    /// <summary>700 takes the bold cut of the font, 400 the font as it is.</summary>
    public int Weight { get; init; } = 400;

    public FontStyle FontStyle { get; init; }

    public Color Color { get; init; } = Color.White;

    public TextAlignment Alignment { get; init; }

    /// <summary>A text with more lines ends in "…"; 0 allows any number.</summary>
    public int MaxLines { get; init; }

    /// <summary>Fills each line before the next one begins. Otherwise all are about equally long, so that no word stands alone on the last one.</summary>
    public bool FillsLines { get; init; }

    /// <summary>Space that the last of several lines leaves free at its end, for a symbol that is shown there.</summary>
    public float EndRoom { get; init; }

    /// <summary>When false, only line breaks in the text begin a new line.</summary>
    public bool Wrap { get; init; } = true;

    /// <summary>When false, tags are shown as text: what a reader types must not be parsed.</summary>
    public bool Tags { get; init; } = true;

    /// <summary>The size that a text takes when it has room enough.</summary>
    internal float FullSize => AutoSize ? MaxSize : Size;

    internal bool IsBold => Weight >= 600 || FontStyle.HasFlag(FontStyle.Bold);
}
