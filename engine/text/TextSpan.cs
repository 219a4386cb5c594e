namespace Corvelle.Engine;

/// <summary>A stretch of text between two tags, with all that they say about it.</summary>
internal readonly record struct TextSpan
{
    /// <summary>Its first character in the text without tags.</summary>
    public required int Start { get; init; }

    public required FontFace Face { get; init; }
    public required float Size { get; init; }

    /// <summary>How far it stands above its line.</summary>
    public float Rise { get; init; }

    public float Indent { get; init; }
    public float LineIndent { get; init; }

    /// <summary>The pen moves to the indent before the first character.</summary>
    public bool Jumps { get; init; }

    public HorizontalAlignment Alignment { get; init; }

    /// <summary>None: the colour of the whole text.</summary>
    public Color? Color { get; init; }

    public float Alpha { get; init; }
    public bool Struck { get; init; }

    /// <summary>The sprite that stands here in place of letters, or -1.</summary>
    public int Icon { get; init; }

    public Color? IconTint { get; init; }

    /// <summary>Whether letters on both sides of a tag can be shaped as one word: a colour doesn't part it.</summary>
    public bool FlowsInto(in TextSpan next) =>
        Face == next.Face && Size == next.Size && Rise == next.Rise && Struck == next.Struck && Icon < 0 && next.Icon < 0 && !next.Jumps;
}
