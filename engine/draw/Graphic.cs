using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>Draws into the rectangle of its object. What it draws depends only on its own state: call <see cref="Redraw"/> when that changes.</summary>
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

    /// <summary>If true, the pointer hits this graphic instead of what lies behind, even where it is transparent.</summary>
    public bool CatchesPointer { get; set; } = true;

    internal int Version { get; set; }

    /// <summary>The display list that last contained this graphic, and its index there, so that lists can be compared.</summary>
    internal (DisplayList? List, int Index) Drawn { get; set; }

    /// <summary>The <see cref="Painter.Epoch"/> in which its appearance or its order in the list last changed.</summary>
    internal long ChangedAt { get; set; }

    internal bool IsListed => Drawn is ({ } list, var index) && list.Holds(this, index);

    /// <summary>Changes whenever the graphic looks different.</summary>
    internal virtual int LookVersion => Version;

    /// <summary>How far the drawing extends beyond its box on every side, for example with a shadow.</summary>
    protected internal virtual float Bleed => 0;

    /// <summary>Covers its whole box, so that nothing behind it needs drawing.</summary>
    protected internal virtual bool IsOpaque => false;

    public void Redraw()
    {
        Version++;
        if (Owner != null)
            Owner.Touch();
    }

    /// <summary>Disables the graphic after an exception, so that the log has the error once and not for every frame.</summary>
    internal void Fail(Exception exception)
    {
        Enabled = false;
        Report(exception);
    }

    /// <summary>The size of the box for drawing, and the transform from there (origin at the upper left, y downwards) to the parent's pivot.</summary>
    internal virtual (Vector2 Size, Matrix3x2 ToParent) Box()
    {
        var size = Rect.PlainSize;
        return (size, Rect.BoxToParent(size));
    }

    /// <summary>Draws with the origin in the box's upper left corner, y downwards.</summary>
    protected internal abstract void Draw(in DrawContext context);
}

/// <param name="Size">The box, in canvas or stage units.</param>
/// <param name="Alpha">The combined alpha of all groups above, without that of the graphic's own colour.</param>
/// <param name="Scale">Pixels per unit.</param>
public readonly record struct DrawContext(SKCanvas Canvas, Vector2 Size, float Alpha, float Scale);
