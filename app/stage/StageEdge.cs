using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>
/// Fills the space above the stage in a window that is higher than the stage. The background fades out at its upper edge, and its colours
/// shine into the dark area above.
/// </summary>
internal sealed class StageEdge : Component
{
    /// <summary>Heights in canvas units. Of the high glow only the lowest part is visible, which has the colours at the top of the background.</summary>
    private const float Fade = 200, Glow = 2600;

    private static readonly Color _shine = Color.White.WithAlpha(0.33f);

    private readonly RoomLight _light = new() { Color = _shine };

    /// <summary>The same glow on the stage side of the edge, so that the edge itself isn't visible.</summary>
    private readonly Picture _lightBelow = new() { Color = _shine, CatchesPointer = false };

    private readonly Picture _dark = new() { CatchesPointer = false }, _fade = Shade(halfWay: 0.25f), _darker = Shade(halfWay: 0.5f);
    private readonly StageNight _night = new();

    public static SceneObject Template()
    {
        var edge = new StageEdge();
        return new SceneObject(nameof(StageEdge))
        {
            Components = { edge, new Canvas { Enabled = false } },
            Children =
            {
                new SceneObject("Dark") { Components = { edge._dark } }.Filling(),
                Hanging("Glow", edge._light, way: -1, Glow),         // mirrored, it shines upwards
                Hanging("Fade", edge._fade),
                Hanging("GlowBelow", edge._lightBelow),
                new SceneObject("Darker") { Components = { edge._darker } }.Filling(),
            },
        }.Filling();
    }

    protected override void OnCreate()
    {
        Place();
        Host.Current.Resized += Place;
        WhenDestroyed(() => Host.Current.Resized -= Place);
    }

    protected override void OnFrame()
    {
        if (!Owner.Get<Canvas>()!.Enabled)
            return;
        _light.Source = Services.Find<BackgroundsController>()?.Light;
        _lightBelow.Sprite = _light.Light;
        _lightBelow.Enabled = _light.Light != null;
        _fade.Rect.SizeDelta = _lightBelow.Rect.SizeDelta = new(0, StageNight.FadeBeside(Rect.Height, Fade));
        _dark.Color = _fade.Color = _darker.Color = _night.Next();
    }

    private void Place()
    {
        var (height, stage) = (Host.Current.ScreenSize.Y, Camera.OnScreen);
        Owner.Get<Canvas>()!.Enabled = stage.Y + stage.Height < height;
        Rect.AnchorMin = new(0, (stage.Y + stage.Height) / height);
    }

    /// <summary>On the upper edge of the stage, over its whole width.</summary>
    private static SceneObject Hanging(string name, Graphic graphic, float way = 1, float height = 0) => new(name)
    {
        Components = { graphic },
        Rect = { AnchorMin = default, AnchorMax = new(1, 0), Pivot = new(0.5f, 1), SizeDelta = new(0, height), Scale = new(1, way) },
    };

    /// <summary>A gradient that is opaque at the top and transparent at the bottom.</summary>
    /// <param name="halfWay">Alpha in the middle. Over the stage it has to be low, otherwise the heads of the figures would be too dark.</param>
    private static Picture Shade(float halfWay) => new()
    {
        CatchesPointer = false,
        Sprite = Shapes.Drawing(("shade", halfWay), 8, 128, (canvas, box) =>
        {
            using var paint = new SKPaint
            {
                Shader = Shapes.Down(box, (0, Color.White), (0.5f, Color.White.WithAlpha(halfWay)), (1, Color.White.WithAlpha(0))),
            };
            canvas.DrawRect(box, paint);
        }),
    };
}
