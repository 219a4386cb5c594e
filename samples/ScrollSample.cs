/*
 * Nests a horizontal row of snapping pages in a vertical list and checks that a drag moves only
 * the one that scrolls in its direction. Build creates both scroll views and the snapper and keeps
 * them in fields, so it has to run before Play. Each page change is appended to _pages, which lets
 * Play check both the page reached and the number of reports.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A list that is scrolled by dragging and by the wheel, and inside it a row of pages that snap into place.</summary>
internal sealed class ScrollSample : Sample
{
    private readonly List<int> _pages = [];
    private ScrollView _list = null!, _row = null!;
    private PageSnapper _snapper = null!;

    public override SceneObject Build()
    {
        var pages = new SceneObject("Pages");
        _row = new ScrollView { Content = pages, Horizontal = true, Vertical = false };
        _snapper = new PageSnapper { View = _row, PageChanged = _pages.Add };
        foreach (string color in new[] { "#1E5F74", "#5A459C", "#7A4A2A" })
            pages.Children.Add(new SceneObject(color)
            {
                Components = { new Picture { Color = Color.Hex(color) } },
                Children = { Parts.Text(color, Parts.Body).At(40, 40, 300, 60) },
            });
        // The height fits the content exactly: the row takes 400, and the last of the 15 buttons
        // starts at 424 + 14 * 112 = 1992 and is 88 high, which ends at 2080.
        var content = new SceneObject("Content").At(0, 0, 900, 2080);
        content.Children.Add(new SceneObject("Row") { Components = { new Mask { Corner = 20 }, _row, _snapper }, Children = { pages } }.At(0, 0, 900, 400));
        for (int i = 0; i < 15; i++)
            content.Children.Add(Parts.Button($"Chapter {i + 1}").At(0, 424 + i * 112, 900, 88));
        _list = new ScrollView { Content = content };
        return Parts.Page("Lists", new SceneObject("List")
        {
            Components = { new Mask(), new Picture { Color = Theme.Saltlight.Background }, _list },
            Children = { content },
        }.At(96, 96, 900, 1000));
    }

    public override async Coroutine Play()
    {
        // A fixed place in the window, measured once. Later steps use it again although the list
        // has moved on underneath.
        var row = Scenes.Find("Row")!.Rect.WorldCenter;
        await Picture("top");
        await Drag(row, row - new Vector2(100, 0));
        Check(_row.Velocity != Vector2.Zero && _list.Scrolled.Y == 0, "a horizontal drag turns the page, and doesn't scroll the list");
        await Picture("turning");
        await Wait.Seconds(0.5);
        Check(_row.Velocity == Vector2.Zero && _snapper.Page == 1 && _pages is [1], "the row stops at the next page, and reports it once");
        await Drag(row, row + new Vector2(0, 150));
        // The drag is 150 window pixels, while Scrolled counts in units of the layout (page 1
        // stands at 900, the width of the row), so the check takes a range and not one number.
        Check(_list.Scrolled.Y is > 200 and < 320 && _row.Scrolled.X == 900, "a vertical drag on the row scrolls the list, and not the row");
        await Wait.Seconds(3);
        Check(_list.Velocity == Vector2.Zero, "the list stops completely after a glide");
        await Picture("dragged");
        Host.Current.Tell(new InputEvent.PointerMoved(row));
        Host.Current.Tell(new InputEvent.Wheel(new(0, 100)));
        await Wait.Frame;
        await Wait.Frame;
        // A normalized position of 0 is the end of the list.
        Check(_list.NormalizedPosition.Y == 0, "the wheel doesn't scroll beyond the end of the list");
        await Picture("end");
        _snapper.GoTo(0, atOnce: true);
        // No frame passes between the call and this check, so the jump has to be complete when
        // GoTo returns. The list [1, 0] also shows that the vertical drag and the wheel reported
        // no page.
        Check(_row.Scrolled.X == 0 && _pages is [1, 0], "GoTo jumps to a page at once, and reports it");
    }
}
