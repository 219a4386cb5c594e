using System.Numerics;

namespace Corvelle.Engine;

/// <summary>What the keys and the pointer do in this frame.</summary>
public sealed class Input
{
    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _pressed = [];
    private readonly Dictionary<ulong, Vector2> _touches = [];
    private Vector2 _position;
    private bool _pointerHeld;
    private bool _pointerPressed;
    private bool _keyPressed;

    private static Input Instance => Services.Get<Input>();

    /// <summary>The pointer's last place, pixels from the lower left corner.</summary>
    public static Vector2 PointerPosition => Instance._position;

    /// <summary>The mouse button is held, or a finger is on the screen.</summary>
    public static bool IsPointerHeld => Instance._pointerHeld;

    public static bool WasPointerPressed => Instance._pointerPressed;

    /// <summary>True if the pointer or a key is held, or was pressed in this frame.</summary>
    public static bool IsInUse => Instance is var now && (now._pointerHeld || now._pointerPressed || now._keyPressed || now._held.Count > 0);

    /// <summary>Where fingers are, pixels from the lower left corner.</summary>
    public static IReadOnlyCollection<Vector2> Touches => Instance._touches.Values;

    public static bool IsHeld(Key key) => Instance._held.Contains(key);

    /// <summary>The key went down in this frame. Repeats don't count.</summary>
    public static bool WasPressed(Key key) => Instance._pressed.Contains(key);

    /// <summary>Marks a key press as handled: <see cref="WasPressed"/> returns false for the rest of the frame.</summary>
    public static void Use(Key key) => Instance._pressed.Remove(key);

    internal static void Take(List<InputEvent> events)
    {
        Instance._pressed.Clear();
        Instance._pointerPressed = Instance._keyPressed = false;
        foreach (var input in events)
            Instance.Note(input);
    }

    private void Note(InputEvent input)
    {
        switch (input)
        {
            case InputEvent.PointerMoved moved:
                _position = moved.Position;
                break;
            case InputEvent.PointerPressed pressed:
                (_position, _pointerHeld, _pointerPressed) = (pressed.Position, true, true);
                break;
            case InputEvent.PointerReleased released:
                (_position, _pointerHeld) = (released.Position, false);
                break;
            case InputEvent.TouchMoved touch:
                _touches[touch.Finger] = touch.Position;
                break;
            case InputEvent.TouchEnded touch:
                _touches.Remove(touch.Finger);
                break;
            case InputEvent.KeyPressed { IsRepeat: false } key:
                _held.Add(key.Key);
                _pressed.Add(key.Key);
                _keyPressed = true;
                break;
            case InputEvent.KeyReleased key:
                _held.Remove(key.Key);
                break;
        }
    }
}
