using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// The position and size of an object relative to its parent, with y upwards. On a screen the units are canvas units; on
/// the stage, where parents have no size, it is simply a position in stage units.
/// </summary>
public sealed class ScreenRect
{
    private readonly SceneObject _owner;
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchored;
    private Vector2 _delta;
    private Vector2 _given;                      // the size delta as set by the program, before layout groups changed it
    private Vector2 _size;                       // kept up to date, as it is read far more often than changed
    private Vector2 _scale = Vector2.One;
    private float _rotation;
    private float _z;
    private CachedSize _wish = new();

    internal ScreenRect(SceneObject owner) => _owner = owner;

    public SceneObject Owner => _owner;

    /// <summary>Where the lower left corner is tied to the parent, as fractions of its size.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    /// <summary>Where the upper right corner is tied to the parent.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>Sets both anchors to one point of the parent, so that the size no longer depends on the parent.</summary>
    public Vector2 Anchor
    {
        set
        {
            AnchorMin = value;
            AnchorMax = value;
        }
    }

    /// <summary>The point that positions refer to, as fractions of the own size. Setting it moves the rectangle; <see cref="MovePivot"/> doesn't.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>The size minus the distance between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get
        {
            Layout.Settle(_owner);
            return _delta;
        }
        set => SetDelta(value);
    }

    /// <summary>From the anchor point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Layout.Settle(_owner);
            return _anchored;
        }
        set => Move(ref _anchored, value);
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Rotation { get => _rotation; set => Move(ref _rotation, value); }

    /// <summary>A negative x mirrors.</summary>
    public Vector2 Scale { get => _scale; set => Move(ref _scale, value); }

    /// <summary>Depth on the stage, counted from the parent's: larger is farther away.</summary>
    public float Z { get => _z; set => Move(ref _z, value); }

    /// <summary>The real size. Setting it keeps anchors and pivot.</summary>
    public Vector2 Size
    {
        get
        {
            Layout.Settle(_owner);
            return _size;
        }
        set => SetDelta(value - Stretch);
    }

    public float Width { get => Size.X; set => SetDelta(_delta with { X = value - Stretch.X }); }

    public float Height { get => Size.Y; set => SetDelta(_delta with { Y = value - Stretch.Y }); }

    /// <summary>From the left anchor to the left side. Setting one side leaves the others.</summary>
    public float Left { get => LowerLeft.X; set => SetSides(LowerLeft with { X = value }, UpperRight); }

    /// <summary>From the lower side's anchor up to that side.</summary>
    public float Bottom { get => LowerLeft.Y; set => SetSides(LowerLeft with { Y = value }, UpperRight); }

    /// <summary>From the right side to its anchor.</summary>
    public float Right { get => -UpperRight.X; set => SetSides(LowerLeft, UpperRight with { X = -value }); }

    /// <summary>From the upper side up to its anchor.</summary>
    public float Top { get => -UpperRight.Y; set => SetSides(LowerLeft, UpperRight with { Y = -value }); }

    /// <summary>From the parent's pivot to this one.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Layout.Settle(_owner);
            return PlainLocalPosition;
        }
        set
        {
            Layout.Settle(_owner);
            AnchoredPosition = value - LocalOfAnchor;
        }
    }

    /// <summary>The pivot in pixels of the screen, or in units of the stage.</summary>
    public Vector2 WorldPosition
    {
        get => ToWorld.Translation;
        set => LocalPosition = _owner.Parent is { } parent && Matrix3x2.Invert(parent.Rect.ToWorld, out var back)
            ? Vector2.Transform(value, back)
            : value;
    }

    /// <summary>The product of the scales of this rectangle and all its ancestors.</summary>
    public Vector2 WorldScale => _scale * (_owner.Parent?.Rect.WorldScale ?? Vector2.One);

    /// <summary>The centre of the rectangle, in the same units as <see cref="WorldPosition"/>.</summary>
    public Vector2 WorldCenter => Vector2.Transform((new Vector2(0.5f) - _pivot) * Size, ToWorld);

    /// <summary>Width and height in the world, before any rotation.</summary>
    public Vector2 WorldExtent => Vector2.Abs(Size * WorldScale);

    /// <summary>The sum of the rotations of this rectangle and all its ancestors, in degrees.</summary>
    public float WorldRotation => _rotation + (_owner.Parent?.Rect.WorldRotation ?? 0);

    /// <summary>Transforms a position relative to this pivot into a world position.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            Layout.Settle(_owner);
            return PlainToWorld;
        }
    }

    /// <summary>The size as fractions of the root canvas. Like <see cref="CornerOnCanvas"/> it ignores scale and rotation, which may be animated.</summary>
    public Vector2 SizeOnCanvas { get => Size / Root._size; set => Size = value * Root._size; }

    /// <summary>The lower left corner, as fractions of the root canvas.</summary>
    public Vector2 CornerOnCanvas
    {
        get
        {
            Layout.Settle(_owner);
            return (OnRoot - _pivot * _size) / Root._size;
        }
        set => AnchoredPosition += (value - CornerOnCanvas) * Root._size;
    }

    /// <summary>The last known size, without running a pending layout pass.</summary>
    internal Vector2 PlainSize => _size;

    /// <summary>The size set by the program, before layout groups changed it. Usually 0 for a rectangle that stretches with its parent.</summary>
    internal Vector2 OwnSize => Vector2.Max(_given, Vector2.Zero);

    /// <summary>The cached preferred size of this object.</summary>
    internal ref CachedSize CachedSize => ref _wish;

    /// <summary>True if the layout group or aspect fitter of this object has to run.</summary>
    internal bool IsDue { get; set; }

    /// <summary>True if this object or a descendant <see cref="IsDue"/>.</summary>
    internal bool HasPendingLayout { get; set; }

    internal bool IsSettling { get; set; }

    internal Matrix3x2 ToParent
    {
        get
        {
            var at = PlainLocalPosition;
            if (_rotation == 0)
                return new(_scale.X, 0, 0, _scale.Y, at.X, at.Y);
            var (sin, cos) = MathF.SinCos(_rotation * MathF.PI / 180);
            return new(cos * _scale.X, sin * _scale.X, -sin * _scale.Y, cos * _scale.Y, at.X, at.Y);
        }
    }

    private Vector2 Span => _anchorMax - _anchorMin;

    private Vector2 ParentSize => _owner.Parent?.Rect._size ?? Vector2.Zero;

    /// <summary>The part of the size that comes from the parent's.</summary>
    private Vector2 Stretch
    {
        get
        {
            if (Span == Vector2.Zero)
                return Vector2.Zero;
            Layout.Settle(_owner);
            return Span * ParentSize;
        }
    }

    private Vector2 PlainLocalPosition => _anchored + LocalOfAnchor;

    private Matrix3x2 PlainToWorld => _owner.Parent is { } parent ? ToParent * parent.Rect.PlainToWorld : ToParent;

    private Vector2 LocalOfAnchor =>
        _owner.Parent?.Rect is { } parent ? (_anchorMin + Span * _pivot - parent._pivot) * parent._size : Vector2.Zero;

    private Vector2 LowerLeft => AnchoredPosition - _delta * _pivot;

    private Vector2 UpperRight => AnchoredPosition + _delta * (Vector2.One - _pivot);

    private ScreenRect Root => _owner.Parent?.Rect.Root ?? this;

    /// <summary>The pivot, from the root's lower left corner.</summary>
    private Vector2 OnRoot => _owner.Parent is { } parent ? PlainLocalPosition + parent.Rect.OnRoot : _pivot * _size;

    /// <summary>Ties all four sides to the parent's, with these distances.</summary>
    public void Fill(float left = 0, float right = 0, float top = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SetSides(new(left, bottom), new(-right, -top));
    }

    /// <summary>Moves the pivot and leaves the rectangle where it is.</summary>
    public void MovePivot(Vector2 pivot)
    {
        Layout.Settle(_owner);
        var shift = (pivot - _pivot) * _size;
        var turn = ToParent with { M31 = 0, M32 = 0 };
        var anchorShift = Span * (pivot - _pivot) * ParentSize;
        var before = _anchored;
        Pivot = pivot;
        AnchoredPosition = before + Vector2.Transform(shift, turn) - anchorShift;
    }

    /// <summary>Converts a world position to one relative to the lower left corner of this rectangle.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) + _pivot * _size : Vector2.Zero;

    /// <summary>Transforms from the box for drawing (origin in the upper left corner, y downwards) to positions relative to the parent's pivot.</summary>
    internal Matrix3x2 BoxToParent(Vector2 size) =>
        new Matrix3x2(1, 0, 0, -1, -_pivot.X * size.X, (1 - _pivot.Y) * size.Y) * ToParent;

    /// <summary>Call when the object has another parent, or the parent another size.</summary>
    internal void Follow()
    {
        var size = Span * ParentSize + _delta;
        if (size == _size)
            return;
        _size = size;
        _owner.Touch();
        Layout.Resized(_owner);
        foreach (var child in _owner.Children)
            child.Rect.Follow();
    }

    /// <summary>Called by layout groups. The corner is the upper left one, relative to the parent's upper left corner, with y downwards.</summary>
    internal void Place(Vector2 corner, Vector2 size)
    {
        _anchorMin = _anchorMax = new(0, 1);
        _delta = size;
        Follow();
        Move(ref _anchored, new(corner.X + size.X * _pivot.X, -(corner.Y + size.Y * (1 - _pivot.Y))));
    }

    internal void Fit(AspectFitter fitter)
    {
        _delta = fitter.Fit(_size) - Span * ParentSize;
        Follow();
    }

    private void SetSides(Vector2 lowerLeft, Vector2 upperRight)
    {
        SetDelta(upperRight - lowerLeft);
        AnchoredPosition = lowerLeft + _delta * _pivot;
    }

    private void SetDelta(Vector2 value)
    {
        // An unchanged width or height may come from a layout group: then it isn't the program's own.
        _given = new(value.X == _delta.X ? _given.X : value.X, value.Y == _delta.Y ? _given.Y : value.Y);
        Set(ref _delta, value);
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        _owner.Touch();
        Follow();
        Layout.Changed(_owner);
    }

    private void Move<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        (_owner.Parent ?? _owner).Touch();       // nothing changes inside this object, only in its parent
    }
}
