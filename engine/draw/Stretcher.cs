using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Changes the size of a picture by a little, quickly: for what grows or shrinks in every frame.</summary>
internal static class Stretcher
{
    /// <summary>Scales what is visible at a place of the canvas into the upper left corner of the target.</summary>
    /// <param name="box">Where the whole picture would be, in pixels of the canvas.</param>
    /// <param name="place">The part of the box that is needed.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Stretch(ScaledPicture source, SKRect box, ScaledPicture target, SKRectI place)
    {
        int[] columns = ArrayPool<int>.Shared.Rent(place.Width);
        var weights = ArrayPool<Vector128<ushort>>.Shared.Rent(place.Width);
        uint[] row = ArrayPool<uint>.Shared.Rent(source.Width + 1);
        for (int x = 0; x < place.Width; x++)
        {
            (columns[x], int part) = Find(place.Left + x, box.Left, box.Width, source.Width);
            weights[x] = Vector128.Create(Vector64.Create((ushort)(256 - part)), Vector64.Create((ushort)part));
        }
        int first = columns[0], count = Math.Min(columns[place.Width - 1] + 2, source.Width) - first;
        var pixels = source.Span;
        for (int y = 0; y < place.Height; y++)
        {
            var (line, part) = Find(place.Top + y, box.Top, box.Height, source.Height);
            var upper = pixels.Slice(line * source.Width + first, count);
            var lower = pixels.Slice(Math.Min(line + 1, source.Height - 1) * source.Width + first, count);
            Mix(upper, lower, (ushort)part, row);
            row[count] = row[count - 1];
            MixNeighbours(row, columns, weights, first, target.Span.Slice(y * target.Width, place.Width));
        }
        ArrayPool<int>.Shared.Return(columns);
        ArrayPool<Vector128<ushort>>.Shared.Return(weights);
        ArrayPool<uint>.Shared.Return(row);
    }

    /// <summary>Mixes each pixel with its right neighbour. Both are weighted in one step, then added.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MixNeighbours(uint[] row, int[] columns, Vector128<ushort>[] weights, int first, Span<uint> to)
    {
        ref uint from = ref MemoryMarshal.GetArrayDataReference(row);
        ref int column = ref MemoryMarshal.GetArrayDataReference(columns);
        ref var weight = ref MemoryMarshal.GetArrayDataReference(weights);
        int x = 0;
        for (; x <= to.Length - 2; x += 2)
        {
            var left = Weigh(ref from, Unsafe.Add(ref column, x) - first, Unsafe.Add(ref weight, x));
            var right = Weigh(ref from, Unsafe.Add(ref column, x + 1) - first, Unsafe.Add(ref weight, x + 1));
            var both = Vector128.Shuffle(Vector128.Narrow(left, right).AsUInt32(), Vector128.Create(0u, 2, 0, 2));
            Unsafe.WriteUnaligned(ref Unsafe.As<uint, byte>(ref to[x]), both.AsUInt64().ToScalar());
        }
        if (x < to.Length)
            to[x] = Vector128.Narrow(Weigh(ref from, columns[x] - first, weights[x]), default).AsUInt32()[0];
    }

    /// <summary>The weighted sum of a pixel and its right neighbour, in the lower four components.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Weigh(ref uint row, int pixel, Vector128<ushort> weights)
    {
        ulong pair = Unsafe.ReadUnaligned<ulong>(ref Unsafe.As<uint, byte>(ref Unsafe.Add(ref row, pixel)));
        var parts = Vector128.WidenLower(Vector128.CreateScalarUnsafe(pair).AsByte()) * weights;
        return (parts + Vector128.Shuffle(parts.AsUInt64(), Vector128.Create(1ul, 0)).AsUInt16()) >>> 8;
    }

    /// <summary>The source column or row before the centre of a target pixel, and the weight of the next one, out of 256.</summary>
    private static (int Pixel, int Part) Find(int target, float start, float length, int count)
    {
        float at = Math.Clamp((target + 0.5f - start) / length * count - 0.5f, 0, count - 1);
        return ((int)at, (int)((at - (int)at) * 256));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Mix(ReadOnlySpan<uint> upper, ReadOnlySpan<uint> lower, ushort part, Span<uint> to)
    {
        var (less, more) = (Vector128.Create((ushort)(256 - part)), Vector128.Create(part));
        int i = 0;
        for (; i <= upper.Length - 4; i += 4)
            Mix(Vector128.Create(upper[i..]), Vector128.Create(lower[i..]), less, more).CopyTo(to[i..]);
        for (; i < upper.Length; i++)
            to[i] = Mix(Vector128.CreateScalar(upper[i]), Vector128.CreateScalar(lower[i]), less, more)[0];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<uint> Mix(Vector128<uint> upper, Vector128<uint> lower, Vector128<ushort> less, Vector128<ushort> more)
    {
        var (a, b) = Vector128.Widen(upper.AsByte());
        var (c, d) = Vector128.Widen(lower.AsByte());
        return Vector128.Narrow((a * less + c * more) >>> 8, (b * less + d * more) >>> 8).AsUInt32();
    }
}
