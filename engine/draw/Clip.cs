using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>What masks leave visible: a rectangle of pixels and, inside it, shapes.</summary>
internal readonly record struct Clip(SKRect Pixels, ClipShape? Shape = null)
{
    public Clip And(SKRect pixels, float corner)
    {
        var both = SKRect.Intersect(Pixels, pixels);    // empty when they don't meet
        return new(both, corner > 0 ? new ClipShape(pixels, corner, Shape) : Shape);
    }
}

/// <summary>A rectangle with round corners, combined with the shapes of the masks above.</summary>
internal sealed record ClipShape(SKRect Pixels, float Corner, ClipShape? Above)
{
    public void Cut(SKCanvas canvas, SKRectI area)
    {
        Above?.Cut(canvas, area);
        // Antialiased clipping is slow, and only needed for areas at a corner.
        bool isAtSide = area.Left < Pixels.Left + Corner || area.Right > Pixels.Right - Corner;
        bool isAtEnd = area.Top < Pixels.Top + Corner || area.Bottom > Pixels.Bottom - Corner;
        if (!isAtSide || !isAtEnd)
            return;
        using var round = new SKRoundRect(SKRectI.Round(Pixels), Corner);
        canvas.ClipRoundRect(round, antialias: true);
    }
}
