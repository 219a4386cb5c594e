/*
 * Loads story tables into a Library and checks both what it serves and the messages it hands to
 * its callback, which collect in _mistakes. Some tests read the demo's own stories; others go
 * through Read, which copies a small set of tables, spoils one of them and loads the copy. Two
 * tests look at how the demo places its backgrounds and figures, and one compares the server's
 * words for the stage with those of the engine.
 */
using Corvelle.Server;

namespace Corvelle.Tests;

public sealed class ServerStoriesTests
{
    /// <summary>
    /// Filled by the callback given to each Library. NUnit by default shares one fixture instance
    /// between tests, so without Forget the messages of one test would show up in the next.
    /// </summary>
    private readonly List<string> _mistakes = [];

    [SetUp]
    public void Forget() => _mistakes.Clear();

    [Test]
    public void The_demo_has_no_mistakes_and_something_to_read_in_every_game()
    {
        var library = new Library(new ServerOptions().StoriesFolder, _mistakes.Add);
        Assert.That(_mistakes, Is.Empty);
        Assert.That(library.Books.Where(book => book.ReleasedCount > 0).Select(book => book.GameId).Distinct(),
            Is.EquivalentTo(library.Books.Select(book => book.GameId).Distinct()));
    }

    /// <summary>
    /// Each case gives the text to replace, its replacement, the start of the expected message and
    /// whether chapter 1 can still be read. In the first, the cell 3 becomes 99, no line has that
    /// number, and the chapter is closed. Where three tabs are removed, three of 23 cells are lost,
    /// hence "20 cells instead of 23".
    /// </summary>
    [TestCase("\t2\t3\t", "\t2\t99\t", "lantern_1_1.tsv:3: next: \"99\" leads to a line that doesn't exist", false)]
    [TestCase("7,8", "7,9", "lantern_1_1.tsv:7: next: \"7,9\" must lead to two answers", false)]
    [TestCase("timer,12,10", "timer,12,3", "lantern_1_1.tsv:8: type: the last number of \"timer\" must also be the \"next\" of one of the two answers", false)]
    [TestCase("secret,13", "secret,31", "lantern_1_1.tsv:12: type: a secret scene can't begin at phrase \"31\"", false)]
    [TestCase("\n1\t4\t", "\n1\tfour\t", "lantern_1_1.tsv:5: phrase: \"four\" isn't a whole number", false)]
    [TestCase("lamp_room", "lamp_roof", "lantern_1_1.tsv:2: bg1img: \"lamp_roof\" is left out, because saltlight.md doesn't list it in `backticks`", true)]
    [TestCase("mara_calm", "mara_bored",
        "lantern_1_1.tsv:5: pnj1img: \"mara_bored\" is left out; write a figure's name from saltlight.md with a mood or pose", true)]
    [TestCase("2|0.5", "2,5|0.5", "lantern_1_1.tsv:12: bg1zoom: \"2,5|0.5\" is left out; write 1 or 2 numbers such as 1.9, with | between them", true)]
    [TestCase("mara_calm", "mara_calm_near", "lantern_1_1.tsv:5: pnj1img: \"near\" is unknown; use dezoom, medium, zoom, closeup", true)]
    [TestCase("\tlooks\t", "\tmood\t", "lantern_1_1.tsv:1: these columns are missing, so the file can't be read: looks", false)]
    [TestCase("\tmusic\n", "\tmusik\n", "lantern_1_1.tsv:1: unknown columns, which are ignored: musik", true)]
    [TestCase("\tmusic\n", "\ttext_en\n", "lantern_1_1.tsv:1: unknown columns, which are ignored: text_en", true)]
    [TestCase("\tmusic\n", "\ttext\n", "lantern_1_1.tsv:1: columns that exist twice, of which only the first is used: text", true)]
    [TestCase("What is your boat called?\t\t\t", "What is your boat called?", "lantern_1_1.tsv:5: 20 cells instead of 23", false)]
    [TestCase("\n2\t1\t", "\n\n3\t1\t", "lantern_1_1.tsv:17: scene 3, phrase 1 is out of order", false)]
    [TestCase("secret,13", "secrte,13", "lantern_1_1.tsv:12: type: \"secrte,13\" is unknown and left out; use choix or timer,SECONDS,PHRASE or input", true)]
    [TestCase("11\t12\tsecret,13", "11\t2\t", "lantern_1_1.tsv:12: next: \"2\" leads back, and from there the reader never gets to an end", false)]
    [TestCase("secret,13", "", "lantern_1_1.tsv:14: no other line leads to this one", true)]
    [TestCase("timer,12,10", "timer,soon,10", "lantern_1_1.tsv:8: type: \"timer,soon,10\" is unknown", true)]
    [TestCase("The $boat held", "The $baot held", "lantern_1_1.tsv:7: \"$baot\" is unknown, because no line has it in the column \"var\"", true)]
    [TestCase("<b>all night</b>", "<bold>all night</b>", "lantern_1_1.tsv:4: <bold> is unknown, so readers would see it as text", true)]
    [TestCase("\tsold\t", "\tgame\t", "books.tsv:1: columns that exist twice, of which only the first is used: game", true)]
    [TestCase("101.1.2", "101.1.3", "books.tsv:5: opens: this scene doesn't exist, so readers can't find lantern_bonus_1", true)]
    [TestCase("102\t1\tlantern", "102\tone\tlantern", "books.tsv:3: gameid: \"one\" isn't a whole number", true)]
    [TestCase("102\t1\tlantern\tseason", "102\t1\tlantern\tsaeson", "books.tsv:3: kind: \"saeson\" is unknown; use season, miniseries, bonus or event", true)]
    public void A_mistake_is_told_with_file_and_line_and_the_rest_is_served(string right, string wrong, string told, bool isServed)
    {
        // The name before the first colon of the message is also the table to spoil. If the text
        // to replace weren't found, the table would stay as it was and the next check would fail.
        var library = Read(told.Split(':')[0], right, wrong);
        Assert.That(_mistakes, Has.Some.StartsWith(told));
        Assert.That(library.Find(101)!.Chapter(1) is not null, Is.EqualTo(isServed));
        // Chapter 2 must stay open in each case, also when the mistake is in books.tsv.
        Assert.That(library.Find(101)!.Chapter(2), Is.Not.Null);
        Assert.DoesNotThrow(() => SampleReader.Make("somebody", library, TimeProvider.System),
            "the sample reader can be created although a chapter that she has read is closed");
    }

    [Test]
    public void Without_stories_there_is_a_library_with_nothing_in_it()
    {
        Assert.That(new Library("nowhere", _mistakes.Add).Books, Is.Empty);
        Assert.That(_mistakes, Has.One.EndsWith("is missing. It lists all stories, so there is nothing to read."));
    }

    [Test]
    public void A_chapter_that_no_book_has_is_told()
    {
        // Lowers the number of chapters from 2 to 1, so the table of chapter 2 is left without a
        // book. EqualTo demands that this is the only message.
        Read("books.tsv", "lantern_1\t2", "lantern_1\t1");
        Assert.That(_mistakes, Is.EqualTo(new[] { "lantern_1_2.tsv:1: this chapter belongs to no book; check \"story\" and \"chapters\" in books.tsv" }));
    }

    [Test]
    public void The_words_of_the_stage_are_those_that_the_app_knows()
    {
        Assert.That(StageWords.Moods, Is.EquivalentTo(LooksParameters.All.Select(mood => mood.name)));
        Assert.That(StageWords.Effects, Is.EquivalentTo(EffectTemplates.All.Select(effect => effect.Name)));
        Assert.That(StageWords.PlainBackgrounds, Is.EqualTo(new[] { BackgroundInstance.Black, BackgroundInstance.White }));
        // The empty text is added because one zoom mode has no suffix, and StageWords has no word
        // for it.
        Assert.That(StageWords.Distances.Append(""), Is.EquivalentTo(Enum.GetValues<ZoomParameters.ZoomMode>().Select(ZoomParameters.GetSuffix)));
        // A closing tag that is understood leaves no text behind, so the tags that pass this
        // filter are those that can't be closed.
        Assert.That(StageWords.Tags.Where(static tag => TextTests.Read($"</{tag}>") != ""), Is.EqualTo(new[] { "sprite" }),
            "all tags except <sprite> can be closed");
    }

    [Test]
    public void Of_two_places_that_follow_each_other_one_can_fade_into_the_other()
    {
        var cuts = new List<string>();
        foreach (var chapter in new Library(new ServerOptions().StoriesFolder, _mistakes.Add).Books.SelectMany(static book => book.Chapters))
        {
            // Pairs each row with the rows that its next leads to, so branches are followed too. A
            // chapter that couldn't be read is null and gives no pairs.
            foreach (var (last, next) in chapter?.Rows.SelectMany(row => chapter.Follow(row, row.Next), static (last, next) => (last, next)) ?? [])
            {
                // Only a change of background within one scene counts. If both pictures have the
                // same slot, one can't fade into the other, and the pair is noted as a cut.
                if (last.Place.Scene == next.Place.Scene && last.Cells.TryGetValue("bg1img", out var from) && next.Cells.TryGetValue("bg1img", out var to)
                    && from != to && chapter!.BackgroundSlot(from) == chapter.BackgroundSlot(to))
                    cuts.Add($"{chapter.Book}.{chapter.Number} {next.Place}: {from}, {to}");
            }
        }
        Assert.That(cuts, Is.Empty);
    }

    [Test]
    public void Two_figures_stand_apart_and_one_in_the_middle()
    {
        var rows = new Library(new ServerOptions().StoriesFolder, _mistakes.Add).Find(101)!.Chapter(1)!.Rows;
        var places = rows.Select(row => (row.Cells.GetValueOrDefault("pnj1x"), row.Cells.GetValueOrDefault("pnj2x"))).Distinct();
        // A missing cell gives null, so the four pairs mean nobody, one figure in the middle from
        // either slot, and two figures at -4 and 4.
        Assert.That(places, Is.EquivalentTo(new (string?, string?)[] { (null, null), ("0", null), (null, "0"), ("-4", "4") }));
    }

    /// <summary>Loads the test stories with a mistake in one of their tables.</summary>
    private Library Read(string name, string right, string wrong)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-stories-");
        foreach (var file in Directory.GetFiles(ServerHarness.SmallStories))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        var table = Path.Combine(folder.FullName, name);
        File.WriteAllText(table, File.ReadAllText(table).Replace(right, wrong));
        var library = new Library(folder.FullName, _mistakes.Add);
        // Tests use the library after its folder is gone, so the constructor must have read the
        // tables completely; reading a chapter later on demand would break them.
        folder.Delete(recursive: true);
        return library;
    }
}
