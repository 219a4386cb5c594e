using System.Numerics;

namespace Corvelle.Engine;

/// <summary>Something the reader did. Positions are pixels from the lower left corner.</summary>
public abstract record InputEvent
{
    public sealed record PointerMoved(Vector2 Position) : InputEvent;

    /// <summary>The mouse has left the window.</summary>
    public sealed record PointerLeft : InputEvent;

    public sealed record PointerPressed(Vector2 Position) : InputEvent;

    public sealed record PointerReleased(Vector2 Position) : InputEvent;

    /// <param name="Notches">Positive towards the reader and to the right.</param>
    public sealed record Wheel(Vector2 Notches) : InputEvent;

    /// <summary>A finger has touched the screen or moved. The first finger also acts as the pointer.</summary>
    public sealed record TouchMoved(ulong Finger, Vector2 Position) : InputEvent;

    public sealed record TouchEnded(ulong Finger) : InputEvent;

    public sealed record KeyPressed(Key Key, Modifiers Modifiers = Modifiers.None, bool IsRepeat = false) : InputEvent;

    public sealed record KeyReleased(Key Key) : InputEvent;

    public sealed record Typed(string Text) : InputEvent;

    /// <summary>A text that is still being composed; it replaces the last one.</summary>
    public sealed record Composing(string Text) : InputEvent;
}

[Flags]
public enum Modifiers { None = 0, Shift = 1, Control = 2, Alt = 4 }

public enum Key
{
    Other, LeftShift, RightShift, LeftControl, RightControl, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
