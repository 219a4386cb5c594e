namespace Corvelle;

/// <summary>Which canvas lies over which.</summary>
internal static class ZOrder
{
    public const int Pages = 0, Bars = 10, FirstVisit = 20, DimCover = 1000, Popups = 1010;

    /// <summary>Those of the app with one game, which are offered over a chapter's title, too. Then what they lead to.</summary>
    public const int Settings = 7040, FullScreenDropdowns = 7060, Consent = 7060;

    /// <summary>Whole screens over a story: a question dims them, too.</summary>
    public const int Screens = 500;

    /// <summary>What a tooltip points at, and the tooltip.</summary>
    public const int Highlighted = 6000, Tooltip = 6001;

    /// <summary>Won pictures, over the one that says so, and one of them as large as the window.</summary>
    public const int Album = 7008, Zoom = 7009;

    public const int Transition = 7000, ChapterTitle = 7005, MiniShop = 7006, Tutorials = 7007, NamePage = 7010, Gift = 7020, Toasts = 7030, Loading = 8000;

    /// <summary>The tools of test builds: over all that a story shows, below questions and covers.</summary>
    public const int DebugTools = 7900;

    /// <summary>Questions that are asked, and have to be answered, while a cover is up.</summary>
    public const int Questions = 8500;

    public const int Black = 9000, NetworkBanner = 9500;

    /// <summary>What belongs to the device and not to the app.</summary>
    public const int Device = 9600;
}
