/*
 * Scales four-byte pixels with a cubic filter, first down the columns and then along the rows.
 * Scale prepares one Taps for each axis, a table of source positions and weights. ScaleRow then
 * makes each target row on its own: it adds up the weighted source rows in a buffer of floats, and
 * combines the buffer's columns into pixels. The tables are only read after their construction, so
 * rows can be made in any order and on several threads.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Scales pictures so that every pixel of the source has an effect: reduced pictures stay clear and don't flicker.</summary>
internal static class Resampler
{
    /// <summary>
    /// Compared with the pixels of the target place, whatever the size of the source.
    /// </summary>
    private const int LargeEnoughToShare = 200_000;

    /// <summary>Draws a part of a picture into a place of another one. It takes no colours from outside the part.</summary>
    /// <param name="area">Pixels of the source, y downwards; fractions are allowed.</param>
    public static void Scale(SKPixmap source, SKRect area, SKPixmap target, SKRectI place)
    {
        // An empty place would cause a division by zero in Taps, so nothing is drawn.
        if (area.Width <= 0 || area.Height <= 0 || place.Width <= 0 || place.Height <= 0)
            return;
        var columns = new Taps(area.Left, area.Width, place.Width, source.Width);
        var rows = new Taps(area.Top, area.Height, place.Height, source.Height);
        if (place.Width * place.Height < LargeEnoughToShare)
        {
            for (int y = 0; y < place.Height; y++)
                ScaleRow(source, columns, rows, target, place, y);
        }
        else
        {
            // Threads don't need a lock: each row has its own buffer and writes only its own
            // pixels.
            Parallel.For(0, place.Height, y => ScaleRow(source, columns, rows, target, place, y));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]       // otherwise the first pictures would be scaled by slow, unoptimised code
    private static unsafe void ScaleRow(SKPixmap source, Taps columns, Taps rows, SKPixmap target, SKRectI place, int y)
    {
        // No tap refers to a column outside First to Last, so the buffer covers just these.
        int first = columns.First, width = columns.Last - first + 1;
        // A rented array can be longer than requested and contain old numbers. It is therefore cut
        // to size and cleared, as AddRow adds to what is there.
        float[] buffer = System.Buffers.ArrayPool<float>.Shared.Rent(4 * width);
        var sums = buffer.AsSpan(0, 4 * width);
        sums.Clear();
        byte* pixels = (byte*)source.GetPixels() + 4L * first;
        // Near an edge the same source row can occur in several taps. It is then added once for
        // each, with that tap's weight.
        for (int tap = 0; tap < rows.Sources(y).Length; tap++)
            AddRow(new ReadOnlySpan<byte>(pixels + (long)rows.Sources(y)[tap] * source.RowBytes, 4 * width), rows.Weights(y)[tap], sums);
        // Raw pointers aren't checked, so the place must lie within the target.
        uint* to = (uint*)((byte*)target.GetPixels() + (long)(place.Top + y) * target.RowBytes) + place.Left;
        ref float start = ref MemoryMarshal.GetReference(sums);
        for (int x = 0; x < place.Width; x++)
        {
            var sum = Vector128<float>.Zero;
            var sources = columns.Sources(x);
            var weights = columns.Weights(x);
            // Four floats make one pixel. Subtracting first converts a column of the source to a
            // position in the buffer.
            for (int tap = 0; tap < sources.Length; tap++)
                sum += Vector128.LoadUnsafe(ref start, (nuint)(4 * (sources[tap] - first))) * weights[tap];
            to[x] = Pack(sum);
        }
        System.Buffers.ArrayPool<float>.Shared.Return(buffer);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void AddRow(ReadOnlySpan<byte> row, float weight, Span<float> sums)
    {
        ref byte from = ref MemoryMarshal.GetReference(row);
        ref float to = ref MemoryMarshal.GetReference(sums);
        var factor = Vector256.Create(weight);
        // Sixteen bytes are four pixels. A row of 5 pixels has 20 bytes: one block, then 4 single
        // bytes.
        int i = 0;
        for (; i <= row.Length - 16; i += 16)
        {
            // Only the lower half is widened, so the undefined upper half of the enlarged vector
            // has no effect. Low and high then hold eight bytes each, as 32-bit numbers.
            var (low, high) = Vector256.Widen(Vector256.WidenLower(Vector128.LoadUnsafe(ref from, (nuint)i).ToVector256Unsafe()));
            Add(ref to, i, low, factor);
            Add(ref to, i + 8, high, factor);
        }
        for (; i < row.Length; i++)
            sums[i] += row[i] * weight;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Add(ref float to, int at, Vector256<uint> parts, Vector256<float> factor) =>
        Vector256.FusedMultiplyAdd(Vector256.ConvertToSingle(parts.AsInt32()), factor, Vector256.LoadUnsafe(ref to, (nuint)at)).StoreUnsafe(ref to, (nuint)at);

    // The filter can overshoot: no part may leave 0–255 or be brighter than the alpha.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Pack(Vector128<float> sum)
    {
        // Alpha is limited first, then serves as the upper limit for all four: with an alpha of
        // 128, a red of 131 becomes 128 and a blue of -4 becomes 0.
        var top = Vector128.Create(Math.Clamp(sum[3], 0, 255));
        var parts = Vector128.ConvertToInt32(Vector128.Min(Vector128.Max(sum, Vector128<float>.Zero), top) + Vector128.Create(0.5f));
        return (uint)(parts[0] | parts[1] << 8 | parts[2] << 16 | parts[3] << 24);
    }

    /// <summary>Which source pixels make each target pixel, and how much of each.</summary>
    private sealed class Taps
    {
        /// <summary>
        /// The entries for all target pixels follow each other, _count for each: those of pixel i
        /// start at i * _count, here and in _weights.
        /// </summary>
        private readonly int[] _sources;
        private readonly float[] _weights;
        private readonly int _count;

        public Taps(float start, float length, int count, int limit)
        {
            // Step is the number of source pixels per target pixel. When reducing, the filter
            // widens with it so that no source pixel is skipped: 100 to 25 pixels gives a step of
            // 4, a reach of 8 and 17 taps. When enlarging, the reach stays 2.
            float step = length / count, reach = 2 * Math.Max(step, 1);
            // The tolerance of 0.01 ignores rounding errors in the area: a start of 9.995 counts
            // as 10, so column 9 doesn't bleed in.
            int low = Math.Clamp((int)MathF.Floor(start + 0.01f), 0, limit - 1);
            // Never below low, so at least one source pixel remains even for a tiny area.
            int high = Math.Clamp((int)MathF.Ceiling(start + length - 0.01f) - 1, low, limit - 1);
            _count = (int)MathF.Ceiling(2 * reach) + 1;
            _sources = new int[count * _count];
            _weights = new float[count * _count];
            (First, Last) = (low, high);
            for (int i = 0; i < count; i++)
            {
                // The centre of the target pixel, in coordinates where source pixels have whole
                // numbers as centres. With a start of 0 and a step of 4, the first one is at 1.5,
                // the middle of pixels 0 to 3.
                float middle = start + (i + 0.5f) * step - 0.5f, sum = 0;
                int from = (int)MathF.Ceiling(middle - reach);
                for (int tap = 0; tap < _count; tap++)
                {
                    float weight = Curve((from + tap - middle) / Math.Max(step, 1));
                    // Positions beyond the area repeat its edge pixel, which keeps out colours
                    // from its surroundings.
                    _sources[i * _count + tap] = Math.Clamp(from + tap, low, high);
                    _weights[i * _count + tap] = weight;
                    sum += weight;
                }
                // Makes the weights add up to 1, so that an even area keeps its colour. With a
                // step of 4 they add up to about 4 before.
                for (int tap = 0; tap < _count; tap++)
                    _weights[i * _count + tap] /= sum;
            }
        }

        public int First { get; }

        public int Last { get; }

        /// <summary>
        /// Entry n belongs to entry n of Weights for the same target pixel, counted from 0 at the
        /// start of the place.
        /// </summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public ReadOnlySpan<int> Sources(int target) => _sources.AsSpan(target * _count, _count);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public ReadOnlySpan<float> Weights(int target) => _weights.AsSpan(target * _count, _count);

        /// <summary>The cubic of Catmull and Rom: it passes through the pixels themselves, so a scale of 1 changes nothing.</summary>
        private static float Curve(float x)
        {
            // The curve is 1 at 0, 0.5625 at 0.5, 0 at 1 and -0.0625 at 1.5. These negative
            // weights keep edges sharp, and are why Pack has to limit the sums.
            x = Math.Abs(x);
            return x < 1 ? (1.5f * x - 2.5f) * x * x + 1 : x < 2 ? ((-0.5f * x + 2.5f) * x - 4) * x + 2 : 0;
        }
    }
}
