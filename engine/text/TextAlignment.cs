namespace Corvelle.Engine;

/// <summary>Geometric centres what is seen of the letters, without the room that a font leaves beside them. Flush stretches the last line too.</summary>
public enum HorizontalAlignment { Left, Center, Right, Justified, Flush, Geometric }

/// <summary>Baseline sets the foot of the first line on the middle of the box, Midline centres capitals as the eye sees them.</summary>
public enum VerticalAlignment { Top, Middle, Bottom, Baseline, Midline }

/// <summary>Where a text stands in its box.</summary>
public readonly record struct TextAlignment(VerticalAlignment Vertical, HorizontalAlignment Horizontal);
