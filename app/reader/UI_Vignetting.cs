/*
 * Lays a white gradient over the stage and tints it through the picture's colour. SetVignetting
 * stores a target and a duration, and ManualUpdate applies them at once or through
 * TweenVignetting.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Tints the edges of the stage.</summary>
internal sealed class UI_Vignetting : VantorUI, ISingleton<UI_Vignetting>
{
    private const int Width = 384, Height = 216;

    internal Picture? _image;
    private Color _targetColor = Color.Clear;
    private float _targetTime;

    public static UI_Vignetting? Instance => Services.Find<UI_Vignetting>();

    public static SceneObject Template()
    {
        var image = new Picture { Sprite = new Sprite(Texture.Paint("vignette", Width, Height, PaintEdges)), CatchesPointer = false };
        return new SceneObject(nameof(UI_Vignetting)) { Components = { image, new UI_Vignetting { _image = image } } }.Filling();
    }

    public void SetVignetting(Color color, float time)
    {
        (_targetColor, _targetTime) = (color, time);
        ManualUpdate();
    }

    /// <summary>
    /// Keeps the hue of the last target and replaces its alpha.
    /// </summary>
    public void SetVignettingAlpha(float alpha, float time) => SetVignetting(_targetColor.WithAlpha(alpha), time);

    /// <summary>Applies the target colour, with a transition if one was set.</summary>
    public override void ManualUpdate()
    {
        if (_image is not { } image)
            return;
        // A transition that is still running would overwrite the new colour, so it is stopped
        // first.
        StopRoutine(nameof(TweenVignetting));
        if (_targetTime > 0)
            StartRoutine(nameof(TweenVignetting), TweenVignetting(image));
        else
            image.Color = _targetColor;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Applies a target that was set before creation; otherwise the clear default hides the
        // white texture.
        ManualUpdate();
    }

    /// <summary>Draws in white, as the picture is tinted later: transparent in the middle, opaque in the corners.</summary>
    private static void PaintEdges(SKCanvas canvas)
    {
        // Maps the unit square to the whole texture, so the gradient becomes an ellipse. A corner
        // lies 0.707 from the centre, just inside the radius of 0.72, and gets an alpha of about
        // 248; the middle of an edge gets about 128.
        canvas.Scale(Width, Height);
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                new(0.5f, 0.5f), 0.72f, [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(130), SKColors.White], [0.4f, 0.7f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(0, 0, 1, 1, paint);
    }

    private async Coroutine TweenVignetting(Picture image)
    {
        // Starts from the colour on screen, so an interrupted transition goes on without a jump.
        var start = image.Color;
        await Tween.Value(0, 1, _targetTime, part => image.Color = Color.Lerp(start, _targetColor, part), Ease.Linear);
        image.Color = _targetColor;
    }
}
