namespace Corvelle.Engine;

/// <summary>Geometric centres what is seen of the letters, without the room that a font leaves beside them. Flush stretches the last line too.</summary>
public enum HorizontalAlignment { Left, Center, Right, Justified, Flush, Geometric }

/// <summary>Baseline puts the baseline of the first line in the middle of the box. Midline centres the text by the height of its capitals.</summary>
public enum VerticalAlignment { Top, Middle, Bottom, Baseline, Midline }

/// <summary>Where a text stands in its box.</summary>
public readonly record struct TextAlignment(VerticalAlignment Vertical, HorizontalAlignment Horizontal);
