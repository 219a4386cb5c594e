using System.Buffers.Binary;
using SkiaSharp;
using Svg.Skia;

namespace Corvelle.Packer;

/// <summary>Reads drawings and pictures, and writes them as the app reads them.</summary>
internal static class Pictures
{
    private const int BlurredPart = 4;       // the blurred copy is smaller by this factor; the stage enlarges it
    private const float Blurring = 1.3f;      // in pixels of the copy; places must still be recognisable behind the figures
    private const int PvrHeader = 52;
    private const int ShownWidth = 1956, ShownHeight = 1100;
    private const float WonMiddle = 1000f / 2048;

    public static SKBitmap Open(byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        return codec == null ? Draw(new MemoryStream(file)) : SKBitmap.Decode(codec);
    }

    public static SKBitmap Draw(Stream drawing)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(drawing) ?? throw new InvalidDataException("The drawing is empty.");
        var area = SKRectI.Ceiling(picture.CullRect);
        var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height));
        bitmap.Erase(SKColor.Empty);
        using var canvas = new SKCanvas(bitmap);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    public static SKBitmap Blur(SKBitmap sharp)
    {
        var size = new SKImageInfo(sharp.Width / BlurredPart, sharp.Height / BlurredPart);
        using var small = sharp.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        var blurred = new SKBitmap(size);
        using var canvas = new SKCanvas(blurred);
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(Blurring, Blurring, SKShaderTileMode.Clamp) };
        canvas.DrawBitmap(small, 0, 0, SKSamplingOptions.Default, paint);
        return blurred;
    }

    /// <summary>Thumbnail of a background for lists. It contains only the part that the stage shows.</summary>
    public static SKBitmap Small(SKBitmap background) =>
        Reduce(background, SKRect.Create((background.Width - ShownWidth) / 2f, (background.Height - ShownHeight) / 2f, ShownWidth, ShownHeight), 640, 360);

    /// <summary>The middle of a won picture, for the collection. Its lowest quarter isn't part of it.</summary>
    public static SKBitmap SmallWon(SKBitmap won)
    {
        float width = won.Width * WonMiddle;
        return Reduce(won, SKRect.Create((won.Width - width) / 2, 0, width, won.Height * 0.75f), 400, 614);
    }

    public static byte[] Jpeg(SKBitmap picture) => Encode(picture, SKEncodedImageFormat.Jpeg, 90);

    public static byte[] Png(SKBitmap picture) => Encode(picture, SKEncodedImageFormat.Png, 100);

    /// <summary>Four bytes a pixel, the bottom row first.</summary>
    public static byte[] Pvr(SKBitmap picture)
    {
        var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var plain = new SKBitmap(info);
        picture.PeekPixels().ReadPixels(plain.PeekPixels());
        byte[] file = new byte[PvrHeader + info.BytesSize];
        "PVR\x03"u8.CopyTo(file);
        "rgba\x08\x08\x08\x08"u8.CopyTo(file.AsSpan(8));
        int[] sizes = [info.Height, info.Width, 1, 1, 1, 1];    // then depth, surfaces, faces, levels
        for (int i = 0; i < sizes.Length; i++)
            BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24 + 4 * i), sizes[i]);
        for (int y = 0; y < info.Height; y++)
            plain.GetPixelSpan().Slice((info.Height - 1 - y) * info.RowBytes, info.RowBytes).CopyTo(file.AsSpan(PvrHeader + y * info.RowBytes));
        return file;
    }

    private static SKBitmap Reduce(SKBitmap picture, SKRect part, int width, int height)
    {
        var small = new SKBitmap(new SKImageInfo(width, height));
        using var canvas = new SKCanvas(small);
        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, part, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small;
    }

    private static byte[] Encode(SKBitmap picture, SKEncodedImageFormat format, int quality)
    {
        using var data = picture.Encode(format, quality);
        return data.ToArray();
    }
}
