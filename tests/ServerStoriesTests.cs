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
        Assert.That(library.Books.Where(book => book.ReleasedCount > 0).Select(book => book.GameId).Distinct().Count(), Is.EqualTo(4));
    }

    [TestCase("\t2\t3\t", "\t2\t99\t", "lantern_1_1.tsv:3: next: \"99\" leads nowhere", false)]
    [TestCase("7,8", "7,9", "lantern_1_1.tsv:7: a choice is two lines of type choix", false)]
    [TestCase("timer,12,10", "timer,12,3", "lantern_1_1.tsv:8: the clock must lead where one of the two answers leads", false)]
    [TestCase("secret,13", "secret,31", "lantern_1_1.tsv:12: the secret scene \"31\" isn't there", false)]
    [TestCase("\n1\t4\t", "\n1\tfour\t", "lantern_1_1.tsv:5: phrase: \"four\" is no whole number", false)]
    [TestCase("lamp_room", "lamp_roof", "lantern_1_1.tsv:2: bg1img: \"lamp_roof\" doesn't stand in saltlight.md and is left out", true)]
    [TestCase("mara_calm", "mara_bored", "lantern_1_1.tsv:5: pnj1img: \"mara_bored\" doesn't stand in saltlight.md and is left out", true)]
    [TestCase("mara_calm", "mara_calm_near", "lantern_1_1.tsv:5: pnj1img: there is no \"near\", only dezoom, medium, zoom, closeup", true)]
    public void A_mistake_is_told_with_file_and_line_and_the_rest_is_served(string right, string wrong, string told, bool isServed)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-stories-");
        foreach (var file in Directory.GetFiles(TestReader.SmallStories))
            File.Copy(file, Path.Combine(folder.FullName, Path.GetFileName(file)));
        var chapter = Path.Combine(folder.FullName, "lantern_1_1.tsv");
        File.WriteAllText(chapter, File.ReadAllText(chapter).Replace(right, wrong));

        var library = new Library(folder.FullName, _mistakes.Add);
        folder.Delete(recursive: true);
        Assert.That(_mistakes, Does.Contain(told));
        Assert.That(library.Find(101)!.Chapter(1) is not null, Is.EqualTo(isServed));
        Assert.That(library.Find(101)!.Chapter(2), Is.Not.Null);
    }

    [Test]
    public void The_words_of_the_stage_are_those_that_the_app_knows()
    {
        Assert.That(StageWords.Moods, Is.EquivalentTo(LooksParameters.All.Select(mood => mood.name)));
        Assert.That(StageWords.Effects, Is.EquivalentTo(EffectTemplates.All.Select(effect => effect.Name)));
        Assert.That(StageWords.Distances.Append(""), Is.EquivalentTo(Enum.GetValues<ZoomParameters.ZoomMode>().Select(ZoomParameters.GetSuffix)));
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
}
