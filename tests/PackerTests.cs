/*
 * Packs a small demo project and checks the files that come out: layered figures, the order of a
 * chapter, names with hashes, and the warnings and errors for faulty sources. `Pack` writes a new
 * demo before each test. Most tests then change a source with `Put`, pack again, and look at the
 * result with `Find`, which accepts the beginning of a path, or with `Read`.
 */
using System.Text.RegularExpressions;

namespace Corvelle.Tests;

public sealed class PackerTests : EngineTest
{
    private SmallDemo _demo = null!;

    [SetUp]
    public void Pack() => _demo = new SmallDemo(Folder).Write();

    [Test]
    public void A_figure_becomes_layers_on_one_picture_the_first_in_front()
    {
        var map = _demo.Read("resources/CH/saltlight/anna.layers");
        Assert.That(map["sprites"].Items.Select(entry => entry["name"].Text), Is.EqualTo(new[] { "face", "body.png" }));
        Assert.That(map["sprites"][0]["sprites"].Items.Select(entry => entry["name"].Text),
            Is.EqualTo(new[] { "face/mouth-sad.png", "face/mouth-calm-anna$.png" }),
            "the calm face has the figure's name added, because it is also shown for this name alone");
        Assert.That(map["sprites"][0]["sprites"][0]["bounds"].ToString(), Is.EqualTo("""{"left":20,"top":10,"right":28,"bottom":16}"""));
        Assert.That(map["sprites"][1]["bounds"]["bottom"].Int, Is.EqualTo(553),
            "a layer that is 512 pixels high gets another row, otherwise the stage would double the figure");
        var places = _demo.Read("resources/CH/saltlight/anna.json");
        // The added row counts here too: 512 + 1 = 513.
        Assert.That(places["body"].ToString(), Is.EqualTo("""{"x":0,"y":8,"w":40,"h":513,"txt":"0"}"""));
        Assert.That(places["face/mouth-sad"]["y"].Int, Is.EqualTo(515), "places are counted from the bottom of the picture with all layers");
    }

    [Test]
    public void A_figure_without_layers_is_a_picture() => Assert.That(_demo.Find("resources/CH/saltlight/gull_sad"), Does.EndWith(".png"));

    [Test]
    public void A_chapter_names_what_it_shows_once_and_in_its_order()
    {
        var order = _demo.Read("resources/files/config/book_order_101")["1"];
        // Comparing the whole sequence checks the order and the absence of repetitions together.
        // One background stands for two entries, and one figure for three.
        Assert.That(order.Items.Select(item => item.Text), Is.EqualTo(new[]
        {
            "saltlight/assets/sounds/tone", "saltlight/assets/bg/rock-etc", "saltlight/assets/bg_flou/rock-etc",
            "CH/saltlight/anna", "CH/saltlight/anna.layers", "CH/saltlight/anna_0-etc",
        }));
    }

    [Test]
    public void A_chapter_is_shown_by_its_background_unless_a_picture_was_painted_for_it()
    {
        const string Picture = "resources/files/universes/saltlight/lantern/chapter_1_1.jpg";
        Assert.That(File.ReadAllBytes(_demo.Find(Picture)), Is.EqualTo(File.ReadAllBytes(_demo.Find("resources/bg_small/rock"))));
        // The picture was taken from a background and has no source of its own in `menu` yet, so
        // tidying up old files must not mistake it for a leftover.
        _demo.Pack();
        Assert.That(_demo.Find(Picture), Does.Exist, "the picture is kept when nothing has changed");
        // The text is no real JPEG, so finding it again in the output shows that a painted picture
        // is copied as it is.
        _demo.Put("menu/universes/saltlight/lantern/chapter_1_1.jpg", "painted");
        _demo.Pack();
        Assert.That(File.ReadAllText(_demo.Find(Picture)), Is.EqualTo("painted"));
    }

    [Test]
    public void Only_what_changed_is_packed_again_and_nothing_old_stays()
    {
        // Both paths are kept with their full names. The sound isn't touched by the change, so its
        // time of writing must stay; the name of the figure's file contains a hash, so the old
        // path must be gone after the change.
        string sound = _demo.Find("network/saltlight/assets/sounds/tone"), places = _demo.Find("network/ch/saltlight/anna-");
        var before = File.GetLastWriteTimeUtc(sound);
        _demo.Put("saltlight/figures/anna.svg",
            """<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><g id="body"><path d="M0,0h3v3z"/></g></svg>""");
        _demo.Pack();
        Assert.That((File.GetLastWriteTimeUtc(sound), File.Exists(places)), Is.EqualTo((before, false)));
        // From a file name such as "anna-1a2b" the part after the hyphen is "1a2b", which must
        // equal the hash in the index. This needs a name with a single hyphen before the hash.
        Assert.That(_demo.Read("network/config/lantern.online")["CH/saltlight/anna.json"]["hash"].Text,
            Is.EqualTo(Path.GetFileNameWithoutExtension(_demo.Find("network/ch/saltlight/anna-")).Split('-')[1]));
    }

    [Test]
    public void Two_builds_at_the_same_time_pack_one_after_the_other()
    {
        _demo.Put("saltlight/figures/gull_glad.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0,0h9v9z"/></svg>""");
        // Eight calls share one folder, and the new figure gives them something to do.
        // `Parallel.For` gathers the exceptions of its calls and throws them together, so a
        // failure in one of them is noticed here.
        Assert.DoesNotThrow(() => Parallel.For(0, 8, _ => _demo.Pack()));
        Assert.That(_demo.Find("resources/CH/saltlight/gull_glad"), Does.Exist);
    }

    /// <summary>
    /// In the first case the folder, the extension and the capital letter differ, but the app would
    /// still have one name for both backgrounds. In the second only the extension differs.
    /// </summary>
    [TestCase("farorbit/backgrounds/Rock.svg", "saltlight/backgrounds/rock.png")]
    [TestCase("saltlight/figures/anna.png", "saltlight/figures/anna.svg")]
    public void Of_two_files_that_would_become_one_both_are_named_and_neither_is_packed(string added, string known)
    {
        // Read before the conflict arises, to prove afterwards that the failed packing left the
        // earlier result as it was.
        byte[] rock = File.ReadAllBytes(_demo.Find("resources/bg/rock"));
        _demo.Put(added, "<svg/>");
        var mistake = Assert.Throws<InvalidDataException>(() => _demo.Pack());
        Assert.That(mistake!.Message,
            Is.EqualTo($"{Folder}/demo/{added}: error : the app can't tell this file from {Folder}/demo/{known}; rename one of them"));
        Assert.That(File.ReadAllBytes(_demo.Find("resources/bg/rock")), Is.EqualTo(rock));
    }

    [Test]
    public void What_a_story_names_and_nobody_has_made_is_told_with_file_and_line()
    {
        _demo.Put("stories/lantern_1_2.tsv", "bg1img\tpnj1img\tsound1\nrock\tanna_sad_zoom\ttone\nnoir\tanna_bored\t-\n\tgull_sad\t\nreef\tgull_happy\t");
        string told;
        using (var console = new StringWriter())
        {
            var usual = Console.Out;
            Console.SetOut(console);
            _demo.Pack();
            // The console's output belongs to the whole process, and `console` is disposed at the
            // end of this block, so the usual writer has to be back before that.
            Console.SetOut(usual);
            told = console.ToString();
        }
        // A match begins at the file name and ends with the line, so the folder in front of it
        // doesn't matter.
        Assert.That(Regex.Matches(told, @"lantern_1_2.tsv.*").Select(static line => line.Value), Is.EqualTo(new[]
        {
            "lantern_1_2.tsv(3): warning : pnj1img: the file of \"anna_bored\" is missing, or a layer for this mood or pose",
            "lantern_1_2.tsv(5): warning : bg1img: there is no file \"reef\" in saltlight",
            "lantern_1_2.tsv(5): warning : pnj1img: the file of \"gull_happy\" is missing, or a layer for this mood or pose",
        }));
    }

    [Test]
    public void A_damaged_picture_is_left_out()
    {
        _demo.Put("saltlight/backgrounds/rock.png", "no picture");
        _demo.Pack();
        // No entry may mention the damaged background, but the figure must still be there: one bad
        // file doesn't stop the others from being packed.
        Assert.That(_demo.Read("network/config/main.online").Members.Select(entry => entry.Key), Has.None.Contains("rock").And.Some.Contains("anna"));
    }
}
