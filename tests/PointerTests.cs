/*
 * Plays pointer and key input into a small scene and checks which object answers. A test builds
 * boxes with MakeBox, puts them on a fixed screen with ShowTall, then sends input through Press,
 * Move, Release and Strike, which run one frame each. The small components at the end write what
 * they receive to a list of events, whose order is compared with the expected one. Horizontal
 * places are canvas units from the centre of the screen, which At turns into pixels. ShowTall must
 * come before any input, since At relies on its screen size.
 */
using System.Globalization;
using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

public sealed class PointerTests : EngineTest
{
    /// <summary>
    /// The components made by a test write here in the order they are called. It is emptied before
    /// each test so that nothing from an earlier one is compared.
    /// </summary>
    private readonly List<string> _events = [];

    [SetUp]
    public void Clear() => _events.Clear();

    /// <summary>Presses a button in a list and moves the pointer, one step in each frame. Steps are canvas units to the right of the start.</summary>
    [TestCase(new int[0], "list down, button click", TestName = "A press and release is a click")]
    [TestCase(new[] { 30 }, "list down, button click", TestName = "A trembling hand still clicks")]
    [TestCase(new[] { 20, 36, 50, 50 }, "list down, list drag 36, list drag 50, list end 50", TestName = "A drag cancels the click")]
    [TestCase(new[] { 60, 0 }, "list down, list drag 60, list drag 0, list end 0", TestName = "Coming back doesn't undo the drag")]
    public void Each_kind_of_event_finds_its_own_object(int[] moves, string expected)
    {
        // The button handles only clicks and the list only presses and drags, so one press is
        // split between them. The cases put the drag threshold between 30 units, still a click,
        // and 36, already a drag; that is about 13 and 15.7 pixels.
        var button = MakeBox("button", 400, 300, new Clickable(_events));
        ShowTall(MakeBox("list", 1000, 2000, new List(_events), button));
        Press(0);
        foreach (int move in moves)
            Move(move);
        // Lets go where the pointer last was, or at 0 if it never moved.
        Release(moves.LastOrDefault());
        Assert.That(string.Join(", ", _events), Is.EqualTo(expected));
    }

    [Test]
    public void A_mouse_that_sends_many_moves_makes_one_drag_a_frame()
    {
        ShowTall(MakeBox("list", 1000, 2000, new List(_events)));
        Press(0);
        // Goes to the host directly, because the Tell below would run a frame after each move. All
        // 100 moves fall into one frame, and only the last, 99, becomes a drag.
        for (int i = 0; i < 100; i++)
            Host.Tell(new InputEvent.PointerMoved(At(i)));
        Host.Advance();
        // This move shares its frame with the release, so no drag to 120 is reported, only the end
        // at 130.
        Host.Tell(new InputEvent.PointerMoved(At(120)));
        Release(130);
        Assert.That(string.Join(", ", _events), Is.EqualTo("list down, list drag 99, list end 130"));
    }

    [Test]
    public void Enter_and_exit_go_to_every_handler_up_the_tree()
    {
        var inner = MakeBox("inner", 300, 300, new Hoverable(_events));
        ShowTall(MakeBox("outer", 900, 900, new Hoverable(_events), inner));
        // The inner box reaches 150 units to each side and the outer 450. At 0 the pointer is in
        // both; at 300 it has left only the inner one, so the outer must not report an exit.
        Move(0);
        Move(300);
        inner.Rect.SizeDelta = new(800, 300);    // grows under a pointer that stands still
        Host.Advance();
        Host.Tell(new InputEvent.PointerLeft());
        Host.Advance();
        Assert.That(_events, Is.EqualTo(new[] { "inner enter", "outer enter", "inner exit", "inner enter", "inner exit", "outer exit" }));
    }

    [Test]
    public void The_pointer_shows_what_a_press_would_meet()
    {
        var (field, group) = (new TextField(), new CanvasGroup());
        var box = MakeBox("field", 300, 100, field, field.TextArea);
        box.Rect.AnchoredPosition = new(400, 0);
        ShowTall(MakeBox("page", 1200, 2000, new Clickable(_events)), MakeBox("panel", 300, 300, group, MakeBox("button", 300, 100, new Button())), box);
        var shapes = new List<PointerShape>();
        // At -400 there is only the page, which takes clicks but has no Button, so the arrow
        // stays. The panel's button spans -150 to 150 and the field 250 to 550.
        foreach (int place in new[] { -400, 0, 400, 0 })
        {
            Move(place);
            shapes.Add(Host.PointerShape);
        }
        // The pointer doesn't move here; the next frame alone must notice that the button under it
        // has stopped working.
        group.Interactable = false;
        Host.Advance();
        shapes.Add(Host.PointerShape);
        Assert.That(shapes, Is.EqualTo(new[] { PointerShape.Arrow, PointerShape.Hand, PointerShape.Text, PointerShape.Hand, PointerShape.Arrow }));
    }

    /// <summary>Nine buttons in three rows, "a" to "i". Another one, "x", is below them and linked with "e", the middle one.</summary>
    [TestCase("Tab", "a")]
    [TestCase("Tab Right Down", "e")]
    [TestCase("Tab Tab Tab Tab Up Left", "a")]
    [TestCase("Tab Right Down Down", "x", TestName = "A fixed link takes precedence over the nearest button")]
    [TestCase("Tab Left", "a", TestName = "The selection stays if there is no button in that direction")]
    public void Keys_move_the_selection(string keys, string selected)
    {
        var buttons = Enumerable.Range(0, 9).Select(i => MakeBox(((char)('a' + i)).ToString(), 200, 100, new Button())).ToArray();
        // Columns lie at -300, 0 and 300, rows at 200, 0 and -200, with y growing upwards. For i =
        // 5, "f", that is (300, 0).
        for (int i = 0; i < 9; i++)
            buttons[i].Rect.AnchoredPosition = new(300 * (i % 3 - 1), 200 * (1 - i / 3));
        var alone = MakeBox("x", 200, 100, new Button());
        alone.Rect.AnchoredPosition = new(0, -800);
        // Without this link, Down from "e" would find "h" at -200 long before "x" at -800.
        buttons[4].Get<Button>()!.Links.Down = alone;
        var unseen = MakeBox("unseen", 200, 100, new Button());
        unseen.Rect.AnchoredPosition = new(0, -5000);        // a closed screen may be longer than the window
        // The closed box comes before the nine buttons and its canvas is disabled, so the button
        // inside it must be skipped by Tab and arrows alike.
        ShowTall([MakeBox("page", 3000, 3000, new CanvasGroup()), MakeBox("closed", 1200, 2000, new Canvas { Enabled = false }, unseen), .. buttons, alone]);
        foreach (string key in keys.Split(' '))
            Strike(Enum.Parse<Key>(key));
        Assert.That(Selection.Current?.Name, Is.EqualTo(selected));
    }

    [Test]
    public void Enter_presses_only_what_is_neither_covered_nor_disabled()
    {
        SceneObject Speaking(string name) => MakeBox(name, 200, 100, new Button { Clicked = () => _events.Add(name) });
        var group = new CanvasGroup();
        var page = MakeBox("page", 1200, 2000, group, Speaking("behind"));
        var popup = MakeBox("popup", 1000, 600, new CanvasGroup(), Speaking("yes"));
        ShowTall(page, popup);
        // The second Tab would move on to "behind" if covered buttons took part; as they don't,
        // "yes" is still selected when Enter comes.
        Strike(Key.Tab);
        Strike(Key.Tab);
        Strike(Key.Enter);
        // Now nothing covers "behind", but its group is disabled, so neither Enter nor a tap may
        // press it. Only the tap after the group is enabled again adds an event.
        popup.Active = false;
        group.Interactable = false;
        Strike(Key.Tab);
        Strike(Key.Enter);
        Host.Tap(At(0));
        group.Interactable = true;
        Host.Tap(At(0));
        Assert.That(_events, Is.EqualTo(new[] { "yes", "behind" }));
    }

    [Test]
    public void Space_reads_on_while_a_line_waits_and_else_presses_what_is_selected()
    {
        var page = MakeBox("page", 600, 600, new TapArea(() => _events.Add("line")) { ReservesSpaceKey = true });
        var answer = MakeBox("answer", 200, 100, new Button { Clicked = () => _events.Add("answer") });
        // The page ends 300 units below the centre and the answer starts at 550, so the answer is
        // not covered and Tab can select it. The first Space still goes to the page, which
        // reserves that key.
        answer.Rect.AnchoredPosition = new(0, -600);
        ShowTall(page, answer);
        Strike(Key.Tab);
        Strike(Key.Space);
        page.Active = false;
        Host.AdvanceSeconds(1);
        Strike(Key.Space);
        Assert.That(_events, Is.EqualTo(new[] { "line", "answer" }));
    }

    [Test]
    public void A_key_presses_nothing_that_something_has_come_over()
    {
        var page = MakeBox("page", 1000, 2000, new Clickable(_events));
        page.Active = false;
        ShowTall(MakeBox("opener", 400, 300, new Button { Clicked = () => _events.Add("opens") }), page);
        Strike(Key.Tab);
        Strike(Key.Enter);
        page.Active = true;
        // A whole second passes so that the rule against quick presses can't be what stops the
        // second Enter. It must fail because the page covers the opener, which also loses the
        // selection.
        Host.AdvanceSeconds(1);
        Strike(Key.Enter);
        Assert.That((_events, Selection.Current), Is.EqualTo((new List<string> { "opens" }, (SceneObject?)null)));
    }

    [Test]
    public void The_key_that_passes_the_last_line_waits_for_a_pause_before_it_leaves_the_story()
    {
        int presses = 0;
        var home = MakeBox("home", 200, 100, new Button { Clicked = () => presses++ })
            .With(new PressedBy(Key.Enter, Key.Space), new Canvas { Enabled = false });
        ShowTall(MakeBox("page", 600, 600, new TapArea(() => home.Get<Canvas>()!.Enabled = true)), home);
        // The first Space reaches the tap area, which enables home. The next two come 0.3 seconds
        // after the one before and are ignored, although home has been there for 0.6 seconds by
        // the last: the pause is counted from the latest press, not from the appearance. After 0.6
        // quiet seconds the press counts.
        foreach (double pause in new[] { 0.3, 0.3, 0.6 })
        {
            Strike(Key.Space);
            Assert.That(presses, Is.Zero);
            Host.AdvanceSeconds(pause);
        }
        Strike(Key.Space);
        Assert.That(presses, Is.EqualTo(1));
    }

    /// <summary>The first press opens a page that has a button at the same place. Numbers are the seconds between two presses.</summary>
    [TestCase("tap 0.2 tap 0.2 tap 0.2 tap 0.2 tap", 0, TestName = "Quick taps don't press a button that has just appeared under them")]
    [TestCase("tap 0.2 tap 0.2 tap 0.2 tap 0.2 tap", 2, 0.5, TestName = "A button that only leads on accepts quick taps soon after it has appeared")]
    [TestCase("tap 0.4 tap 0.4 tap 0.4 tap 0.4 tap 0.4 tap 0.4 tap", 2, 2, TestName = "An answer accepts repeated taps some time after it has appeared")]
    [TestCase("tap 0.2 tap 0.5 tap 0.2 tap", 2, TestName = "A new button accepts taps after a pause")]
    [TestCase("tap aside", 1, TestName = "A tap at another place counts at once")]
    [TestCase("tap wheel tap", 1)]
    [TestCase("tap drag tap", 1)]
    [TestCase("tap stop tap", 1, TestName = "After a tap that stopped a gliding list the next one counts at once")]
    [TestCase("Tab Enter 0.2 Enter 0.2 Enter", 0)]
    [TestCase("Tab Enter Tab Enter", 1)]
    [TestCase("tap 0.7 tap 0.7 tap 1 tap", 1, null, true, TestName = "A page that opened by itself ignores taps until a longer pause")]
    [TestCase("tap 0.7 aside", 1, null, true, TestName = "A tap at another place counts at once on a page that opened by itself")]
    public void Quick_presses_mean_what_the_first_has_hit(string hand, int clicks, double? hearsAfter = null, bool comesByItself = false)
    {
        // Counts only clicks on "yes"; the first press hits the opener and is not among them. With
        // After = 0.5 and taps every 0.2 seconds, those at about 0.6 and 0.8 count, which makes 2.
        int presses = 0;
        var (list, yes) = (new List([]), MakeBox("yes", 400, 300, new Button { Clicked = () => presses++ }));
        if (hearsAfter is { } seconds)
            yes.Components.Add(new AllowQuickTaps { After = seconds });
        var page = MakeBox("page", 1000, 2000, list, yes);
        page.Active = false;
        ShowTall(MakeBox("opener", 400, 300, new Button { Clicked = Open }), page);
        void Open()
        {
            page.Active = true;
            // Asks for a longer pause than usual: 0.5 seconds is enough for a page opened by a
            // tap, but here 0.7 is not and 1 is.
            if (comesByItself)
                Pointer.AwaitPause();
        }

        foreach (string move in hand.Split(' '))
        {
            // Numbers have to be tried first, because Enum.TryParse also accepts digits and would
            // take the pause "1" for a key. The invariant culture keeps "0.2" readable where the
            // decimal sign is a comma.
            if (double.TryParse(move, CultureInfo.InvariantCulture, out double pause))
                Host.AdvanceSeconds(pause);
            else if (Enum.TryParse(move, out Key key))
                Strike(key);
            else if (move == "wheel")
                Tell(new InputEvent.Wheel(new(0, 1)));
            else
            {
                // Set anew for each press, so a "stop" affects only itself: the list marks that
                // press as no click, and the tap after it works normally.
                list.IsGliding = move == "stop";
                // 60 units is still well inside "yes", which reaches 200 to each side, so a tap
                // aside hits the same button and differs only in its place.
                Press(move == "aside" ? 60 : 0);
                if (move == "drag")
                    Move(60);
                Release(move is "aside" or "drag" ? 60 : 0);
            }
        }
        Assert.That(presses, Is.EqualTo(clicks));
    }

    [Test]
    public void A_quick_tap_reaches_what_a_temporary_cover_has_uncovered()
    {
        var cover = MakeBox("cover", 1000, 2000, new Clickable(_events));
        cover.Components.Add(new TemporaryCover());
        ShowTall(MakeBox("yes", 400, 300, new Clickable(_events)), cover);
        Host.Tap(At(0));
        // Without its ground the cover no longer catches the pointer. The second tap follows at
        // once at the same point and must still count, as the cover is marked as temporary.
        cover.Get<Ground>()!.Enabled = false;
        Host.Tap(At(0));
        Assert.That(_events, Is.EqualTo(new[] { "cover click", "yes click" }));
    }

    [Test]
    public void A_new_tab_ignores_a_quick_press_but_the_list_around_it_can_be_dragged()
    {
        var tab = MakeBox("tab", 400, 300, new Clickable(_events));
        tab.Components.Add(new Down(_events));
        var page = MakeBox("page", 1000, 2000, new List(_events), tab);
        page.Active = false;
        ShowTall(MakeBox("opener", 400, 300, new Button { Clicked = () => page.Active = true }), page);
        Host.Tap(At(0));
        // Follows the tap with no pause, so the new tab must not hear it although it handles
        // presses itself. The press goes on to the list around it, which can then be dragged.
        Press(0);
        Move(60);
        Assert.That(_events, Is.EqualTo(new[] { "page down", "page drag 60" }));
    }

    /// <summary>
    /// The ground gives the box a surface the pointer can hit. A box lies at the centre of its
    /// parent unless the caller sets AnchoredPosition, and later children lie over earlier ones.
    /// </summary>
    private static SceneObject MakeBox(string name, float width, float height, Component component, params SceneObject[] children)
    {
        var box = new SceneObject(name) { Components = { component, new Ground() } };
        box.Rect.SizeDelta = new(width, height);
        box.Children.AddRange(children);
        return box;
    }

    /// <summary>
    /// Screen and reference have the same 9:16 shape, so one canvas unit is 540 / 1242, about 0.43
    /// pixels, in both directions. The check at the end makes sure the middle of the screen, (270,
    /// 480), is the middle of the canvas, (621, 1104); if it weren't, the distances in the tests
    /// would mean nothing.
    /// </summary>
    private void ShowTall(params SceneObject[] boxes)
    {
        Host.SetScreenSize(540, 960);
        var root = new SceneObject("root") { Components = { new Canvas(), new CanvasScaler { Reference = new(1242, 2208) }, new HitTester() } };
        root.Children.AddRange(boxes);
        Show(root);
        Assert.That(root.Rect.FromWorld(At(0)), Is.EqualTo(new Vector2(621, 1104)).Using<Vector2>((a, b) => Vector2.Distance(a, b) < 0.01f));
    }

    /// <summary>
    /// 270 and 480 are half the screen size set in ShowTall and must change with it. At(60) is
    /// about 296 pixels from the left; the height never varies.
    /// </summary>
    private static Vector2 At(float units) => new(270 + units * 540 / 1242f, 480);

    private void Press(float units) => Tell(new InputEvent.PointerPressed(At(units)));

    private void Move(float units) => Tell(new InputEvent.PointerMoved(At(units)));

    private void Release(float units) => Tell(new InputEvent.PointerReleased(At(units)));

    private void Strike(Key key) => Tell(new InputEvent.KeyPressed(key));

    /// <summary>
    /// Runs a frame after the input so that its effects are there when the call returns. Tests that
    /// need several inputs in one frame call Host.Tell themselves.
    /// </summary>
    private void Tell(InputEvent input)
    {
        Host.Tell(input);
        Host.Advance();
    }

    private sealed class Ground : Graphic
    {
        /// <summary>
        /// Fills the whole rectangle, so the box has content right up to its edges.
        /// </summary>
        protected internal override void Draw(in DrawContext context) => context.Canvas.DrawRect(0, 0, context.Size.X, context.Size.Y, new SKPaint());
    }

    private sealed class Clickable(List<string> events) : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => events.Add($"{Owner.Name} click");
    }

    private sealed class Down(List<string> events) : Component, IPointerDown
    {
        public void OnPointerDown(PointerEvent e) => events.Add($"{Owner.Name} down");
    }

    private sealed class Hoverable(List<string> events) : Component, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerEvent e) => events.Add($"{Owner.Name} enter");

        public void OnPointerExit(PointerEvent e) => events.Add($"{Owner.Name} exit");
    }

    private sealed class List(List<string> events) : Component, IPointerDown, IDrag, IEndDrag
    {
        public bool IsGliding { get; set; }

        public void OnPointerDown(PointerEvent e)
        {
            // Lets a press that stops a gliding list pass without a click on the button inside it.
            e.IsNoClick = IsGliding;
            events.Add($"{Owner.Name} down");
        }

        public void OnDrag(PointerEvent e) => events.Add($"{Owner.Name} drag {Units(e)}");

        public void OnEndDrag(PointerEvent e) => events.Add($"{Owner.Name} end {Units(e)}");

        /// <summary>
        /// Undoes At, so events show the units a test has sent: 296.09 pixels give 60. Rounding
        /// removes the float error of the way there and back.
        /// </summary>
        private static double Units(PointerEvent e) => Math.Round((e.Position.X - 270) / 540 * 1242);
    }
}
