using System.Runtime.InteropServices;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Pixels in the size in which they are shown, so that they only have to be copied.</summary>
internal sealed class ScaledPicture : IDisposable
{
    private readonly SKBitmap _bitmap;

    public ScaledPicture(int width, int height, bool isOpaque)
    {
        (Width, Height, IsOpaque) = (width, height, isOpaque);
        _bitmap = new SKBitmap(new SKImageInfo(width, height), SKBitmapAllocFlags.ZeroPixels);
        Pixmap = _bitmap.PeekPixels();
        Image = SKImage.FromPixels(isOpaque ? Pixmap.WithAlphaType(SKAlphaType.Opaque) : Pixmap);
    }

    public int Width { get; }

    public int Height { get; }

    public bool IsOpaque { get; }

    public SKPixmap Pixmap { get; }

    public SKImage Image { get; }

    /// <summary>The <see cref="Painter.Epoch"/> in which it was last in use.</summary>
    public long SeenAt { get; set; } = Painter.Epoch;

    public bool IsFreed { get; private set; }

    public Span<uint> Span => MemoryMarshal.Cast<byte, uint>(Pixmap.GetPixelSpan());

    public long Bytes => 4L * Width * Height;

    /// <summary>A copy for additive blending: its pixels have colour without alpha, so they hide nothing.</summary>
    /// <remarks>It must be drawn with an alpha of 1, otherwise Skia's calculation overflows.</remarks>
    public ScaledPicture ToLight(Color color)
    {
        var light = new ScaledPicture(Width, Height, isOpaque: false);
        Pixels.AddLight(light.Pixmap, new SKRectI(0, 0, Width, Height), this, 0, 0, color);
        return light;
    }

    /// <summary>Opens the picture for drawing. <see cref="Image"/> shows all changes immediately.</summary>
    public SKSurface Open() => SKSurface.Create(Pixmap);

    public void Dispose() => Free();

    public void Free()
    {
        IsFreed = true;
        Image.Dispose();
        Pixmap.Dispose();
        _bitmap.Dispose();
    }
}
