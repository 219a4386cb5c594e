using Corvelle.Server;

namespace Corvelle.Tests;

public sealed class ServerStoriesTests
{
    private readonly List<string> _mistakes = [];

    [SetUp]
    public void Forget() => _mistakes.Clear();

    [Test]
    public void The_demo_has_no_mistakes_and_something_to_read_in_every_game()
    {
        var library = new Library(new ServerOptions().StoriesFolder, _mistakes.Add);
        Assert.That(_mistakes, Is.Empty);
        Assert.That(library.Books.Where(book => book.ReleasedCount > 0).Select(book => book.GameId).Distinct(), Is.EquivalentTo(library.Books.Select(book => book.GameId).Distinct()));
    }

    [TestCase("\t2\t3\t", "\t2\t99\t", "lantern_1_1.tsv:3: next: \"99\" leads nowhere", false)]
    [TestCase("7,8", "7,9", "lantern_1_1.tsv:7: a choice is two lines of type choix", false)]
    [TestCase("timer,12,10", "timer,12,3", "lantern_1_1.tsv:8: the clock must lead where one of the two answers leads", false)]
    [TestCase("secret,13", "secret,31", "lantern_1_1.tsv:12: the secret scene \"31\" isn't there", false)]
    [TestCase("\n1\t4\t", "\n1\tfour\t", "lantern_1_1.tsv:5: phrase: \"four\" is no whole number", false)]
    [TestCase("lamp_room", "lamp_roof", "lantern_1_1.tsv:2: bg1img: \"lamp_roof\" doesn't stand in saltlight.md and is left out", true)]
    [TestCase("mara_calm", "mara_bored", "lantern_1_1.tsv:5: pnj1img: \"mara_bored\" doesn't stand in saltlight.md and is left out", true)]
    [TestCase("2|0.5", "2,5|0.5", "lantern_1_1.tsv:12: bg1zoom: \"2,5|0.5\" isn't made of 1 or 2 numbers and is left out", true)]
    [TestCase("mara_calm", "mara_calm_near", "lantern_1_1.tsv:5: pnj1img: there is no \"near\", only dezoom, medium, zoom, closeup", true)]
    [TestCase("\tlooks\t", "\tmood\t", "lantern_1_1.tsv:1: these columns are missing: looks", false)]
    [TestCase("\tmusic\n", "\tmusik\n", "lantern_1_1.tsv:1: nobody reads these columns: musik", true)]
    [TestCase("\tmusic\n", "\ttext_en\n", "lantern_1_1.tsv:1: nobody reads these columns: text_en", true)]
    [TestCase("\tmusic\n", "\ttext\n", "lantern_1_1.tsv:1: of these columns, which stand there twice, the first counts: text", true)]
    [TestCase("What is your boat called?\t\t\t", "What is your boat called?", "lantern_1_1.tsv:5: 20 cells instead of 23", false)]
    [TestCase("\n2\t1\t", "\n\n3\t1\t", "lantern_1_1.tsv:17: 3.1 is out of order", false)]
    [TestCase("secret,13", "secrte,13", "lantern_1_1.tsv:12: type: \"secrte,13\" is none of choix, timer,SECONDS,PHRASE, input, seq, secret,PHRASE, in_secretscene, out_secretscene and is left out", true)]
    [TestCase("11\t12\tsecret,13", "11\t2\t", "lantern_1_1.tsv:12: next: \"2\" leads back, and never to an end", false)]
    [TestCase("secret,13", "", "lantern_1_1.tsv:14: no line leads here", true)]
    [TestCase("timer,12,10", "timer,soon,10", "lantern_1_1.tsv:8: type: \"timer,soon,10\" is none of", true)]
    [TestCase("The $boat held", "The $baot held", "lantern_1_1.tsv:7: no reader is asked for \"$baot\"", true)]
    [TestCase("<b>all night</b>", "<bold>all night</b>", "lantern_1_1.tsv:4: <bold> is no tag, and would be read", true)]
    [TestCase("\tsold\t", "\tgame\t", "books.tsv:1: of these columns, which stand there twice, the first counts: game", true)]
    [TestCase("101.1.2", "101.1.3", "books.tsv:5: opens: there is no such scene, so nobody finds lantern_bonus_1", true)]
    [TestCase("102\t1\tlantern", "102\tone\tlantern", "books.tsv:3: gameid: \"one\" is no whole number", true)]
    [TestCase("102\t1\tlantern\tseason", "102\t1\tlantern\tsaeson", "books.tsv:3: kind: \"saeson\" is none of season, miniseries, bonus, event", true)]
    public void A_mistake_is_told_with_file_and_line_and_the_rest_is_served(string right, string wrong, string told, bool isServed)
    {
        var library = Read(told.Split(':')[0], right, wrong);
        Assert.That(_mistakes, Has.Some.StartsWith(told));
        Assert.That(library.Find(101)!.Chapter(1) is not null, Is.EqualTo(isServed));
        Assert.That(library.Find(101)!.Chapter(2), Is.Not.Null);
        Assert.DoesNotThrow(() => SampleReader.Make("somebody", library, TimeProvider.System), "who is in the middle of a story that is closed again");
    }

    [Test]
    public void Without_stories_there_is_a_library_with_nothing_in_it()
    {
        Assert.That(new Library("nowhere", _mistakes.Add).Books, Is.Empty);
        Assert.That(_mistakes, Has.One.EndsWith("isn't there, so there is nothing to read."));
    }

    [Test]
    public void A_chapter_that_no_book_has_is_told()
    {
        Read("books.tsv", "lantern_1\t2", "lantern_1\t1");
        Assert.That(_mistakes, Is.EqualTo(new[] { "lantern_1_2.tsv:1: no book in books.tsv has this chapter" }));
    }

    [Test]
    public void The_words_of_the_stage_are_those_that_the_app_knows()
    {
        Assert.That(StageWords.Moods, Is.EquivalentTo(LooksParameters.All.Select(mood => mood.name)));
        Assert.That(StageWords.Effects, Is.EquivalentTo(EffectTemplates.All.Select(effect => effect.Name)));
        Assert.That(StageWords.PlainBackgrounds, Is.EqualTo(new[] { BackgroundInstance.Black, BackgroundInstance.White }));
        Assert.That(StageWords.Distances.Append(""), Is.EquivalentTo(Enum.GetValues<ZoomParameters.ZoomMode>().Select(ZoomParameters.GetSuffix)));
        Assert.That(StageWords.Tags.Where(static tag => TextTests.Read($"</{tag}>") != ""), Is.EqualTo(new[] { "sprite" }), "an icon isn't closed");
    }

    [Test]
    public void Of_two_places_that_follow_each_other_one_can_fade_into_the_other()
    {
        var cuts = new List<string>();
        foreach (var chapter in new Library(new ServerOptions().StoriesFolder, _mistakes.Add).Books.SelectMany(static book => book.Chapters))
        {
            foreach (var (last, next) in chapter?.Rows.SelectMany(row => chapter.Follow(row, row.Next), static (last, next) => (last, next)) ?? [])
            {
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
        Assert.That(places, Is.EquivalentTo(new (string?, string?)[] { (null, null), ("0", null), (null, "0"), ("-4", "4") }));
    }

    /// <summary>The small stories with a slip in one of their tables.</summary>
    private Library Read(string name, string right, string wrong)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-stories-");
        foreach (var file in Directory.GetFiles(ServerHarness.SmallStories))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        var table = Path.Combine(folder.FullName, name);
        File.WriteAllText(table, File.ReadAllText(table).Replace(right, wrong));
        var library = new Library(folder.FullName, _mistakes.Add);
        folder.Delete(recursive: true);
        return library;
    }
}
