using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Lets a picture at the top of a page go over into the night: below at its foot, and above where the bar of the menus stands on it.</summary>
internal sealed class Dusk : Graphic
{
    private const float UnderBar = 0.9f;

    private (float Start, float End) _foot = (500, 860);

    /// <summary>In a tall window no other shade lies under the tabs.</summary>
    private static float BarEnd => SafeArea.IsLandscape ? 176 : 360;

    public Dusk()
    {
        CatchesPointer = false;
        Color = Look.Saltlight.Night;
    }

    /// <summary>Where the foot begins to fade and where nothing is left of it, from the upper edge.</summary>
    public (float Start, float End) Foot
    {
        get => _foot;
        set
        {
            _foot = value;
            Redraw();
        }
    }

    protected override void Draw(in DrawContext context)
    {
        float height = context.Size.Y, whole = Color.A * context.Alpha;
        SKColor At(float alpha) => Color.WithAlpha(alpha * whole);
        using var shader = SKShader.CreateLinearGradient(default, new(0, height), [At(UnderBar), At(0), At(0), At(0.6f), At(1)],
            [0, BarEnd / height, Foot.Start / height, (Foot.Start + Foot.End) / 2 / height, Foot.End / height], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        context.Canvas.DrawRect(0, 0, context.Size.X, height, paint);
    }
}
