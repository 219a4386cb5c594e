/*
 * Checks how a character figure follows from an expression such as "mara_happy_closeup": the
 * layers or picture shown, its place and size, its colour and its blinking. The layer rules are
 * tried on a small tree of objects built by hand. The tests of whole figures send a story line
 * through Play, let host time pass and then look at what CharactersController lists. Figure,
 * ColorOf and Shown read that state anew on each call, so a test that compares a figure before and
 * after a line has to hold on to the old instance.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class FigureTests : StageTest
{
    /// <summary>The first argument is a layer's name as artists write it. A part before "/" is the group that contains the layer.</summary>
    [TestCase("body", "john_happy", true)]
    [TestCase("tears-sad", "john_happy", false)]
    [TestCase("tears-sad", "john_sad", true)]
    [TestCase("glasses", "john_happy_#glasses", false)]
    [TestCase("john", "john", true)]
    [TestCase("face/mouth-happy", "john_happy", true)]
    [TestCase("face/mouth-happy", "john_sad", false)]
    [TestCase("face/mouth-happy", "john", false)]
    [TestCase("face/mouth-happy", "john_happy2", false)]
    [TestCase("face/big smile", "john_*smile", true)]
    [TestCase("face/mouth-allsmile", "john_smiles", true)]
    [TestCase("face/mouth-allsmile", "john_sad", false)]
    [TestCase("face/mouth-calm-john$", "john", true)]
    [TestCase("face/mouth-calm-john$", "john_calm", true)]
    [TestCase("face/mouth-calm-john$", "john_happy", false)]
    [TestCase("face/tears-except$sad", "john_happy", true)]
    [TestCase("face/tears-except$sad", "john_sad", false)]
    [TestCase("face/tears-except$sad", "john_very_sadness", false)]
    [TestCase("face/_eyes-happy", "john_calm_happy", true)]
    [TestCase("face/ey@es-happy", "john_happy", true)]
    [TestCase("face/blink", "john_happy", false)]
    [TestCase("face/blink", "john_happy_blink", true)]
    public void Words_choose_the_layers(string layer, string expression, bool isShown)
    {
        // The tree begins inactive, so a case that expects true also needs the tree to be switched
        // on before the check.
        var tree = new SceneObject("psd_hierarchy") { Active = false };
        // Takes the part after the last "/", or the whole name if there is none:
        // "face/mouth-happy" gives a sprite "mouth-happy", and "body" stays "body".
        var sprite = new SceneObject(layer.Split('/')[^1]) { Components = { new StageSprite() } };
        // The group is named "face" whatever stands before the "/", so a case with another group
        // needs a change here.
        tree.Children.Add(layer.Contains('/') ? new SceneObject("face") { Children = { sprite } } : sprite);
        var figure = new CharacterInstance();
        // Show has to come before DisplayComponent is read, because it starts the components. The
        // cast after it throws if the figure has got a display other than the one for layers.
        Show(new SceneObject("john_root") { Children = { new SceneObject("john") { Components = { figure }, Children = { tree } } } });
        ((CharacterInstanceDisplayPSD)figure.DisplayComponent).PSD!.LoadExpression(expression);
        Assert.That(sprite.ActiveInTree, Is.EqualTo(isShown));
    }

    [Test]
    public void Figures_without_a_configured_order_are_sorted_by_name()
    {
        // The last folder bears the name of the story that PlaceOf is asked about below.
        string folder = Path.Join(Folder, "CH", "snowline");
        Directory.CreateDirectory(folder);
        // The two pictures of olav count as one figure, so the sorted names are ida (0) and olav
        // (1). The files may be empty, because the order comes from their names. "Ida" is found in
        // spite of its capital, and a name without a picture gets -1.
        foreach (string picture in new[] { "olav_happy", "ida_0", "olav_calm" })
            File.WriteAllText(Path.Join(folder, $"{picture}.png"), "");
        Resources.Instance.AddFolder(Folder);
        Assert.That(new[] { "Ida", "olav", "nobody" }.Select(static name => FigureTable.Instance.PlaceOf(name, "snowline")), Is.EqualTo(new[] { 0, 1, -1 }));
    }

    [Test]
    public void Who_enters_stands_at_her_own_height_from_the_first_moment_and_fades_in()
    {
        // The text holds JSON members without braces around them. The spaces at its ends keep its
        // quotes apart from the delimiters of the raw string.
        Play(""" "pnj1img":"mara_happy_closeup" """);
        var root = Figure(0).Owner.Parent!;
        // Read before any time has passed: size and height are not animated for somebody who
        // enters, while the alpha still is.
        Assert.That((root.Rect.Scale.X, root.Rect.LocalPosition.Y), Is.EqualTo((2f, -8.9f)));
        Assert.That(root.Get<CanvasGroup>()!.Alpha, Is.LessThan(1));
        Host.AdvanceSeconds(0.3);
        Assert.That(root.Get<CanvasGroup>()!.Alpha, Is.EqualTo(1));
    }

    /// <summary>
    /// A face that doesn't exist is replaced: with layers by the mouth whose name ends in "$",
    /// without layers by another picture of the same figure.
    /// </summary>
    [TestCase("mara_confused", "mouth-calm-mara$")]
    [TestCase("gull_confused", "gull_happy")]
    public void Nobody_stands_there_without_a_face(string expression, string shown)
    {
        Play($""" "pnj1img":"{expression}" """);
        Assert.That(Figure(0).Owner.GetBelow<StageSprite>().Select(static layer => layer.Owner.Name), Does.Contain(shown));
        // Both errors have to be accepted, because Close fails the test for any error that is left
        // in the list.
        ExpectError("Layers not found");
        ExpectError("MissingAsset");
    }

    [Test]
    public void The_same_figure_stays_with_another_face_and_nearer_but_not_in_another_place()
    {
        Play(""" "pnj1img":"mara_happy", "pnj2img":"idris_calm" """);
        // Kept for the comparisons by reference: the same object must survive a new face and size
        // in place 1, but not the move to place 3.
        var mara = Figure(0);
        Play(""" "pnj1img":"mara_sad_closeup" """);
        Assert.That(Figure(0), Is.SameAs(mara));
        Host.AdvanceSeconds(0.3);
        var root = mara.Owner.Parent!.Rect;
        Assert.That((root.Scale.X, root.LocalPosition.Y), Is.EqualTo((2f, -8.9f)));
        Assert.That(Shown(mara), Does.Contain("mouth-sad").And.Not.Contain("mouth-happy"));
        Play(""" "pnj3img":"mara_sad" """);
        Assert.That(Figure(0), Is.Not.SameAs(mara));
        Assert.That(Component.Alive(mara), Is.False);
    }

    [Test]
    public void Who_speaks_is_bright_and_larger_and_the_others_are_grey()
    {
        // The speaker is matched with "idris_calm" although the name has a capital and an ending
        // after the hyphen.
        Play(""" "pnj":"Idris-Pensive", "pnj1img":"mara_calm", "pnj2img":"idris_calm" """);
        Host.AdvanceSeconds(0.4);
        Assert.That((ColorOf(0), Figure(0).Rect.Scale.X), Is.EqualTo((new Color(0.7f, 0.7f, 0.7f), 1f)));
        Assert.That((ColorOf(1), Figure(1).Rect.Scale.X), Is.EqualTo((Color.White, 1.02f)));
        // The name still says Idris, but "1" stands for the first figure, which is index 0 here:
        // the numbers in the line count from 1 and Figure counts from 0.
        Play(""" "pnj":"Idris", "pnjspeaking":"1", "pnj1img":"mara_calm", "pnj2img":"idris_calm" """);
        Host.AdvanceSeconds(0.4);
        Assert.That((ColorOf(0), ColorOf(1)), Is.EqualTo((Color.White, new Color(0.7f, 0.7f, 0.7f))),
            "the numbers in \"pnjspeaking\" take precedence over the speaker's name");
    }

    [Test]
    public void Eyes_close_now_and_then_but_not_on_somebody_seen_from_behind()
    {
        Play(""" "pnj1img":"idris_calm" """);
        Assert.That(BlinksWithin(seconds: 11), Is.True);
        Play(""" "pnj1img":"mara_back" """);
        // The whole list is compared, so no layer of a face may be left on a figure seen from
        // behind.
        Assert.That(Shown(Figure(0)), Is.EqualTo(new[] { "pose-back" }));
        Assert.That(BlinksWithin(seconds: 11), Is.False);
    }

    [Test]
    public void A_figure_without_layers_has_a_picture_for_each_face()
    {
        Play(""" "pnj1img":"gull_happy_zoom" """);
        var gull = Figure(0);
        // Single also fails if two pictures are active at once or none is.
        var shown = gull.Owner.Children.Single(static layer => layer.Active);
        // The ending "_zoom" chooses no other picture but raises the order by 5000, from 600 to
        // 5600.
        Assert.That((shown.Name, shown.Get<StageSprite>()!.Order), Is.EqualTo(("gull_happy", 5600)));
        Play(""" "pnj1img":"gull_sad" """);
        shown = gull.Owner.Children.Single(static layer => layer.Active);
        Assert.That((shown.Name, shown.Get<StageSprite>()!.Order), Is.EqualTo(("gull_sad", 600)));
    }

    [Test]
    public void Its_faces_can_be_looked_through_one_by_one()
    {
        Play(""" "pnj1img":"gull_happy" """);
        var display = (CharacterInstanceDisplayLegacy)Figure(0).DisplayComponent;
        var names = display.GetLayersSorted(DisplayLayerSortingOrder.Expression);
        // Runs once for each name. Wherever the display starts, that is at least one step more
        // than it needs to reach the end, so the loop also tries NextLayer on the last layer.
        foreach (string _ in names)
            display.NextLayer(DisplayLayerSortingOrder.Expression);
        Assert.That(display.CurrentLayer!.Name, Is.EqualTo(names[^1]), "NextLayer stops at the last layer");
        display.PreviousLayer(DisplayLayerSortingOrder.Expression);
        Assert.That(display.CurrentLayer.Name, Is.EqualTo(names[^2]));
    }

    private static CharacterInstance Figure(int index) => CharactersController.Instance.ListCharactersInstances[index];

    /// <summary>
    /// The first sprite stands for the whole figure.
    /// </summary>
    private static Color ColorOf(int index) => Figure(index).Owner.GetBelow<StageSprite>().First().Color;

    /// <summary>
    /// Works for figures with layers; for one with a picture per face, such as gull, the cast
    /// throws.
    /// </summary>
    private static IEnumerable<string> Shown(CharacterInstance figure) => ((CharacterInstanceDisplayPSD)figure.DisplayComponent).PSD!.ItemsActivatedNames;

    private bool BlinksWithin(float seconds)
    {
        // Looks after every frame, so that even a short blink is seen. The type is written with
        // its namespace, because Host alone means the property of the test here.
        for (float passed = 0; passed < seconds; passed += Engine.Host.FrameLength)
        {
            Host.Advance();
            if (Shown(Figure(0)).Contains("blink"))
                return true;
        }
        return false;
    }
}
