using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Keeps a part of the reading screen in its place. In a wide window words lie over the stage; in a tall one they stand on a page
/// below it, as in a picture book.
/// </summary>
internal sealed class ReadingPlace(Action<bool> place) : Component
{
    /// <summary>The page begins here, as a part of the window's height counted from below.</summary>
    private const float PageTop = 0.456f;

    public static bool IsTall => Host.Current.ScreenSize is var screen && screen.Y > screen.X;

    /// <summary>The same for a window in which the stage needs more room.</summary>
    public static float Page => Host.Current.ScreenSize is var screen ? Math.Min(PageTop, 1 - screen.X / Camera.Ratio / screen.Y) : 0;

    /// <summary>Ties a part to the upper side of the page, over its whole width.</summary>
    public static void HangFromPage(ScreenRect rect, float side, float top, float height)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0, Page), new(1, Page), new(0.5f, 1));
        (rect.SizeDelta, rect.AnchoredPosition) = (new(-2 * side, height), new(0, -top));
    }

    /// <summary>Ties a part to the middle of the lower side.</summary>
    public static void StandOnFoot(ScreenRect rect, float width, float height, float bottom)
    {
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0.5f, 0), new(0.5f, 0), new(0.5f, 0));
        (rect.SizeDelta, rect.AnchoredPosition) = (new(width, height), new(0, bottom));
    }

    protected override void OnCreate()
    {
        Place();
        Host.Current.Resized += Place;
    }

    protected override void OnDestroy() => Host.Current.Resized -= Place;

    private void Place() => place(IsTall);
}
