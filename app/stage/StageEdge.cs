using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Above the stage in a tall window: its upper edge fades into the dark, and its picture throws some light into it. Over a black stage all is black.</summary>
internal sealed class StageEdge : Component
{
    /// <summary>Canvas units. Of the light only what comes from the uppermost part of the picture is seen.</summary>
    private const float Fade = 240, Glow = 2600;

    private static readonly Color _shine = Color.White.WithAlpha(0.33f);

    private readonly RoomLight _light = new() { Color = _shine };

    /// <summary>The same light over the edge itself: nothing of the picture ends there.</summary>
    private readonly Picture _lightBelow = new() { Color = _shine, CatchesPointer = false };

    private readonly Picture _dark = new() { CatchesPointer = false }, _fade = Shade(), _darker = Shade();
    private float _blackness;

    public static SceneObject Template()
    {
        var edge = new StageEdge();
        return new SceneObject(nameof(StageEdge))
        {
            Components = { edge, new Canvas { Enabled = false } },
            Children =
            {
                new SceneObject("Dark") { Components = { edge._dark } }.Filling(),
                Hanging("Glow", edge._light, Glow, way: -1),         // mirrored, it shines upwards
                Hanging("Fade", edge._fade, Fade),
                Hanging("GlowBelow", edge._lightBelow, Fade),
                new SceneObject("Darker") { Components = { edge._darker } }.Filling(),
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
        if (!Owner.Get<Canvas>()!.Enabled)
            return;
        _light.Source = Services.Find<BackgroundsController>()?.Light;
        _lightBelow.Sprite = _light.Light;
        _lightBelow.Enabled = _light.Light != null;
        _blackness = Math.Clamp(_blackness + (_light.Source == null ? 1 : -1) * Host.FrameLength / Look.ArriveTime, 0, 1);
        _dark.Color = _fade.Color = _darker.Color = Color.Lerp(Look.Here.Night, Color.Black, _blackness);
    }

    private void Place()
    {
        var (screen, stage) = (Host.Current.ScreenSize, Camera.OnScreen);
        Owner.Get<Canvas>()!.Enabled = screen.Y > screen.X;
        Rect.AnchorMin = new(0, (stage.Y + stage.Height) / screen.Y);
    }

    /// <summary>On the upper edge of the stage, over its whole width.</summary>
    private static SceneObject Hanging(string name, Graphic graphic, float height, float way = 1) => new(name)
    {
        Components = { graphic },
        Rect = { AnchorMin = default, AnchorMax = new(1, 0), Pivot = new(0.5f, 1), SizeDelta = new(0, height), Scale = new(1, way) },
    };

    /// <summary>Clearer from top to bottom.</summary>
    private static Picture Shade() => new()
    {
        CatchesPointer = false,
        Sprite = Shapes.Drawing("shade", 8, 128, static (canvas, box) =>
        {
            using var paint = new SKPaint { Shader = Shapes.Down(box, (0, Color.White), (1, Color.White.WithAlpha(0))) };
            canvas.DrawRect(box, paint);
        }),
    };
}
