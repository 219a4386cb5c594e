using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The background sprites of buttons, cards and panels. Each is drawn once and cached, then sliced and tinted.</summary>
internal static class Shapes
{
    /// <summary>Sprites are drawn with two pixels for each canvas unit, so that corners stay sharp on large screens.</summary>
    public const float UnitsPerPixel = 0.5f;

    private const float PanelHeight = 256;

    private static readonly PerRun<Dictionary<object, Sprite>> _all = new(static () => []);

    /// <summary>A rectangle with round corners, white unless it has a colour.</summary>
    public static Sprite Round(float corner, Color? color = null) =>
        Get(("round", corner, color), 2 * corner + 2, 2 * corner + 2, corner + 0.5f, (canvas, box) =>
        {
            using var paint = new SKPaint { Color = color ?? Color.White, IsAntialias = true };
            canvas.DrawRoundRect(box, corner, corner, paint);
        });

    /// <summary>The outline of a rectangle with round corners.</summary>
    public static Sprite Edge(float corner, float width, Color? color = null) =>
        Get(("edge", corner, width, color), 2 * corner + 2, 2 * corner + 2, corner + 0.5f, (canvas, box) =>
        {
            using var paint = new SKPaint { Color = color ?? Color.White, IsAntialias = true, IsStroke = true, StrokeWidth = width };
            box.Inflate(-width / 2, -width / 2);
            canvas.DrawRoundRect(box, corner - width / 2, corner - width / 2, paint);
        });

    /// <summary>The background of a primary button.</summary>
    public static Sprite Lit(Palette palette, float corner, float height = Theme.ButtonHeight) =>
        Get(("lit", palette, corner, height), 2 * corner + 2, height, corner + 0.5f, (canvas, box) =>
        {
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Shader = Down(box, (0, Color.Lerp(palette.Accent, Color.White, 0.5f)), (0.46f, palette.Accent), (1, palette.AccentDeep)),
            };
            canvas.DrawRoundRect(box, corner, corner, paint);
        });

    /// <summary>The background of a panel: a dark gradient with a thin light line at the upper edge.</summary>
    public static Sprite Panel(Palette palette, float corner) => Get(("panel", palette, corner), 2 * corner + 4, PanelHeight, corner + 1, (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, Shader = Down(box, (0, palette.Lift), (1, palette.Paper)) };
        canvas.DrawRoundRect(box, corner, corner, paint);
        var upper = box with { Bottom = corner };
        using var edge = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 2,
            Shader = Down(upper, (0, Theme.Ink.WithAlpha(0.16f)), (1, Theme.Ink.WithAlpha(0))),
        };
        box.Inflate(-1, -1);
        canvas.DrawRoundRect(box, corner - 1, corner - 1, edge);
    });

    /// <summary>The soft glow around a rectangle of this size. All large sizes share one sprite, which is sliced.</summary>
    public static Sprite Glow(Vector2 size, float corner, float reach)
    {
        float border = corner + 2 * reach;
        size = Vector2.Min(new(MathF.Round(size.X), MathF.Round(size.Y)), new(2 * border + 2 - 2 * reach));
        var key = ("glow", size, corner, reach);
        var all = _all.Value;
        if (all.TryGetValue(key, out var found))
            return found;
        var texture = Texture.Paint("glow", (int)(size.X + 2 * reach), (int)(size.Y + 2 * reach), canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, reach / 2);
            canvas.DrawRoundRect(reach, reach, size.X, size.Y, corner, corner, paint);
        });
        var (side, end) = (Math.Min(border, size.X / 2 + reach - 1), Math.Min(border, size.Y / 2 + reach - 1));
        return all[key] = new Sprite(texture) { Borders = new(side, end, side, end) };
    }

    /// <summary>The loading spinner: a ring that fades out behind a bright point. It is rotated while something loads.</summary>
    public static Sprite Orbit(Palette palette) => Get(("orbit", palette), 176, 176, 0, (canvas, box) =>
    {
        var middle = new SKPoint(box.MidX, box.MidY);
        const float radius = 64;
        using var trail = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 6, StrokeCap = SKStrokeCap.Round };
        trail.Color = Color.White.WithAlpha(0.1f);
        canvas.DrawCircle(middle, radius, trail);
        trail.Color = SKColors.White;
        trail.Shader = SKShader.CreateSweepGradient(middle, [palette.Accent.WithAlpha(0), palette.Accent], [0.35f, 1]);
        canvas.DrawArc(SKRect.Create(middle.X - radius, middle.Y - radius, 2 * radius, 2 * radius), 126, 232, false, trail);
        var point = new SKPoint(middle.X + radius, middle.Y);
        using var glow = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(point, 24, [palette.Accent.WithAlpha(0.7f), palette.Accent.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        canvas.DrawCircle(point, 24, glow);
        using var dot = new SKPaint { IsAntialias = true, Color = Theme.Ink };
        canvas.DrawCircle(point, 7, dot);
    });

    /// <summary>A sprite with a fixed size.</summary>
    /// <param name="key">Identifies the sprite in the cache.</param>
    public static Sprite Drawing(object key, float width, float height, Action<SKCanvas, SKRect> draw) => Get(key, width, height, 0, draw);

    /// <summary>A sprite that can be stretched.</summary>
    /// <param name="borders">The edges that aren't stretched, in canvas units.</param>
    public static Sprite Sliced(object key, float width, float height, Borders borders, Action<SKCanvas, SKRect> draw) =>
        Get(key, width, height, borders, draw);

    /// <summary>A small white variant of <see cref="Orbit"/>, without the bright point.</summary>
    public static Sprite Ring => Drawing("ring", 44, 44, static (canvas, box) =>
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 5, StrokeCap = SKStrokeCap.Round };
        paint.Shader = SKShader.CreateSweepGradient(new(box.MidX, box.MidY), [SKColors.White.WithAlpha(20), SKColors.White]);
        canvas.DrawCircle(box.MidX, box.MidY, 18, paint);
    });

    public static SKShader Down(SKRect box, params ReadOnlySpan<(float At, Color Color)> stops)
    {
        var (at, colors) = (new float[stops.Length], new SKColor[stops.Length]);
        for (int i = 0; i < stops.Length; i++)
            (at[i], colors[i]) = (stops[i].At, stops[i].Color);
        return SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), colors, at, SKShaderTileMode.Clamp);
    }

    private static Sprite Get(object key, float width, float height, float border, Action<SKCanvas, SKRect> draw) =>
        Get(key, width, height, new Borders(border), draw);

    private static Sprite Get(object key, float width, float height, Borders borders, Action<SKCanvas, SKRect> draw)
    {
        var all = _all.Value;
        if (all.TryGetValue(key, out var found))
            return found;
        const float fine = 1 / UnitsPerPixel;
        var texture = Texture.Paint("shape", (int)(width * fine), (int)(height * fine), canvas =>
        {
            canvas.Scale(fine);
            draw(canvas, new SKRect(0, 0, width, height));
        });
        return all[key] = new Sprite(texture) { Borders = new(borders.Left * fine, borders.Bottom * fine, borders.Right * fine, borders.Top * fine) };
    }
}
