using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Copies pictures to whole pixels of a canvas, with normal or with additive blending.</summary>
internal readonly ref struct PixelCopier
{
    private readonly SKCanvas _canvas;
    private readonly SKPaint _paint;
    private readonly SKRectI _clip;
    private readonly SKPixmap? _pixels;
    private readonly bool _isLight;

    public PixelCopier(SKCanvas canvas, SKPaint paint, bool isLight)
    {
        (_canvas, _paint, _isLight) = (canvas, paint, isLight);
        if (!isLight || !canvas.IsClipRect)
            return;
        _clip = canvas.DeviceClipBounds;
        _pixels = canvas.Surface?.PeekPixels();
    }

    /// <param name="color">Its alpha fades the picture. Red, green and blue are only used with additive blending.</param>
    public void Draw(ScaledPicture picture, int x, int y, Color color)
    {
        if (_pixels != null)
        {
            Pixels.AddLight(_pixels, _clip, picture, x, y, color);
            return;
        }
        if (_isLight)
        {
            using var light = picture.ToLight(color);
            _paint.ColorF = Color.White;
            _canvas.DrawImage(light.Image, x, y, SKSamplingOptions.Default, _paint);
            return;
        }
        _paint.ColorF = Color.White.WithAlpha(color.A);
        _canvas.DrawImage(picture.Image, x, y, SKSamplingOptions.Default, _paint);
    }

    public void Dispose() => _pixels?.Dispose();
}
