using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>The light that a picture throws on the page below it. Its colour is the picture's own.</summary>
internal sealed class CastLight : Graphic
{
    public const float AtRest = 0.5f;

    /// <summary>How far it reaches over the picture.</summary>
    public const float Room = Height / 2 + Reach;

    private const float Height = 70, Reach = 64;

    private readonly SpriteDrawer _drawer;

    public CastLight()
    {
        _drawer = new(this);
        CatchesPointer = false;
    }

    protected override float Bleed => Room;

    protected override void Draw(in DrawContext context)
    {
        var (width, height) = (context.Size.X * 0.72f, context.Size.Y);
        var box = SKRect.Create(context.Size.X * 0.14f - Reach, height - Height / 2 - Reach, width + 2 * Reach, Height + 2 * Reach);
        _drawer.Draw(context, Shapes.Glow(new(width, Height), Height / 2, Reach), box, new SpriteLook(Color, SpriteShape.Sliced, IsLight: true));
    }
}
