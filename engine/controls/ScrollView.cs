using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// Scrolls content that is larger than the rectangle around it, by drag and by wheel; after a quick drag it slows down
/// gradually. Drags in a direction that it doesn't scroll go to the view around it: a row passes on vertical drags to its page.
/// </summary>
public sealed class ScrollView : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IWheel
{
    private const float WheelStep = 180;         // canvas units per notch
    private const float Slowing = 0.95f;         // factor for the speed in each frame
    private const float Slowest = 20;            // canvas units per second; slower content stops

    private Vector2 _last;
    private Vector2 _pull;
    private Glide? _glide;
    private Vector2 _range;
    private bool _isHandingOn;

    /// <summary>The object that is scrolled. The rectangle of its parent is the visible area.</summary>
    public required SceneObject Content { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>Canvas units per second. Exactly 0 at rest, and never 0 while the content is dragged or moves.</summary>
    public Vector2 Velocity { get; private set; }

    public bool IsDragged { get; private set; }

    /// <summary>How far the content is scrolled, in canvas units from its left and its top.</summary>
    public Vector2 Scrolled
    {
        get
        {
            var corner = Content.Rect.LocalPosition + new Vector2(-Content.Rect.Pivot.X, 1 - Content.Rect.Pivot.Y) * ContentSize;
            var view = View.Size;
            corner += View.Pivot * view;
            return new(-corner.X, corner.Y - view.Y);
        }
        set
        {
            var move = Vector2.Clamp(value, Vector2.Zero, Range) - Scrolled;
            if (move != Vector2.Zero)
                Content.Rect.AnchoredPosition += new Vector2(-move.X, move.Y);
        }
    }

    /// <summary>How far it can be scrolled.</summary>
    public Vector2 Range => Vector2.Max(ContentSize - View.Size, Vector2.Zero);

    /// <summary>From 0 to 1: x is 0 at the left, y is 1 at the top.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (scrolled, range) = (Scrolled, Range);
            return new(range.X == 0 ? 0 : scrolled.X / range.X, range.Y == 0 ? 1 : 1 - scrolled.Y / range.Y);
        }
        set
        {
            Stop();
            Scrolled = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    private ScreenRect View => Content.Parent!.Rect;

    private Vector2 ContentSize => Content.Rect.Size * Content.Rect.Scale;

    /// <summary>Scrolls smoothly to a position. A drag interrupts it.</summary>
    public void GlideTo(Vector2 scrolled, float seconds = 0.3f)
    {
        Stop();
        var (from, to) = (Scrolled, Vector2.Clamp(scrolled, Vector2.Zero, Range));
        if (from == to)
            return;
        _glide = new(from, to, seconds);
        Velocity = _glide.Speed;
    }

    public void Stop()
    {
        Velocity = Vector2.Zero;
        _glide = null;
    }

    public void OnPotentialDrag(PointerEvent e)
    {
        _last = e.Position;
        if (_glide == null)
        {
            e.IsNoClick |= Velocity != Vector2.Zero;
            Velocity = Vector2.Zero;
        }
        // The drag may be passed on to the outer view, which then needs to know where it began.
        Pointer.HandOn<IPotentialDrag>(Owner, e, static (handler, e) => handler.OnPotentialDrag(e));
    }

    public void OnBeginDrag(PointerEvent e)
    {
        var way = Vector2.Abs(e.Position - _last);
        _isHandingOn = way.X > way.Y ? !Horizontal : !Vertical;
        if (_isHandingOn)
        {
            Pointer.HandOn<IBeginDrag>(Owner, e, static (handler, e) => handler.OnBeginDrag(e));
            return;
        }
        Stop();
        IsDragged = true;
    }

    public void OnDrag(PointerEvent e)
    {
        if (_isHandingOn)
            Pointer.HandOn<IDrag>(Owner, e, static (handler, e) => handler.OnDrag(e));
        else
            Pull(e);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (_isHandingOn)
        {
            _isHandingOn = false;
            Pointer.HandOn<IEndDrag>(Owner, e, static (handler, e) => handler.OnEndDrag(e));
            return;
        }
        Pull(e);
        Measure();
        IsDragged = false;
    }

    public void OnWheel(PointerEvent e)
    {
        float notches = e.Wheel.Y != 0 ? e.Wheel.Y : e.Wheel.X;
        if (!Vertical && e.Wheel.Y != 0)
        {
            Pointer.HandOn<IWheel>(Owner, e, static (handler, e) => handler.OnWheel(e));
            return;
        }
        Stop();
        Scrolled += (e.Wheel.Y != 0 ? Vector2.UnitY : Vector2.UnitX) * notches * WheelStep;
    }

    protected override void OnDeactivate()
    {
        IsDragged = false;
        Stop();
    }

    protected override void OnFrame()
    {
        if (IsDragged)
            Measure();
        else if (_glide is { } glide)
            Step(glide);
        else if (Velocity != Vector2.Zero)
            Coast();
    }

    protected override void OnAfterFrame()
    {
        // A content or a view of another size may have left the content outside its range.
        if (Range is var range && range == _range)
            return;
        _range = range;
        Scrolled = Scrolled;
    }

    private void Pull(PointerEvent e)
    {
        var move = (e.Position - _last) / View.WorldScale;
        _last = e.Position;
        move = new(Horizontal ? -move.X : 0, Vertical ? move.Y : 0);
        Scrolled += move;
        _pull += move;
    }

    /// <summary>Updates the average speed of the drag. It stays above 0 while the content is held still, because 0 means that it has come to rest.</summary>
    private void Measure()
    {
        var speed = Vector2.Lerp(Velocity, _pull / Host.FrameLength, 0.4f);
        _pull = Vector2.Zero;
        if (speed.Length() >= Slowest)
            Velocity = speed;
    }

    private void Step(Glide glide)
    {
        glide.Time += Host.FrameLength;
        Scrolled = glide.Place;
        Velocity = glide.Speed;
        if (glide.Left == 0)
            Stop();
    }

    private void Coast()
    {
        var before = Scrolled;
        Scrolled += Velocity * Host.FrameLength;
        Velocity *= Slowing;
        if (Scrolled == before || Velocity.Length() < Slowest)
            Velocity = Vector2.Zero;
    }

    /// <summary>A scroll movement that slows down towards its end.</summary>
    private sealed class Glide(Vector2 from, Vector2 to, float seconds)
    {
        public float Time { get; set; }

        public float Left => Math.Max(0, 1 - Time / seconds);

        public Vector2 Place => to + (from - to) * (Left * Left * Left);

        public Vector2 Speed => (to - from) * (3 * Left * Left / seconds);
    }
}
