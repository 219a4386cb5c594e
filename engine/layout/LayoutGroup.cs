using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Arranges the active children of its object. When disabled, it leaves them in place and no longer sets the object's preferred size.</summary>
public sealed class LayoutGroup : Component
{
    private readonly Arrangement _arrangement;
    private Flow _flow;
    private float _spacing;
    private float? _lineSpacing;
    private Padding _padding;
    private Vector2 _alignment = new(0, 1);
    private ChildSize _widths = ChildSize.Preferred, _heights = ChildSize.Preferred;
    private Vector2? _blockSize;

    public LayoutGroup() => _arrangement = new(this);

    public Flow Flow { get => _flow; set => Set(ref _flow, value); }

    /// <summary>Space between neighbours, and between lines unless <see cref="LineSpacing"/> is set.</summary>
    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Space between lines, if it differs from <see cref="Spacing"/>.</summary>
    public float? LineSpacing { get => _lineSpacing; set => Set(ref _lineSpacing, value); }

    public Padding Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Position of the children in the remaining space, as fractions from the lower left corner.</summary>
    public Vector2 Alignment { get => _alignment; set => Set(ref _alignment, value); }

    public ChildSize Widths { get => _widths; set => Set(ref _widths, value); }

    public ChildSize Heights { get => _heights; set => Set(ref _heights, value); }

    /// <summary>The size of all children with padding, if none has to shrink. Valid also while inactive; a disabled group keeps its last value.</summary>
    public Vector2 BlockSize
    {
        get
        {
            Layout.Settle(Owner);
            return _blockSize ??= Measure();
        }
    }

    /// <summary>Arranges the children now instead of in the next layout pass.</summary>
    public void LayoutNow()
    {
        Layout.Changed(Owner);
        Layout.Settle(Owner);
    }

    internal float PreferredWidth() => _arrangement.PreferredWidth();

    internal float PreferredHeight(float width) => _arrangement.PreferredHeight(width);

    internal void Arrange()
    {
        _blockSize = Measure();
        _arrangement.Place(Rect.PlainSize);
    }

    private Vector2 Measure()
    {
        float height = _arrangement.PreferredHeight(Rect.PlainSize.X);
        return new(_arrangement.WidestLine, height);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Owner != null)
            Layout.Changed(Owner);
    }
}

public enum Flow
{
    Row,
    Column,
    /// <summary>Rows from top to bottom; what doesn't fit into one begins the next.</summary>
    Wrap,
}

/// <summary>How a group sizes its children along one axis.</summary>
public enum ChildSize
{
    /// <summary>The children keep the size that the program has set.</summary>
    Keep,
    /// <summary>The children get their preferred size.</summary>
    Preferred,
    /// <summary>The children grow or shrink to fill the group.</summary>
    Fit,
}

public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float sides, float ends) : this(sides, sides, ends, ends) { }
}
