using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Positions the parts of the reading screen. In a landscape window the text lies over the stage; in a portrait window it has a page
/// of its own below the stage.
/// </summary>
internal static class ReadingPlace
{
    /// <summary>Height of the page with the text, relative to the height of the window.</summary>
    public static float Page => Camera.OnScreen.Y / Host.Current.ScreenSize.Y;

    /// <summary>Anchors a part to the upper edge of the page, over its whole width.</summary>
    public static void HangFromPage(ScreenRect rect, float side, float top, float height)
    {
        rect.AnchorMin = new(0, Page);
        rect.AnchorMax = new(1, Page);
        rect.Pivot = new(0.5f, 1);
        (rect.SizeDelta, rect.AnchoredPosition) = (new(-2 * side, height), new(0, -top));
    }

    /// <summary>Anchors a part to the middle of the window's lower edge.</summary>
    public static void StandOnFoot(ScreenRect rect, float width, float height, float bottom)
    {
        rect.AnchorMin = new(0.5f, 0);
        rect.AnchorMax = new(0.5f, 0);
        rect.Pivot = new(0.5f, 0);
        (rect.SizeDelta, rect.AnchoredPosition) = (new(width, height), new(0, bottom));
    }
}
