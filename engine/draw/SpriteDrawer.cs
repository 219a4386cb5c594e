using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Draws the sprite of one graphic. Each graphic that shows sprites has one, and calls it from its <c>Draw</c>.</summary>
public sealed class SpriteDrawer(Graphic graphic)
{
    /// <param name="box">Where the sprite goes, in the units of the context.</param>
    public void Draw(in DrawContext context, Sprite? sprite, SKRect box, in SpriteLook look)
    {
        if (sprite == null || box.Width <= 0 || box.Height <= 0)
            return;
        if (!sprite.Texture.IsReady)
            sprite.Texture.TellWhenReady(graphic);
        if (sprite.Texture.Image is not { } image)
            return;
        using var paint = SpriteShapes.PaintFor(look, context.Alpha);
        SpriteShapes.Draw(context.Canvas, image, sprite, box, look, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }
}
