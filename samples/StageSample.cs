/*
 * Builds a small stage from sprites and drifting particles, then plays it and takes pictures
 * between the steps. Build hands one and the same ColorMood object to the background and both
 * figures, so each new matrix that Play gives it recolours all three together. Build has to run
 * first, because it also puts _idris into the scene object whose Rect Play moves.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A stage with two figures, dust and the light of a lamp. A colour mood is faded in, and one figure moves.</summary>
internal sealed class StageSample : Sample
{
    private readonly ColorMood _mood = new();
    private readonly StageSprite _idris = MakeSprite("idris-calm", "CH", 100);

    public override SceneObject Build()
    {
        Stage.Layers = ["BG", "BG_FX", "CH", "CH_FX", "FG"];
        // The picture of the pier has fewer pixels per unit and so appears larger: 660 pixels
        // cover 10 units at 66, but only 6.6 at 100.
        var background = MakeSprite("bg-pier", "BG", 66);
        var mara = MakeSprite("mara-calm", "CH", 100);
        (background.Mood, mara.Mood, _idris.Mood) = (_mood, _mood, _mood);
        // Both figures are on the layer CH, so the layer alone can't decide which one covers the
        // other.
        _idris.Order = 1;
        var lamp = new StageSprite { Sprite = SoftShapes.Glow, Layer = "CH_FX", IsAdditive = true, Color = Color.Hex("#FFC46B").WithAlpha(0.5f) };
        return new SceneObject("Stage")
        {
            Components = { new Camera { HalfHeight = 5.5f } },
            Children =
            {
                At(background, new(0, 0), 1), At(mara, new(-4, -2.5f), 1), At(_idris, new(4, -2.5f), -1), At(lamp, new(0.5f, 2), 5),
                Dust(),
            },
        };
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(1);
        await Picture("still");
        var night = new ColorMatrix(new(0.55f, 0, 0.1f, 0), new(0, 0.7f, 0.1f, 0), new(0.05f, 0.1f, 1, 0.03f));
        for (float part = 0; part <= 1; part += 1 / 60f)
        {
            _mood.Matrix = ColorMatrix.Lerp(ColorMatrix.Identity, night, part);
            await Wait.Frame;
        }
        await Picture("night");
        var place = _idris.Rect;
        for (int i = 0; i < 20; i++)
        {
            place.LocalPosition -= new Vector2(0.1f, 0);
            // Multiplying keeps the sign of the mirrored x scale. After 20 frames the figure is
            // about 1.49 times as large, and has moved 2 units to the left.
            place.Scale *= 1.02f;
            await Wait.Frame;
        }
        _idris.Color = new(0.7f, 0.7f, 0.7f);
        await Picture("nearer");
    }

    private static StageSprite MakeSprite(string name, string layer, float pixelsPerUnit) => new()
    {
        Sprite = new Sprite(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", $"{name}.png"))) { PixelsPerUnit = pixelsPerUnit },
        Layer = layer,
    };

    /// <summary>
    /// The object is named after the picture, so the sprite must have its Sprite before it comes
    /// here.
    /// </summary>
    private static SceneObject At(StageSprite sprite, Vector2 place, float scaleX) => new(sprite.Sprite!.Name)
    {
        Components = { sprite },
        Rect = { LocalPosition = place, Scale = new(scaleX, Math.Abs(scaleX)) },
    };

    private static SceneObject Dust() => new("Dust")
    {
        Components =
        {
            new Particles
            {
                Layer = "CH_FX", Rate = 25, Lifetime = new(6, 10), Speed = new(0.05f, 0.3f), Size = new(0.04f, 0.16f), Sway = 0.2f,
                Area = new(20, 11), Gravity = new(0, 0.02f), Color = Color.Hex("#FFE3B0").WithAlpha(0.8f), IsAdditive = true, StartsFull = true,
            },
        },
    };
}
