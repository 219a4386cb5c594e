/*
 * Draws a radial gradient, clear in the middle, over the whole area, scaled by the context's
 * alpha.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Tints the edges of the window wine red while a secret scene is read.</summary>
internal sealed class SecretVignette : Graphic
{
    public SecretVignette() => CatchesPointer = false;

    protected override void Draw(in DrawContext context)
    {
        var (width, height) = (context.Size.X, context.Size.Y);
        // At 1920 by 1080 the radius is 1190 and the tint starts 595 from the centre, so the side
        // edges are tinted.
        using var shader = SKShader.CreateRadialGradient(
            new(width / 2, height / 2), Math.Max(width, height) * 0.62f,
            [Theme.Wine.WithAlpha(0), Theme.Wine.WithAlpha(0.3f * context.Alpha), Theme.Wine.WithAlpha(0.9f * context.Alpha)],
            [0.5f, 0.75f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        context.Canvas.DrawRect(0, 0, width, height, paint);
    }
}
