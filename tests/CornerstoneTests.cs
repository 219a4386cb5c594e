/*
 * Checks layout, pointer, text, fading and scrolling through one table of cases. Given runs the
 * action of a row on the test object and compares the sentence it returns with the expected one.
 * The actions build their scene with Box and ShowColumn, or with the list of the base class, and
 * put measured numbers into the sentence.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Basic behaviour on which all screens rely. Each case has a situation, the action to run and the expected result.</summary>
public sealed class CornerstoneTests : ListTest
{
    /// <summary>
    /// A row needs a unique situation, as it becomes the name of the test. The actions take the
    /// test object as a parameter because this table is static and exists without one.
    /// </summary>
    private static readonly (string Given, Func<CornerstoneTests, FormattableString> Do, string Expected)[] _cases =
    [
        ("A pointer in the middle of a tall window", static test => test.FindPointer(), "scale 0.4348, at 621 1104"),
        ("A column of two", static test => test.MakeColumn(), "175 high, the second at -140"),
        ("A column that is frozen before a third comes", static test => test.FreezeColumn(), "175 high, the second at -140, then 200 high"),
        ("A section whose canvas is switched off", static test => test.SwitchCanvasOff(), "seen True, hit True; seen False, hit False; the next still at -115"),
        ("Half of a half, and more than all", static test => test.Fade(), "0.25, then 1"),
        ("A button under something that lets the pointer through", static test => test.ClickThrough(), "covered 0, let through 1"),
        ("Tags that close in crossed order", static _ => $"{TextTests.Read("<b><color=#d45b84>A</b>B</color>C")}", "A 50 bold #d45b84ff|B 50 #d45b84ff|C 50"),
        ("A size in percent inside another size", static _ => $"{TextTests.Read("<size=45>a<size=60%>b</size>c</size>")}", "a 45|b 30|c 45"),
        ("What only looks like a tag", static _ => $"{TextTests.Read("1 < 2 <h2>x")}", "1 < 2 <h2>x 50"),
        ("A click right after typing a name", static test => test.ClickAfterTyping(), "1 click"),
        ("A button that is dragged aside with its row", static test => $"{test.DragButton("40,0")}", "(False, True, 0)"),
        ("A notch of the wheel, and many", static test => test.Wheel(), "230, then 2000"),
        ("A list that is let go after two steps of 10", static test => test.Throw(), "4 3 2 1 0"),
    ];

    private static IEnumerable<TestCaseData> Cases => _cases.Select(static row => new TestCaseData(row.Do, row.Expected).SetName(row.Given));

    [TestCaseSource(nameof(Cases))]
    public void Given(Func<CornerstoneTests, FormattableString> act, string expected) =>
        Assert.That(FormattableString.Invariant(act(this)), Is.EqualTo(expected));

    private FormattableString FindPointer()
    {
        // 540 / 1242 and 960 / 2208 are both 0.4348, so width and height agree on the scale. The
        // middle of the window is then the middle of the reference size, 621 and 1104.
        Host.SetScreenSize(540, 960);
        var root = new SceneObject("Root") { Components = { new Canvas(), new CanvasScaler { Reference = new(1242, 2208) } } };
        Show(root);
        var place = root.Rect.FromWorld(new(270, 480));
        return $"scale {root.Rect.WorldScale.X:0.0000}, at {place.X:0.##} {place.Y:0.##}";
    }

    private FormattableString MakeColumn()
    {
        // Padding 10, box 100, spacing 5, box 50 and padding 10 make 175. The second box begins at
        // 115 and its position is its centre, 25 further down, hence -140.
        var column = ShowColumn(Box(100), Box(50));
        return $"{column.BlockSize.Y} high, the second at {column.Owner.Children[1].Rect.AnchoredPosition.Y}";
    }

    private FormattableString FreezeColumn()
    {
        var column = ShowColumn(Box(100), Box(50));
        // While the group is off, the third box changes nothing. Once it is on again, spacing 5
        // and height 20 are added: 175 becomes 200.
        column.Enabled = false;
        column.Owner.Children.Add(Box(20));
        Host.Advance();
        // Copies both numbers now, because switching the group on again changes them.
        var (height, place) = (column.BlockSize.Y, column.Owner.Children[1].Rect.AnchoredPosition.Y);
        column.Enabled = true;
        return $"{height} high, the second at {place}, then {column.BlockSize.Y} high";
    }

    private FormattableString SwitchCanvasOff()
    {
        var canvas = new Canvas();
        var section = Box(100);
        section.Components.Add(canvas);
        var next = Box(50);
        ShowColumn(section, next);
        var middle = section.Rect.WorldCenter;
        string Look() => $"seen {Light(middle) > 0}, hit {Pointer.Find(middle) == section}";
        // Taken before the canvas is switched off, since Look reads the present state.
        string before = Look();
        canvas.Enabled = false;
        // Adding half the height turns the centre at -140 into the upper edge at -115. The hidden
        // section thus keeps its place in the column.
        return $"{before}; {Look()}; the next still at {next.Rect.AnchoredPosition.Y + next.Rect.Height / 2}";
    }

    private FormattableString Fade()
    {
        var (outer, inner) = (new CanvasGroup { Alpha = 0.5f }, new CanvasGroup { Alpha = 0.5f });
        var box = Box(100);
        box.Components.Add(inner);
        ShowColumn(box).Owner.Components.Add(outer);
        // The group on the column and the one on the box multiply: 0.5 × 0.5 = 0.25. The box is
        // white, so its brightness equals that product.
        float light = Light(box.Rect.WorldCenter);
        inner.Alpha = 1.5f;
        return $"{light:0.00}, then {inner.Alpha}";
    }

    private FormattableString ClickThrough()
    {
        int clicks = 0;
        var button = Box(100);
        button.Components.Add(new Button { Clicked = () => clicks++ });
        var group = new CanvasGroup();
        var cover = new SceneObject("Cover") { Components = { new Picture(), group } };
        cover.Rect.Fill();
        // Added to the root after the column, so it lies above the button and covers it.
        ShowColumn(button).Owner.Parent!.Children.Add(cover);
        Host.Tap(button.Rect.WorldCenter);
        int covered = clicks;
        group.CatchesPointer = false;
        Host.AdvanceSeconds(0.5);                // quick taps at one place only reach the object that was there at the first one
        Host.Tap(button.Rect.WorldCenter);
        return $"covered {covered}, let through {clicks}";
    }

    private FormattableString ClickAfterTyping()
    {
        int clicks = 0;
        var button = AiOClickableObject.Build("Button", new() { _onClickEvent = () => clicks++ }, 0).At(100, 100, 300, 100);
        var field = Theme.TextField("Name", new TextField()).At(600, 100, 400, 88);
        Show(AppScenes.Root("UI", null, button, field));
        Host.Advance();
        Host.Tap(field.Rect.WorldCenter);
        // Makes sure that the field really has the focus. Otherwise the next tap wouldn't show
        // that a single one is enough to leave the field and click.
        Assert.That(Selection.Current, Is.EqualTo(field));
        Host.Tap(button.Rect.WorldCenter);
        Host.AdvanceSeconds(1);
        return $"{clicks} click";
    }

    private FormattableString Wheel()
    {
        var list = ShowList(3000);
        TurnWheel(1);
        float first = list.Scrolled;
        // A hundred notches of 230 would be 23000, but the list stops at its end, at 2000.
        TurnWheel(100);
        return $"{first:0.##}, then {list.Scrolled:0.##}";
    }

    private FormattableString Throw()
    {
        var list = ShowList(3000);
        Drag(0, 40);
        // Holding still for twenty frames keeps the first drag out of the speed, which then comes
        // from the two steps of 10.
        Host.Advance(20);
        Move(50);
        Move(60);
        float place = list.Scrolled;
        Release(60);
        var steps = new List<float>();
        for (int i = 0; i < 5; i++)
        {
            // The distance since the previous look, rounded. The list runs on after the release
            // and loses about one unit of speed per frame until it stands.
            steps.Add(MathF.Round(list.Scrolled - place));
            place = list.Scrolled;
            Host.Advance();
        }
        return $"{string.Join(' ', steps)}";
    }

    /// <summary>
    /// The picture has no sprite but still paints a plain area and catches the pointer, as the
    /// tests of sight and hits need.
    /// </summary>
    private static SceneObject Box(float height) => new($"{height}") { Components = { new Picture() }, Rect = { Size = new(80, height) } };

    /// <summary>
    /// Returns the layout group. Its Owner is the column, and the parent of that is the root, where
    /// callers can add more.
    /// </summary>
    private static LayoutGroup ShowColumn(params SceneObject[] children)
    {
        var group = new LayoutGroup { Flow = Flow.Column, Padding = new(10), Spacing = 5 };
        var column = new SceneObject("Column") { Components = { group }, Rect = { Size = new(300, 500) } };
        column.Children.AddRange(children);
        Show(new SceneObject("Root") { Components = { new Canvas(), new HitTester() }, Children = { column } });
        return group;
    }

    /// <summary>How bright the screen is at a place, from 0 to 1.</summary>
    private float Light(Vector2 at)
    {
        using var picture = Host.Picture();
        using var pixels = picture.PeekPixels();
        // World heights count from the bottom and picture rows from the top, so the height is
        // turned round: in a window 960 high, 100 is row 860. One channel is enough for boxes
        // without colour.
        return pixels.GetPixelColor((int)at.X, (int)(Host.ScreenSize.Y - at.Y)).Green / 255f;
    }
}
