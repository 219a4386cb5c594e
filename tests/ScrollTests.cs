/*
 * Checks how lists and plain scroll views answer the wheel, keys, drags and scripted scrolling,
 * and how headers, bars, hidden sections and opening items follow them. Most tests build a list
 * with ShowList, send input through the host or the helpers TurnWheel, Drag and Release, let
 * frames pass and compare Scrolled, which is 0 at the top and grows towards the end. Frames
 * between the steps are part of the input: a pointer that rests before its release leaves the list
 * still, one that is let go in motion makes it glide.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class ScrollTests : ListTest
{
    /// <summary>
    /// One notch moves the list by 230, so three give 690. A notch towards the top has nowhere to
    /// go and leaves it at 0.
    /// </summary>
    [TestCase(3, 690)]
    [TestCase(-1, 0)]
    public void The_wheel_moves_a_list(int notches, float place)
    {
        var list = ShowList(3000);
        TurnWheel(notches);
        Assert.That(list.Scrolled, Is.EqualTo(place).Within(0.01));
    }

    /// <summary>
    /// The down key goes as far as one notch of the wheel, 230, and a page is five times that,
    /// 1150.
    /// </summary>
    [TestCase(Key.Down, 230)]
    [TestCase(Key.PageDown, 1150)]
    public void Keys_turn_a_page_that_has_nothing_to_select(Key key, float place)
    {
        var list = ShowList(3000);
        Host.Tell(new InputEvent.KeyPressed(key));
        Host.AdvanceSeconds(1);
        Assert.That(list.Scrolled, Is.EqualTo(place).Within(0.01));
    }

    [Test]
    public void The_wheel_turns_back_at_once_at_the_end_of_a_list()
    {
        var list = ShowList(1100);
        TurnWheel(1);
        Host.Tell(new InputEvent.Wheel(new(0, 5)));
        Host.Advance();
        // The five notches before it lead far beyond the end of this short list. If that surplus
        // were kept, one notch back would only reduce it and the list would stay at its end;
        // instead it returns to 0 at once.
        Host.Tell(new InputEvent.Wheel(new(0, -1)));
        Host.AdvanceSeconds(1);
        Assert.That(list.Scrolled, Is.Zero);
    }

    /// <summary>The same rule for both kinds of lists.</summary>
    [TestCase(true)]
    [TestCase(false)]
    public void A_press_that_stops_a_gliding_list_is_no_click(bool isPlain)
    {
        int clicks = 0;
        // The button is 3000 high, so it is still under the pointer wherever the glide has carried
        // the list.
        var button = Theme.Button("Story", () => clicks++).Sized(height: 3000);
        if (isPlain)
        {
            var content = new SceneObject("Content") { Children = { button.Filling() } }.At(0, 0, 1000, 3000);
            Host.SetScreenSize(540, 960);
            Show(AppScenes.Root("UI", null,
                new SceneObject("View") { Components = { new HitArea(), new ScrollView { Content = content } }, Children = { content } }.Filling()));
        }
        else
        {
            ShowList(3300, button);
        }
        // The pointer is released without a rest after its last step, so the list goes on gliding.
        Drag(0, 60, 120, 200, 280);
        Release(280);
        Host.Advance(3);
        // The list still glides after three frames, so this tap in the middle of the window only
        // stops it. The same tap on the resting list below is a click.
        Host.Tap(new(270, 480));
        Assert.That(clicks, Is.Zero);
        Host.Advance(3);
        Host.Tap(new(270, 480));
        Assert.That(clicks, Is.EqualTo(1));
    }

    [Test]
    public void Who_holds_a_list_still_does_not_throw_it()
    {
        var list = ShowList(3000);
        Drag(0, 100, 200, 300);
        // Five frames without movement before the release take the speed out of the drag, so the
        // list must not move on by itself.
        Host.Advance(5);
        Release(300);
        float place = list.Scrolled;
        Host.Advance(10);
        Assert.That((list.Velocity, list.Scrolled - place), Is.EqualTo((0, 0)));
    }

    /// <summary>Presses a button in a row and drags it, one step in each frame. Steps are distances from the start, written "left,up".</summary>
    [TestCase("0,40 30,80", true, false, TestName = "Upwards: the page moves, and the row stays still")]
    [TestCase("40,100 40,200", true, false, TestName = "A diagonal drag upwards moves only the page")]
    [TestCase("25,30 80,30", true, true, TestName = "A quick horizontal step hands the drag over from the page to the row")]
    public void A_row_and_its_page_share_drags(string way, bool movesPage, bool movesRow) =>
        Assert.That(DragButton(way), Is.EqualTo((movesPage, movesRow, 0)));

    [Test]
    public void A_list_that_is_hidden_while_it_scrolls_by_itself_accepts_input_later()
    {
        var list = ShowList(3000);
        list.AutoScrollToY(list.content.Owner.Children[0].Rect, 2, false, -500);
        Assert.That(list.IsRunning, Is.False, "the list ignores input while it scrolls by itself");
        Host.Advance(10);
        // The list is hidden ten frames into a scroll of its own, which is thereby cut short. It
        // must accept input again as soon as it is back, before another frame has passed.
        list.Owner.Active = false;
        list.Owner.Active = true;
        Assert.That(list.IsRunning);
        list.AutoScrollToY(list.content.Owner.Children[0].Rect, 2, false, -500);
        Host.AdvanceSeconds(0.6);
        // The first child lies at 0, and the offset of -500 puts the list 500 further down. The
        // second scroll must reach that place and hand input back when it ends.
        Assert.That((list.IsRunning, list.Scrolled), Is.EqualTo((true, 500)));
    }

    /// <summary>The lengths of successive drags; positive is up. The pointer stops before each release.</summary>
    [TestCase(3000, 0, "200", 200, TestName = "A drag up folds the header")]
    [TestCase(3000, 0, "200 -200", 500, TestName = "A drag down at the top of the list opens the header")]
    [TestCase(3000, 0, "200 200 -300", 200, TestName = "A drag down that only reaches the top leaves the header folded")]
    [TestCase(3000, 0, "200 200 -300 -100", 500, TestName = "The drag after one that has reached the top opens the header")]
    [TestCase(3000, 0, "200 60 -100", 500, TestName = "A drag down from near the top opens the header, too")]
    [TestCase(300, 0, "200", 200, TestName = "A list shorter than its view folds its header too")]
    [TestCase(300, 0, "200 -200", 500, TestName = "A list shorter than its view opens its header too")]
    [TestCase(3000, 1, "", 200, TestName = "The wheel folds the header")]
    [TestCase(3000, -1, "200", 500, TestName = "The wheel opens the header")]
    public void A_header_folds_and_opens_with_its_list(float height, int notches, string drags, float headerHeight)
    {
        var list = ShowList(height);
        var header = new AiOAutoResizableHeader { _scrollRect = list };
        list.Owner.Parent!.Children.Add(new SceneObject("Header") { Components = { new LayoutElement(), header } });
        Host.Advance();
        // The case with an empty text drags nothing: without RemoveEmptyEntries, Split would
        // return one empty piece and float.Parse would throw.
        foreach (string drag in drags.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            float way = float.Parse(drag);
            // A drag of 200 goes through 50 and 100 to 200. The 30 frames before the release take
            // away its speed, so only the drag itself moves the list and the header.
            Drag(0, way / 4, way / 2, way);
            Host.Advance(30);
            Release(way);
            Host.Advance(30);
        }
        // The drag cases pass 0 notches here. The last case first folds the header with a drag and
        // then opens it with a notch towards the top.
        TurnWheel(notches);
        // The header asks for a height of 200 when it is folded and 500 when it is open.
        Assert.That(header.Owner.Get<LayoutElement>()!.PreferredHeight, Is.EqualTo(headerHeight));
    }

    [Test]
    public void What_waits_for_the_folded_header_cannot_be_pressed_before()
    {
        int clicks = 0;
        var list = ShowList(3000);
        var header = new AiOAutoResizableHeader { _scrollRect = list };
        var small = new SceneObject("Small")
        {
            Components = { new CanvasGroup { Alpha = 0 }, new AiOCanvasGroup { _inverseBehaviour = true, _header = header } },
            Children = { Theme.Button("Season", () => clicks++).Filling() },
        }.Filling();
        list.Owner.Parent!.Children.AddRange([new SceneObject("Header") { Components = { new LayoutElement(), header } }, small]);
        Host.Advance(2);
        Host.Tap(small.Rect.WorldCenter);
        Assert.That(clicks, Is.Zero);
        // One notch folds the header, and only then may the button take a tap at the very same
        // place.
        TurnWheel(1);
        Host.Tap(small.Rect.WorldCenter);
        Assert.That(clicks, Is.EqualTo(1));
    }

    [TestCase(Key.Tab, Modifiers.Shift)]
    [TestCase(Key.Up, Modifiers.None)]
    public void The_keys_bring_back_what_was_scrolled_under_a_bar(Key key, Modifiers modifiers)
    {
        var list = ShowList(3000, [.. Enumerable.Range(0, 5).Select(static i => Theme.Button($"{i}").Sized(height: 300))]);
        var bar = new SceneObject("Bar") { Components = { new HitArea(), new BarGround() }, Children = { Theme.Button("Home").Filling() } };
        (bar.Rect.Anchor, bar.Rect.SizeDelta, bar.Rect.AnchoredPosition) = (new(0.5f), new(1000, 200), new(0, 400));
        list.Owner.Parent!.Children.Add(bar);
        // At 800 the top of button 2, which reaches from 600 to 900, has left the view, and the
        // bar covers more of it.
        list.SetVerticalPosition(800);
        Selection.Current = Scenes.Find("3");
        void Strike()
        {
            Host.Tell(new InputEvent.KeyPressed(key, modifiers));
            Host.AdvanceSeconds(1);
        }
        Strike();
        // Button 2 starts at 2 × 300 = 600. The bar takes the top 200 of the view and a SectionGap
        // stays free below it, so the list has to stop that much earlier than 600.
        Assert.That((Selection.Current?.Name, MathF.Round(list.Scrolled)), Is.EqualTo(("2", 600 - 200 - Theme.SectionGap)));
        list.Owner.Parent.Children.Add(new SceneObject("Popup") { Components = { new HitArea() } }.Filling());
        Strike();
        Assert.That(Selection.Current?.Name, Is.EqualTo("2"), "the keys don't reach buttons behind a popup");
    }

    [Test]
    public void Only_sections_near_the_view_are_drawn()
    {
        // Each section has a canvas of its own, which can be switched off without changing the
        // layout of the list.
        var sections = Enumerable.Range(0, 20).Select(i => new SceneObject($"{i}") { Components = { new Canvas() } }.Sized(height: 300)).ToArray();
        var list = ShowList(6000, sections);
        var culling = list.Owner.Get<ScrollViewVerticalOptiProcessScript>()!;
        culling.LaunchProcess();
        Host.Advance(20);
        string Drawn() => string.Join(" ", sections.Where(static section => section.Get<Canvas>()!.Enabled).Select(static section => section.Name));
        Assert.That(Drawn(), Is.EqualTo("0 1 2 3 4"));
        list.SetVerticalPosition(3000);
        // Section 8 ends at 2700, which is 300 above the top of the view, and is drawn all the
        // same: neighbours on both sides are kept ready. No frame passes between the jump and this
        // check.
        Assert.That(Drawn(), Is.EqualTo("8 9 10 11 12 13 14"));
        // Section 0 grows by 2000 and pushes the others down: section 1 now starts at 2300 and
        // section 8 at 4400. The list isn't scrolled, so the new layout alone must renew the
        // choice.
        sections[0].Get<LayoutElement>()!.PreferredHeight = 2300;
        Host.Advance(2);
        Assert.That(Drawn(), Is.EqualTo("1 2 3 4 5 6 7 8"), "a section that grows moves those below it, so that other sections are near the view");
    }

    [Test]
    public void One_item_of_a_list_is_open()
    {
        AIOVerticalScrollRectButtonItem[] items = [new(), new()];
        var controller = new AiOVerticalScrollRectButtonsController();
        var list = ShowList(3000, [.. items.Select(static item => new SceneObject("Item") { Components = { new HitArea(), new LayoutElement(), item } })]);
        list.Owner.Components.Add(controller);
        foreach (var item in items)
            controller.AddButton(item);
        foreach (var item in items)
        {
            // The centre is read just before each tap, because the first item has grown by then
            // and moved the second one down.
            Host.Tap(item.Rect.WorldCenter);
            Host.AdvanceSeconds(1);
        }
        // Each tap opens its item, and the second tap also closes the first item again: 200 is
        // closed, 500 is open.
        Assert.That(items.Select(static item => item.Rect.Height), Is.EqualTo(new[] { 200f, 500f }));
    }

    [Test]
    public void A_plain_view_follows_the_keys_until_the_reader_scrolls_away()
    {
        var content = new SceneObject("Content").At(0, 0, 400, 3000);
        for (int i = 0; i < 30; i++)
            content.Children.Add(Theme.Button($"{i}").At(0, i * 100, 400, 88));
        var view = new ScrollView { Content = content };
        Host.SetScreenSize(540, 960);
        Show(AppScenes.Root("UI", null, new SceneObject("View")
        {
            Components = { new Mask(), new HitArea(), view, new VerticalScrollToSelected() },
            Children = { content },
        }.At(100, 100, 400, 1000)));
        // The first Tab selects button 0, so fifteen of them lead to button 14.
        for (int i = 0; i < 15; i++)
        {
            Host.Tell(new InputEvent.KeyPressed(Key.Tab));
            Host.Advance();
        }
        Host.AdvanceSeconds(1);
        // Button 14 ends at 14 × 100 + 88 = 1488, and the view is 1000 high, so 488 is just enough
        // to show it whole.
        Assert.That(view.Scrolled.Y, Is.EqualTo(14 * 100 + 88 - 1000).Within(1));
        // Button 14 stays selected, but the view must not be pulled back to it after it was moved
        // by other means.
        view.Scrolled = default;
        Host.AdvanceSeconds(1);
        Assert.That(view.Scrolled.Y, Is.Zero.Within(0.01));
    }
}
