using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Fits its rectangle into the part of the screen without notches and system bars, and sets the screen orientation that the scene needs.
/// If a scene has several, only the main one is fitted and observes the screen. The others are fitted only to a simulated phone.
/// </summary>
internal sealed class SafeArea : VantorComponent
{
    /// <summary>Seconds after a forced rotation until the screen may turn with the device again.</summary>
    private const float SecondsToRelease = 1;

    internal bool _isMainSafeArea;
    internal bool _useSimulatedOrientationOnMobile = true;
    internal SimulatedDeviceSafeArea _simulatorEditor;
    internal ScreenOrientation _simulatedOrientation = ScreenOrientation.LandscapeLeft;
    internal bool _affectTop = true;
    internal bool _affectLeft = true;
    internal bool _affectRight = true;
    internal bool _affectBottom = true;

    private SafeAreaDevicesInfos _currentSimulatedDeviceInfos;
    private bool _isDeviceOrientationOn;

    /// <summary>Raised when a phone or tablet has been rotated.</summary>
    public static event Callback onOrientationChange
    {
        add => Screen.OrientationChanged += value;
        remove => Screen.OrientationChanged -= value;
    }

    /// <summary>Raised when the size of the window has changed.</summary>
    public static event Callback onResolutionChange
    {
        add => Screen.ResolutionChanged += value;
        remove => Screen.ResolutionChanged -= value;
    }

    public static bool IsLandscape { get => Screen.IsLandscape; set => Screen.IsLandscape = value; }

    public static SafeArea? MainSafeArea => Screen.Main;

    /// <summary>If the scene has no main safe area, the first one acts as such.</summary>
    public bool IsMainSafeArea => (Screen.Main ?? Screen.All.FirstOrDefault()) == this;

    public ScreenOrientation SimulatedOrientation
    {
        get => _simulatedOrientation;
        set
        {
            _simulatedOrientation = value;
            ApplySafeArea();
        }
    }

    public SimulatedDeviceSafeArea DeviceSimulator
    {
        get => _simulatorEditor;
        set
        {
            _simulatorEditor = value;
            if (MainSafeArea != null && MainSafeArea != this && value != _currentSimulatedDeviceInfos.modelType)
                ApplySimulator();
        }
    }

    private static Watched Screen => Services.Get<Watched>();

    /// <summary>Size of the first safe area. It is the size of the canvas if the screen has no notches or system bars.</summary>
    public static Vector2 GetCanvasSize() => Screen.All[0].Rect.Size;

    public static Vector2 GetSafeAreaSize() => GetCanvasSize();

    public static bool DeviceAutoRotationIsOn() => ScreenTurn.Instance.IsAutoRotationOn;

    public void ApplySafeArea() => StartRoutine(nameof(Fit), Fit());

    /// <summary>Applies this safe area's simulated phone to all others.</summary>
    public async Coroutine UpdateOtherHelpers()
    {
        await Wait.Frame;
        foreach (var other in Screen.All.ToArray())
            other.DeviceSimulator = DeviceSimulator;
    }

    protected override void OnCreate()
    {
        Screen.All.Add(this);
        if (!_isMainSafeArea || MainSafeArea != null)
            return;
        Screen.Main = this;
        Screen.Record();
    }

    protected override void OnFirstFrame() => ApplySafeArea();

    protected override void OnFrame()
    {
        if (!IsMainSafeArea)
            return;
        if (ScreenTurn.Instance.IsHandheld)
            WatchPhone();
        else if (Screen.Resolution != Host.Current.ScreenSize)
        {
            Screen.Record();
            Screen.TellResolution();
        }
    }

    protected override void OnDestroy()
    {
        Screen.All.Remove(this);
        if (Screen.Main == this)
            Screen.Main = null;
    }

    private void WatchPhone()
    {
        if (Screen.Orientation != ScreenTurn.Instance.Orientation)
        {
            Screen.Record();
            Screen.TellOrientation();
        }
        if (Screen.Area != Host.Current.SafeArea)
        {
            Screen.Area = Host.Current.SafeArea;
            foreach (var one in Screen.All.ToArray())
                one.ApplySafeArea();
        }
        if (_isDeviceOrientationOn != DeviceAutoRotationIsOn())
            ApplySafeArea();
    }

    private async Coroutine Fit()
    {
        if (!IsMainSafeArea)
            return;
        if (_useSimulatedOrientationOnMobile)
            Turn();
        var (area, screen) = (Host.Current.SafeArea, Host.Current.ScreenSize);
        var canvas = CanvasSize();
        // Right after a rotation the system may still report one of the two sizes in the previous orientation.
        if (area.Width > screen.X || area.Height > screen.Y)
            canvas = new(canvas.Y, canvas.X);
        SetAnchors(area, canvas);
        await Wait.Seconds(SecondsToRelease);
        ScreenTurn.Instance.Orientation = ScreenOrientation.Automatic;
    }

    private void Turn()
    {
        _isDeviceOrientationOn = DeviceAutoRotationIsOn();
        switch (_simulatedOrientation)
        {
            case ScreenOrientation.Automatic:
                ScreenTurn.Instance.MayTurnTo = _isDeviceOrientationOn ? ScreenOrientation.Automatic : ScreenOrientation.None;
                break;
            case ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown:
                Turn(ScreenOrientation.Portrait, ScreenOrientation.PortraitUpsideDown);
                break;
            default:
                Turn(ScreenOrientation.LandscapeLeft, ScreenOrientation.LandscapeRight);
                break;
        }
    }

    /// <summary>
    /// Restricts the screen to two orientations. The second is used only if the
    /// device is held that way, or if the system rotates the screen automatically.
    /// </summary>
    private void Turn(ScreenOrientation usual, ScreenOrientation other)
    {
        var turn = ScreenTurn.Instance;
        var fitting = turn.HeldAs == other ? other : usual;
        turn.MayTurnTo = _isDeviceOrientationOn ? usual | other : fitting;
        if (!(usual | other).HasFlag(turn.Orientation))
            turn.Orientation = fitting;
    }

    private void ApplySimulator()
    {
        var canvas = CanvasSize();
        _currentSimulatedDeviceInfos = SafeAreaDevicesInfos.GetDevice(_simulatorEditor);
        SetAnchors(_currentSimulatedDeviceInfos.GetRectForScreenEditor(canvas, _simulatedOrientation), canvas);
    }

    /// <summary>Size of the canvas in pixels.</summary>
    private Vector2 CanvasSize() => Owner.GetAbove<Canvas>()?.Rect.WorldExtent ?? Host.Current.ScreenSize;

    private void SetAnchors(PixelRect area, Vector2 canvas)
    {
        Vector2 min = Rect.AnchorMin, max = Rect.AnchorMax;
        Rect.AnchorMin = new(_affectLeft ? area.X / canvas.X : min.X, _affectBottom ? area.Y / canvas.Y : min.Y);
        Rect.AnchorMax = new(_affectRight ? (area.X + area.Width) / canvas.X : max.X, _affectTop ? (area.Y + area.Height) / canvas.Y : max.Y);
    }

    /// <summary>Shared by all scenes: the state of the screen at the last check, and all safe areas.</summary>
    private sealed class Watched
    {
        public Callback? OrientationChanged;
        public Callback? ResolutionChanged;

        public Watched() => Record();

        public List<SafeArea> All { get; } = [];

        public SafeArea? Main { get; set; }

        public ScreenOrientation Orientation { get; private set; }

        public Vector2 Resolution { get; private set; }

        public PixelRect Area { get; set; }

        public bool IsLandscape { get; set; }

        public void Record()
        {
            Orientation = ScreenTurn.Instance.Orientation;
            Resolution = Host.Current.ScreenSize;
            Area = Host.Current.SafeArea;
            IsLandscape = Resolution.Y < Resolution.X;
        }

        public void TellOrientation() => OrientationChanged?.Invoke();

        public void TellResolution() => ResolutionChanged?.Invoke();
    }
}
