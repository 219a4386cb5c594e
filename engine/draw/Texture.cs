using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Corvelle.Engine;

/// <summary>
/// A decoded picture. Its size is known immediately. The pixels of a file are decoded on another thread, and graphics that
/// show it are redrawn then. A damaged picture draws nothing; without a valid header its size is 0. The garbage collector frees the memory.
/// </summary>
public sealed class Texture
{
    private const long MostPixels = 100_000_000; // no screen needs more: a larger picture has a damaged header

    private readonly Lazy<SKImage?> _image;
    private readonly long _bytes;
    private List<Graphic>? _waiting;

    private Texture(string name, SKSizeI size, Func<SKImage?> decode, bool isLater = false)
    {
        (Name, Width, Height) = (name, size.Width, size.Height);
        _image = new(decode);
        _bytes = Math.Max(1, 4L * Width * Height);
        GC.AddMemoryPressure(_bytes);            // the pixels are native memory, which the garbage collector doesn't see
        if (isLater)
            MainThread.Run(() => _image.Value, _ => Arrive());
        else
            _ = _image.Value;
    }

    ~Texture() => GC.RemoveMemoryPressure(_bytes);

    /// <summary>Where it came from, for the log.</summary>
    public string Name { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>True if the pixels are decoded, or if this has failed.</summary>
    public bool IsReady => _image.IsValueCreated;

    public bool IsDamaged => IsReady && _image.Value == null;

    internal SKImage? Image => IsReady ? _image.Value : null;

    /// <summary>Frees the pixels of all textures that are no longer referenced, without waiting for the next garbage collection.</summary>
    public static void FreeUnused()
    {
        Services.Get<ScaledPictures>().FreeUnseen();
        GC.Collect();
    }

    /// <summary>Opens a PNG, JPEG, WebP or SVG file.</summary>
    public static Texture Load(string file)
    {
        try
        {
            return Decode(file, File.ReadAllBytes(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return Damaged(file, exception.Message);
        }
    }

    /// <summary>Decodes the content of such a file. SVG files are painted within the call.</summary>
    /// <param name="scale">For SVG files only: pixels per unit.</param>
    public static Texture Decode(string name, byte[] file, float scale = 1)
    {
        if (IsDrawing(file))
            return Render(name, file, scale);
        var codec = SKCodec.Create(new MemoryStream(file), out var result);
        if (codec == null)
            return Damaged(name, $"It is no picture ({result}).");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        return (long)width * height > MostPixels
            ? Damaged(name, $"Its header claims {width} × {height} pixels.")
            : new(name, new(width, height), () => Decode(name, codec), isLater: true);
    }

    /// <summary>Creates a texture from pixels: red, green, blue, alpha, not premultiplied, the bottom row first. May be called on any thread.</summary>
    public static Texture FromPixels(string name, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (width <= 0 || height <= 0 || pixels.Length < 4L * width * height)
            return Damaged(name, $"{pixels.Length} bytes are no picture of {width} × {height}.");
        var bitmap = new SKBitmap(new SKImageInfo(width, height));
        var from = MemoryMarshal.Cast<byte, uint>(pixels);
        var to = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (int y = 0; y < height; y++)
            Pixels.Multiply(from.Slice((height - 1 - y) * width, width), to[(y * width)..]);
        return new(name, new(width, height), () => Wrap(bitmap));
    }

    /// <summary>A picture made by code, y downwards: a glow, a shadow.</summary>
    public static Texture Paint(string name, int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height));
        bitmap.Erase(SKColor.Empty);
        using (var canvas = new SKCanvas(bitmap))
            draw(canvas);
        return new(name, new(width, height), () => Wrap(bitmap));
    }

    /// <summary>Red, green, blue and alpha of each pixel, not premultiplied, the bottom row first. Waits until the picture is decoded.</summary>
    public byte[] ReadPixels()
    {
        byte[] pixels = new byte[4 * Width * Height];
        if (_image.Value is not { } image)
            return pixels;
        int row = 4 * Width;
        byte[] upright = new byte[pixels.Length];
        var handle = GCHandle.Alloc(upright, GCHandleType.Pinned);
        image.ReadPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), handle.AddrOfPinnedObject(), row, 0, 0);
        handle.Free();
        for (int y = 0; y < Height; y++)
            upright.AsSpan(y * row, row).CopyTo(pixels.AsSpan((Height - 1 - y) * row));
        return pixels;
    }

    /// <summary>The picture as a PNG file.</summary>
    public byte[] ToPng() => _image.Value?.Encode(SKEncodedImageFormat.Png, 100).ToArray() ?? [];

    /// <summary>Redraws this graphic when the pixels are decoded.</summary>
    internal void TellWhenReady(Graphic graphic)
    {
        _waiting ??= [];
        if (!_waiting.Contains(graphic))
            _waiting.Add(graphic);
    }

    private static Texture Damaged(string name, string why)
    {
        PlatformLog.Error(nameof(Texture), $"The picture {name} can't be shown: {why}");
        return new(name, default, static () => null);
    }

    private static SKImage? Decode(string name, SKCodec codec)
    {
        using (codec)
        {
            var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height));
            var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
            if (result == SKCodecResult.Success)
                return Wrap(bitmap, codec.Info.IsOpaque);
            bitmap.Dispose();
            PlatformLog.Error(nameof(Texture), $"The picture {name} can't be shown: it is damaged ({result}).");
            return null;
        }
    }

    /// <summary>Creates an image that owns the bitmap. It is marked as opaque if it is, because opaque images draw several times faster.</summary>
    private static SKImage Wrap(SKBitmap bitmap, bool isOpaque = false)
    {
        var pixels = bitmap.PeekPixels();
        if (isOpaque || pixels.ComputeIsOpaque())
            pixels = pixels.WithAlphaType(SKAlphaType.Opaque);
        return SKImage.FromPixels(pixels, (_, _) => bitmap.Dispose());
    }

    private static bool IsDrawing(byte[] file) =>
        Encoding.UTF8.GetString(file, 0, Math.Min(file.Length, 64)).TrimStart('\uFEFF', ' ', '\r', '\n', '\t').StartsWith('<');

    private static Texture Render(string name, byte[] file, float scale)
    {
        try
        {
            using var drawing = new SKSvg();
            if (drawing.Load(new MemoryStream(file)) is not { } picture)
                return Damaged(name, "The drawing is empty.");
            var area = picture.CullRect;
            return Paint(name, Math.Max(1, (int)MathF.Ceiling(area.Width * scale)), Math.Max(1, (int)MathF.Ceiling(area.Height * scale)), canvas =>
            {
                canvas.Scale(scale);
                canvas.Translate(-area.Left, -area.Top);
                canvas.DrawPicture(picture);
            });
        }
        catch (Exception exception)              // the SVG library throws all kinds of exceptions
        {
            return Damaged(name, exception.Message);
        }
    }

    private void Arrive()
    {
        foreach (var graphic in _waiting ?? [])
            graphic.Redraw();
        _waiting = null;
    }
}
