using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// A matrix that changes colours. Each row holds the factors for the old red, green and blue, and a constant (W), whose sum
/// is the new component; components range from 0 to 1.
/// </summary>
/// <param name="Alpha">Factor for the alpha.</param>
public readonly record struct ColorMatrix(Vector4 Red, Vector4 Green, Vector4 Blue, float Alpha = 1)
{
    public static readonly ColorMatrix Identity = new(Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ);

    /// <summary>Keeps the brightness only.</summary>
    public static readonly ColorMatrix Grey = new(Luma, Luma, Luma);

    /// <summary>The shares of red, green and blue in the brightness.</summary>
    internal static Vector4 Luma => new(0.21f, 0.72f, 0.07f, 0);

    /// <summary>Multiplies each component by that of the colour.</summary>
    public static ColorMatrix Tint(Color color) => new(Vector4.UnitX * color.R, Vector4.UnitY * color.G, Vector4.UnitZ * color.B, color.A);

    public static ColorMatrix Lerp(in ColorMatrix from, in ColorMatrix to, float part) => new(
        Vector4.Lerp(from.Red, to.Red, part), Vector4.Lerp(from.Green, to.Green, part), Vector4.Lerp(from.Blue, to.Blue, part),
        float.Lerp(from.Alpha, to.Alpha, part));

    /// <summary>A matrix that applies this one first, then the next.</summary>
    public ColorMatrix Then(in ColorMatrix next)
    {
        var (red, green, blue) = (Red, Green, Blue);
        Vector4 Row(Vector4 of) => red * of.X + green * of.Y + blue * of.Z + Vector4.UnitW * of.W;
        return new(Row(next.Red), Row(next.Green), Row(next.Blue), Alpha * next.Alpha);
    }
}
