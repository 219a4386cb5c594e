/*
 * Shows the ways of drawing a sprite side by side on one sheet. Build shares two sprites, a
 * painted pattern and a face cut from a file, among many pictures, and the differences in shape,
 * tint and fill are set on each picture. Put turns sheet coordinates into positions for nearly all
 * of them. Play only starts the cross-fade from pattern to face and photographs it.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Sprites that are stretched, sliced, tiled, filled, grey, tinted, mirrored, turned, faded, drawn as light or cross-faded; and sparks.</summary>
internal sealed class SpriteSample : Sample
{
    /// <summary>
    /// The corner radius of 24 equals the borders that Build gives the sprite, so slicing keeps
    /// each rounded corner whole.
    /// </summary>
    private static readonly Texture _pattern = Texture.Paint("pattern", 96, 96, static canvas =>
    {
        using var paint = new SkiaSharp.SKPaint { IsAntialias = true, Color = Color.Hex("#2B3D5E") };
        canvas.DrawRoundRect(new(0, 0, 96, 96), 24, 24, paint);
        paint.Color = Color.Hex("#FFC46B");
        paint.StrokeWidth = 4;
        canvas.DrawLine(24, 72, 72, 24, paint);
        canvas.DrawCircle(30, 30, 10, paint);
        // Up to here the paint fills, which makes the plate and the disc solid, while a line is
        // stroked in either case. The outline drawn next is 4 wide and centred on edges at 4 and
        // 92, so it covers 2 to 94 and stays inside the 96 pixels.
        paint.IsStroke = true;
        canvas.DrawRoundRect(new(4, 4, 92, 92), 20, 20, paint);
    });

    /// <summary>
    /// Kept in a field because Play fades this picture to the face, which Build has to load first.
    /// </summary>
    private readonly Picture _fading = new() { Sprite = new Sprite(_pattern) };
    private Sprite _face = null!;

    public override SceneObject Build()
    {
        var sprite = new Sprite(_pattern) { Borders = new(24) };
        var face = _face = new Sprite(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", "mara-calm.png")), new PixelRect(250, 900, 450.5f, 450.5f));
        // The group fades two overlapping children together. Each is 300 wide and they are 60
        // apart, so they share 240 and span 360, the width set for the group below.
        var half = new SceneObject
        {
            Components = { new CanvasGroup { Alpha = 0.5f }, new Baked() },
            Children = { Put(0, 0, new() { Sprite = face }), Put(60, 0, Light()) },
        };
        half.Rect.Anchor = new(0, 1);
        half.Rect.AnchoredPosition = new(1930, -950);
        half.Rect.SizeDelta = new(360, 300);
        var ground = new SceneObject { Components = { new Picture { Color = Color.Hex("#0A1322") } } };
        ground.Rect.Fill();
        // Order matters where items share a place: the ground comes first, the shadow before its
        // plate, the face before the light on it, and the glow before the sparks.
        return new SceneObject("Sprites")
        {
            Components = { new Canvas(), new CanvasScaler() },
            Children =
            {
                ground,
                Put(200, 200, new() { Sprite = sprite }),
                Put(560, 200, new() { Sprite = sprite, Shape = SpriteShape.Sliced }, 360),
                Put(980, 200, new() { Sprite = sprite, Shape = SpriteShape.Tiled }, 360),
                Put(1400, 200, new() { Sprite = sprite, Shape = SpriteShape.Filled, Fill = 0.6f }, 360),
                Put(1820, 200, new() { Sprite = sprite, Shape = SpriteShape.Filled, Fill = 0.6f, FillFrom = FillSide.Bottom }, 360),
                Put(200, 560, new() { Sprite = face }),
                Put(560, 560, new() { Sprite = face, IsGrey = true }),
                Put(920, 560, new() { Sprite = face, Color = Color.Hex("#FFC46B") }),
                Put(1280, 560, new() { Sprite = face }, scaleX: -1),
                Put(1640, 560, new() { Sprite = face }, turn: 20),
                Put(2000, 560, new() { Sprite = face, Color = Color.White.WithAlpha(0.4f) }),
                Put(560, 950, new() { Sprite = SoftShapes.Shadow(24, 30), Shape = SpriteShape.Sliced, Color = Color.Hex("#FFC46B") }, 480),
                Put(560, 950, new() { Sprite = sprite, Shape = SpriteShape.Sliced }, 360),
                Put(1280, 950, new() { Sprite = face }),
                Put(1280, 950, Light(), 600),
                half,
                Put(200, 950, _fading),
                Put(1640, 1000, new() { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Color.Hex("#F2A044") }),
                MakeSparks(1640, 1000),
            },
        };
    }

    public override async Coroutine Play()
    {
        // The fade lasts 2 seconds, so the picture taken after one shows both sprites half-way.
        _fading.FadeTo(_face, 2);
        await Wait.Seconds(1);
        await Picture("half-way");
    }

    private static SceneObject MakeSparks(float x, float y)
    {
        var sparks = new SceneObject("Sparks")
        {
            Components =
            {
                new Particles
                {
                    // At 60 sparks a second and lives of 0.6 to 1.4 seconds, roughly 36 to 84
                    // exist at once. Starting full matters, because Play takes its picture after 1
                    // second, before the longest life has passed.
                    Rate = 60, Lifetime = new(0.6f, 1.4f), Speed = new(60, 200), Direction = new(70, 110), Size = new(8, 28), Gravity = new(0, 60),
                    Growth = (1, 0.3f), Color = Color.Hex("#FFC46B"), IsAdditive = true, StartsFull = true,
                },
            },
        };
        // Uses the same anchor and the same negated y as Put, so equal coordinates place the
        // sparks on the glow.
        sparks.Rect.Anchor = new(0, 1);
        sparks.Rect.AnchoredPosition = new(x, -y);
        sparks.Rect.SizeDelta = new(60, 10);
        return sparks;
    }

    /// <summary>
    /// Makes a new picture for each call, as each one becomes a component of its own object.
    /// </summary>
    private static Picture Light() => new() { Sprite = SoftShapes.Glow, Color = Color.Hex("#8FE6D8"), IsAdditive = true };

    /// <summary>
    /// Places a picture on the sheet, with y counted downwards from the top and therefore negated
    /// for the engine.
    /// </summary>
    private static SceneObject Put(float x, float y, Picture picture, float width = 300, float scaleX = 1, float turn = 0)
    {
        var item = new SceneObject { Components = { picture }, Rect = { Scale = new Vector2(scaleX, 1), Rotation = turn } };
        // The two children of the half-transparent group, at x 0 and 60, keep the default anchor
        // and so are placed relative to the group. An item meant for the sheet itself needs an x
        // above 100.
        if (x > 100)
            item.Rect.Anchor = new(0, 1);
        item.Rect.AnchoredPosition = new(x, -y);
        // Items wider than 300 are 60 lower than wide: 360 gives 360 by 300, and 480 gives 480 by
        // 420. The default stays square at 300 by 300.
        item.Rect.SizeDelta = new(width, width > 300 ? width - 60 : 300);
        return item;
    }
}
