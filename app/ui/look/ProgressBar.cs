/*
 * Draws in layers, each over the one before: the track across the whole width, the lit part up to
 * the value, then a glow and a dot at its end. Draw stops after the track at 0 and after the lit
 * part at 1.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>How far a story is read, or how much time is left: a line that glows up to a bright point.</summary>
internal sealed class ProgressBar : Graphic
{
    private const float Glow = 60, Dot = 14;

    private readonly SpriteDrawer _glow;
    private float _value;
    private Color _track = Color.White.WithAlpha(0.2f);

    public ProgressBar()
    {
        _glow = new(this);
        CatchesPointer = false;
        Color = Theme.Palette.Accent;
    }

    /// <summary>From 0 to 1. A full line has no bright point.</summary>
    public float Value
    {
        get => _value;
        set
        {
            // Clamped before the comparison, so 1.2 after 1 counts as unchanged and causes no
            // redraw.
            value = Math.Clamp(value, 0, 1);
            if (_value == value)
                return;
            _value = value;
            Redraw();
        }
    }

    public Color Track
    {
        get => _track;
        set
        {
            _track = value;
            Redraw();
        }
    }

    /// <summary>
    /// The glow is centred on the line's end, so near 0 or 1 it sticks out by up to half its size,
    /// 30 units.
    /// </summary>
    protected override float Bleed => Glow / 2;

    protected override void Draw(in DrawContext context)
    {
        var (canvas, size) = (context.Canvas, context.Size);
        float end = size.X * _value, middle = size.Y / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = _track.WithAlpha(_track.A * context.Alpha) };
        canvas.DrawRoundRect(0, 0, size.X, size.Y, middle, middle, paint);
        if (_value <= 0)
            return;
        var lit = Color.WithAlpha(Color.A * context.Alpha);
        using (var shader = SKShader.CreateLinearGradient(default, new(end, 0), [lit.WithAlpha(lit.A / 2), lit], SKShaderTileMode.Clamp))
        {
            // The paint's alpha also applies to a shader, so the track's faint colour would dim
            // the gradient.
            paint.Color = SKColors.White;
            paint.Shader = shader;
            canvas.DrawRoundRect(0, 0, end, size.Y, middle, middle, paint);
        }
        if (_value >= 1)
            return;
        _glow.Draw(context, SoftShapes.Glow, SKRect.Create(end - Glow / 2, middle - Glow / 2, Glow, Glow), new SpriteLook(Color, IsAdditive: true));
        // The shader is already disposed here, and it would take the place of the dot's plain
        // colour.
        paint.Shader = null;
        paint.Color = Color.Lerp(Theme.Ink, Color.White, 0.3f).WithAlpha(context.Alpha);
        canvas.DrawCircle(end, middle, Dot / 2, paint);
    }
}
