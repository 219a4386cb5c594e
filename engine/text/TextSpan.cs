namespace Corvelle.Engine;

/// <summary>A part of a text between two tags, with its formatting.</summary>
internal readonly record struct TextSpan
{
    /// <summary>Its first character in the text without tags.</summary>
    public required int Start { get; init; }

    public required FontFace Face { get; init; }
    public required float Size { get; init; }

    /// <summary>Distance above the baseline.</summary>
    public float Rise { get; init; }

    public float Indent { get; init; }
    public float LineIndent { get; init; }

    /// <summary>True if the first character starts at the indent.</summary>
    public bool Jumps { get; init; }

    public HorizontalAlignment Alignment { get; init; }

    /// <summary>Null for the colour of the whole text.</summary>
    public Color? Color { get; init; }

    public float Alpha { get; init; }
    public bool Struck { get; init; }

    /// <summary>The sprite that stands here in place of letters, or -1.</summary>
    public int Icon { get; init; }

    public Color? IconTint { get; init; }

    /// <summary>Whether letters on both sides of a tag can be shaped as one word. A change of colour doesn't prevent it.</summary>
    public bool FlowsInto(in TextSpan next) =>
        Face == next.Face && Size == next.Size && Rise == next.Rise && Struck == next.Struck && Icon < 0 && next.Icon < 0 && !next.Jumps;
}
