using SDL;
using static SDL.SDL3;

namespace Corvelle.Engine;

/// <summary>Events of the system, and messages from other threads that their work is done. The host sleeps until one of them arrives.</summary>
internal sealed unsafe class SdlEvents : IDisposable
{
    public const SDL_EventType ResultReady = SDL_EventType.SDL_EVENT_USER;

    /// <summary>The window has to come to the front.</summary>
    public const SDL_EventType ShowWindow = SDL_EventType.SDL_EVENT_USER + 1;

    private readonly Lock _gate = new();
    private readonly AutoResetEvent _signal = new(false);
    // Drivers without a display never receive input, but would check for it every millisecond.
    private readonly bool _hasNoInput = SDL_GetCurrentVideoDriver() is "dummy" or "offscreen";
    private bool _isClosed;

    /// <summary>Waits for an event. False when none came.</summary>
    /// <param name="milliseconds">-1: as long as it takes.</param>
    public bool Take(out SDL_Event taken, int milliseconds)
    {
        if (_hasNoInput && milliseconds > 0)
        {
            _signal.WaitOne(milliseconds);
            milliseconds = 0;
        }
        fixed (SDL_Event* e = &taken)
            return SDL_WaitEventTimeout(e, milliseconds);
    }

    public void TellResultReady() => Tell(ResultReady);

    /// <summary>May be called on any thread, also when the window is gone.</summary>
    public void Tell(SDL_EventType what)
    {
        var message = new SDL_Event { type = (uint)what };
        lock (_gate)
        {
            if (_isClosed)
                return;
            SDL_PushEvent(&message);
            _signal.Set();
        }
    }

    public void Dispose()
    {
        lock (_gate)
            _isClosed = true;
        _signal.Dispose();
    }
}
