/*
 * Draws a wheel of 14 rays that fade towards the rim. Draw gathers the rays as triangles in one
 * path and fills it with a radial gradient; the figure has no motion of its own.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Rays that turn slowly behind something won.</summary>
internal sealed class SunRays : Graphic
{
    private const int Rays = 14;

    public SunRays()
    {
        CatchesPointer = false;
        Color = Look.Saltlight.Accent.WithAlpha(0.16f);
    }

    protected override void Draw(in DrawContext context)
    {
        // Half the width serves as centre and radius in both directions, so the area is expected
        // to be square.
        float radius = context.Size.X / 2;
        using var builder = new SKPathBuilder();
        for (int ray = 0; ray < Rays; ray++)
        {
            // A turn has 14 steps of about 25.7 degrees; the ray fills 42 percent of its step,
            // about 10.8 degrees, and the rest stays empty.
            float from = MathF.Tau * ray / Rays, to = from + MathF.Tau / Rays * 0.42f;
            builder.MoveTo(radius, radius);
            builder.LineTo(radius + radius * MathF.Cos(from), radius + radius * MathF.Sin(from));
            builder.LineTo(radius + radius * MathF.Cos(to), radius + radius * MathF.Sin(to));
            builder.Close();
        }
        using var path = builder.Detach();
        var color = Color.WithAlpha(Color.A * context.Alpha);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateRadialGradient(new(radius, radius), radius, [color, color.WithAlpha(0)], [0.15f, 1], SKShaderTileMode.Clamp);
        context.Canvas.DrawPath(path, paint);
    }
}
