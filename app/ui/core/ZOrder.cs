namespace Corvelle;

/// <summary>The z-order of canvases: higher values are in front.</summary>
internal static class ZOrder
{
    public const int Pages = 0, Bars = 10, FirstVisit = 20, DimCover = 1000, Popups = 1010;

    /// <summary>The settings of the single-story app, which can also be opened over a chapter's title, and the screens that the settings open.</summary>
    public const int Settings = 7040, FullScreenDropdowns = 7060, Consent = 7060;

    /// <summary>Full screens over a story. They are below <see cref="DimCover"/>, so that a popup dims them as well.</summary>
    public const int Screens = 500;

    /// <summary>What a tooltip points at, and the tooltip.</summary>
    public const int Highlighted = 6000, Tooltip = 6001;

    /// <summary>The slide show of unlocked pictures, which opens over the announcement of a new one, and a picture zoomed to the size of the window.</summary>
    public const int Album = 7008, Zoom = 7009;

    public const int Transition = 7000, ChapterTitle = 7005, MiniShop = 7006, Tutorials = 7007, NamePage = 7010, Gift = 7020, Toasts = 7030, Loading = 8000;

    /// <summary>The tools of test builds: over all that a story shows, below questions and covers.</summary>
    public const int DebugTools = 7900;

    /// <summary>Questions that are asked, and have to be answered, while a cover is up.</summary>
    public const int Questions = 8500;

    public const int Black = 9000, NetworkBanner = 9500;

    /// <summary>Panels that stand in for the device and its services, such as ads, and the debug console.</summary>
    public const int Device = 9600;
}
