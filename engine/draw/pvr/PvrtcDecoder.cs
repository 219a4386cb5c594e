using System.Buffers.Binary;

namespace Corvelle.Engine;

/// <summary>
/// PVRTC: every block has two colours, which make up two small pictures. Both are enlarged smoothly, and each pixel mixes
/// them with a weight from 0 to 8 for the second one. At its edges the picture continues on the opposite side.
/// </summary>
internal static class PvrtcDecoder
{
    private const int BlockHeight = 4;
    private const byte Hole = 16;                // marks a weight of 4 whose pixel can't be seen

    private static readonly byte[] _weights = [0, 3, 5, 8];
    private static readonly byte[] _weightsWithHole = [0, 4, 4 | Hole, 8];

    /// <summary>Red, green, blue, alpha of each pixel, in the file's order of rows.</summary>
    /// <param name="blockWidth">8 with two bits per pixel, 4 with four.</param>
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height, int blockWidth)
    {
        int columns = width / blockWidth, rows = height / BlockHeight;
        var colors = new (Tone First, Tone Second)[columns * rows];
        byte[] weights = new byte[width * height];
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                var block = data.Slice(8 * Place(column, row, columns, rows), 8);
                uint choices = BinaryPrimitives.ReadUInt32LittleEndian(block), color = BinaryPrimitives.ReadUInt32LittleEndian(block[4..]);
                // The first colour has one bit less, because that stores the kind of the block.
                colors[row * columns + column] = (Tone.Read(color & 0xfffe, isShort: true), Tone.Read(color >> 16, isShort: false));
                var area = new BlockWeights(weights, width, column * blockWidth, row * BlockHeight);
                if (blockWidth == 4)
                    area.SetAll(choices, 2, (color & 1) == 0 ? _weights : _weightsWithHole);
                else if ((color & 1) == 0)
                    area.SetAll(choices, 1, [0, 8]);
                else
                    area.SetEverySecond(choices);
            }
        }
        if (blockWidth == 8)
            FillGaps(weights, width, height);
        return Mix(colors, weights, width, height, blockWidth);
    }

    /// <summary>The index of a block in the file. Blocks are stored in Z-order (Morton order).</summary>
    private static int Place(int column, int row, int columns, int rows)
    {
        int place = 0, bit = 0;
        for (int side = 1; side < Math.Min(columns, rows); side <<= 1)
        {
            place |= ((row & side) != 0 ? 1 : 0) << bit++;
            place |= ((column & side) != 0 ? 1 : 0) << bit++;
        }
        int rest = (columns > rows ? column : row) / Math.Min(columns, rows);
        return place | rest << bit;
    }

    /// <summary>Where only every second weight was stored, the others are means of their neighbours.</summary>
    private static void FillGaps(byte[] weights, int width, int height)
    {
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                int At(int right, int up) => weights[(y + up + height) % height * width + (x + right + width) % width];
                weights[y * width + x] = weights[y * width + x] switch
                {
                    BlockWeights.FromAll => (byte)((At(-1, 0) + At(1, 0) + At(0, -1) + At(0, 1) + 2) / 4),
                    BlockWeights.FromSides => (byte)((At(-1, 0) + At(1, 0) + 1) / 2),
                    BlockWeights.FromAboveAndBelow => (byte)((At(0, -1) + At(0, 1) + 1) / 2),
                    var stored => stored,
                };
            }
        }
    }

    private static byte[] Mix((Tone First, Tone Second)[] colors, byte[] weights, int width, int height, int blockWidth)
    {
        int columns = width / blockWidth, rows = height / BlockHeight;
        byte[] pixels = new byte[4 * width * height];
        for (int y = 0; y < height; y++)
        {
            // The colour of a block applies to its centre.
            int above = (y + BlockHeight / 2) / BlockHeight + rows - 1, down = (y + BlockHeight / 2) % BlockHeight;
            for (int x = 0; x < width; x++)
            {
                int left = (x + blockWidth / 2) / blockWidth + columns - 1, across = (x + blockWidth / 2) % blockWidth;
                var (first, second) = (new Tone(), new Tone());
                for (int corner = 0; corner < 4; corner++)
                {
                    int share = ((corner & 1) == 0 ? blockWidth - across : across) * (corner < 2 ? BlockHeight - down : down);
                    var color = colors[(above + corner / 2) % rows * columns + (left + corner % 2) % columns];
                    (first, second) = (first.Plus(color.First, share), second.Plus(color.Second, share));
                }
                int weight = weights[y * width + x];
                var mixed = new Tone().Plus(first.Widen(blockWidth), 8 - (weight & 15)).Plus(second.Widen(blockWidth), weight & 15);
                int at = 4 * (y * width + x);
                (pixels[at], pixels[at + 1], pixels[at + 2]) = ((byte)(mixed.Red / 8), (byte)(mixed.Green / 8), (byte)(mixed.Blue / 8));
                pixels[at + 3] = (weight & Hole) != 0 ? (byte)0 : (byte)(mixed.Alpha / 8);
            }
        }
        return pixels;
    }

    /// <summary>A colour of 5 bits with an alpha of 4, or a sum of such.</summary>
    private readonly record struct Tone(int Red, int Green, int Blue, int Alpha)
    {
        /// <param name="isShort">True if blue has one bit less.</param>
        public static Tone Read(uint bits, bool isShort)
        {
            int value = (int)bits & 0xffff;
            if ((value & 0x8000) != 0)
                return new(value >> 10 & 31, value >> 5 & 31, isShort ? value & 30 | value >> 4 & 1 : value & 31, 15);
            int blue = value & 15;
            return new(
                value >> 7 & 30 | value >> 11 & 1,
                value >> 3 & 30 | value >> 7 & 1,
                isShort ? blue << 1 & 28 | blue >> 2 : blue << 1 | blue >> 3,
                value >> 11 & 14);
        }

        public Tone Plus(Tone other, int share) =>
            new(Red + share * other.Red, Green + share * other.Green, Blue + share * other.Blue, Alpha + share * other.Alpha);

        /// <summary>Converts a sum over all shares of a block to 8 bits per component.</summary>
        public Tone Widen(int blockWidth)
        {
            int more = blockWidth == 8 ? 1 : 0;
            return new(Spread(Red), Spread(Green), Spread(Blue), (Alpha >> more) + (Alpha >> (4 + more)));

            int Spread(int color) => (color >> (1 + more)) + (color >> (6 + more));
        }
    }

    private readonly ref struct BlockWeights(Span<byte> all, int width, int left, int top)
    {
        // Marks for weights that aren't stored. They are larger than any weight.
        public const byte FromAll = 32, FromSides = 33, FromAboveAndBelow = 34;

        private readonly Span<byte> _all = all;

        public void SetAll(uint choices, int bits, ReadOnlySpan<byte> weights)
        {
            for (int i = 0; i < 32 / bits; i++, choices >>= bits)
                _all[(top + i / (8 / bits)) * width + left + i % (8 / bits)] = weights[(int)choices & ((1 << bits) - 1)];
        }

        /// <summary>Reads weights for every second pixel, as on a chessboard. Spare bits in two of them define how the others are computed.</summary>
        public void SetEverySecond(uint choices)
        {
            byte gap = FromAll;
            if ((choices & 1) != 0)
            {
                gap = (choices >> 20 & 1) != 0 ? FromAboveAndBelow : FromSides;
                choices = choices & ~(1u << 20) | (choices >> 21 & 1) << 20;
            }
            choices = choices & ~1u | (choices >> 1 & 1);
            for (int i = 0; i < 32; i++)
            {
                int x = i % 8, y = i / 8;
                bool isStored = ((x ^ y) & 1) == 0;
                _all[(top + y) * width + left + x] = isStored ? _weights[(int)choices & 3] : gap;
                if (isStored)
                    choices >>= 2;
            }
        }
    }
}
