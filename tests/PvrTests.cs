/*
 * Checks that PvrFile turns texture data into RGBA bytes and refuses what isn't a whole picture.
 * Build puts a 52-byte header before the data, and Decode returns the pixels, four bytes for each.
 * ETC2 loses detail, so whole pictures are compared with Expected within a tolerance, while the
 * tests of single blocks compare exact colours.
 */
using System.Buffers.Binary;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Textures in compressed formats for phones. The bottom row of pixels comes first.</summary>
public sealed class PvrTests : EngineTest
{
    // Encoded from the picture that Expected describes.
    private const string Etc2 = "0001149a014849f118010cb20101a9e8fbc21272edb70000fbc21272edb700000051149a514833f118510c325101b3e8fbc21272edb00000fbc21272edb00000";
    private const string Etc2Smooth = "1b226db249b6dfff0001eb9a014829ef5f30492000924db618010c320101a9e8a330492000924db6fbc21272edb70000e730492000924db6fbc21272edb70000"
        + "1b226db249b6dfff004beb9a5348332f5f30492000924db618510c325101b3e8a330492000924db6fbc21272edb00000e730492000924db6fbc21272edb00000";
    private const string Etc2Holes = "2513bf259531199818010cb20101a9e8fbc21272edb70000fbc21272edb700000051149a514833f154639e2595311998fbc21272edb00000fbc21272edb00000";

    // The second half of a block: its colours, red and green. The lowest bit selects the weights by which they are mixed.
    private const string RedAndGreen = "00fce083", RedAndGreenInAnotherWay = "01fce083";

    /// <summary>
    /// The last argument is how much alpha grows with each column: 17 leads from 0 in column 0 to
    /// 255 in column 15. With 0 the picture is opaque, apart from the holes of format 24.
    /// </summary>
    [TestCase(22, Etc2, 0)]
    [TestCase(23, Etc2Smooth, 17)]
    [TestCase(24, Etc2Holes, 0)]
    public void A_compressed_picture_looks_like_the_one_it_was_made_of(int format, string data, int alphaStep)
    {
        byte[] pixels = Decode(Build(format, 16, 8, Convert.FromHexString(data)));
        double difference = 0;
        for (int i = 0; i < 16 * 8; i++)
        {
            int x = i % 16, y = i / 16;
            bool isHole = format == 24 && x == y;
            int alpha = isHole ? 0 : alphaStep == 0 ? 255 : x * alphaStep;
            Assert.That(pixels[4 * i + 3], Is.EqualTo(alpha).Within(8), $"alpha of {x}, {y}");
            var (red, green, blue) = Expected(x, y);
            if (alpha > 100)
                difference += Math.Abs(red - pixels[4 * i]) + Math.Abs(green - pixels[4 * i + 1]) + Math.Abs(blue - pixels[4 * i + 2]);
        }
        // The mean is taken over all 384 channel values, so the differences must add up to less
        // than 960. Pixels with a low alpha, such as columns 0 to 5 at a step of 17, add nothing.
        Assert.That(difference / (16 * 8 * 3), Is.LessThan(2.5));
    }

    /// <summary>
    /// Five parts of red and three of green give 159 and 95, thus 9f5f00. The other weights give an
    /// even mix, 7f7f00, and a hole, which is read as 000000.
    /// </summary>
    [TestCase(6, 8, 4, "e0b116240000ffff7a391a430000cccc", "ffcc22 ffcc22 112277 112277 844221 844221 844221 844221", TestName = "ETC1")]
    [TestCase(2, 8, 8, "e4000000" + RedAndGreen, "ff0000 9f5f00 5f9f00 00ff00 ff0000 9f5f00 5f9f00 00ff00", TestName = "PVRTC, 4 bits")]
    [TestCase(3, 8, 8, "e4000000" + RedAndGreenInAnotherWay, "ff0000 7f7f00 000000 00ff00 ff0000 7f7f00 000000 00ff00", TestName = "PVRTC, 4 bits with holes")]
    [TestCase(0, 16, 8, "c1000000" + RedAndGreen, "00ff00 ff0000 ff0000 ff0000 ff0000 ff0000 00ff00 00ff00", TestName = "PVRTC, 2 bits")]
    [TestCase(1, 16, 8, "ff00ff00" + RedAndGreenInAnotherWay, "00ff00 ff0000 00ff00 ff0000 00ff00 ff0000 00ff00 ff0000",
        TestName = "PVRTC, 2 bits, gaps filled from above and below")]
    [TestCase(1, 16, 8, "ff00ef00" + RedAndGreenInAnotherWay, "00ff00 00ff00 00ff00 00ff00 00ff00 00ff00 00ff00 00ff00",
        TestName = "PVRTC, 2 bits, gaps filled from the sides")]
    public void A_block_tells_each_pixel(int format, int width, int height, string block, string firstRow)
    {
        // PVRTC blends the colours of neighbouring blocks. Four equal blocks keep both colours
        // constant, so that only the weights differ from pixel to pixel.
        byte[] data = Convert.FromHexString(format == 6 ? block : string.Concat(Enumerable.Repeat(block, 4)));
        byte[] pixels = Decode(Build(format, width, height, data));
        Assert.That(string.Join(' ', Enumerable.Range(0, 8).Select(i => Convert.ToHexStringLower(pixels, 4 * i, 3))), Is.EqualTo(firstRow));
    }

    [TestCase(false, 0)]
    [TestCase(true, 0)]
    [TestCase(false, 16)]
    public void Either_byte_order_and_any_extra_data_give_the_same_picture(bool swapped, int extra) =>
        Assert.That(Decode(Build(7, 1, 2, [1, 2, 3, 255, 4, 5, 6, 255], swapped, extra)), Is.EqualTo(new byte[] { 1, 2, 3, 255, 4, 5, 6, 255 }));

    /// <summary>
    /// 15 and 31 bytes are one short. Sides of 1 &lt;&lt; 20 need 2^42 bytes, which wraps to 0 in
    /// 32 bits, so a size computed as int would let them pass. For 12 by 12 pixels 900 bytes are
    /// ample: the sides themselves, no powers of two, must be refused.
    /// </summary>
    [TestCase(7, 2, 2, 15)]
    [TestCase(22, 8, 8, 31)]
    [TestCase(11, 64, 64, 2048, TestName = "An unsupported compression is refused, because its data are too short for uncompressed pixels")]
    [TestCase(7, 0, 2, 8)]
    [TestCase(7, 1 << 20, 1 << 20, 8)]
    [TestCase(2, 12, 12, 900)]
    public void What_is_no_whole_picture_is_refused(int format, int width, int height, int size) =>
        Assert.Throws<InvalidDataException>(() => PvrFile.Decode("", Build(format, width, height, new byte[size])));

    private static (int Red, int Green, int Blue) Expected(int x, int y) =>
        x < 8 ? (12 * x, 20 * y, 200 - 9 * x) : x % 4 + y % 4 == 3 || (x % 4 == 0 && y >= 4) ? (255, 204, 34) : (17, 34, 119);

    private static byte[] Decode(byte[] file) => PvrFile.Decode("", file).ReadPixels();

    private static byte[] Build(int format, int width, int height, byte[] data, bool swapped = false, int extra = 0)
    {
        // Header fields that aren't put below stay 0. The format is one 64-bit number and is
        // reversed as a whole: swapped, 7 lands in byte 15, not in byte 11 as two swapped halves
        // would have it.
        byte[] file = new byte[52 + extra + data.Length];
        Put(0, 0x03525650);
        if (swapped)
            BinaryPrimitives.WriteUInt64BigEndian(file.AsSpan(8), (ulong)format);
        else
            BinaryPrimitives.WriteUInt64LittleEndian(file.AsSpan(8), (ulong)format);
        Put(24, height);
        Put(28, width);
        Put(48, extra);
        data.CopyTo(file, 52 + extra);
        return file;

        void Put(int at, int value) =>
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), swapped ? BinaryPrimitives.ReverseEndianness(value) : value);
    }
}
