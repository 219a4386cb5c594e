/*
 * Plays a reader who goes through the small test stories by signed requests, and checks what the
 * server stores and answers. Open begins or continues a chapter and returns a screen, Step sends
 * that screen's position with the chosen next line, and Walk repeats this and demands that each
 * step is accepted. The server keeps the reader's place itself, so the tests can send an outdated
 * screen or open an older chapter to see which place wins. The requests share the fields in _who,
 * which tests change to switch books; the clock stands still unless a test moves it.
 */
using System.Text.Json.Nodes;

namespace Corvelle.Tests;

/// <summary>Reads chapters with the requests that the app sends.</summary>
public sealed class ServerReadingTests : ServerTest
{
    /// <summary>
    /// The form fields that the requests of a test have in common. They begin with "bk=101&amp;",
    /// which Home cuts out and other tests replace to get to another book.
    /// </summary>
    private string _who = "";

    [SetUp]
    public void Begin() => _who = $"bk=101&lg=en&id={Id}";

    [Test]
    public void A_chapter_is_read_to_its_end_and_the_next_one_follows()
    {
        var screen = Open(1);
        Assert.That(Text(screen), Is.EqualTo("Rain taps on the glass of the old lighthouse."));
        screen = Walk(screen, "2", "3", "4", "5");
        Assert.That((string?)Info(screen)["var"], Is.EqualTo("$boat"));
        var again = Info(Server.Ask("histoire_progress", _who));
        Assert.That($"{again["pnj"]}: {again["text"]}", Is.EqualTo("Mara: What is your boat called?"),
            "a story that is reopened at a text field shows its question again");

        // "7,8" is a single step: the line before a choice names both answers as its next, and the
        // choice appears as one screen.
        screen = Walk(screen, "6", "7,8");
        Assert.That((string?)Info(screen)["type"], Is.EqualTo("timer,12,10;choix"));
        Assert.That((string?)JsonNode.Parse((string)screen["alternative"]!)!["text"], Is.EqualTo("Wait in the dark"));
        screen = Open(1);
        Assert.That(Text(screen), Does.EndWith("And now the lamp is out.\""), "a chapter that is reopened at a choice begins with the line before it");
        // The reopened chapter stands one line before the choice, so "7,8" has to be sent again
        // before an answer. Answer 9 is the right one and opens the secret scene at 13; answer 10
        // leaves it closed.
        screen = Walk(screen, "7,8", "9", "11");
        Assert.That((string?)Info(screen)["type"], Is.EqualTo("secret,13,true"), "the secret scene is open after the right answer");

        screen = Walk(screen, "13");
        Assert.That((string?)Connect()["image"], Is.EqualTo("salt_door"));
        // The 2 that follows "-1" is not the chapter's second line again: Step also sends the
        // scene of the current screen, and this 2 is the last line, with the reward for the
        // chapter.
        screen = Walk(screen, "14", "-1");
        Assert.That((string?)screen["reward"], Is.EqualTo("""{"nrg":5}"""));
        screen = Walk(screen, "2");
        Assert.That((string?)screen["reward"], Is.EqualTo("""{"diam":1,"ad":1}"""));

        Assert.That((string?)Server.Ask("chapter_end", $"{_who}&ad=1")["ok"], Is.EqualTo("1"));
        Assert.That((string?)Server.Ask("chapter_end", $"{_who}&ad=1")["ok"], Is.EqualTo("1"), "the end of a chapter can be reported again");
        var home = Home();
        // The reader starts with 20 diamonds. The reward of 1 counts twice because of ad=1, which
        // makes 22; a second booking would make 24.
        Assert.That((string?)home["diam"], Is.EqualTo("22"), "the reward of 1 diamond is doubled, and given only once");
        Assert.That((string?)home["nrj"], Is.EqualTo("105"));
        Assert.That(Progress(home, "b101"), Is.EqualTo("[[100,0]]"));
        Assert.That(Text(Open(2)), Is.EqualTo("The second night is calm."));
    }

    [Test]
    public void A_new_background_fades_in_over_the_last_one()
    {
        var screen = Walk(Open(1), "2", "3", "4", "5", "6", "7,8", "9", "11", "13");
        // Stage reads the variable screen each time it is called, so it describes the new screen
        // after the next Walk.
        string?[] Stage() => [.. new[] { "bg1img", "bg1zoom", "bg1translation", "bg2img", "bg2fade" }.Select(column => (string?)Info(screen)[column])];
        Assert.That(Stage(), Is.EqualTo(new[] { "lamp_room", "2|0", "3|4", "pier", "in|0.6" }),
            "the old background keeps its last zoom and position while the new one fades in");
        screen = Walk(screen, "14");
        // Once the fade is over, the new picture stays in the second place and the columns of the
        // old one are gone.
        Assert.That(Stage(), Is.EqualTo(new[] { null, null, null, "pier", null }));
    }

    [Test]
    public void Who_comes_back_to_a_line_on_black_has_the_last_place_behind_it()
    {
        var screen = Walk(Open(1), "2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2");
        // Takes in each column that begins with "bg", so that an unexpected one fails the test,
        // and sorts them because their order doesn't matter.
        string[] Stage() => [.. Info(screen).Where(static cell => cell.Key.StartsWith("bg", StringComparison.Ordinal))
            .Select(static cell => $"{cell.Key[2..]} {cell.Value}").Order()];
        Assert.That(Stage(), Is.EqualTo(new[] { "1fade in|0.6", "1img noir", "2img pier" }));
        screen = Server.Ask("histoire_progress", _who);
        // The fade lasts 0.6 when the line is first reached and 0 when it is reopened, so that it
        // isn't played again.
        Assert.That(Stage(), Is.EqualTo(new[] { "1fade in|0", "1img noir", "2img pier" }));
    }

    [Test]
    public void Music_goes_on_beside_the_sound_of_the_place_and_a_mood_that_ends_leaves_neutral_colours()
    {
        var screen = Walk(Open(1), "2", "3", "4", "5", "6", "7,8", "9", "11", "13");
        // The neutral look is named and not just left out, so a missing column would fail here.
        Assert.That(new[] { "sound1", "sound1volume", "sound3", "looks" }.Select(column => (string?)Info(screen)[column]),
            Is.EqualTo(new[] { "rain", "0.5", "gulls", "neutral" }));
    }

    [Test]
    public void A_step_from_elsewhere_shows_the_stored_line_again_for_nothing()
    {
        var first = Open(1);
        var second = Walk(first, "2");
        Assert.That(Text(Step(first, "2")), Is.EqualTo(Text(second)));
        Assert.That(Text(Server.Ask("histoire_progress", _who)), Is.EqualTo(Text(second)));
    }

    [TestCase("3")]
    [TestCase("-1")]
    [TestCase("nonsense")]
    public void A_step_that_the_line_does_not_allow_is_refused_and_changes_nothing(string next)
    {
        var screen = Open(1);
        var refusal = Step(screen, next);
        Assert.That((string?)refusal["ok"], Is.EqualTo("0"));
        Assert.That(refusal.ContainsKey("energie"), Is.False, "the refusal contains no energy, otherwise the app would report that none is left");
        Assert.That(Text(Server.Ask("histoire_progress", _who)), Is.EqualTo(Text(screen)));
    }

    [Test]
    public void When_the_clock_runs_out_the_answer_that_leads_there_counts()
    {
        // 10 is the last number in "timer,12,10;choix", the step to take when the time is up. It
        // leads on to 11 as the right answer does, but the secret scene stays closed.
        var screen = Walk(Open(1), "2", "3", "4", "5", "6", "7,8", "10", "11");
        Assert.That((string?)Info(screen)["type"], Is.EqualTo("secret,13,false"));
        Assert.That((string?)Step(screen, "13")["ok"], Is.EqualTo("0"));

        Assert.That((string?)Buy("t1", "secret_scene")["ok"], Is.EqualTo("1"));
        // The same transaction is sent again and accepted, but not charged: 20 diamonds less 10
        // leave 10, where a second payment would leave none.
        Assert.That((string?)Buy("t1", "secret_scene")["ok"], Is.EqualTo("1"));
        Assert.That((string?)Home()["diam"], Is.EqualTo("10"), "the secret scene is paid only once");
        Assert.That((int?)Info(Server.Ask("histoire_progress", _who))["sb"], Is.EqualTo(1));
        // The old screen can still be used, because the purchase opens the scene without moving
        // the reader's place.
        Assert.That(Text(Walk(screen, "13")), Is.EqualTo("Behind it, a room grown out of salt."));
    }

    [Test]
    public void Who_has_the_picture_of_a_secret_scene_finds_its_door_open_whatever_she_answers()
    {
        Walk(Open(1), "2", "3", "4", "5", "6", "7,8", "9", "11", "13");
        // The first walk wins the picture at 13. The reset then starts the chapter again but
        // doesn't take the picture away, so even the wrong answer 10 finds the scene open.
        var screen = Walk(Open(1, "&reset=1"), "2", "3", "4", "5", "6", "7,8", "10", "11");
        Assert.That((string?)Info(screen)["type"], Is.EqualTo("secret,13,true"));
        Walk(screen, "13");
    }

    [Test]
    public void A_chapter_that_is_locked_or_not_out_is_refused()
    {
        Assert.That((string?)Open(2)["reload"], Is.EqualTo("1"));
        Assert.That((string?)Open(3)["reload"], Is.EqualTo("1"));
        Assert.That(Progress(Home(), "b102"), Is.EqualTo("[[0,-2]]"));
    }

    /// <summary>The list of chapters on another device may be older, so that the reader opens an earlier chapter there.</summary>
    [Test]
    public void Who_has_read_on_elsewhere_goes_on_there_from_whatever_list()
    {
        ReadFirstChapter();
        string place = Text(Walk(Open(2), "2"));
        // Asking for chapter 1 without a reset returns the line that was reached in chapter 2.
        Assert.That(Text(Open(1)), Is.EqualTo(place));
        Assert.That((string?)Server.Ask("chapter_end", $"{_who}&chapitre=1")["ok"], Is.EqualTo("1"),
            "the end of chapter 1 is accepted, because another device may still show its last line");
        Assert.That(Text(Server.Ask("histoire_progress", _who)), Is.EqualTo(place));

        string first = _who, second = _who.Replace("bk=101", "bk=102");
        _who = second;
        string later = Text(Walk(Open(1), "2"));
        _who = first;
        var answer = Open(1);
        // The answer may belong to another book than the one asked for: the request names 101, but
        // the reader went on in 102, so the answer carries that book and its line.
        Assert.That(((string?)answer["bk"], Text(answer)), Is.EqualTo(("102", later)));

        // Only a test moves the clock, so this minute is what makes the new reading later than
        // everything stored before it.
        Server.Clock.Now += TimeSpan.FromMinutes(1);
        string beginning = Text(Open(1, "&reset=1"));
        ReadOn("2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2");
        Assert.That((beginning, Text(Open(2))), Is.EqualTo(("Rain taps on the glass of the old lighthouse.", place)),
            "chapter 2 continues at its old line after chapter 1 was read again");
    }

    [Test]
    public void Who_reads_again_begins_the_next_chapter_anew_also_in_the_next_season()
    {
        ReadFirstChapter();
        string beginning = Text(Open(2));
        // Chapter 2 is finished here, and so is chapter 1 of the next season below. That is the
        // difference from the test above, where chapter 2 was left in the middle and therefore
        // continued at its old line.
        ReadOn("2");
        string first = _who;
        _who = _who.Replace("bk=101", "bk=102");
        string nextSeason = Text(Open(1));
        ReadOn("2");
        Server.Clock.Now += TimeSpan.FromMinutes(1);

        _who = first;
        Open(1, "&reset=1");
        ReadOn("2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2");
        Assert.That(Text(Open(2)), Is.EqualTo(beginning));
        ReadOn("2");
        _who = _who.Replace("bk=101", "bk=102");
        Assert.That(Text(Open(1)), Is.EqualTo(nextSeason));
    }

    [Test]
    public void Energy_pays_from_the_second_chapter_on_and_comes_back_with_the_day()
    {
        ReadFirstChapter();
        // One step in chapter 2 takes 100 to 99, which also shows that the whole first chapter was
        // free.
        Assert.That((string?)Walk(Open(2), "2")["energie"], Is.EqualTo("99"));
        Server.Clock.Now += TimeSpan.FromDays(1);
        Assert.That((string?)Connect()["energie"], Is.EqualTo("100"));
    }

    [Test]
    public void A_mini_series_costs_energy_from_its_first_line_on()
    {
        _who = _who.Replace("bk=101", "bk=111");
        Assert.That((string?)Walk(Open(1), "2")["energie"], Is.EqualTo("99"));
        Assert.That((string?)Walk(Open(1), "3", "4", "5", "6", "7,8")["energie"], Is.EqualTo("94"));
        Open(1);
        Assert.That((string?)Connect()["energie"], Is.EqualTo("95"), "a chapter that is reopened at a choice goes back one line, and returns its energy");
    }

    [Test]
    public void Many_read_at_once_and_a_step_sent_twice_is_paid_once()
    {
        Parallel.For(0, 16, new ParallelOptions { MaxDegreeOfParallelism = 16 }, _ =>
        {
            var who = $"bk=102&id={Server.Ask("getid")["id"]}";
            Server.Ask("chapter_set", $"{who}&chapitre=1");
            // The four requests are the same step sent at once. The first to be handled pays 1,
            // and the others find the reader already moved on, so 99 is left and not 96. Each of
            // the 16 readers has an own id, so they can't disturb each other's counts.
            Parallel.For(0, 4, _ => Server.Ask("histoire_spendenergie", $"{who}&chapitre=1&scene=1&phrase=1&next=2"));
            Assert.That((string?)Server.Ask("connect", who)["energie"], Is.EqualTo("99"));
        });
    }

    [Test]
    public void A_bonus_story_opens_with_its_scene_and_is_read_when_it_is_paid()
    {
        var side = _who.Replace("bk=101", "bk=201");
        // The entry has "sc" only until the first chapter has been read.
        Assert.That(Entry(Home(), "b201").ContainsKey("sc"));
        ReadFirstChapter();
        Assert.That(Entry(Home(), "b201").ContainsKey("sc"), Is.False);
        Assert.That((string?)Server.Ask("chapter_set", $"{side}&chapitre=1")["reload"], Is.EqualTo("1"), "a bonus story can't be opened before it was bought");

        Assert.That((string?)Buy("t2", "side_story", 201)["ok"], Is.EqualTo("1"));
        (_who, string season) = (side, _who);
        var second = Walk(Open(1, "&story=1"), "2");
        Assert.That((string?)second["energie"], Is.EqualTo("100"), "a bonus story costs no energy");
        Assert.That((string?)Server.Ask("chapter_end", side)["ok"], Is.EqualTo("1"));
        Assert.That(Text(Open(1, "&story=1")), Does.StartWith("Mara's letter"), "a bonus story can be read again");
        // Home can only cut out "bk=101&", so the fields of the season must be back before it is
        // called.
        _who = season;
        // A bonus story that has been read is stored as 101, where a chapter of a season has 100.
        Assert.That(Progress(Home(), "b201"), Is.EqualTo("[[101]]"));
    }

    [Test]
    public void Typed_names_are_kept_for_the_whole_game()
    {
        Server.Ask("token_save", $"{_who}&token_name=firstname&token_value=Ada");
        Assert.That((string?)Connect()["token"], Is.EqualTo("""{"firstname":"Ada"}"""));
        Assert.That((string?)Server.Ask("connect", _who.Replace("bk=101", "bk=201"))["token"], Is.EqualTo("""{"firstname":"Ada"}"""));
    }

    [Test]
    public void The_single_story_app_reads_the_same_game_as_one_book()
    {
        // This app names the game by "gid" and no book, so its progress comes under "s0", with
        // both seasons in one list.
        _who = $"gid=101&lg=en&id={Server.Ask("getid", "gid=101")["id"]}";
        Assert.That(Text(Server.Ask("histoire_progress", _who)), Does.StartWith("Rain taps"));
        ReadFirstChapter();
        var progress = Entry(Connect(), "s0");
        Assert.That(progress["pg"]!.ToJsonString(), Is.EqualTo("[[100,0],[0,-2]]"));
        Assert.That(progress["sl"]!.ToJsonString(), Is.EqualTo("[2,1]"));

        string energy = (string)Connect()["energie"]!;
        // From here on the requests mean the bonus story. The energy is remembered before, because
        // the step in the story must leave it unchanged.
        _who += "&story=1";
        Server.Ask("shop_buy", $"{_who}&item=side_story&tid=t1&receipt=app.corvelle.saltlight.lantern.sidestory");
        Assert.That((string?)Walk(Open(1), "2")["energie"], Is.EqualTo(energy), "the game and its bonus stories share their energy");
    }

    [Test]
    public void What_was_read_while_the_clock_ran_ahead_counts_as_read_before()
    {
        Server.Clock.Now += TimeSpan.FromDays(7);
        Server.Ask("chapter_set", $"bk=102&id={Id}&chapitre=1");
        Server.Clock.Now -= TimeSpan.FromDays(7);
        Open(1);
        var home = Home();
        // Book 102 was opened at a time that is now a week ahead. Its stored time must still come
        // before that of book 101, otherwise it would count as the latest read for that week.
        Assert.That((long)Entry(home, "b102")["lc"]![0]!["ts"]!, Is.LessThan((long)Entry(home, "b101")["lc"]![0]!["ts"]!));
    }

    /// <summary>
    /// Goes past the secret scene by taking 12 after 11, so no test that uses this has won its
    /// picture.
    /// </summary>
    private void ReadFirstChapter()
    {
        Open(1);
        ReadOn("2", "3", "4", "5", "6", "7,8", "9", "11", "12", "-1", "2");
    }

    /// <summary>Reads from the reader's place to the end of the chapter.</summary>
    private void ReadOn(params string[] nexts)
    {
        // Asks for the stored place first, so callers needn't pass a screen, but they must have
        // opened the chapter.
        Walk(Server.Ask("histoire_progress", _who), nexts);
        Assert.That((string?)Server.Ask("chapter_end", _who)["ok"], Is.EqualTo("1"));
    }

    /// <summary>
    /// Further fields in more begin with "&amp;": "&amp;reset=1" starts the chapter again instead
    /// of continuing it, and "&amp;story=1" means a bonus story.
    /// </summary>
    private JsonObject Open(int chapter, string more = "") => Server.Ask("chapter_set", $"{_who}&chapitre={chapter}{more}");

    private JsonObject Walk(JsonObject screen, params string[] nexts)
    {
        foreach (var next in nexts)
        {
            screen = Step(screen, next);
            Assert.That((string?)screen["ok"], Is.EqualTo("1"), $"next {next}: {screen}");
        }
        return screen;
    }

    /// <summary>
    /// The position comes from the given screen and not from the server, so a test can repeat a
    /// step or send an outdated one by passing an older screen.
    /// </summary>
    private JsonObject Step(JsonObject screen, string next) => Server.Ask("histoire_spendenergie",
        $"{_who}&chapitre={screen["chapitre"]}&scene={screen["scene"]}&phrase={screen["phrase"]}&next={next}");

    private JsonObject Buy(string transaction, string item, int book = 101) =>
        Server.Ask("shop_buy", $"{_who}&item={item}&book={book}&story=0&tid={transaction}");

    private JsonObject Home() => Server.Ask("connect", _who.Replace("bk=101&", ""));

    private JsonObject Connect() => Server.Ask("connect", _who);

    /// <summary>
    /// The answer holds the line as JSON inside a string, so it has to be parsed a second time; the
    /// same goes for "progress" in Entry.
    /// </summary>
    private static JsonObject Info(JsonObject screen) => JsonNode.Parse((string)screen["info"]!)!.AsObject();

    private static string Text(JsonObject screen) => (string)Info(screen)["text"]!;

    private static JsonObject Entry(JsonObject connect, string key) => JsonNode.Parse((string)connect["progress"]!)![key]!.AsObject();

    private static string Progress(JsonObject connect, string book) => Entry(connect, book)["pg"]!.ToJsonString();
}
