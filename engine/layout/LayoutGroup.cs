using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// Arranges the active children of its object. Switched off, it leaves them where they are
/// and no longer tells the group above how large it is.
/// </summary>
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

    /// <summary>Between neighbours, and between wrapped rows.</summary>
    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Between wrapped rows, where it isn't the same.</summary>
    public float? LineSpacing { get => _lineSpacing; set => Set(ref _lineSpacing, value); }

    public Padding Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children stand in the room that is left, as fractions from the lower left corner.</summary>
    public Vector2 Alignment { get => _alignment; set => Set(ref _alignment, value); }

    public ChildSize Widths { get => _widths; set => Set(ref _widths, value); }

    public ChildSize Heights { get => _heights; set => Set(ref _heights, value); }

    /// <summary>What the children take when none has to give way, padding included. Known also below an inactive object; a group that is off keeps its last one.</summary>
    public Vector2 BlockSize
    {
        get
        {
            Layout.Settle(Owner);
            return _blockSize ??= Measure();
        }
    }

    /// <summary>Arranges the children now instead of at the next reading or frame.</summary>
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
    /// <summary>As the program sets them.</summary>
    Keep,
    /// <summary>As large as they want to be.</summary>
    Preferred,
    /// <summary>They share the group's room.</summary>
    Fit,
}

public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float sides, float ends) : this(sides, sides, ends, ends) { }
}
