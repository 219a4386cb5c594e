using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The direction in which the list is scrolled: Up is towards its top, so the pointer moves down.</summary>
internal enum DragVerticalDirection { None, Up, Down }

internal enum DragHorizontalDirection { None, Left, Right }

/// <summary>
/// Base of scrolling lists: follows a drag, moves on with inertia after a swipe, and scrolls to what is selected by keyboard.
/// The content is anchored to the upper left corner of the viewport. Positive steps move it up or to the right.
/// </summary>
internal abstract class AIOScrollRect(int axis) : VantorUI, IPointerDown, IPointerUp, IDrag, IEndDrag, IWheel
{
    /// <summary>The part of the remaining distance that is scrolled in each frame after a large step, such as a turn of the mouse wheel.</summary>
    private const float Stride = 0.35f;

    internal required ScreenRect viewport;
    internal required ScreenRect content;

    /// <summary>The speed after a swipe is the average of this number of last steps.</summary>
    internal int offsetsAveraged = 4;

    /// <summary>The part of its speed that a gliding list loses in a frame.</summary>
    internal float decelration = 0.05f;

    /// <summary>Pixels that a notch of the wheel moves.</summary>
    internal float scrollSensitivity = 100;

    protected DragHorizontalDirection _dragHorizontalDirection;
    protected ScreenRect _canvasRect = null!;

    private readonly Queue<float> _offsets = [];
    private (Vector2 View, Vector2 Content) _sizes;
    private Vector2? _lastSample;
    private bool _isFirstStep;
    private bool _hasStepped;
    private float _remaining;
    private SceneObject? _selected;
    private bool _isSelectedAway;

    public delegate void OnValueChanged();

    public delegate void OnPointerStateChanged();

    /// <summary>Raised when the list has moved, has tried to move beyond its end, or has changed its size.</summary>
    public event OnValueChanged? onValueChanged;

    public event OnPointerStateChanged? onPointerStateChanged;

    /// <summary>From a press to the end of the drag. A press without a drag leaves it on until the next drag has ended.</summary>
    public bool pointerState { get; private set; }

    /// <summary>Canvas units a frame.</summary>
    public float Velocity { get; set; }

    public DragVerticalDirection DraggingVerticalDirection { get; protected set; }

    /// <summary>How far it can be scrolled.</summary>
    public float ScrollRange => MathF.Max(0, content.Size[axis] - viewport.Size[axis]);

    /// <summary>How far it is scrolled, in canvas units.</summary>
    public float Scrolled => MathF.Abs(Position);

    /// <summary>1 at the start of the list, 0 at its end and when there is nothing to scroll.</summary>
    protected float NormalizedPosition => ScrollRange is > 0 and var range ? 1 - Scrolled / range : 0;

    protected override bool IsPart => true;

    /// <summary>The part of the viewport, on the axis of this list, that isn't covered by anything.</summary>
    protected virtual (float Low, float High) OpenPart => (0, viewport.Size[axis]);

    /// <summary>Where the content stands on the axis of this list.</summary>
    protected float Position
    {
        get => content.AnchoredPosition[axis];
        set
        {
            var place = content.AnchoredPosition;
            place[axis] = value;
            content.AnchoredPosition = place;
        }
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        e.IsNoClick |= Velocity != 0;
        Rest();
        _offsets.Clear();
        (_lastSample, _isFirstStep) = (ToCanvas(e.Position), true);
        pointerState = true;
        onPointerStateChanged?.Invoke();
    }

    public virtual void OnPointerUp(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e) => StepBy(TakeSample(e));

    public virtual void OnEndDrag(PointerEvent e)
    {
        var step = TakeSample(e);
        (DraggingVerticalDirection, _dragHorizontalDirection) = (default, default);
        StepBy(step);
        LetGo();
    }

    public virtual void OnWheel(PointerEvent e)
    {
        Velocity = 0;
        // A positive turn scrolls towards the end of the list: the content of a column moves up, that of a row to the left.
        float notches = axis == 0 ? -(e.Wheel.X != 0 ? e.Wheel.X : e.Wheel.Y) : e.Wheel.Y;
        ScrollSmoothly(notches * scrollSensitivity * ToCanvas(Vector2.One).Y);
    }

    /// <summary>Ends a drag. The list moves on with the average speed of the last steps.</summary>
    public void LetGo()
    {
        (DraggingVerticalDirection, _dragHorizontalDirection) = (default, default);
        Velocity = _offsets.Sum() / offsetsAveraged;
        if (Within(Position + MathF.Sign(Velocity)) == Position)
            Velocity = 0;
        _offsets.Clear();
        _lastSample = null;
        pointerState = false;
        onPointerStateChanged?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var root = Owner;
        while (root.Parent != null)
            root = root.Parent;
        _canvasRect = root.Rect;
    }

    protected override void OnDeactivate() => Rest();

    protected override void OnAfterFrame()
    {
        if (_lastSample != null && !_hasStepped)
            RecordStep(0);                       // a step of 0, so that the list doesn't move on after the pointer was held still
        _hasStepped = false;
        var sizes = (viewport.Size, content.Size);
        bool isDue = sizes != _sizes || Velocity != 0;
        _sizes = sizes;
        Velocity = MathF.Sign(Velocity) * MathF.Floor(MathF.Abs(Velocity) * (1 - decelration));
        if (isDue)
            OffsetContent(Velocity);
        FollowSelection();
        if (_remaining != 0)
            ScrollSmoothly();
    }

    /// <summary>Moves the content by a step, as far as there is content.</summary>
    protected virtual void OffsetContent(float step)
    {
        Position = Within(Position + step);
        onValueChanged?.Invoke();
    }

    /// <summary>Whether the list has to wait before it scrolls, because something else, such as a header, is still moving.</summary>
    protected virtual bool MustWait(float step) => false;

    protected void SetPosition(float position)
    {
        Position = Within(position);
        onValueChanged?.Invoke();
    }

    /// <summary>Scrolls smoothly to a position. The list ignores all input meanwhile.</summary>
    /// <param name="speedFactor">1 takes a second.</param>
    protected void AutoScroll(float end, float speedFactor, bool resetPositionBeforeScroll) =>
        StartRoutine(nameof(ScrollRoutine), ScrollRoutine(end, speedFactor, resetPositionBeforeScroll));

    /// <summary>Returns how far the pointer has moved since the last call, and sets the directions of the drag.</summary>
    protected Vector2 TakeSample(PointerEvent e)
    {
        var now = ToCanvas(e.Position);
        var before = _lastSample;
        _lastSample = now;
        if (before == null)
            return Vector2.Zero;
        var step = now - before.Value;
        DraggingVerticalDirection = step.Y < 0 ? DragVerticalDirection.Up : DragVerticalDirection.Down;
        _dragHorizontalDirection = step.X < 0 ? DragHorizontalDirection.Left : DragHorizontalDirection.Right;
        return step;
    }

    protected void StepBy(Vector2 way)
    {
        float step = way[axis];
        RecordStep(step);
        // A drag begins only when the pointer has moved some way. The list catches up with it smoothly.
        if (_isFirstStep)
            ScrollSmoothly(step);
        else
            OffsetContent(step);
        _isFirstStep = false;
    }

    /// <summary>Cancels the rest of a smooth scroll.</summary>
    protected void StandStill() => _remaining = 0;

    private void Rest()
    {
        Velocity = 0;
        StandStill();
    }

    private Vector2 ToCanvas(Vector2 pixels) => pixels * _canvasRect.Size / Host.Current.ScreenSize;

    private float Within(float position) => axis == 0 ? Math.Clamp(position, -ScrollRange, 0) : Math.Clamp(position, 0, ScrollRange);

    private void RecordStep(float step)
    {
        _hasStepped = true;
        _offsets.Enqueue(step);
        if (_offsets.Count > offsetsAveraged)
            _offsets.Dequeue();
    }

    private void ScrollSmoothly(float step)
    {
        _remaining += step;
        ScrollSmoothly();
    }

    private void ScrollSmoothly()
    {
        if (MustWait(_remaining))
            return;
        float step = MathF.Abs(_remaining) < 3 ? _remaining : MathF.Round(_remaining * Stride);
        _remaining -= step;
        var direction = DraggingVerticalDirection;
        DraggingVerticalDirection = step < 0 ? DragVerticalDirection.Up : DragVerticalDirection.Down;
        OffsetContent(step);
        DraggingVerticalDirection = direction;
        _remaining = Within(Position + _remaining) - Position;   // drops the part that leads beyond the end of the list
    }

    private void FollowSelection()
    {
        var selected = Selection.IsByKeys ? Selection.Current : null;
        if (selected != _selected)
        {
            _selected = selected;
            _isSelectedAway = selected != null && IsInContent(selected);
        }
        if (!_isSelectedAway)
            return;
        _remaining = StepTo(selected!.Rect);
        _isSelectedAway = _remaining != 0;
    }

    private bool IsInContent(SceneObject item)
    {
        for (var at = item.Parent; at != null; at = at.Parent)
        {
            if (at == content.Owner)
                return true;
        }
        return false;
    }

    /// <summary>The step that brings an item into view with some room around it.</summary>
    private float StepTo(ScreenRect item)
    {
        var (low, high) = OpenPart;
        float room = Math.Min(Theme.SectionGap, (high - low) / 4);
        (low, high) = (low + room, high - room);
        float middle = viewport.FromWorld(item.WorldCenter)[axis];
        float half = Math.Min(item.WorldExtent[axis] / viewport.WorldScale[axis], high - low) / 2;
        float step = Math.Max(0, low - (middle - half)) + Math.Min(0, high - (middle + half));
        return Within(Position + step) - Position;
    }

    private async Coroutine ScrollRoutine(float end, float speedFactor, bool startsAtZero)
    {
        var curve = CubicBezierCurve.EaseOut;
        float start = startsAtZero ? 0 : Position;
        Enabled = false;
        try
        {
            await Tween.Value(0, 1, 1 / speedFactor, time => SetPosition(float.Lerp(start, end, curve.GetPoint(time).Y)), Ease.Linear);
            SetPosition(end);
        }
        finally
        {
            Enabled = true;                      // also when its page is hidden half-way
        }
    }
}
