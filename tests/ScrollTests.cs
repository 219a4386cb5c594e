using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Lists in a tall window of 540 × 960 pixels, which is 1242 × 2208 canvas units.</summary>
public sealed class ScrollTests : AppTest
{
    private const float Units = 540 / 1242f;

    private static readonly Vector2 _middle = new(270, 480);

    [TestCase(1, 230)]
    [TestCase(3, 690)]
    [TestCase(100, 2000, TestName = "The wheel stops at the end")]
    [TestCase(-1, 0)]
    public void The_wheel_moves_a_list(int notches, float place)
    {
        var list = ShowList(3000);
        Host.Tell(new InputEvent.PointerMoved(_middle));
        Host.Tell(new InputEvent.Wheel(new(0, notches)));
        Host.Advance(40);
        Assert.That(list.Scrolled, Is.EqualTo(place).Within(0.01));
    }

    [Test]
    public void A_thrown_list_glides_to_rest_in_whole_units()
    {
        var list = ShowList(3000);
        Drag(0, 40);
        Host.Advance(20);
        var places = new List<float> { list.Scrolled };
        Move(50);
        Move(60);
        Release(60);
        places.Add(list.Scrolled);
        for (int i = 0; i < 4; i++)
        {
            Host.Advance();
            places.Add(list.Scrolled);
        }
        var steps = places.Zip(places.Skip(1), static (from, to) => MathF.Round(to - from));
        Assert.That(steps, Is.EqualTo(new[] { 20 + 4, 3, 2, 1, 0 }), "twice 10 by hand, then by itself");
    }

    [Test]
    public void Who_holds_a_list_still_does_not_throw_it()
    {
        var list = ShowList(3000);
        Drag(0, 100, 200, 300);
        Host.Advance(5);
        Release(300);
        float place = list.Scrolled;
        Host.Advance(10);
        Assert.That((list.Velocity, list.Scrolled - place), Is.EqualTo((0, 0)));
    }

    /// <summary>A row of buttons in the list; the pointer is pressed on one of them and moved so far, a step a frame.</summary>
    [TestCase("40,0", false, true, TestName = "To the side: the row moves")]
    [TestCase("0,40 30,80", true, false, TestName = "Upwards: the page moves, and the row stays still")]
    [TestCase("40,100 40,200", true, false, TestName = "A slanting throw upwards is the page's")]
    [TestCase("25,30 80,30", true, true, TestName = "A quick step to the side takes the drag from the page")]
    public void A_row_and_its_page_share_drags(string way, bool movesPage, bool movesRow)
    {
        int clicks = 0;
        var buttons = Look.Row("Items", 0, [.. Enumerable.Range(0, 9).Select(i => AiOClickableObject.Build($"{i}", new() { _onClickEvent = () => clicks++ }, 0).Sized(300, 300))]);
        var row = AIOHorizontalScrollRect.Template("Row", buttons).Sized(height: 300);
        var list = ShowList(3000, row);
        list.SetVerticalPosition(100);
        Host.Advance();
        var start = row.Rect.WorldCenter;
        Host.Tell(new InputEvent.PointerPressed(start));
        Host.Advance();
        Vector2 place = start;
        foreach (string step in way.Split(' '))
        {
            float[] by = [.. step.Split(',').Select(float.Parse)];
            place = start + new Vector2(-by[0], by[1]) * Units;
            Host.Tell(new InputEvent.PointerMoved(place));
            Host.Advance();
        }
        Host.Tell(new InputEvent.PointerReleased(place));
        Host.Advance(20);
        Assert.That((list.Scrolled != 100, row.Get<AIOHorizontalScrollRect>()!.Scrolled != 0, clicks), Is.EqualTo((movesPage, movesRow, 0)));
    }

    [Test]
    public void A_list_that_is_hidden_while_it_glides_by_itself_hears_again_later()
    {
        var list = ShowList(3000);
        list.AutoScrollToY(list.content.Owner.Children[0].Rect, 2, false, -500);
        Assert.That(list.IsRunning, Is.False, "it hears nothing meanwhile");
        Host.Advance(10);
        list.Owner.Active = false;
        list.Owner.Active = true;
        Assert.That(list.IsRunning);
        list.AutoScrollToY(list.content.Owner.Children[0].Rect, 2, false, -500);
        Host.AdvanceSeconds(0.6);
        Assert.That((list.IsRunning, list.Scrolled), Is.EqualTo((true, 500)));
    }

    /// <summary>Drags one after the other, positive upwards; the pointer rests before each release.</summary>
    [TestCase(3000, 0, "200", 200, TestName = "A push folds the header")]
    [TestCase(3000, 0, "200 -200", 500, TestName = "A pull at the top opens it")]
    [TestCase(3000, 0, "200 200 -300", 200, TestName = "A pull that only comes to the top doesn't")]
    [TestCase(3000, 0, "200 200 -300 -100", 500, TestName = "The next one does")]
    [TestCase(3000, 0, "200 60 -100", 500, TestName = "Near the top the header opens as the list comes back")]
    [TestCase(300, 0, "200", 200, TestName = "A list shorter than its view folds its header too")]
    [TestCase(300, 0, "200 -200", 500, TestName = "And gives it back")]
    [TestCase(3000, 1, "", 200, TestName = "The wheel folds it")]
    [TestCase(3000, -1, "200", 500, TestName = "The wheel opens it")]
    public void A_header_folds_and_opens_with_its_list(float height, int notches, string drags, float headerHeight)
    {
        var list = ShowList(height);
        var header = new AiOAutoResizableHeader { _scrollRect = list };
        list.Owner.Parent!.Children.Add(new SceneObject("Header") { Components = { new LayoutElement(), header } });
        Host.Advance();
        foreach (string drag in drags.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            float way = float.Parse(drag);
            Drag(0, way / 4, way / 2, way);
            Host.Advance(30);
            Release(way);
            Host.Advance(30);
        }
        Host.Tell(new InputEvent.PointerMoved(_middle));
        Host.Tell(new InputEvent.Wheel(new(0, notches)));
        Host.AdvanceSeconds(1);
        Assert.That(header.Owner.Get<LayoutElement>()!.PreferredHeight, Is.EqualTo(headerHeight));
    }

    [Test]
    public void Only_sections_near_the_view_are_drawn()
    {
        var sections = Enumerable.Range(0, 20).Select(i => new SceneObject($"{i}") { Components = { new Canvas() } }.Sized(height: 300)).ToArray();
        var list = ShowList(6000, sections);
        var culling = list.Owner.Get<ScrollViewVerticalOptiProcessScript>()!;
        culling.LaunchProcess();
        Host.Advance(20);
        string Drawn() => string.Join(" ", sections.Where(static section => section.Get<Canvas>()!.Enabled).Select(static section => section.Name));
        Assert.That(Drawn(), Is.EqualTo("0 1 2 3 4"));
        list.SetVerticalPosition(3000);
        Assert.That(Drawn(), Is.EqualTo("8 9 10 11 12 13 14"));
        sections[0].Get<LayoutElement>()!.PreferredHeight = 2300;
        Host.Advance(2);
        Assert.That(Drawn(), Is.EqualTo("1 2 3 4 5 6 7 8"), "a section that grows moves the others");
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
            Host.Tap(item.Rect.WorldCenter);
            Host.AdvanceSeconds(1);
        }
        Assert.That(items.Select(static item => item.Rect.Height), Is.EqualTo(new[] { 200f, 500f }));
    }

    [Test]
    public void A_plain_view_follows_the_keys_until_the_reader_scrolls_away()
    {
        var content = new SceneObject("Content").At(0, 0, 400, 3000);
        for (int i = 0; i < 30; i++)
            content.Children.Add(Look.Button($"{i}").At(0, i * 100, 400, 88));
        var view = new ScrollView { Content = content };
        Host.SetScreenSize(540, 960);
        Show(AppScenes.Root("UI", null, new SceneObject("View") { Components = { new Mask(), new HitArea(), view, new VerticalScrollToSelected() }, Children = { content } }.At(100, 100, 400, 1000)));
        for (int i = 0; i < 15; i++)
        {
            Host.Tell(new InputEvent.KeyPressed(Key.Tab));
            Host.Advance();
        }
        Host.AdvanceSeconds(1);
        Assert.That(view.Scrolled.Y, Is.EqualTo(14 * 100 + 88 - 1000).Within(1));
        view.Scrolled = default;
        Host.AdvanceSeconds(1);
        Assert.That(view.Scrolled.Y, Is.Zero.Within(0.01));
    }

    private AIOVerticalScrollRect ShowList(float height, params SceneObject[] items)
    {
        var column = Look.Column("Column", 0, items);
        column.Children.Add(new SceneObject("Rest").Sized(height: height - items.Length * 300));
        var view = AIOVerticalScrollRect.Template("List", column);
        view.Rect.Anchor = new(0.5f);
        view.Rect.SizeDelta = new(1000, 1000);
        Host.SetScreenSize(540, 960);
        Show(AppScenes.Root("UI", null, view));
        Host.Advance(2);
        return view.Get<AIOVerticalScrollRect>()!;
    }

    private static Vector2 At(float up) => _middle + new Vector2(0, up * Units);

    private void Drag(params float[] ups)
    {
        Host.Tell(new InputEvent.PointerPressed(At(ups[0])));
        Host.Advance();
        foreach (float up in ups[1..])
            Move(up);
    }

    private void Move(float up)
    {
        Host.Tell(new InputEvent.PointerMoved(At(up)));
        Host.Advance();
    }

    private void Release(float up)
    {
        Host.Tell(new InputEvent.PointerReleased(At(up)));
        Host.Advance();
    }
}
