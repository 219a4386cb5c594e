using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// The place of an object: a rectangle in its parent's, y growing upwards. On a screen it counts canvas units;
/// on the stage, where parents have no size, it is simply a position in stage units.
/// </summary>
public sealed class ScreenRect
{
    private readonly SceneObject _owner;
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchored;
    private Vector2 _delta;
    private Vector2 _scale = Vector2.One;
    private float _rotation;
    private float _z;

    internal ScreenRect(SceneObject owner) => _owner = owner;

    /// <summary>Where the lower left corner is tied to the parent, as fractions of its size.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    /// <summary>Where the upper right corner is tied to the parent.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>Both anchors at once: the rectangle keeps its size and hangs at this point.</summary>
    public Vector2 Anchor
    {
        set
        {
            AnchorMin = value;
            AnchorMax = value;
        }
    }

    /// <summary>The point that positions speak of, as fractions of the own size. Setting it keeps the anchored position; <see cref="MovePivot"/> keeps the place.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>How much larger than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get
        {
            Layout.Settle(_owner);
            return _delta;
        }
        set => Set(ref _delta, value);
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

    /// <summary>Depth on the stage: larger is farther away.</summary>
    public float Z { get => _z; set => Move(ref _z, value); }

    /// <summary>The real size. Setting it keeps anchors and pivot.</summary>
    public Vector2 Size
    {
        get
        {
            Layout.Settle(_owner);
            return PlainSize;
        }
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }

    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>From the parent's pivot to this one.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Layout.Settle(_owner);
            return PlainLocalPosition;
        }
        set => AnchoredPosition = value - LocalOfAnchor;
    }

    /// <summary>The pivot in pixels of the screen, or in units of the stage.</summary>
    public Vector2 WorldPosition
    {
        get
        {
            Layout.Settle(_owner);
            return ToWorld.Translation;
        }
        set => LocalPosition = _owner.Parent is { } parent && Matrix3x2.Invert(parent.Rect.ToWorld, out var back)
            ? Vector2.Transform(value, back)
            : value;
    }

    /// <summary>The scales of all above and its own.</summary>
    public Vector2 WorldScale => _scale * (_owner.Parent?.Rect.WorldScale ?? Vector2.One);

    /// <summary>The middle of the rectangle, in the same pixels or units.</summary>
    public Vector2 WorldCenter => Vector2.Transform((new Vector2(0.5f) - _pivot) * Size, ToWorld);

    /// <summary>Width and height in the world, before any rotation.</summary>
    public Vector2 WorldExtent => Vector2.Abs(Size * WorldScale);

    /// <summary>From this rectangle, seen from its pivot, to the world.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            Layout.Settle(_owner);
            return _owner.Parent is { } parent ? ToParent * parent.Rect.ToWorld : ToParent;
        }
    }

    /// <summary>The size by the numbers as they stand, without asking the layout.</summary>
    internal Vector2 PlainSize => (_anchorMax - _anchorMin) * ParentSize + _delta;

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

    private Vector2 PlainLocalPosition => _anchored + LocalOfAnchor;

    private Vector2 ParentSize => _owner.Parent?.Rect.PlainSize ?? Vector2.Zero;

    private Vector2 LocalOfAnchor
    {
        get
        {
            if (_owner.Parent?.Rect is not { } parent)
                return Vector2.Zero;
            return (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot) * parent.PlainSize;
        }
    }

    /// <summary>Ties all four sides to the parent's, with these distances.</summary>
    public void Fill(float left = 0, float right = 0, float top = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-left - right, -top - bottom);
        AnchoredPosition = new(left * (1 - _pivot.X) - right * _pivot.X, bottom * (1 - _pivot.Y) - top * _pivot.Y);
    }

    /// <summary>Moves the pivot and leaves the rectangle where it is.</summary>
    public void MovePivot(Vector2 pivot)
    {
        var shift = (pivot - _pivot) * Size;
        var (before, turn) = (AnchoredPosition, ToParent with { M31 = 0, M32 = 0 });
        var anchorShift = (_anchorMax - _anchorMin) * (pivot - _pivot) * ParentSize;
        Pivot = pivot;
        AnchoredPosition = before + Vector2.Transform(shift, turn) - anchorShift;
    }

    /// <summary>A point of the world as seen from this rectangle's lower left corner.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) + _pivot * PlainSize : Vector2.Zero;

    /// <summary>From the box that is drawn – origin in the upper left corner, y downwards – to the parent's pivot.</summary>
    internal Matrix3x2 BoxToParent(Vector2 size) =>
        new Matrix3x2(1, 0, 0, -1, -_pivot.X * size.X, (1 - _pivot.Y) * size.Y) * ToParent;

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        _owner.Touch();
        Layout.Changed(_owner);
    }

    private void Move<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        _owner.Touch();
        Layout.Moved(_owner);
    }
}
