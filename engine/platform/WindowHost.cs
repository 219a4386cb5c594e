using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Corvelle.Engine;

/// <summary>Runs a program in a desktop window. The CPU does the drawing.</summary>
public sealed unsafe class WindowHost : Host
{
    private readonly SDL_Window* _window;
    private readonly SdlEvents _events;

    /// <summary>Indexed by <see cref="PointerShape"/>.</summary>
    private readonly nint[] _cursors = new nint[3];
    private readonly PosixSignalRegistration[] _endings;
    private Pace _pace = new(Stopwatch.GetTimestamp());
    private SKSurface? _surface;
    private (nint Pixels, int Width, int Height, int Pitch) _target;
    private double _drawnFrameLength = FrameLength;
    private long _lastDrawn;
    private bool _isShown = true;

    public WindowHost(string title, int width = 1280, int height = 720) : base(width, height, new Clock())
    {
        // By default the C library keeps large blocks after they were freed: here some 40 MB of pictures.
        const int MmapThreshold = -3;
        if (OperatingSystem.IsLinux())
            _ = SetAllocator(MmapThreshold, 128 * 1024);
        SDL_SetHint("SDL_FRAMEBUFFER_ACCELERATION", "0");       // otherwise SDL copies the finished picture through OpenGL
        SDL_SetHint("SDL_IME_IMPLEMENTED_UI", "composition");   // text fields draw what is being composed
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        // If the screen is too small for the window, the window fills it.
        SDL_Rect screen;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &screen) && (screen.w < width || screen.h < height))
            (width, height) = (screen.w, screen.h);
        _window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        Check(_window != null);
        _events = new();
        Services.Get<MainThread>().Returned += _events.TellResultReady;
        // Signals to end the program are treated as if the window had been closed.
        _endings = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            _events.Tell(SDL_EventType.SDL_EVENT_QUIT);
        }))];
        Services.Set<Clipboard>(new SdlClipboard());
        Mixer.Instance.Speaker = new SdlSpeaker();
        MemoryNotice.Instance.Watch();
        TakeSize();
    }

    /// <summary>Opens a window. If there is no display, it writes a message to the console and returns null.</summary>
    public static WindowHost? Open(string title)
    {
        try
        {
            return new(title);
        }
        catch (InvalidOperationException exception)
        {
            Console.Error.WriteLine($"{exception.Message}. Start the program on a desktop, where DISPLAY or WAYLAND_DISPLAY is set.");
            return null;
        }
    }

    public override double DrawnFrameLength => _drawnFrameLength;

    public override PixelRect SafeArea
    {
        get
        {
            SDL_Rect area;
            if (!SDL_GetWindowSafeArea(_window, &area))
                return base.SafeArea;
            float scale = SDL_GetWindowPixelDensity(_window);
            return new(area.x * scale, ScreenSize.Y - (area.y + area.h) * scale, area.w * scale, area.h * scale);
        }
    }

    /// <summary>Runs frames until the program quits or its window is closed.</summary>
    public int Run()
    {
        _pace = new(Stopwatch.GetTimestamp());
        while (!IsQuitting)
        {
            Listen();
            for (int due = _pace.Begin(Stopwatch.GetTimestamp()); due > 1 && !IsQuitting; due--)
            {
                BeginFrame();
                EndFrame();
            }
            BeginFrame();
            Draw();
            EndFrame();
        }
        return ExitCode;
    }

    public override void Tell(InputEvent input)
    {
        base.Tell(input);
        if (input is not (InputEvent.PointerMoved or InputEvent.PointerLeft or InputEvent.Wheel or InputEvent.TouchMoved))
            _pace.Press();
    }

    /// <summary>Sets the icon that the system shows for the window, for example in the taskbar.</summary>
    public void SetIcon(Texture picture)
    {
        if (picture.Width == 0)
            return;
        fixed (byte* pixels = picture.ReadPixels())
        {
            var icon = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, (nint)pixels, 4 * picture.Width);
            SDL_FlipSurface(icon, SDL_FlipMode.SDL_FLIP_VERTICAL);   // ReadPixels returns the bottom row first
            SDL_SetWindowIcon(_window, icon);
            SDL_DestroySurface(icon);
        }
    }

    public override void SetTextInput(bool on, Vector2 caret = default)
    {
        if (!on)
        {
            SDL_StopTextInput(_window);
            return;
        }
        var area = new SDL_Rect { x = (int)caret.X, y = (int)(ScreenSize.Y - caret.Y), w = 2, h = 2 };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!SDL_TextInputActive(_window))
            SDL_StartTextInput(_window);         // starting anew would throw away what is being composed
    }

    public override void SetPointerShape(PointerShape shape)
    {
        ref var cursor = ref _cursors[(int)shape];
        if (cursor == 0)
        {
            cursor = (nint)SDL_CreateSystemCursor(shape switch
            {
                PointerShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                PointerShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        }
        SDL_SetCursor((SDL_Cursor*)cursor);
    }

    /// <summary>If the window would be larger than its screen, it keeps its proportions and gets as large as possible.</summary>
    public override void SetScreenSize(int width, int height)
    {
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(_window), &screen))
        {
            SDL_SetWindowSize(_window, width, height);
            return;
        }
        float fit = Math.Min(1, Math.Min((float)screen.w / width, (float)screen.h / height));
        (width, height) = ((int)(fit * width), (int)(fit * height));
        int x, y, widthBefore, heightBefore;
        SDL_GetWindowPosition(_window, &x, &y);
        SDL_GetWindowSize(_window, &widthBefore, &heightBefore);
        SDL_SetWindowSize(_window, width, height);
        // The window's centre stays in place, as far as the screen allows.
        SDL_SetWindowPosition(_window,
            Math.Clamp(x + (widthBefore - width) / 2, screen.x, screen.x + screen.w - width),
            Math.Clamp(y + (heightBefore - height) / 2, screen.y, screen.y + screen.h - height));
    }

    public override void ComeToFront() => _events.Tell(SdlEvents.ShowWindow);

    protected override void Close()
    {
        _surface?.Dispose();
        foreach (var ending in _endings)
            ending.Dispose();
        _events.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetAllocator(int setting, int value);

    private static void Check(bool ok)
    {
        if (!ok)
            throw new InvalidOperationException($"The window can't be opened: {SDL_GetError()}");
    }

    private void Draw()
    {
        if (!_isShown)
            return;
        if (DrawsEveryFrame)
            Painter.Reset();
        var pixels = SDL_GetWindowSurface(_window);              // a resize replaces it
        if (pixels == null)
            return;
        var target = (pixels->pixels, pixels->w, pixels->h, pixels->pitch);
        if (_surface == null || _target != target)
        {
            _surface?.Dispose();
            _surface = SKSurface.Create(new SKImageInfo(pixels->w, pixels->h, SKColorType.Bgra8888, SKAlphaType.Opaque), pixels->pixels, pixels->pitch);
            _target = target;
            Painter.Reset();
        }
        var areas = Painter.Paint(_surface.Canvas, pixels->w, pixels->h);
        if (areas.Count == 0)
            return;
        _pace.NoteChange();
        _surface.Canvas.Flush();
        Show(areas);
        Measure();
    }

    private void Measure()
    {
        long now = Stopwatch.GetTimestamp();
        if (DrawsEveryFrame && _lastDrawn != 0)
            _drawnFrameLength += (Stopwatch.GetElapsedTime(_lastDrawn, now).TotalSeconds - _drawnFrameLength) * 0.1;
        _lastDrawn = DrawsEveryFrame ? now : 0;  // the idle time before a measurement doesn't count as a slow frame
    }

    private void Show(IReadOnlyList<SKRectI> areas)
    {
        var changed = stackalloc SDL_Rect[areas.Count];
        for (int i = 0; i < areas.Count; i++)
            changed[i] = new SDL_Rect { x = areas[i].Left, y = areas[i].Top, w = areas[i].Width, h = areas[i].Height };
        SDL_UpdateWindowSurfaceRects(_window, changed, areas.Count);
    }

    private void TakeSize()
    {
        int width, height;
        if (SDL_GetWindowSizeInPixels(_window, &width, &height))
            Resize(width, height);
    }

    /// <summary>Processes events until the next frame is due.</summary>
    private void Listen()
    {
        int left;
        do
            left = IsPaused ? -1 : (int)Math.Ceiling(Math.Max(0, _pace.Left(Stopwatch.GetTimestamp())) * 1000.0 / Stopwatch.Frequency);
        while (!IsQuitting && (TakeEvent(left) || left != 0));
    }

    /// <summary>Processes one event. Returns false if none came in time.</summary>
    private bool TakeEvent(int milliseconds)
    {
        if (!_events.Take(out var e, milliseconds))
            return false;
        _pace.NoteChange();
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                TakeSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Painter.Reset();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                _isShown = false;
                Pause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                _isShown = true;
                Painter.Reset();
                Pause(false);
                _pace = new(Stopwatch.GetTimestamp());       // frames missed during the pause aren't made up for
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                TellFront(e.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SdlEvents.ResultReady:
                _pace.NoteResult();
                break;
            case SdlEvents.ShowWindow:
                if (!_isShown)
                    SDL_RestoreWindow(_window);
                SDL_RaiseWindow(_window);
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                MemoryNotice.Instance.Raise();
                break;
            default:
                if (SdlInput.Translate(e, ScreenSize) is { } input)
                    Tell(input);
                break;
        }
        return true;
    }
}
