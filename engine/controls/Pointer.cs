using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Finds what the pointer touches and tells the components there. See <see cref="PointerEvent"/>.</summary>
public sealed class Pointer
{
    /// <summary>Canvas units that a press may move before it is a drag.</summary>
    public const float DragThreshold = 36;

    private List<SceneObject> _over = [];
    private SceneObject? _hit;
    private Vector2? _position;                  // none before the mouse has moved and while it is outside
    private Press? _press;
    private PointerShape _shape;
    private readonly Series _taps = new(isByKeys: false), _keys = new(isByKeys: true);

    /// <summary>The topmost object under the pointer.</summary>
    public static SceneObject? Hit => Instance._hit;

    private static Pointer Instance => Services.Get<Pointer>();

    /// <summary>The pointer is on this object or on something below it in the tree.</summary>
    public static bool IsOver(SceneObject target) => Instance._over.Contains(target);

    /// <summary>What a press there would hit.</summary>
    /// <param name="position">Pixels from the lower left corner.</param>
    public static SceneObject? Find(Vector2 position) => Host.Current.Painter.Hit(position)?.Owner;

    /// <summary>Lets the next handler above an object have its event as well.</summary>
    public static void HandOn<T>(SceneObject from, PointerEvent e, Action<T, PointerEvent> tell) where T : class =>
        Send(Nearest<T>(from.Parent), e, tell);

    /// <summary>What is there now has come by itself. Who taps on where she was isn't heard before she has paused.</summary>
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

    /// <summary>Enter or Space was pressed for this object, and not for one that was there before.</summary>
    internal static bool IsKeyMeantFor(SceneObject target) => Instance._keys.IsMeantFor(target);

    /// <summary>Who has moved on by keys, or typed, has seen where she is: the next press is a first one.</summary>
    internal static void EndKeys() => Instance._keys.End();

    /// <summary>A key that went down in this frame is a tap on an object, if a tap on its middle would reach it.</summary>
    public static void HearKey(SceneObject target, Key key)
    {
        if (Input.WasPressed(key) && Nearest<IPointerClick>(Find(target.Rect.WorldCenter)) == target)
            PressByKey(target, key);
    }

    /// <summary>Does to this very object what a press and release of the pointer would do.</summary>
    internal static void PressByKey(SceneObject target, Key key)
    {
        Input.Use(key);                          // else what appears by this press would hear it, too
        if (!IsKeyMeantFor(target))
            return;
        var e = new PointerEvent { Position = target.Rect.WorldCenter, Hit = target };
        Send<IPointerClick>(target, e, static (handler, _) => handler.OnPress(true));
        Send<IPointerDown>(target, e, static (handler, e) => handler.OnPointerDown(e));
        Send<IPointerClick>(target, e, static (handler, _) => handler.OnPress(false));
        Send<IPointerUp>(target, e, static (handler, e) => handler.OnPointerUp(e));
        Send<IPointerClick>(target, e, static (handler, e) => handler.OnPointerClick(e));
    }

    /// <summary>Does to what lies in the middle of the screen what the wheel would do.</summary>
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
                Send<IWheel>(Nearest<IWheel>(_hit), new() { Position = position, Hit = _hit, Wheel = wheel.Notches }, static (handler, e) => handler.OnWheel(e));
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
            (down, click) = (down == click ? Nearest<IPointerDown>(click?.Parent) : down, null);       // the list around it can be dragged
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

    /// <summary>False while the press hasn't moved far enough, or when nobody here can be dragged.</summary>
    private static bool BeginDrag(Press press, Vector2 position)
    {
        // A little less, so that rounding can't eat the step.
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

    /// <summary>Sees what is under the pointer now: things also move away under a pointer that stands still.</summary>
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

    /// <summary>In each frame: a button may go off under a pointer that stands still.</summary>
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
    /// Quick presses at one place. They mean what was there at the first: what has come since, nobody has seen.
    /// What only leads on hears them again when it has stood there for a moment: who taps on and on gets on.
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

        /// <summary>In each frame: something may come and go between two presses.</summary>
        public void Look()
        {
            if (Now - _lastAt >= _pause || Find() is var there && there == _there)
                return;
            if (!Handles<TemporaryCover>(_there.Hit))
                _changedAt = Now;
            _there = there;
        }

        /// <param name="reach">How far away a press is still at the same place. Keys have but one.</param>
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

        /// <summary>The last press was for this object.</summary>
        public bool IsMeantFor(SceneObject? target) => _changedAt is not { } since || Now - _lastAt >= _pause || target?.Get<AllowQuickTaps>() is { IsRunning: true } way && Now - since >= way.After;

        /// <summary>Things have moved under her own hand: she has seen what came.</summary>
        public void End() => _lastAt = -LongPause;

        public void AwaitPause() => (_changedAt, _lastAt, _pause) = (Now, Now, LongPause);

        private (SceneObject? Hit, SceneObject? Field) Find() => (Nearest<IPointerClick>(Pointer.Find(_place)), isByKeys ? Selection.Field : null);
    }

    /// <summary>From the button going down to its release.</summary>
    private sealed class Press(Vector2 start, SceneObject? hit)
    {
        public Vector2 Start => start;

        public SceneObject? Hit => hit;

        /// <summary>The last position that a drag event held.</summary>
        public Vector2 Told { get; set; }

        public bool IsDrag { get; set; }

        public SceneObject? Down { get; init; }

        public SceneObject? Click { get; set; }

        public SceneObject? Drag { get; set; }

        public SceneObject? EndDrag { get; set; }

        public PointerEvent Event(Vector2 position) => new() { Position = position, Hit = hit };
    }
}
