using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Glows and shadows: drawn once, in white, then only placed and tinted.</summary>
public sealed class SoftShapes
{
    private readonly Dictionary<(int, int), Sprite> _shadows = [];
    private Sprite? _glow;

    /// <summary>A round glow that fades out towards its edge. Mostly used with additive blending.</summary>
    public static Sprite Glow => Services.Get<SoftShapes>()._glow ??= MakeGlow();

    /// <summary>The shadow of a panel, to be sliced and tinted black. It extends beyond the panel by <paramref name="width"/> on every side.</summary>
    /// <param name="corner">Radius of the panel's corners, in pixels of the sprite.</param>
    /// <param name="width">How wide the soft edge is outside.</param>
    public static Sprite Shadow(int corner, int width)
    {
        var all = Services.Get<SoftShapes>()._shadows;
        return all.TryGetValue((corner, width), out var found) ? found : all[(corner, width)] = MakeShadow(corner, width);
    }

    private static Sprite MakeGlow()
    {
        const int size = 256;
        byte[] pixels = new byte[4 * size * size];
        Array.Fill(pixels, byte.MaxValue);
        for (int y = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++)
            {
                float left = 1 - Math.Min(1, float.Hypot(x + 0.5f - size / 2, y + 0.5f - size / 2) / (size / 2));
                pixels[4 * (y * size + x) + 3] = (byte)(left * left * 255 + 0.5f);
            }
        }
        return new(Texture.FromPixels("glow", size, size, pixels));
    }

    private static Sprite MakeShadow(int corner, int width)
    {
        int border = corner + 2 * width, size = 2 * border + 2;
        var texture = Texture.Paint("shadow", size, size, canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width / 2f);
            canvas.DrawRoundRect(new SKRect(width, width, size - width, size - width), corner, corner, paint);
        });
        return new(texture) { Borders = new(border) };
    }
}
