using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>A glow, shadow or ring around an object. It is drawn outside of the object's rectangle and doesn't affect the layout.</summary>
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

    /// <summary>How far a glow is moved down.</summary>
    public float Down { get; init; }

    /// <summary>Draws a ring on the object instead of around it, where a mask would cut it off.</summary>
    public bool IsInside { get; set; }

    /// <summary>Distance from the object's edge to a ring with <see cref="IsInside"/>.</summary>
    public float Inset { get; set; }

    protected override float Bleed => _reach + Down;

    /// <summary>The glow of a primary button or toggle.</summary>
    public static OuterEffect Glow(Color color, float corner, float reach = 56) =>
        new(reach, new(color, SpriteShape.Sliced, IsAdditive: true), size => Shapes.Glow(size, corner, reach)) { Down = reach / 7 };

    public static OuterEffect Shadow(float corner) =>
        new(30, new(Color.Black.WithAlpha(0.5f), SpriteShape.Sliced), size => Shapes.Glow(size, corner, 30));

    /// <summary>The ring around the control that is selected by keyboard.</summary>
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
