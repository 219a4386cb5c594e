using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>What masks leave visible: a rectangle of pixels and, inside it, shapes.</summary>
internal readonly record struct Clip(SKRect Pixels, ClipShape? Shape = null)
{
    public Clip And(SKRect pixels, SKRoundRect? shape)
    {
        var both = SKRect.Intersect(Pixels, pixels);    // empty when they don't meet
        return new(both, shape == null ? Shape : new ClipShape(shape, pixels, Shape));
    }
}

internal sealed record ClipShape(SKRoundRect Round, SKRect Bounds, ClipShape? Above)
{
    // Compared by value: the round rectangle is made anew each frame.
    public bool Equals(ClipShape? other) =>
        other != null && Bounds == other.Bounds && Round.GetRadii(SKRoundRectCorner.UpperLeft) == other.Round.GetRadii(SKRoundRectCorner.UpperLeft) && Equals(Above, other.Above);

    public override int GetHashCode() => Bounds.GetHashCode();
}
