using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Where the parts of the reading screen stand. In a wide window words lie over the stage; in a tall one they stand on a page
/// below it, as in a picture book.
/// </summary>
internal static class ReadingPlace
{
    /// <summary>How high the page of a tall window reaches, as a part of the window's height: up to the stage.</summary>
    public static float Page => Camera.OnScreen.Y / Host.Current.ScreenSize.Y;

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
}
