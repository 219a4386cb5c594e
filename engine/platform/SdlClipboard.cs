/*
 * Passes clipboard text to and from SDL, reading null as empty.
 */
using SDL;

namespace Corvelle.Engine;

internal sealed class SdlClipboard : Clipboard
{
    public override string Text
    {
        get => SDL3.SDL_GetClipboardText() ?? "";
        set => SDL3.SDL_SetClipboardText(value);
    }
}
