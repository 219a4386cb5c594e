using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Finds the objects under the pointer and sends them its events. See <see cref="PointerEvent"/>.</summary>
public sealed class Pointer
{
    /// <summary>Canvas units that a press may move before it is a drag.</summary>
    public const float DragThreshold = 36;

    private List<SceneObject> _over = [];
    private SceneObject? _hit;
    private Vector2? _position;                  // null before the mouse has first moved and while it is outside the window
    private Press? _press;
    private PointerShape _shape;
    private readonly Series _taps = new(isByKeys: false), _keys = new(isByKeys: true);

    /// <summary>The topmost object under the pointer.</summary>
    public static SceneObject? Hit => Instance._hit;

    private static Pointer Instance => Services.Get<Pointer>();

    /// <summary>The pointer is on this object or on something below it in the tree.</summary>
    public static bool IsOver(SceneObject target) => Instance._over.Contains(target);

    /// <summary>The object that a press at this position would hit, or null.</summary>
    /// <param name="position">Pixels from the lower left corner.</param>
    public static SceneObject? Find(Vector2 position) => Host.Current.Painter.Hit(position)?.Owner;

    /// <summary>Passes an event on to the next object above <paramref name="from"/> that handles this kind of event.</summary>
    public static void HandOn<T>(SceneObject from, PointerEvent e, Action<T, PointerEvent> tell) where T : class =>
        Send(Nearest<T>(from.Parent), e, tell);

    /// <summary>Call when a page opens by itself: quick taps are ignored until the reader has paused, so that she presses no button she hasn't seen.</summary>
    public static void AwaitPause()
    {
        Instance._taps.AwaitPause();
        Instance._keys.AwaitPause();
    }

    internal static void Take(List<InputEvent> events)
    {
        foreach (var input in events)
            Instance.Take(input);
        Instance.Look();
        Instance.Drag();
        Instance._taps.Look();
        Instance._keys.Look();
        Instance.ShowShape();
    }

    /// <summary>False if the last Enter or Space belongs to a quick series that began before this object was there: see <see cref="Series"/>.</summary>
    internal static bool IsKeyMeantFor(SceneObject target) => Instance._keys.IsMeantFor(target);

    /// <summary>Call when the reader has moved the selection or typed: she has seen what is on the screen, so her next key press begins a new series.</summary>
    internal static void EndKeys() => Instance._keys.End();

    /// <summary>Treats a key pressed in this frame as a tap on an object, if a tap on the object's centre would reach it.</summary>
    public static void HearKey(SceneObject target, Key key)
    {
        if (Input.WasPressed(key) && Nearest<IPointerClick>(Find(target.Rect.WorldCenter)) == target)
            PressByKey(target, key);
    }

    /// <summary>Sends an object the events of a pointer press and release.</summary>
    internal static void PressByKey(SceneObject target, Key key)
    {
        Input.Use(key);                          // otherwise a page opened by this press would react to the key, too
        if (!IsKeyMeantFor(target))
            return;
        var e = new PointerEvent { Position = target.Rect.WorldCenter, Hit = target };
        Send<IPointerClick>(target, e, static (handler, _) => handler.OnPress(true));
        Send<IPointerDown>(target, e, static (handler, e) => handler.OnPointerDown(e));
        Send<IPointerClick>(target, e, static (handler, _) => handler.OnPress(false));
        Send<IPointerUp>(target, e, static (handler, e) => handler.OnPointerUp(e));
        Send<IPointerClick>(target, e, static (handler, e) => handler.OnPointerClick(e));
    }

    /// <summary>Scrolls what lies in the middle of the screen, as the mouse wheel would.</summary>
    internal static void Turn(int notches)
    {
        var middle = Host.Current.ScreenSize / 2;
        var hit = Find(middle);
        Send<IWheel>(Nearest<IWheel>(hit), new() { Position = middle, Hit = hit, Wheel = new(0, notches) }, static (handler, e) => handler.OnWheel(e));
    }

    private void Take(InputEvent input)
    {
        switch (input)
        {
            case InputEvent.PointerMoved moved:
                _position = moved.Position;
                break;
            case InputEvent.PointerLeft:
                _position = null;
                break;
            case InputEvent.PointerPressed pressed:
                _position = pressed.Position;
                Begin(pressed.Position);
                break;
            case InputEvent.PointerReleased released:
                _position = released.Position;
                End(released.Position);
                break;
            case InputEvent.Wheel wheel when _position is { } position:
                Look();
                _taps.End();
                Send<IWheel>(Nearest<IWheel>(_hit),
                    new() { Position = position, Hit = _hit, Wheel = wheel.Notches }, static (handler, e) => handler.OnWheel(e));
                break;
            case InputEvent.KeyPressed { Key: Key.Enter or Key.Space, IsRepeat: false }:
                _keys.Press(Selection.Current?.Rect.WorldCenter ?? Host.Current.ScreenSize / 2);
                Selection.Take(input);
                break;
            default:
                Selection.Take(input);
                break;
        }
    }

    private void Begin(Vector2 position)
    {
        if (_press != null)
            End(position);
        Look();
        var (down, click) = (Nearest<IPointerDown>(_hit), Nearest<IPointerClick>(_hit));
        _taps.Press(position, _hit == null ? 0 : DragThreshold * UnitOf(_hit));
        if (_taps.IsMeantFor(click))
            Selection.LeaveUnless(Nearest<ISelectable>(_hit), isBeside: click == null || Handles<AllowQuickTaps>(click));
        else
            (down, click) = (down == click ? Nearest<IPointerDown>(click?.Parent) : down, null);       // ignored, but a list around it can be dragged
        var press = new Press(position, _hit) { Told = position, Down = down, Click = click };
        _press = press;
        var e = press.Event(position);
        Send<IPointerClick>(press.Click, e, static (handler, _) => handler.OnPress(true));
        Send<IPointerDown>(press.Down, e, static (handler, e) => handler.OnPointerDown(e));
        Send<IPotentialDrag>(Nearest<IPotentialDrag>(press.Hit), e, static (handler, e) => handler.OnPotentialDrag(e));
        if (!e.IsNoClick)
            return;
        _taps.End();
        Send<IPointerClick>(press.Click, e, static (handler, _) => handler.OnPress(false));
        press.Click = null;
    }

    private void Drag()
    {
        if (_press is not { } press || _position is not { } position || position == press.Told)
            return;
        if (!press.IsDrag && !BeginDrag(press, position))
            return;
        press.Told = position;
        Send<IDrag>(press.Drag, press.Event(position), static (handler, e) => handler.OnDrag(e));
    }

    /// <summary>Returns false while the press hasn't moved far enough, or if nothing here can be dragged.</summary>
    private static bool BeginDrag(Press press, Vector2 position)
    {
        // Slightly less than the threshold, so that rounding errors don't prevent a drag of exactly that distance.
        if (press.Hit == null || Vector2.Distance(position, press.Start) < (DragThreshold - 0.01f) * UnitOf(press.Hit))
            return false;
        var begin = Nearest<IBeginDrag>(press.Hit);
        press.Drag = Nearest<IDrag>(press.Hit);
        press.EndDrag = Nearest<IEndDrag>(press.Hit);
        if (begin == null && press.Drag == null && press.EndDrag == null)
            return false;
        press.IsDrag = true;
        Instance._taps.End();
        Send<IPointerClick>(press.Click, press.Event(position), static (handler, _) => handler.OnPress(false));
        Send<IBeginDrag>(begin, press.Event(position), static (handler, e) => handler.OnBeginDrag(e));
        return true;
    }

    private void End(Vector2 position)
    {
        if (_press is not { } press)
            return;
        Look();
        if (!press.IsDrag)
            Drag();                              // moved and released within one frame
        _press = null;
        var e = press.Event(position);
        var up = Handles<IPointerUp>(press.Down) ? press.Down : Nearest<IPointerUp>(press.Hit);
        Send<IPointerUp>(up, e, static (handler, e) => handler.OnPointerUp(e));
        if (press.IsDrag)
        {
            Send<IEndDrag>(press.EndDrag, e, static (handler, e) => handler.OnEndDrag(e));
            return;
        }
        Send<IPointerClick>(press.Click, e, static (handler, _) => handler.OnPress(false));
        if (press.Click == Nearest<IPointerClick>(_hit))
            Send<IPointerClick>(press.Click, e, static (handler, e) => handler.OnPointerClick(e));
    }

    /// <summary>Updates the object under the pointer. Also needed while the pointer stands still, because objects may move, appear or disappear.</summary>
    private void Look()
    {
        var hit = _position is { } position ? Host.Current.Painter.Hit(position)?.Owner : null;
        if (hit == _hit)
            return;
        _hit = hit;
        var left = _over;
        _over = [];
        for (var at = hit; at != null; at = at.Parent)
            _over.Add(at);
        var entered = _over;
        var e = new PointerEvent { Position = _position ?? Input.PointerPosition, Hit = hit };
        foreach (var target in left)
        {
            if (!entered.Contains(target))
                Send<IPointerExit>(target, e, static (handler, e) => handler.OnPointerExit(e));
        }
        foreach (var target in entered)
        {
            if (!left.Contains(target))
                Send<IPointerEnter>(target, e, static (handler, e) => handler.OnPointerEnter(e));
        }
    }

    /// <summary>Sets the pointer shape for the object under it. Called every frame, because a button may be disabled while the pointer stands still.</summary>
    private void ShowShape()
    {
        var shape = PointerShape.Arrow;
        if (Nearest<IPointerClick>(_hit) is { } target)
        {
            foreach (var component in target.Components)
            {
                if (component is IPointerClick click && component.IsRunning && click.Shape != default)
                    shape = click.Shape;
            }
        }
        if (shape == _shape)
            return;
        _shape = shape;
        Host.Current.SetPointerShape(shape);
    }

    private static float UnitOf(SceneObject target)
    {
        while (target.Parent != null)
            target = target.Parent;
        return target.Rect.Scale.X;
    }

    private static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        while (from != null && !Handles<T>(from))
            from = from.Parent;
        return from;
    }

    private static bool Handles<T>(SceneObject? target) where T : class
    {
        if (target == null)
            return false;
        foreach (var component in target.Components)
        {
            if (component is T && component.IsRunning)
                return true;
        }
        return false;
    }

    private static void Send<T>(SceneObject? target, PointerEvent e, Action<T, PointerEvent> tell) where T : class
    {
        if (target == null)
            return;
        foreach (var component in target.Components)
        {
            if (component is T handler && component.IsRunning)
                component.Guard(() => tell(handler, e));
        }
    }

    /// <summary>
    /// A series of quick presses at one place, as by a reader who taps through a text. They only press what was there at the first one:
    /// she hasn't seen what has appeared since, and it may cost something. Only <see cref="AllowQuickTaps"/> allows a press, after a delay.
    /// </summary>
    private sealed class Series(bool isByKeys)
    {
        private const double Pause = 0.5, LongPause = 1;

        private Vector2 _place;
        private (SceneObject? Hit, SceneObject? Field) _there;
        private double? _changedAt;
        private double _lastAt = -LongPause;
        private double _pause = Pause;

        private static double Now => Host.Current.Time;

        /// <summary>Called every frame, because an object may appear and disappear between two presses.</summary>
        public void Look()
        {
            if (Now - _lastAt >= _pause || Find() is var there && there == _there)
                return;
            if (!Handles<TemporaryCover>(_there.Hit))
                _changedAt = Now;
            _there = there;
        }

        /// <param name="reach">Distance in pixels up to which a press counts as being at the same place; unlimited for keys.</param>
        public void Press(Vector2 place, float reach = float.PositiveInfinity)
        {
            Look();
            if (Now - _lastAt >= _pause || Vector2.Distance(place, _place) > reach)
            {
                (_place, _changedAt, _pause) = (place, null, Pause);
                _there = Find();
            }
            _lastAt = Now;
        }

        /// <summary>False if the last press belongs to a series that began before the present object was there.</summary>
        public bool IsMeantFor(SceneObject? target) => _changedAt is not { } since || Now - _lastAt >= _pause
            || target?.Get<AllowQuickTaps>() is { IsRunning: true } way && Now - since >= way.After;

        /// <summary>Ends the series, because the reader has scrolled, dragged, typed or moved the selection: she has seen what is on the screen.</summary>
        public void End() => _lastAt = -LongPause;

        public void AwaitPause() => (_changedAt, _lastAt, _pause) = (Now, Now, LongPause);

        private (SceneObject? Hit, SceneObject? Field) Find() => (Nearest<IPointerClick>(Pointer.Find(_place)), isByKeys ? Selection.Field : null);
    }

    /// <summary>The state of a press, from the button going down to its release.</summary>
    private sealed class Press(Vector2 start, SceneObject? hit)
    {
        public Vector2 Start => start;

        public SceneObject? Hit => hit;

        /// <summary>The position of the last drag event.</summary>
        public Vector2 Told { get; set; }

        public bool IsDrag { get; set; }

        public SceneObject? Down { get; init; }

        public SceneObject? Click { get; set; }

        public SceneObject? Drag { get; set; }

        public SceneObject? EndDrag { get; set; }

        public PointerEvent Event(Vector2 position) => new() { Position = position, Hit = hit };
    }
}
