/*
 * Maps one SDL event at a time to an InputEvent, or to null when no case matches. Translate
 * chooses by event type and leaves wheel directions, modifiers and key codes to the helpers below
 * it. Nothing is remembered between calls, so positions are only right if the caller passes the
 * current screen size.
 */
using System.Numerics;
using SDL;

namespace Corvelle.Engine;

/// <summary>Turns the window library's events into ours.</summary>
internal static class SdlInput
{
    /// <summary>
    /// Buttons other than 1 give null. Fingers arrive as fractions of the window, so they are
    /// flipped first and then scaled: (0.25, 0.25) on 800 x 600 becomes (200, 450). A touch has no
    /// event of its own for its start; the first TouchMoved with a new id stands for it.
    /// </summary>
    public static InputEvent? Translate(SDL_Event e, Vector2 screen)
    {
        // SDL counts y downwards from the top, the engine upwards from the bottom: at height 720,
        // y 100 becomes 620.
        Vector2 At(float x, float y) => new(x, screen.Y - y);
        return e.Type switch
        {
            SDL_EventType.SDL_EVENT_MOUSE_MOTION => new InputEvent.PointerMoved(At(e.motion.x, e.motion.y)),
            SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE => new InputEvent.PointerLeft(),
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.button == 1 => new InputEvent.PointerPressed(At(e.button.x, e.button.y)),
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button == 1 => new InputEvent.PointerReleased(At(e.button.x, e.button.y)),
            SDL_EventType.SDL_EVENT_MOUSE_WHEEL => new InputEvent.Wheel(Notches(e.wheel)),
            SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION =>
                new InputEvent.TouchMoved((ulong)e.tfinger.fingerID, new Vector2(e.tfinger.x, 1 - e.tfinger.y) * screen),
            SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED => new InputEvent.TouchEnded((ulong)e.tfinger.fingerID),
            SDL_EventType.SDL_EVENT_KEY_DOWN => new InputEvent.KeyPressed(ToKey(e.key.key), ToModifiers(e.key.mod), e.key.repeat),
            SDL_EventType.SDL_EVENT_KEY_UP => new InputEvent.KeyReleased(ToKey(e.key.key)),
            SDL_EventType.SDL_EVENT_TEXT_INPUT => new InputEvent.Typed(e.text.GetText() ?? ""),
            SDL_EventType.SDL_EVENT_TEXT_EDITING => new InputEvent.Composing(e.edit.GetText() ?? ""),
            _ => null,
        };
    }

    // In SDL, turning the wheel away from the reader is positive.
    private static Vector2 Notches(SDL_MouseWheelEvent wheel) =>
        wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? new(-wheel.x, wheel.y) : new(wheel.x, -wheel.y);

    /// <summary>
    /// Each SDL mask covers the left and the right key, so one set bit is enough. Other modifiers,
    /// such as Caps Lock, are dropped.
    /// </summary>
    private static Modifiers ToModifiers(SDL_Keymod held) =>
        ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? Modifiers.Shift : 0)
        | ((held & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? Modifiers.Control : 0)
        | ((held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? Modifiers.Alt : 0);

    /// <summary>
    /// The three ranges are mapped by offset, so Key must keep its letters, digits and F keys
    /// consecutive and in this order: SDLK_C is 2 after SDLK_A and becomes Key.A + 2. Unlisted keys
    /// all become Other and can't be told apart.
    /// </summary>
    private static Key ToKey(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_LSHIFT => Key.LeftShift,
        SDL_Keycode.SDLK_RSHIFT => Key.RightShift,
        SDL_Keycode.SDLK_LCTRL => Key.LeftControl,
        SDL_Keycode.SDLK_RCTRL => Key.RightControl,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        _ => Key.Other,
    };
}
