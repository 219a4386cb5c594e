using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The dark background of a bar. It fades out at the bar's edge, over the page that scrolls below.</summary>
internal sealed class BarGround : Graphic
{
    private const float Fade = Theme.CardGap;

    /// <summary>Scroll distance after which the background is opaque.</summary>
    private const float ScrollToOpaque = 64;

    public BarGround()
    {
        CatchesPointer = false;
        Color = Theme.Saltlight.Background;
    }

    /// <summary>The bar is at the bottom of the window.</summary>
    public bool IsBelow { get; init; }

    protected override float Bleed => Fade;

    /// <summary>Fades in when the page begins to scroll below the bar, and out when it is back at its top.</summary>
    public void Follow(float scrolled)
    {
        float wanted = Math.Min(1, scrolled / ScrollToOpaque), now = Color.A;
        if (now != wanted)
            Color = Color.WithAlpha(now + Math.Clamp(wanted - now, -0.1f, 0.1f));
    }

    /// <summary>Uses the background colour of the current page, which depends on its universe.</summary>
    protected override void OnFrame()
    {
        if (NavigationService.Instance.CurrentUI is AIOAbstractPage { Ground: { } ground })
            Color = ground.Color.WithAlpha(Color.A);
    }

    protected override void Draw(in DrawContext context)
    {
        var color = Color.WithAlpha(Color.A * context.Alpha);
        float height = context.Size.Y;
        var (edge, end) = IsBelow ? (0, -Fade) : (height, height + Fade);
        using var shader = SKShader.CreateLinearGradient(new(0, edge), new(0, end), [color, color.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        context.Canvas.DrawRect(new(0, Math.Min(0, end), context.Size.X, Math.Max(height, end)), paint);
    }
}
