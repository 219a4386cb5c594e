/*
 * Turns ETC-compressed pixels into four bytes each. Decode walks over the blocks row by row, reads
 * each as a big-endian number of 64 bits and has DecodeBlock choose the layout by its mark and by
 * sums that leave their range. The method for that layout fills a buffer of 16 shades, which
 * Decode clamps and copies into the picture. Pixel i of a block lies in column i / 4 and row i %
 * 4, and bits are counted from 63, the highest, down to 0. The data must hold all blocks in full,
 * since Next throws if fewer than eight bytes are left; PvrFile checks the length beforehand.
 */
using System.Buffers.Binary;

namespace Corvelle.Engine;

/// <summary>
/// None makes every pixel opaque, Holes lets a block give up one of its four choices for invisible
/// pixels, and Smooth expects eight bytes of opacity before each block of colours.
/// </summary>
internal enum EtcAlpha { None, Holes, Smooth }

/// <summary>ETC1 and ETC2: blocks of 4 × 4 pixels around one or two base colours.</summary>
internal static class EtcDecoder
{
    /// <summary>
    /// Each row has a small and a large step of brightness. The low bit of a pixel's choice picks
    /// the step and the high bit its sign, so in row 0 the choices 0 to 3 mean +2, +8, -2 and -8.
    /// </summary>
    private static readonly int[,] _shades = { { 2, 8 }, { 5, 17 }, { 9, 29 }, { 13, 42 }, { 18, 60 }, { 24, 80 }, { 33, 106 }, { 47, 183 } };
    private static readonly int[] _distances = [3, 6, 11, 16, 23, 32, 41, 64];

    /// <summary>
    /// A block uses one of these 16 rows, and each of its pixels one of the 8 entries. Opacity
    /// multiplies the entry by the block's factor and adds it to the block's base value.
    /// </summary>
    private static readonly int[][] _alphaSteps =
    [
        [-3, -6, -9, -15, 2, 5, 8, 14], [-3, -7, -10, -13, 2, 6, 9, 12], [-2, -5, -8, -13, 1, 4, 7, 12], [-2, -4, -6, -13, 1, 3, 5, 12],
        [-3, -6, -8, -12, 2, 5, 7, 11], [-3, -7, -9, -11, 2, 6, 8, 10], [-4, -7, -8, -11, 3, 6, 7, 10], [-3, -5, -8, -11, 2, 4, 7, 10],
        [-2, -6, -8, -10, 1, 5, 7, 9], [-2, -5, -8, -10, 1, 4, 7, 9], [-2, -4, -8, -10, 1, 3, 7, 9], [-2, -5, -7, -10, 1, 4, 6, 9],
        [-3, -4, -7, -10, 2, 3, 6, 9], [-1, -2, -3, -10, 0, 1, 2, 9], [-4, -6, -8, -9, 3, 5, 7, 8], [-3, -5, -7, -9, 2, 4, 6, 8],
    ];

    /// <summary>Red, green, blue, alpha of each pixel, in the file's order of rows.</summary>
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height, EtcAlpha alpha)
    {
        byte[] pixels = new byte[4 * width * height];
        // One buffer serves all blocks. It needs no clearing in between, because each layout sets
        // all 16 entries.
        Span<Shade> block = stackalloc Shade[16];
        for (int top = 0; top < height; top += 4)
        {
            for (int left = 0; left < width; left += 4)
            {
                ulong steps = 0;
                // The opacity is stored in front of the colours, so it has to be taken first.
                if (alpha == EtcAlpha.Smooth)
                    steps = Next(ref data);
                DecodeBlock(Next(ref data), alpha == EtcAlpha.Holes, block);
                for (int i = 0; i < 16; i++)             // column by column
                {
                    int x = left + i / 4, y = top + i % 4;
                    // Blocks at the right and lower edges may reach beyond the picture, as the
                    // second one does at a width of 5. They are stored in full, so only their
                    // surplus pixels are dropped.
                    if (x >= width || y >= height)
                        continue;
                    var (red, green, blue, isHole) = block[i];
                    byte opacity = isHole ? (byte)0 : alpha == EtcAlpha.Smooth ? Opacity(steps, i) : (byte)255;
                    int at = 4 * (y * width + x);
                    (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = (Clamp(red), Clamp(green), Clamp(blue), opacity);
                }
            }
        }
        return pixels;
    }

    private static ulong Next(ref ReadOnlySpan<byte> data)
    {
        ulong block = BinaryPrimitives.ReadUInt64BigEndian(data);
        data = data[8..];
        return block;
    }

    private static byte Clamp(int value) => (byte)Math.Clamp(value, 0, 255);

    /// <summary>
    /// The topmost bit to read is given, not the lowest: Bits(block, 63, 4) shifts by 60 and keeps
    /// four bits.
    /// </summary>
    private static int Bits(ulong block, int high, int count) => (int)(block >> (high - count + 1)) & ((1 << count) - 1);

    /// <summary>Extends a value of this number of bits to a byte.</summary>
    private static int Widen(int value, int bits) => (value << (8 - bits)) | (value >> (2 * bits - 8));

    /// <summary>
    /// The top byte is the base, the next four bits are the factor and four more the row of steps.
    /// Three bits per pixel follow, from bit 47 down to bit 0. Base 100, factor 2, row 0 and entry
    /// 3 give 100 - 15 * 2 = 70.
    /// </summary>
    private static byte Opacity(ulong steps, int i) =>
        Clamp(Bits(steps, 63, 8) + _alphaSteps[Bits(steps, 51, 4)][Bits(steps, 47 - 3 * i, 3)] * Bits(steps, 55, 4));

    /// <summary>The pixel's choice among four shades.</summary>
    private static int Choice(ulong block, int i) => Bits(block, 16 + i, 1) << 1 | Bits(block, i, 1);

    private static void DecodeBlock(ulong block, bool mayHaveHoles, Span<Shade> pixels)
    {
        // Where holes are allowed, this bit says that the block has none, and the second colour is
        // a difference either way. Elsewhere it tells a difference from two separate colours of
        // four bits per component.
        bool marked = Bits(block, 33, 1) == 1;
        bool hasHoles = mayHaveHoles && !marked;
        if (!marked && !mayHaveHoles)
        {
            DecodeHalves(block, Wide(block, 63, 55, 47, 4), Wide(block, 59, 51, 43, 4), false, pixels);
            return;
        }
        // The second colour is stored as a difference from the first. If the sum is out of range, it is another kind of block.
        int red = Bits(block, 63, 5) + Difference(block, 58);
        int green = Bits(block, 55, 5) + Difference(block, 50);
        int blue = Bits(block, 47, 5) + Difference(block, 42);
        // Red decides before green, and green before blue, so a T block may have any bits where
        // green and blue would be. The last branch is reached only with all three sums in 0 to 31,
        // which Widen needs for five bits.
        if (red is < 0 or > 31)
            DecodeT(block, hasHoles, pixels);
        else if (green is < 0 or > 31)
            DecodeH(block, hasHoles, pixels);
        else if (blue is < 0 or > 31)
            DecodeSlope(block, pixels);
        else
            DecodeHalves(block, Wide(block, 63, 55, 47, 5), new(Widen(red, 5), Widen(green, 5), Widen(blue, 5)), hasHoles, pixels);
    }

    /// <summary>
    /// Reads three bits as a signed number from -4 to 3: 5 becomes 1 by the exclusive or, then -3.
    /// </summary>
    private static int Difference(ulong block, int high) => (Bits(block, high, 3) ^ 4) - 4;

    private static Shade Wide(ulong block, int red, int green, int blue, int bits) =>
        new(Widen(Bits(block, red, bits), bits), Widen(Bits(block, green, bits), bits), Widen(Bits(block, blue, bits), bits));

    /// <summary>Two halves, side by side or one above the other, each in shades of one colour.</summary>
    private static void DecodeHalves(ulong block, Shade first, Shade second, bool hasHoles, Span<Shade> pixels)
    {
        // If set, the first half is the upper two rows, otherwise the left two columns.
        bool isStacked = Bits(block, 32, 1) == 1;
        for (int i = 0; i < 16; i++)
        {
            bool isFirst = (isStacked ? i % 4 : i / 4) < 2;
            int choice = Choice(block, i);
            int shade = _shades[Bits(block, isFirst ? 39 : 36, 3), choice & 1];
            // With holes, choice 0 is the plain colour and choice 2 the hole, so only 1 and 3
            // still change the brightness.
            if (hasHoles && (choice & 1) == 0)
                shade = 0;
            pixels[i] = hasHoles && choice == 2 ? Shade.Hole : (isFirst ? first : second).Plus(choice < 2 ? shade : -shade);
        }
    }

    /// <summary>One colour, and three shades of another.</summary>
    private static void DecodeT(ulong block, bool hasHoles, Span<Shade> pixels)
    {
        // Red skips bit 58, the sign of its difference, as the sum must be out of range to get
        // here. Multiplying by 17 widens four bits to a byte: 15 becomes 255.
        var first = new Shade(17 * (Bits(block, 60, 2) << 2 | Bits(block, 57, 2)), 17 * Bits(block, 55, 4), 17 * Bits(block, 51, 4));
        var second = Wide(block, 47, 43, 39, 4);
        // Bit 33 is left out of the index, because DecodeBlock uses it as the mark.
        int distance = _distances[Bits(block, 35, 2) << 1 | Bits(block, 32, 1)];
        Paint(block, [first, second.Plus(distance), hasHoles ? Shade.Hole : second, second.Plus(-distance)], pixels);
    }

    /// <summary>Two shades each of two colours.</summary>
    private static void DecodeH(ulong block, bool hasHoles, Span<Shade> pixels)
    {
        int firstGreen = Bits(block, 58, 3) << 1 | Bits(block, 52, 1), firstBlue = Bits(block, 51, 1) << 3 | Bits(block, 49, 3);
        var first = new Shade(17 * Bits(block, 62, 4), 17 * firstGreen, 17 * firstBlue);
        var second = Wide(block, 46, 42, 38, 4);
        // The order of the two colours holds the last bit of their distance.
        int order = (first.Red, first.Green, first.Blue).CompareTo((second.Red, second.Green, second.Blue)) >= 0 ? 1 : 0;
        // Two stored bits and the order form an index from 0 to 7, and equal colours count as 1.
        // Stored bits 1 and 0 with order 1 give index 5, a distance of 32.
        int distance = _distances[Bits(block, 34, 1) << 2 | Bits(block, 32, 1) << 1 | order];
        Paint(block, [first.Plus(distance), first.Plus(-distance), hasHoles ? Shade.Hole : second.Plus(distance), second.Plus(-distance)], pixels);
    }

    private static void Paint(ulong block, ReadOnlySpan<Shade> colors, Span<Shade> pixels)
    {
        for (int i = 0; i < 16; i++)
            pixels[i] = colors[Choice(block, i)];
    }

    /// <summary>Three corners with a smooth change between them.</summary>
    private static void DecodeSlope(ulong block, Span<Shade> pixels)
    {
        // Each corner has six bits for red, seven for green and six for blue. Those of the first
        // corner are scattered, because the bits between them have to push the sum for blue out of
        // range.
        int blue = Bits(block, 48, 1) << 5 | Bits(block, 44, 2) << 3 | Bits(block, 41, 3);
        var origin = new Shade(Widen(Bits(block, 62, 6), 6), Widen(Bits(block, 56, 1) << 6 | Bits(block, 54, 6), 7), Widen(blue, 6));
        var right = new Shade(Widen(Bits(block, 38, 5) << 1 | Bits(block, 32, 1), 6), Widen(Bits(block, 31, 7), 7), Widen(Bits(block, 24, 6), 6));
        var below = new Shade(Widen(Bits(block, 18, 6), 6), Widen(Bits(block, 12, 7), 7), Widen(Bits(block, 5, 6), 6));
        for (int i = 0; i < 16; i++)
        {
            // The other two colours belong to x = 4 and y = 4, just outside of the block, so no
            // pixel reaches them exactly along one axis.
            int x = i / 4, y = i % 4;
            pixels[i] = new(Slope(origin.Red, right.Red, below.Red), Slope(origin.Green, right.Green, below.Green), Slope(origin.Blue, right.Blue, below.Blue));

            // The sum counts in quarters, and the 2 rounds it. From 0 to 255 at the right, x = 3
            // and y = 0 give 767 >> 2 = 191. If the bottom is 255 too, x = y = 3 give 383, which
            // Decode clamps.
            int Slope(int start, int atRight, int atBottom) => (x * (atRight - start) + y * (atBottom - start) + 4 * start + 2) >> 2;
        }
    }

    /// <summary>An intermediate colour, whose components may still be outside of 0 to 255.</summary>
    private readonly record struct Shade(int Red, int Green, int Blue, bool IsHole = false)
    {
        public static readonly Shade Hole = new(0, 0, 0, true);

        public Shade Plus(int light) => new(Clamp(Red + light), Clamp(Green + light), Clamp(Blue + light));
    }
}
