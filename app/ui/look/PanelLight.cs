/*
 * Draws one additive glow centred on the panel's upper edge and clips off what lies above, so only
 * the lower half falls into the panel.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Light that falls into a panel from above.</summary>
internal sealed class PanelLight : Graphic
{
    private const float Width = 900, Depth = 230;

    private readonly SpriteDrawer _drawer;

    public PanelLight()
    {
        _drawer = new(this);
        CatchesPointer = false;
        Color = Theme.Palette.Accent.WithAlpha(0.5f);
    }

    protected override void Draw(in DrawContext context)
    {
        context.Canvas.ClipRect(new SKRect(0, 2, context.Size.X, context.Size.Y));
        // A panel 600 wide gets a glow of 600; one 1000 wide gets 900, starting at 50.
        float width = Math.Min(Width, context.Size.X);
        _drawer.Draw(context, SoftShapes.Glow, SKRect.Create((context.Size.X - width) / 2, -Depth, width, 2 * Depth), new SpriteLook(Color, IsAdditive: true));
    }
}
