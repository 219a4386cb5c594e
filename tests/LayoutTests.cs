/*
 * Checks the layout engine by building small trees of scene objects, changing them and comparing
 * the resulting rectangles, mostly as text. Box makes an object from a string such as "100x50",
 * Make puts children into a group of a fixed size, and Place turns a finished rectangle back into
 * text. Several tests read a rectangle right after a change, without Host.Advance, and so rely on
 * the read to bring the layout up to date. MakeTree and Change drive a random test that compares
 * partial passes with a complete one; Words acts as a text whose height depends on its width.
 */
using System.Globalization;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class LayoutTests : EngineTest
{
    /// <summary>A group of 300 × 200 with padding 10 and spacing 5. Children: width × height; places: left, top, width × height.</summary>
    [TestCase(Flow.Row, ChildSize.Keep, 0, 1, "100x50 60x20", "10,10,100x50 115,10,60x20")]
    [TestCase(Flow.Row, ChildSize.Keep, 0.5f, 0.5f, "100x50 60x20", "67.5,75,100x50 172.5,90,60x20")]
    [TestCase(Flow.Row, ChildSize.Preferred, 1, 0, "100x50 60x20", "125,140,100x50 230,170,60x20")]
    [TestCase(Flow.Row, ChildSize.Fit, 0, 1, "100x50 75x20", "10,10,150x180 165,10,125x180")]
    [TestCase(Flow.Row, ChildSize.Fit, 0, 1, "400x50 150x20", "10,10,200x180 215,10,75x180")]
    [TestCase(Flow.Column, ChildSize.Keep, 0, 1, "100x50 60x20", "10,10,100x50 10,65,60x20")]
    [TestCase(Flow.Column, ChildSize.Keep, 1, 0, "100x50 60x20", "190,115,100x50 230,170,60x20")]
    [TestCase(Flow.Column, ChildSize.Fit, 0, 1, "100x50 60x25", "10,10,280x100 10,115,280x75")]
    [TestCase(Flow.Wrap, ChildSize.Keep, 0, 1, "150x50 125x20 60x30", "10,10,150x50 165,10,125x20 10,65,60x30")]
    [TestCase(Flow.Wrap, ChildSize.Preferred, 0.5f, 1, "150x50 126x20 60x30", "75,10,150x50 54.5,65,126x20 185.5,65,60x30")]
    [TestCase(Flow.Wrap, ChildSize.Fit, 0, 1, "150x100 200x75", "10,10,280x100 10,115,280x75")]
    public void A_group_arranges_its_children(Flow flow, ChildSize size, float alignX, float alignY, string children, string places)
    {
        // Padding leaves 280 × 180 for the children. Alignment.Y counts upwards, so 1 is the top
        // and 0 the bottom. A centred row of 100 + 5 + 60 = 165 leaves 115 free; half of it, 57.5,
        // plus the padding puts the first child at 67.5.
        var group = new LayoutGroup { Flow = flow, Widths = size, Heights = size, Spacing = 5, Padding = new(10), Alignment = new(alignX, alignY) };
        // With Fit, a row shares 280 - 5 = 275 among its children. Widths of 100 and 75 leave 100
        // over, so both grow by 50; widths of 400 and 150 are too much and shrink in proportion,
        // here to a half.
        var owner = Make(300, 200, [.. children.Split(' ').Select(Box)], group);
        // In a wrapping group, 150 + 5 + 125 is exactly 280 and stays on one line, while 126 is
        // one too many and begins the next line. That second line is 126 + 5 + 60 = 191 wide, so
        // centred it starts at 10 + 44.5 = 54.5.
        Assert.That(string.Join(' ', owner.Children.Select(Place)), Is.EqualTo(places));
    }

    /// <summary>Tests a page that is shown, and one that has never been shown.</summary>
    [TestCase(true)]
    [TestCase(false)]
    public void Nothing_moves_when_a_group_is_frozen(bool shown)
    {
        // The group wants the widest child plus padding, 80 + 20 = 100, and a height of 100 + 5 +
        // 50 + 20 = 175.
        var group = new LayoutGroup { Flow = Flow.Column, Padding = new(10), Spacing = 5 };
        var element = new LayoutElement { Enabled = false };
        var column = new SceneObject("column") { Components = { group, element }, Children = { Box("80x100"), Box("80x50") } };
        var below = Box("80x30");
        var page = Make(300, 500, [column, below], new LayoutGroup { Flow = Flow.Column });
        page.Active = shown;
        Show(new SceneObject("root") { Components = { new Canvas() }, Children = { page } });
        Host.Advance();
        // A function and not an array, so that the places are read anew at each call, after
        // whatever was changed before it.
        string[] Places() => [Place(column), Place(column.Children[0]), Place(column.Children[1]), Place(below)];
        // BlockSize is read after the group is disabled, so a disabled group has to keep its last
        // size. The element then asks for the same 100 × 175, which leaves the parent no reason to
        // move anything.
        group.Enabled = false;
        (element.PreferredWidth, element.PreferredHeight) = (group.BlockSize.X, group.BlockSize.Y);
        element.Enabled = true;
        string[] frozen = ["0,0,100x175", "10,10,80x100", "10,115,80x50", "0,175,80x30"];
        Assert.That(Places(), Is.EqualTo(frozen));
        // A new child would make a working group higher; a frozen one must neither place its
        // children again nor pass a new size to its parent.
        column.Children.Add(Box("80x20"));
        Assert.That(Places(), Is.EqualTo(frozen));
        Assert.That(group.BlockSize.Y, Is.EqualTo(175));
        (group.Enabled, element.Enabled) = (true, false);
        // Once the group works again it counts the child that came in the meantime: 175 + 5 + 20 =
        // 200, and the object below moves down with it.
        Assert.That(group.BlockSize.Y, Is.EqualTo(200));
        Assert.That(Place(below), Is.EqualTo("0,200,80x30"));
    }

    [Test]
    public void Text_gets_its_height_from_the_width_it_is_given()
    {
        var text = new Words { Area = 12000 };
        var panel = new SceneObject("panel")
        {
            Components = { new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit, Padding = new(50) } },
            Children = { new SceneObject("text") { Components = { text } } },
        };
        var below = Box("80x30");
        var page = Make(400, 900, [panel, below], new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit });
        // The panel is 400 wide and its padding takes 100, so the text gets 300 and needs 12000 /
        // 300 = 40. The panel becomes 140 high, which is where the next object starts.
        Assert.That(Place(text.Owner), Is.EqualTo("50,50,300x40"));
        Assert.That(Place(below), Is.EqualTo("0,140,400x30"));
        // A new width on the page must reach the text two levels down and come back as a height:
        // 12000 / 100 = 120, plus 100 of padding, is 220.
        page.Rect.Width = 200;
        Assert.That(Place(below), Is.EqualTo("0,220,200x30"));
        text.Area = 6000;
        // Area is a plain property that tells nobody about its change, so the layout has to be
        // told here. Then 6000 / 100 + 100 gives 160.
        Layout.Changed(text.Owner);
        Assert.That(Place(below), Is.EqualTo("0,160,200x30"));
    }

    [Test]
    public void An_element_speaks_before_the_content()
    {
        // The width of 120 wins over the 100 that the text prefers, and MinHeight lifts the text's
        // height of less than 1 to 40. FlexibleWidth 0 keeps the header from growing, so the box
        // takes the remaining 300 - 120 = 180.
        var element = new LayoutElement { PreferredWidth = 120, MinHeight = 40, FlexibleWidth = 0 };
        var header = new SceneObject("header") { Components = { element, new Words { Area = 100 } } };
        var group = new LayoutGroup { Widths = ChildSize.Fit };
        var row = Make(300, 100, [header, Box("50x20")], group);
        Assert.That(Place(header) + " " + Place(row.Children[1]), Is.EqualTo("0,0,120x40 120,0,180x20"));
        // The box was stretched to 180 but must return to its own 50: a size given by a group may
        // not replace the size the object prefers.
        group.Widths = ChildSize.Preferred;
        Assert.That(Place(row.Children[1]), Is.EqualTo("120,0,50x20"));
        // Without the element the text decides alone: a width of 100, and a height of 100 / 100 =
        // 1.
        element.Enabled = false;
        Assert.That(Place(header), Is.EqualTo("0,0,100x1"));
    }

    [Test]
    public void A_fitter_keeps_proportions_alone_and_in_a_group()
    {
        var fitter = new AspectFitter { Ratio = 2 };
        var picture = Box("100x10");
        picture.Components.Add(fitter);
        Assert.That(picture.Rect.Size, Is.EqualTo(new Vector2(100, 50)));
        fitter.Enabled = false;
        // If the disabled fitter still worked, this ratio would make the picture only 0.1 high.
        fitter.Ratio = 1000;
        Assert.That(picture.Rect.Size, Is.EqualTo(new Vector2(100, 50)), "a disabled fitter keeps the last size");
        // Leads and Ratio are set while the fitter is off, so that enabling it applies both at
        // once: 50 × 4 = 200.
        fitter.Leads = LeadingSide.Height;
        fitter.Ratio = 4;
        fitter.Enabled = true;
        Assert.That(picture.Rect.Size, Is.EqualTo(new Vector2(200, 50)));
        var row = Make(900, 100, [picture, Box("10x10")], new LayoutGroup());
        // The picture takes 40 = 10 × 4 here: the group starts from the height of 10 the picture
        // was made with, not from the 50 the fitter had computed.
        Assert.That(Place(row.Children[1]), Is.EqualTo("40,0,10x10"), "the fitter computes the width from the height");
    }

    /// <summary>Updating only the changed objects must have the same result as a complete layout pass.</summary>
    [Test]
    public void A_changed_page_is_laid_out_like_a_new_one([Range(0, 19)] int seed)
    {
        // The tree and its changes draw from this one generator, so a failing seed repeats the
        // same run. An additional draw anywhere shifts the ones that follow.
        var random = new Random(seed);
        var page = MakeTree(random, 4);
        Show(new SceneObject("root") { Components = { new Canvas() }, Children = { page } });
        for (int i = 0; i < 100; i++)
        {
            // MakeTree gives each object a Words, which makes it a handle for finding them, hidden
            // ones included. The list is made anew in each round because changes add and destroy
            // objects.
            var all = page.GetBelow<Words>(inactive: true).Select(words => words.Owner).ToArray();
            var one = all[random.Next(all.Length)];
            Change(one, random);
            // Reading a size now and then forces a layout between two changes, so that passes
            // begin from different half-finished states.
            if (random.Next(3) == 0)
                _ = all[random.Next(all.Length)].Rect.Size;
            // Two rounds in three skip the comparison, so several changes can pile up before the
            // layout is checked.
            if (random.Next(3) != 0)
                continue;
            // The places are written into an array before everything is marked as changed; a lazy
            // query would be read after the complete pass and compare it with itself. Change may
            // have destroyed objects, hence the filter.
            string[] partly = [.. all.Where(Component.Alive).Select(Place)];
            foreach (var changed in all)
                Layout.Changed(changed);
            Assert.That(partly, Is.EqualTo(all.Where(Component.Alive).Select(Place).ToArray()),
                $"a partial layout pass must equal a complete one, after change {i}");
        }
    }

    [Test]
    public void Scrolling_and_resting_lay_nothing_out()
    {
        var counter = new Words { Area = 100 };
        var content = Make(300, 2000, [new SceneObject("text") { Components = { counter } }], new LayoutGroup { Flow = Flow.Column });
        Show(new SceneObject("root") { Components = { new Canvas() }, Children = { content } });
        Host.Advance();
        // The first pass has measured the text by now, so this count is the base for the
        // comparison below.
        int asked = counter.Asked;
        content.Rect.AnchoredPosition += new Vector2(0, 100);
        Assert.That(Host.IsLayoutDue, Is.False);
        // A new height makes the group work again but leaves the width of the text alone, so its
        // known height must be reused.
        content.Rect.Height += 100;
        Host.Advance();
        Assert.That(counter.Asked, Is.EqualTo(asked), "a text that didn't change isn't measured again");
    }

    [Test]
    public void A_canvas_that_was_never_shown_has_its_units_too()
    {
        Host.SetScreenSize(540, 960);
        var root = new SceneObject("root") { Active = false, Components = { new Canvas(), new CanvasScaler { Reference = new(1242, 2208) } } };
        Show(root);
        // Both sides give the same scale, 540 / 1242 = 960 / 2208 = 0.4348, so the middle of the
        // screen, (270, 480), is the middle of the reference size, (621, 1104).
        Assert.That(root.Rect.WorldScale.X, Is.EqualTo(0.4348f).Within(0.0001));
        Assert.That(root.Rect.FromWorld(new(270, 480)), Is.EqualTo(new Vector2(621, 1104)).Using<Vector2>(IsNear));
    }

    [Test]
    public void A_rectangle_can_be_moved_in_every_way_and_stay()
    {
        var box = new SceneObject("box");
        var inner = new SceneObject("inner") { Children = { box } };
        inner.Rect.Fill(100, 200, 50, 150);
        var other = new SceneObject("other") { Rect = { Scale = new(2), Rotation = 90 } };
        var root = new SceneObject("root") { Components = { new Canvas() }, Children = { inner, other } };
        Show(root);
        box.Rect.Fill(10, 20, 30, 40);
        // Fill takes left, right, top and bottom. The box loses 100 + 200 from its parent's
        // margins and 10 + 20 from its own in width, and 50 + 150 + 30 + 40 in height.
        Assert.That(box.Rect.Size, Is.EqualTo(new Vector2(1280 - 330, 720 - 270)));
        Assert.That((box.Rect.Left, box.Rect.Right, box.Rect.Top, box.Rect.Bottom), Is.EqualTo((10, 20, 30, 40)));
        // Moving the right edge in by 100 keeps the left one in place, so the width falls from 950
        // to 850.
        box.Rect.Right = 120;
        Assert.That((box.Rect.Left, box.Rect.Right, box.Rect.Width), Is.EqualTo((10, 120, 850)));

        // Turned and mirrored, the box shows mistakes that would cancel out or stay hidden in an
        // upright one.
        box.Rect.Rotation = 30;
        box.Rect.Scale = new(-1, 0.5f);
        var corners = Corners(box);
        box.Rect.MovePivot(new(0, 1));
        Assert.That(Corners(box), Is.EqualTo(corners).Using<Vector2>(IsNear), "moving the pivot doesn't move the corners");
        box.MoveTo(other, keepPlace: true);
        Assert.That(Corners(box), Is.EqualTo(corners).Using<Vector2>(IsNear), "a new parent doesn't move the corners if keepPlace is true");

        box.MoveTo(inner);
        (box.Rect.Rotation, box.Rect.Scale) = (0, Vector2.One);
        // Size and corner are fractions of the canvas here: one and zero cover it from (0, 0) to
        // (1280, 720), in spite of the margins of the parent.
        box.Rect.SizeOnCanvas = Vector2.One;
        box.Rect.CornerOnCanvas = Vector2.Zero;
        Assert.That(Corners(box), Is.EqualTo(new Vector2[] { new(0, 0), new(1280, 720) }).Using<Vector2>(IsNear));
    }

    private static SceneObject MakeTree(Random random, int depth)
    {
        var made = new SceneObject($"{depth}")
        {
            Components = { new Words { Area = random.Next(1, 9) * 1000 } },
            Rect = { Size = new(random.Next(50, 500), random.Next(50, 500)) },
        };
        if (random.Next(4) > 0)
            made.Components.Add(new LayoutGroup
            {
                Flow = (Flow)random.Next(3),
                Widths = (ChildSize)random.Next(3),
                Heights = (ChildSize)random.Next(3),
                Padding = new(5),
            });
        if (random.Next(4) == 0)
            made.Components.Add(new LayoutElement { PreferredWidth = random.Next(2) * 100, MinHeight = 30 });
        if (random.Next(6) == 0)
            made.Components.Add(new AspectFitter { Ratio = 2, Leads = (LeadingSide)random.Next(2) });
        if (random.Next(4) == 0)
            made.Rect.Fill(5, 5, 5, 5);
        // One to three children on each level until depth reaches 0, so a tree of depth 4 has
        // between 5 and 121 objects.
        for (int i = random.Next(1, 4); i > 0 && depth > 0; i--)
            made.Children.Add(MakeTree(random, depth - 1));
        return made;
    }

    /// <summary>
    /// Makes one random change. If the drawn case doesn't suit the object, such as a missing group,
    /// nothing happens and the round counts all the same. Except for the text's area, the changes
    /// must announce themselves to the layout.
    /// </summary>
    private static void Change(SceneObject one, Random random)
    {
        switch (random.Next(9))
        {
            case 0:
                one.Get<Words>()!.Area = random.Next(1, 9) * 1000;
                Layout.Changed(one);
                break;
            case 1:
                one.Active = !one.Active;
                break;
            case 2 when one.Get<LayoutGroup>() is { } group:
                group.Enabled = !group.Enabled;
                break;
            case 3 when one.Get<LayoutGroup>() is { } group:
                group.Widths = (ChildSize)random.Next(3);
                break;
            case 4 when one.Get<LayoutElement>() is { } element:
                element.Enabled = !element.Enabled;
                break;
            case 5:
                one.Children.Add(MakeTree(random, 1));
                break;
            // At least one child remains, so a branch is never emptied by this case.
            case 6 when one.Children.Count > 1:
                one.Children[0].Destroy();
                break;
            case 7 when one.Children.Count > 1:
                one.Children.Move(one.Children[0], 1);
                break;
            case 8:
                one.Rect.Width = random.Next(50, 500);
                break;
        }
    }

    private static bool IsNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;

    /// <summary>
    /// Gives the lower left and upper right corner in world units. Positions are relative to the
    /// pivot: with the pivot in the middle, 100 × 50 reaches from (-50, -25) to (50, 25) before the
    /// transform.
    /// </summary>
    private static Vector2[] Corners(SceneObject of)
    {
        var (size, pivot) = (of.Rect.Size, of.Rect.Pivot);
        return [Vector2.Transform(-pivot * size, of.Rect.ToWorld), Vector2.Transform((Vector2.One - pivot) * size, of.Rect.ToWorld)];
    }

    private static SceneObject Box(string size)
    {
        float[] sides = [.. size.Split('x').Select(side => float.Parse(side, CultureInfo.InvariantCulture))];
        return new SceneObject(size) { Rect = { Size = new(sides[0], sides[1]) } };
    }

    private static SceneObject Make(float width, float height, SceneObject[] children, LayoutGroup group)
    {
        var made = new SceneObject("group") { Components = { group }, Rect = { Size = new(width, height) } };
        made.Children.AddRange(children);
        return made;
    }

    /// <summary>Left, top, width × height as seen from the parent's upper left corner.</summary>
    private static string Place(SceneObject of)
    {
        var (size, pivot, at) = (of.Rect.Size, of.Rect.Pivot, of.Rect.AnchoredPosition);
        // AnchoredPosition is the place of the pivot with y pointing up, so y is negated and the
        // part above the pivot taken off. With a middle pivot, 100 × 50 at (60, -35) gives
        // "10,10,100x50".
        return FormattableString.Invariant($"{at.X - size.X * pivot.X},{-at.Y - size.Y * (1 - pivot.Y)},{size.X}x{size.Y}");
    }

    /// <summary>Simulates a text: the narrower it is, the higher it gets, so that its area stays the same.</summary>
    private sealed class Words : Component, IContentSize
    {
        public float Area { get; set; }

        public int Asked { get; private set; }

        public float PreferredWidth => Area;

        public float PreferredHeight(float width)
        {
            Asked++;
            // The limit of 1 keeps a width of zero from giving an infinite height.
            return Area / Math.Max(1, width);
        }
    }
}
