using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Something that is drawn in the rectangle of its object. What it draws depends only on its own state: say <see cref="Redraw"/> when that changes.</summary>
public abstract class Graphic : Component
{
    private Color _color = Color.White;

    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            Redraw();
        }
    }

    /// <summary>The pointer stops here instead of going through to what lies behind. Being transparent changes nothing about it.</summary>
    public bool CatchesPointer { get; set; } = true;

    internal int Version { get; set; }

    /// <summary>Its place in the display list that last held it, so that lists can be compared.</summary>
    internal (DisplayList? List, int Index) Drawn { get; set; }

    /// <summary>The drawing epoch in which it last looked different or had another place in the list.</summary>
    internal long ChangedAt { get; set; }

    internal bool IsListed => Drawn is ({ } list, var index) && list.Holds(this, index);

    /// <summary>Changes whenever it looks different.</summary>
    internal virtual int LookVersion => Version;

    /// <summary>How far the drawing reaches over its box on every side: a glow, a shadow.</summary>
    protected internal virtual float Bleed => 0;

    /// <summary>Covers its whole box, so that nothing behind it needs drawing.</summary>
    protected internal virtual bool IsOpaque => false;

    public void Redraw()
    {
        Version++;
        if (Owner != null)
            Owner.Touch();
    }

    /// <summary>It can't be drawn: a bug is told once, not in every frame.</summary>
    internal void Fail(Exception exception)
    {
        Enabled = false;
        Report(exception);
    }

    /// <summary>The size of the box it draws in, and the way from there – origin in the upper left corner, y downwards – to the parent's pivot.</summary>
    internal virtual (Vector2 Size, Matrix3x2 ToParent) Box()
    {
        var size = Rect.PlainSize;
        return (size, Rect.BoxToParent(size));
    }

    /// <summary>Draws with the origin in the box's upper left corner, y downwards.</summary>
    protected internal abstract void Draw(in DrawContext context);
}

/// <param name="Size">The box, in canvas or stage units.</param>
/// <param name="Alpha">What the groups above leave of it; the graphic's own colour is not in it.</param>
/// <param name="Scale">Pixels a unit.</param>
public readonly record struct DrawContext(SKCanvas Canvas, Vector2 Size, float Alpha, float Scale);
