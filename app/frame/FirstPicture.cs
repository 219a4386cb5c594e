/*
 * Builds a scene with one graphic that fills its canvas and is painted in code, without loading a
 * picture.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>A lamp in the dark: what a newcomer sees first.</summary>
internal static class FirstPicture
{
    public static SceneObject Template()
    {
        var night = new SceneObject("Night") { Components = { new LampLight() } };
        night.Rect.Fill();
        return new SceneObject("FirstPicture")
        {
            Components = { new Canvas(), new CanvasScaler() },
            Children = { night },
        };
    }
}

/// <summary>Night blue, lit by one lamp.</summary>
internal sealed class LampLight : Graphic
{
    /// <summary>
    /// Holds because Draw starts by clearing to a solid colour.
    /// </summary>
    protected override bool IsOpaque => true;

    protected override void Draw(in DrawContext context)
    {
        context.Canvas.Clear(Color.Hex("#0A1322"));
        var middle = new SKPoint(context.Size.X / 2, context.Size.Y / 2);
        // The light fades to zero alpha at 60% of the height, 600 for a height of 1000; beyond
        // that, Clamp keeps it transparent, so the night blue shows.
        using var light = SKShader.CreateRadialGradient(middle, context.Size.Y * 0.6f, [Color.Hex("#FFC46B"), Color.Hex("#FFC46B00")], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light };
        context.Canvas.DrawRect(0, 0, context.Size.X, context.Size.Y, paint);
    }
}
