namespace Corvelle.Engine;

/// <summary>Which side of the screen is up. Automatic stands for all four.</summary>
[Flags]
public enum ScreenOrientation
{
    None = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 4,
    LandscapeRight = 8,
    Automatic = Portrait | PortraitUpsideDown | LandscapeLeft | LandscapeRight,
}

/// <summary>Turns the screen. On a desktop this swaps width and height of the window, and turning the device is only simulated.</summary>
public sealed class ScreenTurn
{
    private ScreenOrientation _last = ScreenOrientation.Portrait;
    private bool _followsHand = true;

    public static ScreenTurn Instance => Services.Get<ScreenTurn>();

    /// <summary>A phone or tablet.</summary>
    public bool IsHandheld { get; set; }

    /// <summary>The reader wants the screen to turn with the device, by the system's own setting.</summary>
    public bool IsAutoRotationOn { get; set; }

    /// <summary>Where the screen may go by itself when the device is turned.</summary>
    public ScreenOrientation MayTurnTo { get; set; } = ScreenOrientation.Automatic;

    public ScreenOrientation HeldAs { get; private set; } = ScreenOrientation.Portrait;

    /// <summary>Never automatic when read. Set to automatic, the screen stays as it is until the device is turned.</summary>
    public ScreenOrientation Orientation
    {
        get
        {
            bool isWide = Host.Current.ScreenSize.X > Host.Current.ScreenSize.Y;
            return IsLandscape(_last) == isWide ? _last : isWide ? ScreenOrientation.LandscapeLeft : ScreenOrientation.Portrait;
        }
        set
        {
            _followsHand = value == ScreenOrientation.Automatic;
            if (!_followsHand)
                TurnTo(value);
        }
    }

    public static bool IsLandscape(ScreenOrientation orientation) => orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;

    /// <summary>Simulates that the reader turns the device.</summary>
    public void Hold(ScreenOrientation orientation)
    {
        HeldAs = orientation;
        if (_followsHand && MayTurnTo.HasFlag(orientation))
            TurnTo(orientation);
    }

    private void TurnTo(ScreenOrientation orientation)
    {
        var size = Host.Current.ScreenSize;
        if (IsLandscape(orientation) != IsLandscape(Orientation))
            Host.Current.SetScreenSize((int)size.Y, (int)size.X);
        _last = orientation;
    }
}
