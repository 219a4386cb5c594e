using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Holds the selected object, which receives key presses, and selects the next one with arrow keys and Tab.</summary>
public sealed class Selection
{
    private SceneObject? _current;
    private bool _isByKeys;

    /// <summary>The selected object; null if there is none, or if it is inactive or destroyed.</summary>
    public static SceneObject? Current
    {
        get => Instance._current is { ActiveInTree: true, IsDestroyed: false } current ? current : null;
        set => Instance.Select(value);
    }

    /// <summary>The selected object if it accepts text, otherwise null.</summary>
    internal static SceneObject? Field => Current is { } current && current.Get<ITextInput>() != null ? current : null;

    /// <summary>True while the reader navigates with keys. The selected object should then be highlighted, so that she sees where she is.</summary>
    public static bool IsByKeys => Instance._isByKeys;

    private static Selection Instance => Services.Get<Selection>();

    /// <summary>Called when the pointer is pressed. Clears the selection unless the selected object itself is pressed.</summary>
    /// <param name="isBeside">True if the press hits nothing clickable, or an <see cref="AllowQuickTaps"/> object: a text field stays selected then.</param>
    internal static void LeaveUnless(SceneObject? pressed, bool isBeside)
    {
        Instance._isByKeys = false;
        if (Instance._current != pressed && !(isBeside && Field != null))
            Instance.Select(null);
    }

    internal static void Leave(SceneObject target)
    {
        if (Instance._current == target)
            Instance.Select(null);
    }

    /// <summary>Selects the object that the reader has reached by keys. In a field, the whole text is selected, so that typing replaces it.</summary>
    internal static void Arrive(SceneObject next)
    {
        Pointer.EndKeys();
        Instance.Select(next);
        next.Get<TextField>()?.SelectAll();
    }

    internal static void Take(InputEvent input)
    {
        var current = Current;
        var typing = current?.Get<ITextInput>() is Component { IsRunning: true } component ? component : null;
        bool isUsed = false;
        typing?.Guard(() => isUsed = Type((ITextInput)typing, input));
        if (!isUsed && input is InputEvent.KeyPressed key)
            Instance.Move(current, key);
    }

    private static bool Type(ITextInput typing, InputEvent input)
    {
        switch (input)
        {
            case InputEvent.KeyPressed key:
                return typing.OnKey(key);
            case InputEvent.Typed typed:
                Pointer.EndKeys();
                typing.OnTyped(typed.Text);
                break;
            case InputEvent.Composing composing:
                typing.OnComposing(composing.Text);
                break;
        }
        return true;
    }

    private void Move(SceneObject? current, InputEvent.KeyPressed key)
    {
        var next = key.Key switch
        {
            Key.Tab => NextInTree(current, key.Modifiers.HasFlag(Modifiers.Shift) ? -1 : 1),
            Key.Left => Towards(current, -Vector2.UnitX, static links => links.Left),
            Key.Right => Towards(current, Vector2.UnitX, static links => links.Right),
            Key.Up => Towards(current, Vector2.UnitY, static links => links.Up),
            Key.Down => Towards(current, -Vector2.UnitY, static links => links.Down),
            _ => null,
        };
        if (next != null)
        {
            _isByKeys = true;
            Arrive(next);
        }
        else if (NotchesOf(key.Key) is { } notches)
            Pointer.Turn(notches);
        else if (current != null && !key.IsRepeat && (key.Key == Key.Enter || key.Key == Key.Space && !IsSpaceTaken()))
            Press(current, key.Key);
    }

    private void Press(SceneObject current, Key key)
    {
        _isByKeys = true;
        if (IsOpen(current))
            Pointer.PressByKey(current, key);
        else
            Select(null);                        // something covers the object, such as a popup: the key is meant for that
    }

    /// <summary>Wheel notches by which a key scrolls a page that has nothing to select in that direction, such as a long text.</summary>
    private static int? NotchesOf(Key key) => key switch
    {
        Key.Up => -1,
        Key.Down => 1,
        Key.PageUp => -5,
        Key.PageDown => 5,
        _ => null,
    };

    private static bool IsSpaceTaken() =>
        Scenes.Roots().SelectMany(static root => root.GetBelow<AllowQuickTaps>())
            .Any(static item => item is { ReservesSpaceKey: true, IsRunning: true } && IsOpen(item.Owner));

    private void Select(SceneObject? target)
    {
        if (_current == target)
            return;
        var old = _current;
        _current = target;
        Tell(old, static selectable => selectable.OnDeselected());
        if (_current == target)                  // otherwise a handler has selected another object
            Tell(target, static selectable => selectable.OnSelected());
    }

    private static void Tell(SceneObject? target, Action<ISelectable> what)
    {
        if (target == null)
            return;
        foreach (var component in target.Components)
        {
            if (component is ISelectable selectable)
                component.Guard(() => what(selectable));
        }
    }

    private static SceneObject? NextInTree(SceneObject? current, int step)
    {
        var all = Reachable();
        if (all.Count == 0)
            return null;
        int at = current == null ? -1 : all.IndexOf(current);
        if (at < 0)
            return step > 0 ? all[0] : all[^1];
        return all[(at + step + all.Count) % all.Count];
    }

    private static SceneObject? Towards(SceneObject? current, Vector2 direction, Func<SelectionLinks, SceneObject?> link)
    {
        if (current == null)
            return NextInTree(null, 1);
        if (current.Get<ISelectable>()?.Links is { } links && link(links) is { ActiveInTree: true, IsDestroyed: false } linked)
            return linked;
        var list = ListOf(current);
        return Reachable().Where(other => other != current)
            .Select(other => (Object: other, Cost: Cost(current.Rect, other.Rect, direction)))
            .Where(static other => other.Cost != null)
            .OrderBy(other => ListOf(other.Object) != list)      // objects of the same list first, even if covered by a bar
            .ThenBy(static other => other.Cost)
            .FirstOrDefault().Object;
    }

    /// <summary>Distance of an object in this direction; a gap to the side counts double. Null if it doesn't lie in this direction.</summary>
    private static float? Cost(ScreenRect from, ScreenRect to, Vector2 direction)
    {
        var between = to.WorldCenter - from.WorldCenter;
        Vector2 half = from.WorldExtent / 2, otherHalf = to.WorldExtent / 2;
        var sideways = new Vector2(MathF.Abs(direction.Y), MathF.Abs(direction.X));
        float Along(Vector2 size) => Math.Abs(Vector2.Dot(size, direction));
        float ahead = Vector2.Dot(between, direction);
        if (ahead <= Along(half))
            return null;
        float aside = Math.Abs(Vector2.Dot(between, sideways));
        float gap = Math.Max(0, aside - Vector2.Dot(half + otherHalf, sideways));
        return Math.Max(0, ahead - Along(half) - Along(otherHalf)) + 2 * gap + 0.1f * aside;
    }

    private static List<SceneObject> Reachable() =>
        [.. Scenes.Roots().SelectMany(static root => root.GetBelow<ISelectable>())
            .Where(static selectable => selectable is Component { IsRunning: true } && selectable.CanBeSelected)
            .Select(static selectable => ((Component)selectable).Owner)
            .Distinct()
            .Where(IsOpen)];

    /// <summary>True if no popup or the like covers the object, or at least not its list, which can scroll the object into view.</summary>
    private static bool IsOpen(SceneObject target) => target.IsDrawn && (IsHit(target) || IsHit(ListOf(target)));

    /// <summary>The outermost draggable object around it, such as a page; the object itself if there is none.</summary>
    private static SceneObject ListOf(SceneObject target)
    {
        var list = target;
        for (var at = target; at != null; at = at.Parent)
        {
            if (at.Components.Any(static component => component is IDrag))
                list = at;
        }
        return list;
    }

    /// <summary>True if a press on the centre of the object would hit it or a descendant.</summary>
    private static bool IsHit(SceneObject target)
    {
        var hit = Pointer.Find(target.Rect.WorldCenter);
        while (hit != null && hit != target)
            hit = hit.Parent;
        return hit != null;
    }
}
