using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Light, a shadow or a ring around an object. It reaches over the rectangle, which the layout doesn't notice.</summary>
internal sealed class OuterEffect : Graphic
{
    private readonly SpriteDrawer _drawer;
    private readonly Func<Vector2, Sprite> _sprite;
    private readonly float _reach;
    private readonly SpriteLook _look;

    private OuterEffect(float reach, SpriteLook look, Func<Vector2, Sprite> sprite)
    {
        _drawer = new(this);
        (_reach, _look, _sprite) = (reach, look, sprite);
        Color = look.Color;
        CatchesPointer = false;
    }

    /// <summary>Light falls a little lower than the thing it comes from.</summary>
    public float Down { get; init; }

    /// <summary>It lies on the object: around it a mask would cut it off.</summary>
    public bool IsInside { get; set; }

    /// <summary>How far from the object's edge it then stays.</summary>
    public float Inset { get; set; }

    protected override float Bleed => _reach + Down;

    /// <summary>The light of a lit thing.</summary>
    public static OuterEffect Glow(Color color, float corner, float reach = 56) =>
        new(reach, new(color, SpriteShape.Sliced, IsAdditive: true), size => Shapes.Glow(size, corner, reach)) { Down = reach / 7 };

    public static OuterEffect Shadow(float corner) =>
        new(30, new(Color.Black.WithAlpha(0.5f), SpriteShape.Sliced), size => Shapes.Glow(size, corner, 30));

    /// <summary>Shows where the keys are.</summary>
    public static OuterEffect Ring(float corner) =>
        new(11, new(Theme.Ink, SpriteShape.Sliced, Scale: Shapes.UnitsPerPixel), _ => Shapes.Edge(corner + 11, 5)) { Enabled = false };

    protected override void Draw(in DrawContext context)
    {
        if (context.Size is not { X: > 0, Y: > 0 })          // the first layout is still to come
            return;
        float reach = IsInside ? -Inset : _reach;
        var box = new SKRect(-reach, -reach + Down, context.Size.X + reach, context.Size.Y + reach + Down);
        _drawer.Draw(context, _sprite(context.Size), box, _look with { Color = Color });
    }
}
