/*
 * Lays out one painted sprite in a grid of four columns and three rows, one way of drawing in each
 * cell, with the two pictures without a sprite at the end. The local function Add places a name
 * and its picture, and DrawLamp paints the sprite once for all cells.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Samples;

/// <summary>One sprite in every shape, and what is there instead of a missing one.</summary>
internal sealed class PictureSample : Sample
{
    /// <summary>
    /// The corners have a radius of 24, so they lie within the borders of 32 and aren't stretched
    /// when the sprite is sliced.
    /// </summary>
    private static readonly Sprite _lamp = new(Texture.Paint("lamp", 96, 96, DrawLamp)) { Borders = new(32) };

    public override SceneObject Build()
    {
        var page = Parts.Page("Pictures");
        var size = new Picture { Sprite = _lamp, UnitsPerPixel = 2 };
        Add("Simple", 0, 0, new() { Sprite = _lamp });
        Add("Sliced", 1, 0, new() { Sprite = _lamp, Shape = SpriteShape.Sliced });
        // Two borders of 32 need 64 units, but the picture is only 40 high.
        Add("Sliced, too small", 2, 0, new() { Sprite = _lamp, Shape = SpriteShape.Sliced }, 120, 40);
        Add("Tiled", 3, 0, new() { Sprite = _lamp, Shape = SpriteShape.Tiled, UnitsPerPixel = 0.5f });
        Add("Filled 0.6", 0, 1, new() { Sprite = _lamp, Shape = SpriteShape.Filled, Fill = 0.6f });
        Add("Filled from below", 1, 1, new() { Sprite = _lamp, Shape = SpriteShape.Filled, Fill = 0.6f, FillFrom = FillSide.Bottom });
        Add("Native size, 2 units a pixel", 2, 1, size);
        Add("Tinted", 3, 1, new() { Sprite = _lamp, Color = Color.Hex("#9FD6E8") });
        Add("Grey", 0, 2, new() { Sprite = _lamp, IsGrey = true });
        Add("Light", 1, 2, new() { Sprite = Parts.Halo(56, 20), Shape = SpriteShape.Sliced, Color = Parts.Accent, IsLight = true });
        Add("No sprite", 2, 2, new() { Color = Parts.Key });
        Add("No sprite, filled 0.3", 3, 2, new() { Color = Parts.Key, Shape = SpriteShape.Filled, Fill = 0.3f });
        // Comes after Add, which would otherwise set the size to 360 by 240 again. At 2 units a
        // pixel, the 96 pixels become 192 units.
        size.UseNativeSize();
        return page;

        void Add(string name, int column, int row, Picture picture, float width = 360, float height = 240)
        {
            // Column 1 in row 2 gives x = 596 and y = 832, with the picture 56 below its name.
            float x = 96 + column * 500, y = 64 + row * 384;
            page.Children.Add(Parts.Text(name).At(x, y, 440, 40));
            page.Children.Add(new SceneObject(name) { Components = { picture } }.At(x, y + 56, width, height));
        }
    }

    private static void DrawLamp(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = Parts.Key, IsAntialias = true };
        canvas.DrawRoundRect(new SKRect(0, 0, 96, 96), 24, 24, paint);
        paint.Color = Parts.Accent;
        canvas.DrawCircle(48, 40, 14, paint);
        canvas.DrawRect(44, 54, 8, 24, paint);
        // The dot is in one corner only, so a flipped sprite or a misplaced corner can be seen.
        paint.Color = Parts.Ember;
        canvas.DrawCircle(16, 16, 8, paint);
    }
}
