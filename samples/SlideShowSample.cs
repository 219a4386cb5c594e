/*
 * Turns pages by arrow, by drag and by index, then removes a page at the end, one after the
 * visible page and one before it. Build enters each page both in the content's children and in the
 * list of items, in the same order, and Play addresses pages by their place in that list. The
 * steps build on each other, as the pages go down from four to one.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Four pages side by side, turned by dragging, by the arrows and by code; and pages that are removed.</summary>
internal sealed class SlideShowSample : Sample
{
    /// <summary>
    /// Play's expected indexes rest on there being four entries, the last at index 3.
    /// </summary>
    private static readonly string[] _covers = ["saltlight/lantern/wide_2", "farorbit/vesper/wide_1", "saltlight/ninetides/wide_1",
        "farorbit/cometyear/wide_1"];

    private AIOSlideShow _show = null!;

    public override SceneObject Build()
    {
        var show = AIOSlideShow.Template("Show");
        _show = show.Get<AIOSlideShow>()!;
        foreach (string name in _covers)
        {
            // The picture lets the pointer through, so that a drag over it reaches the slide show.
            var picture = new Picture
            {
                Sprite = new Sprite(Texture.Load(Resources.Instance.FileOf($"files/universes/{name}", ResourceKind.Picture)!)),
                CatchesPointer = false,
            };
            // Hiding a page mustn't deactivate its object, since two neighbours are in view during
            // a turn.
            var page = new VantorUI { _deactivateObjectByDefaultOnHide = false };
            _show.Content.Children.Add(new SceneObject(name) { Components = { new Canvas(), picture, new CropToFit(picture), page } });
            _show._listItems.Add(page);
        }
        return Screens.Root(show.At(Theme.Margin, 128, 1352, 544));
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(0.5);
        await Picture("first");
        Check(!IsSeen("Previous") && IsSeen("Next"), "the first page has only the arrow to the next one");
        await Tap("Next");
        await Wait.Seconds(0.2);
        await Picture("on its way");
        await Wait.Seconds(0.6);
        Check(_show.Index == 1 && IsSeen("Previous"), "the arrow leads to the next page, which has an arrow back");
        // Dragging to the left leads forward: from index 1 to 2, then to 3.
        for (int i = 0; i < 2; i++)
        {
            var middle = Scenes.Find("Show")!.Rect.WorldCenter;
            await Drag(middle, middle - new System.Numerics.Vector2(300, 0));
            await Wait.Seconds(1);
        }
        Check(_show.Index == 3 && !IsSeen("Next"), "each drag turns one page, and the last page has no arrow to a next one");
        await Picture("last");
        // Removes the page that is showing; with no page after it, the index has to fall from 3 to
        // 2.
        _show.RemoveItem(_show._listItems[3], destroyItem: true);
        await Wait.Seconds(0.6);
        Check(_show.Index == 2, "the page before is shown after the last page was removed");
        await Picture("one less");
        _show.GoToIndex(0);
        await Wait.Seconds(0.6);
        // Page 0 is showing, so nothing visible goes. The former third page moves from index 2 to
        // 1, and the next drag must bring it into view.
        _show.RemoveItem(_show._listItems[1], destroyItem: true);
        var start = Scenes.Find("Show")!.Rect.WorldCenter;
        await Drag(start, start - new System.Numerics.Vector2(300, 0));
        await Wait.Seconds(1);
        Check(_show.Index == 1 && IsInView(_show._listItems[1]), "the pages after a removed one move into its place");
        // The visible page is at index 1 and becomes index 0: the number changes while the page
        // stays where it is.
        _show.RemoveItem(_show._listItems[0], destroyItem: true);
        await Wait.Seconds(0.6);
        Check(_show.Index == 0 && IsInView(_show._listItems[0]), "the visible page stays in view when one before it is removed");
    }

    /// <summary>
    /// Compares centres with a tolerance of one unit, so a page that is still moving or only partly
    /// in view fails.
    /// </summary>
    private static bool IsInView(VantorUI page) => System.Numerics.Vector2.Distance(page.ScreenRect.WorldCenter, Scenes.Find("Show")!.Rect.WorldCenter) < 1;

    private static bool IsSeen(string name) => Scenes.Find(name) is { ActiveInTree: true };
}
