/*
 * Recolours, premultiplies, fades or adds packed 32-bit pixels directly in memory. The loops
 * handle blocks of four or eight pixels with vectors, then the remaining ones singly through the
 * same private helpers, so a pixel's result doesn't depend on its position. Recolouring calculates
 * with floats, the other loops with 16-bit integers. The class keeps no state, so several threads
 * can work on separate ranges at once, as the overload of Recolor for whole pictures does.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Recolouring and additive blending, for which Skia takes ten times longer on the CPU. Pixels are blue, green, red, alpha, premultiplied.</summary>
internal static class Pixels
{
    /// <summary>
    /// Counted in pixels, not bytes. Below this, the work stays on the calling thread.
    /// </summary>
    private const int LargeEnoughToShare = 200_000;

    /// <summary>Copies a picture with changed colours into another of the same size. Large ones use several threads, as this may happen every frame.</summary>
    public static void Recolor(ScaledPicture from, ScaledPicture to, ColorMatrix matrix)
    {
        // Neighbouring parts calculate their common border by the same formula, so no pixel is
        // missed or done twice if the length isn't divisible by 4: 1,000,002 pixels are cut at
        // 250,000, 500,001 and 750,001. The lambda asks for the spans again because a span can't
        // be captured.
        int parts = from.Width * from.Height < LargeEnoughToShare ? 1 : 4, length = from.Span.Length;
        if (parts == 1)
            Recolor(from.Span, to.Span, matrix);
        else
            Parallel.For(0, parts, part =>
                Recolor(from.Span[(length * part / parts)..(length * (part + 1) / parts)], to.Span[(length * part / parts)..], matrix));
    }

    /// <summary>Eight pixels at a time: a whole window takes about a millisecond.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Recolor(ReadOnlySpan<uint> from, Span<uint> to, in ColorMatrix matrix)
    {
        var red = new Row(matrix.Red);
        var green = new Row(matrix.Green);
        var blue = new Row(matrix.Blue);
        // Applied after the matrix to all four components, so that the result stays premultiplied.
        var alpha = Vector256.Create(matrix.Alpha);
        // Rounded down to a multiple of 8: of 20 pixels, 16 go through the blocks and 4 through
        // the last loop. The target must be at least as long as the source, otherwise slicing or
        // indexing it throws.
        int whole = from.Length & ~7;
        var source = MemoryMarshal.Cast<uint, Vector256<uint>>(from[..whole]);
        var target = MemoryMarshal.Cast<uint, Vector256<uint>>(to[..whole]);
        // Eight empty pixels would become zero anyway, as their components are limited to an alpha
        // of 0. The test only saves the calculation.
        for (int i = 0; i < source.Length; i++)
            target[i] = source[i] == Vector256<uint>.Zero ? default : Recolor(source[i], red, green, blue, alpha);
        for (int i = whole; i < from.Length; i++)
            to[i] = Recolor(Vector256.Create(from[i]), red, green, blue, alpha)[0];
    }

    /// <summary>Converts pixels as files store them: red, green, blue, alpha, not premultiplied.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Multiply(ReadOnlySpan<uint> from, Span<uint> to)
    {
        // A block is read completely before it is written, so both spans may be the same memory.
        // With fewer than four pixels the limit is negative, and only the second loop runs.
        int i = 0;
        for (; i <= from.Length - 4; i += 4)
            Multiply(Vector128.Create(from[i..])).CopyTo(to[i..]);
        for (; i < from.Length; i++)
            to[i] = Multiply(Vector128.CreateScalar(from[i]))[0];
    }

    /// <summary>Multiplies all four components by the alpha.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fade(ReadOnlySpan<uint> from, Span<uint> to, float alpha)
    {
        // 256 stands for 1, so that a shift by 8 can replace a division. The cast cuts off
        // fractions, hence the 0.5: an alpha of 0.3 gives 77. The clamp keeps the largest product,
        // 255 * 256 = 65,280, within 16 bits.
        var factors = Vector128.Create((ushort)Math.Clamp(alpha * 256 + 0.5f, 0, 256));
        int i = 0;
        for (; i <= from.Length - 4; i += 4)
            Strengthen(Vector128.Create(from[i..]), factors).AsUInt32().CopyTo(to[i..]);
        for (; i < from.Length; i++)
            to[i] = Strengthen(Vector128.CreateScalar(from[i]), factors).AsUInt32()[0];
    }

    /// <summary>Adds a picture to the target with additive blending, at a whole pixel. The picture's alpha is ignored.</summary>
    /// <param name="color">Tint and strength.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void AddLight(SKPixmap target, SKRectI clip, ScaledPicture light, int x, int y, Color color)
    {
        // In pixels of the target. The loops test no further bounds, so the clip must lie within
        // the target.
        var area = SKRectI.Intersect(clip, SKRectI.Create(x, y, light.Width, light.Height));
        if (area.IsEmpty)
            return;
        // Factors from 0 to 256 for 16-bit numbers. The one for alpha is 0, so that the target's alpha stays the same.
        static ushort Factor(float part) => (ushort)Math.Clamp(part * 256 + 0.5f, 0, 256);
        var factors = Vector128.Create(
            Factor(color.B * color.A), Factor(color.G * color.A), Factor(color.R * color.A), 0,
            Factor(color.B * color.A), Factor(color.G * color.A), Factor(color.R * color.A), 0);
        var pixels = MemoryMarshal.Cast<byte, uint>(target.GetPixelSpan());
        // Rows of the target can have padding, so they are RowBytes apart, while those of the
        // light are addressed as Width apart.
        int stride = target.RowBytes / 4;
        var source = light.Span;
        for (int row = area.Top; row < area.Bottom; row++)
        {
            var to = pixels.Slice(row * stride + area.Left, area.Width);
            // Converts to the picture's own coordinates: with x = -3 and a clip from 0, reading
            // starts at its column 3.
            var from = source.Slice((row - y) * light.Width + area.Left - x, area.Width);
            int i = 0;
            for (; i <= to.Length - 4; i += 4)
            {
                // The sum below must saturate: 200 + 100 becomes 255, where plain bytes would wrap
                // around to 44.
                var added = Strengthen(Vector128.Create(from[i..]), factors);
                Vector128.AddSaturate(Vector128.Create(to[i..]).AsByte(), added).AsUInt32().CopyTo(to[i..]);
            }
            for (; i < to.Length; i++)
                to[i] = Vector128.AddSaturate(Vector128.CreateScalar(to[i]).AsByte(), Strengthen(Vector128.CreateScalar(from[i]), factors)).AsUInt32()[0];
        }
    }

    /// <summary>
    /// Swaps red and blue, and multiplies them and green by their pixel's alpha. A red of 200 with
    /// an alpha of 128 gives 25,600, which Divide turns into 100.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<uint> Multiply(Vector128<uint> pixels)
    {
        var parts = Vector128.Shuffle(pixels.AsByte(), Vector128.Create((byte)2, 1, 0, 3, 6, 5, 4, 7, 10, 9, 8, 11, 14, 13, 12, 15));
        // Repeats each pixel's alpha over its four bytes, to match the components in parts.
        var factors = Vector128.Shuffle(pixels.AsByte(), Vector128.Create((byte)3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15));
        factors |= Vector128.Create(0xff000000).AsByte();    // the alpha itself stays
        // Products reach 255 * 255 = 65,025, which needs 16 bits for each component.
        var (low, high) = Vector128.Widen(parts);
        var (lowFactors, highFactors) = Vector128.Widen(factors);
        return Vector128.Narrow(Divide(low * lowFactors), Divide(high * highFactors)).AsUInt32();
    }

    /// <summary>Divides by 255 and rounds.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Divide(Vector128<ushort> products)
    {
        // Exact for products of two bytes, without a division: 65,025 becomes 65,153, plus 254 is
        // 65,407, and the shift gives 255. Shifting the product alone would give 254 and darken
        // opaque pixels.
        var sums = products + Vector128.Create((ushort)128);
        return (sums + (sums >>> 8)) >>> 8;
    }

    /// <summary>
    /// Multiplies by factors from 0 to 256 and rounds down: 256 leaves a component unchanged, 128
    /// turns 255 into 127. Larger factors could overflow the 16 bits.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<byte> Strengthen(Vector128<uint> pixels, Vector128<ushort> factors)
    {
        var (low, high) = Vector128.Widen(pixels.AsByte());
        return Vector128.Narrow((low * factors) >>> 8, (high * factors) >>> 8);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Recolor(Vector256<uint> pixels, in Row red, in Row green, in Row blue, Vector256<float> factor)
    {
        // Each component moves to the low byte of its lane before it becomes a float. Alpha is
        // already the top byte, so its shift needs no mask.
        var part = Vector256.Create(255u);
        var b = Vector256.ConvertToSingle((pixels & part).AsInt32());
        var g = Vector256.ConvertToSingle(((pixels >>> 8) & part).AsInt32());
        var r = Vector256.ConvertToSingle(((pixels >>> 16) & part).AsInt32());
        var a = Vector256.ConvertToSingle((pixels >>> 24).AsInt32());
        // Packing by shifts relies on results from 0 to 255, so the factor must not exceed 1.
        // Otherwise a component would spill into its neighbour.
        return red.Of(r, g, b, a, factor) << 16 | green.Of(r, g, b, a, factor) << 8 | blue.Of(r, g, b, a, factor) | Round(a * factor) << 24;
    }

    /// <summary>
    /// The conversion truncates, so adding 0.5 rounds to the nearest number, but only for values
    /// that aren't negative.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Round(Vector256<float> value) => Vector256.ConvertToInt32(value + Vector256.Create(0.5f)).AsUInt32();

    /// <summary>
    /// One row of the matrix, which produces one component of the result. Each coefficient is
    /// repeated for eight pixels.
    /// </summary>
    private readonly struct Row(Vector4 row)
    {
        private readonly Vector256<float> _r = Vector256.Create(row.X),
            _g = Vector256.Create(row.Y),
            _b = Vector256.Create(row.Z),
            _one = Vector256.Create(row.W);

        // A premultiplied component can't be larger than the alpha.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Vector256<uint> Of(Vector256<float> r, Vector256<float> g, Vector256<float> b, Vector256<float> a, Vector256<float> factor)
        {
            // The constant is multiplied by the alpha because the components are premultiplied:
            // 0.5 adds 64 at an alpha of 128.
            var sum = Vector256.FusedMultiplyAdd(_r, r, Vector256.FusedMultiplyAdd(_g, g, Vector256.FusedMultiplyAdd(_b, b, _one * a)));
            // Limiting comes before fading, so that the result also fits the faded alpha: at an
            // alpha of 128 and a factor of 0.5, a sum of 200 becomes 128, then 64, equal to the
            // new alpha.
            return Round(Vector256.Min(Vector256.Max(sum, Vector256<float>.Zero), a) * factor);
        }
    }
}
