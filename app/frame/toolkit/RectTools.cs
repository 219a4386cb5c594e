using System.Drawing;

namespace Corvelle;

/// <summary>Rectangles whose y grows upwards.</summary>
internal static class RectTools
{
    /// <summary>The gap between two rectangles, 0 when they touch or overlap.</summary>
    public static float Distance(RectangleF a, RectangleF b) =>
        float.Hypot(Gap(a.X, a.Width, b.X, b.Width), Gap(a.Y, a.Height, b.Y, b.Height));

    /// <summary>The smallest rectangle around both.</summary>
    public static RectangleF CombineWith(RectangleF a, RectangleF b) => RectangleF.Union(a, b);

    private static float Gap(float a, float aLength, float b, float bLength) => Math.Max(0, a < b ? b - (a + aLength) : a - (b + bLength));
}
