using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Above the stage in a tall window: its upper edge fades into the dark, and its picture throws some light into it.</summary>
internal sealed class StageEdge : Component
{
    /// <summary>Canvas units. Of the light only what comes from the uppermost part of the picture is seen.</summary>
    private const float Fade = 300, Glow = 2600;

    /// <summary>How much of the picture is left at its upper edge.</summary>
    private const float Shine = 0.12f;

    private readonly RoomLight _light = new() { Color = Color.White.WithAlpha(Shine) };

    public static SceneObject Template()
    {
        var edge = new StageEdge();
        var night = Look.Here.Night;
        var glow = new SceneObject("Glow") { Components = { edge._light }, Rect = { Scale = new(1, -1) } };
        Stretch(glow, Glow);                     // mirrored, it shines upwards
        var fade = new SceneObject("Fade") { Components = { Shade(night, 1 - Shine) } };
        Stretch(fade, Fade);
        return new SceneObject(nameof(StageEdge))
        {
            Components = { edge, new Canvas { Enabled = false } },
            Children =
            {
                new SceneObject("Dark") { Components = { new Picture { Color = night, CatchesPointer = false } } }.Filling(),
                glow, fade,
                new SceneObject("Darker") { Components = { Shade(night, 1) } }.Filling(),
            },
        }.Filling();
    }

    protected override void OnCreate()
    {
        Place();
        Host.Current.Resized += Place;
        WhenGone(() => Host.Current.Resized -= Place);
    }

    protected override void OnFrame()
    {
        if (Owner.Get<Canvas>()!.Enabled)
            _light.Source = Services.Find<BackgroundsController>()?.Light;
    }

    private void Place()
    {
        var (screen, stage) = (Host.Current.ScreenSize, Camera.OnScreen);
        Owner.Get<Canvas>()!.Enabled = screen.Y > screen.X;
        Rect.AnchorMin = new(0, (stage.Y + stage.Height) / screen.Y);
    }

    /// <summary>Hangs on the upper edge of the stage, over its whole width.</summary>
    private static void Stretch(SceneObject item, float height)
    {
        (item.Rect.AnchorMin, item.Rect.AnchorMax, item.Rect.Pivot) = (default, new(1, 0), new(0.5f, 1));
        item.Rect.SizeDelta = new(0, height);
    }

    /// <summary>Clearer from top to bottom.</summary>
    private static Picture Shade(Color color, float alpha) => new()
    {
        CatchesPointer = false,
        Sprite = Shapes.Drawing(("shade", color, alpha), 8, 128, (canvas, box) =>
        {
            using var paint = new SKPaint { Shader = Shapes.Down(box, (0, color.WithAlpha(alpha)), (1, color.WithAlpha(0))) };
            canvas.DrawRect(box, paint);
        }),
    };
}
