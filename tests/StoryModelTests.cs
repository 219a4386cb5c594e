/*
 * Builds small games from inline JSON and checks the numbers, titles, states and places that the
 * story model derives from them. Each test starts with the fresh Universe of MakeUniverse, in
 * which MakeGame creates its game; MakeSeason and MakeWonPicture go through MakeGame to get a
 * single season or picture. A test then feeds in progress, as lists through SetProgression or as
 * answers through the Json methods, and often joins the result into one text to compare it at
 * once. The order of these calls matters, because reading one season's progress can move the
 * reader's place on into the next season. Progression.Instance and SavesManager.Instance are
 * app-wide, so a test sets the book or reader that it needs there.
 */
using System.Text.RegularExpressions;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Games, seasons and chapters from the data of app, server and save. "r" is a chapter's number in its season, "a" that in the game.</summary>
public sealed class StoryModelTests : AppTest
{
    private Universe _universe = null!;

    /// <summary>
    /// NUnit calls this once before each test. A test that restarts the app in its middle has to
    /// call it again by hand, so it must also work a second time.
    /// </summary>
    [SetUp]
    public void MakeUniverse()
    {
        _universe = new Universe();
        VantorRoutineHost.Start(_universe.SetData(Read("{'m_name':'saltlight'}")));
    }

    /// <summary>
    /// A season's first chapter is number 0 unless 'tuto' (first season) or 'prev' (later ones) is
    /// false, while the number in the game starts at 1. So 10 chapters are r0-9 and a1-10, and the
    /// next 8 are r0-7 and a11-18.
    /// </summary>
    [TestCase("{'id':1,'chapters':10},{'id':2,'chapters':8}", 0, "r0-9 a1-10, r0-7 a11-18")]
    [TestCase("{'id':1,'chapters':10},{'id':2,'chapters':8}", 12, "r0-11 a1-12, r0-7 a13-20")]
    [TestCase("{'id':1,'chapters':6,'tuto':false},{'id':2,'chapters':5,'prev':false}", 0, "r1-6 a1-6, r1-5 a7-11")]
    public void Chapters_are_counted_in_their_season_and_across_the_game(string seasons, int laterCount, string expected)
    {
        var game = MakeGame($"'seasons':[{seasons}]");
        if (laterCount > 0)
        {
            // The empty list brings no progress, only the new count. The first season grows from
            // 10 to 12 chapters, and the second, still with 8, has to move from a11-18 to a13-20.
            game.Seasons[0].SetProgression([], laterCount);
            game.Seasons[1].SetServerGraphJson(Read("{'cc':'8'}"));
        }
        // Compares the first and last chapter of each season, so a gap between them would go
        // unnoticed here.
        Assert.That(string.Join(", ", game.Seasons.Select(season =>
            $"r{season.Chapters[0].RelativeSeasonId}-{season.Chapters[^1].RelativeSeasonId} a{season.Chapters[0].AbsoluteConfigId}-{season.Chapters[^1].AbsoluteConfigId}")),
            Is.EqualTo(expected));
    }

    /// <summary>
    /// The number is that in the game, and the prologue takes the first place: 12 is "Chapter 11".
    /// With 24 chapters, 13 already begins "Season 2" and is its chapter 1, although the data names
    /// one season.
    /// </summary>
    [TestCase(10, 1, "Prologue")]
    [TestCase(10, 12, "Chapter 11")]
    [TestCase(24, 12, "Season 1|Chapter 11")]
    [TestCase(24, 13, "Season 2|Chapter 1")]
    public void A_title_names_the_season_when_there_is_more_than_one(int chapters, int number, string expected)
    {
        // GetStringChapter is given nothing but a number, so the book that it belongs to has to be
        // the current one before the call.
        Progression.Instance.SetCurrentBook(MakeGame($"'seasons':[{{'id':1,'chapters':{chapters}}}]"));
        // Markup is dropped and the line break becomes a bar, so that the test cases can give the
        // title on one line.
        Assert.That(Regex.Replace(UI_NewChapter.GetStringChapter(number), "<[^>]*>", "").Replace(" \n", "|"), Is.EqualTo(expected));
    }

    /// <summary>
    /// With season 0 the title comes from the number in the game, less one for the prologue: 5
    /// gives "Chapter 4". With a season, the number in the season is used and the first argument
    /// doesn't show: 9, 2, 3 gives "Season 2 · Chapter 3".
    /// </summary>
    [TestCase(1, 0, 0, "Prologue")]
    [TestCase(5, 0, 0, "Chapter 4")]
    [TestCase(1, 1, 1, "Season 1 · Chapter 1")]
    [TestCase(9, 2, 3, "Season 2 · Chapter 3")]
    public void A_save_says_where_its_reader_is(int chapter, int season, int numberInSeason, string expected) =>
        Assert.That(SavesManager.GetChapterString(chapter, season, numberInSeason), Is.EqualTo(expected));

    [Test]
    public void A_season_with_a_place_of_its_own_on_the_server_counts_from_one()
    {
        // The two seasons before it have 18 chapters, so counting across the game would give 19 to
        // 22. Its own 'bookid', together with IsHostBook, makes the count start again at 1.
        var season = MakeGame("'seasons':[{'id':1,'chapters':9},{'id':2,'chapters':9},{'id':3,'bookid':8,'chapters':4}]").Seasons[2];
        season.IsHostBook = true;
        season.SetServerGraphJson(Read("{'cc':'4'}"));
        Assert.That(season.Chapters.Select(chapter => (chapter.RelativeSeasonId, chapter.AbsoluteConfigId)),
            Is.EqualTo(new[] { (0, 1), (1, 2), (2, 3), (3, 4) }));
    }

    /// <summary>
    /// A -1 leaves the state to the chapter before: it opens after 100 or 101 and stays locked
    /// after 50. The first chapter needs nothing before it, and with a tutorial the second is open
    /// as well. A value from 0 up stands for itself, so 50 is IN_PROGRESS even in the third place,
    /// and -2 and -3 are not released.
    /// </summary>
    [TestCase(true, "-1 -1 -1", "AVAILABLE AVAILABLE LOCKED")]
    [TestCase(false, "-1 -1 -1", "AVAILABLE LOCKED LOCKED")]
    [TestCase(false, "100 -1 50 -1", "COMPLETED AVAILABLE IN_PROGRESS LOCKED")]
    [TestCase(false, "101 -1", "REPLAY_IN_PROGRESS AVAILABLE")]
    [TestCase(false, "0 -2 -3", "AVAILABLE NOT_RELEASED NOT_RELEASED")]
    public void A_chapter_opens_when_the_one_before_is_done(bool hasTutorial, string progress, string expected)
    {
        var season = MakeSeason($"'tuto':{(hasTutorial ? "true" : "false")}");
        // The count of 0 doesn't cut the list short: there are as many chapters as it has entries,
        // such as two for "101 -1".
        season.SetProgression([.. progress.Split(' ').Select(int.Parse)], 0);
        Assert.That(StatusOf(season), Is.EqualTo(expected));
    }

    [TestCase("0 -2", false, false, Description = "only one chapter is released, for which the daily energy is enough")]
    [TestCase("0 -1 -2", false, true)]
    [TestCase("100 101 -2", false, false, Description = "all released chapters were read")]
    [TestCase("100 100", true, true, Description = "a bought pass is still shown")]
    public void A_pass_is_for_sale_while_it_saves_energy(string progress, bool isBought, bool expected)
    {
        var season = MakeSeason("'tuto':false,'type':'miniseries'");
        season.SetProgression([.. progress.Split(' ').Select(int.Parse)], 0);
        if (isBought)
            season.SetAsPaid();
        Assert.That(season.ShowsPass, Is.EqualTo(expected));
    }

    [Test]
    public void Only_the_readers_own_save_opens_an_announced_season()
    {
        var season = MakeSeason("'tuto':false,'chapters':3");
        Assert.That(StatusOf(season), Is.EqualTo("NOT_RELEASED NOT_RELEASED NOT_RELEASED"));
        // This answer tells how many chapters there are but holds no progress, so the states must
        // stay as they were.
        season.SetServerGraphJson(Read("{'cc':'3'}"));
        Assert.That(StatusOf(season), Is.EqualTo("NOT_RELEASED NOT_RELEASED NOT_RELEASED"));
        // The inner list has one entry for each chapter begun. The third has none and stays
        // locked, because the second is only at 30.
        season.SetConnectProgressionJson(Read("{'cc':3,'pg':[[100,30]]}"));
        Assert.That(StatusOf(season), Is.EqualTo("COMPLETED IN_PROGRESS LOCKED"));
        // The share isn't the mean of the percentages, which would be 130 / 300, about 0.43, or
        // 130 / 200 = 0.65 for the two begun chapters.
        Assert.That(season.ProgressionPercent, Is.EqualTo(0.5f));
    }

    /// <summary>
    /// 'nrj' goes before 'energie' even when it can't be read: 'x' gives 0, not 5. Only -1 sends
    /// the search on to 'nrj_d', and with no name at all the energy is -1. The bonus is found
    /// separately and is 0 when missing.
    /// </summary>
    [TestCase("{}", -1, 0)]
    [TestCase("{'energie':'5'}", 5, 0)]
    [TestCase("{'nrj':'x','energie':'5'}", 0, 0)]
    [TestCase("{'nrj':'-1','nrj_d':'7'}", 7, 0)]
    [TestCase("{'nrj':'4','energie_bonus':'3'}", 4, 3)]
    public void A_season_finds_its_energy_under_several_names(string progress, int energy, int bonus)
    {
        var season = MakeSeason("");
        season.SetConnectProgressionJson(Read(progress));
        Assert.That((season.Energy, season.BonusEnergy), Is.EqualTo((energy, bonus)));
    }

    [Test]
    public void The_reader_goes_on_after_what_she_has_finished_even_into_the_next_season()
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false},{'id':2,'prev':false}]");
        var (first, second) = (game.Seasons[0], game.Seasons[1]);
        // The second season gets its chapters first, so that there is a place to go on to when the
        // first one is finished.
        second.SetProgression([0, -1], 2);
        // The last chapter played is the first one, at 1000, but it stands at 100, so the place
        // moves on to the second.
        first.SetConnectProgressionJson(Read("{'cc':2,'pg':[[100,30]],'lc':[{'ch':1,'ts':1000}]}"));
        Assert.That(first.LastChapterPlayed, Is.SameAs(first.Chapters[1]));
        first.SetLastChapterPlayed(first.Chapters[0], 900);
        Assert.That(first.LastChapterPlayed, Is.SameAs(first.Chapters[1]), "an older date doesn't change the last chapter");
        // The state has to change before the next call, since a finished chapter is what sends the
        // reader on.
        first.Chapters[1].ProgressionStatus = Chapter.ProgressionType.COMPLETED;
        first.SetLastChapterPlayed(first.Chapters[1], 2000);
        // The place is passed on with a date one higher, 2000 + 1, which makes the second season
        // the one played last.
        Assert.That((second.LastChapterPlayed, second.LastChapterPlayedTimeStamp), Is.EqualTo((second.Chapters[0], 2001)));
        Assert.That(game.GetLastPlayedSeason(), Is.SameAs(second));
    }

    // The server sends the seasons in order, so the progress in the later ones isn't known yet while that in the first one is read.
    [TestCase("[100,30]", 2, 2)]
    [TestCase("[100,100]", 2, 3)]
    public void Who_reads_the_end_of_a_season_again_keeps_her_place_in_the_later_ones(string second, int chapter, int season)
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false},{'id':2,'prev':false},{'id':3,'prev':false}]");
        foreach (var known in game.Seasons)
        {
            known.IsHostBook = true;
            known.SetProgression([0], 2);
        }
        game.Reset();
        // By date alone this season would win, as 2000 is later than 1000 and 1500. Both of its
        // chapters are at 100, though, so the place belongs to a later season.
        game.Seasons[0].SetConnectProgressionJson(Read("{'cc':2,'pg':[[100,100]],'lc':[{'ch':2,'ts':2000}]}"));
        game.Seasons[1].SetConnectProgressionJson(Read($"{{'cc':2,'pg':[{second}],'lc':[{{'ch':2,'ts':1000}}]}}"));
        game.Seasons[2].SetConnectProgressionJson(Read("{'cc':2,'pg':[[100,30]],'lc':[{'ch':2,'ts':1500}]}"));
        var last = game.GetLastPlayedSeason()!;
        Assert.That((last.SeasonIndex, last.LastChapterPlayed!.RelativeSeasonId), Is.EqualTo((season, chapter)));
    }

    [Test]
    public void A_season_that_comes_out_while_the_app_is_open_is_found_by_who_has_finished_the_one_before()
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false},{'id':2,'prev':false,'chapters':1}]");
        game.Seasons[0].SetConnectProgressionJson(Read("{'cc':1,'pg':[[100]],'lc':[{'ch':1,'ts':2000}]}"));
        // The second season has no progress until now, after the end of the first was read, and no
        // last chapter of its own. The 0 makes its chapter available, which is enough for the
        // season to count as released.
        game.Seasons[1].SetConnectProgressionJson(Read("{'cc':1,'pg':[[0]]}"));
        Assert.That(game.ReleasedSeasons, Is.EqualTo(game.Seasons));
    }

    [Test]
    public void The_next_chapter_follows_through_seasons_that_each_count_from_one()
    {
        // Each season has one chapter, so each step has to cross into another season. The third
        // leaves out 'prev' and therefore begins with number 0, hence "3.0".
        var game = MakeGame("'seasons':[{'id':1,'bookid':1,'tuto':false},{'id':2,'bookid':2,'prev':false},{'id':3,'bookid':3}]");
        foreach (var season in game.Seasons)
        {
            season.IsHostBook = true;
            season.SetProgression([0], 1);
        }
        var progression = Progression.Instance;
        progression.SetCurrentBook(game.Seasons[0]);
        var seen = new List<string>();
        // GetNextChapter takes no argument and goes on from CurrentChapter, so the loop has to
        // store each chapter there before it asks for the next. It ends with the null after the
        // last season.
        for (progression.CurrentChapter = game.Seasons[0].Chapters[0]; progression.CurrentChapter != null; progression.CurrentChapter = progression.GetNextChapter())
            seen.Add($"{progression.CurrentSeasonId}.{progression.CurrentChapterSeasonRelativeId}");
        Assert.That(seen, Is.EqualTo(new[] { "1.1", "2.1", "3.0" }));
    }

    // The arguments are the story's data (price, chapter and scene where it is found), then the events, then its status.
    [TestCase("{'p':'diam','ch':1,'sc':2}", "", "Locked")]
    [TestCase("{'p':'diam','ch':1,'sc':2}", "found", "Available_not_paid")]
    [TestCase("{'p':'diam','ch':1,'sc':2}", "paid", "Locked_paid")]
    [TestCase("{'p':'diam','ch':1,'sc':2}", "paid found", "Available_paid")]
    [TestCase("{'p':'free','ch':1,'sc':2}", "found read done read", "In_progress")]
    [TestCase("{'p':'diam','ch':9,'sc':2}", "", "Available_not_paid")]
    [TestCase("{'ch':1,'pg':[[1,40],[1,100]]}", "", "Completed")]
    [TestCase("{'p':'','pg':[40]}", "", "Available_paid")]
    public void A_side_story_opens_when_it_is_found_and_paid(string offer, string events, string expected)
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false,'chapters':1}],'sidestory':[{'storyId':1,'bookId':201}]");
        var story = game.GetSideStory(1)!;
        story.SetServerGraphJson(Read(offer));
        foreach (string happens in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Words without a case are passed over silently, so a new event in the test data also
            // needs a case here.
            switch (happens)
            {
                case "found": story.Unlock(updateUIAndNotification: false); break;
                case "paid": story.SetAsPaid(isPack: true); break;
                case "read": story.ProgressionStatus = SideStory.ProgressionType.In_progress; break;
                case "done": story.ProgressionStatus = SideStory.ProgressionType.Completed; break;
            }
        }
        Assert.That($"{story.ProgressionStatus}", Is.EqualTo(expected));
    }

    [Test]
    public void A_chapter_counts_the_bonus_stories_of_its_own_season()
    {
        var game = MakeGame("'seasons':[{'id':1,'bookid':1,'tuto':false},{'id':2,'bookid':2,'prev':false}],'sidestory':[{'storyId':1,'bookId':201},{'storyId':2,'bookId':202},{'storyId':3,'bookId':203}]");
        foreach (var season in game.Seasons)
        {
            season.IsHostBook = true;
            season.SetProgression([0], 1);
        }
        // All the places say chapter 1, which both seasons have, so only 'bk' can tell to which
        // season a story belongs. The third story has no place at all.
        foreach (var (index, place) in new[] { (1, "{'bk':1,'ch':1,'sc':1}"), (2, "{'bk':2,'ch':1,'sc':1}"), (3, "{}") })
        {
            var story = game.GetSideStory(index)!;
            story.IsHostBook = true;
            story.SetServerGraphJson(Read(place));
        }
        Assert.That(game.Seasons.Select(season => string.Join(' ', season.Chapters[0].GetSideStories(includeNonReleased: true).Select(story => story.Index))),
            Is.EqualTo(new[] { "1 3", "2" }), "a bonus story that is open from the start belongs to the first season");
        Assert.That(game.Seasons.Select(season => season.Chapters[0].DisplayName), Is.All.EqualTo("Chapter 1"),
            "the only released chapter isn't called the last one");
    }

    [Test]
    public void A_won_picture_is_new_until_it_was_looked_at_also_after_a_restart()
    {
        SavesManager.Instance.SetId("p1");
        var scene = MakeWonPicture();
        int events = 0;
        // MakeWonPicture has hung the game's handler below that of the universe. This joins the
        // universe to the root, so that a change at the picture can reach the event counted here.
        Progression.Instance.NotificationsHandler.AddHandler(_universe.NotificationsHandler);
        Progression.Instance.NotificationsHandler.OnNotificationUpdateStatus += _ => events++;
        scene.SetUnlockState(true, notify: true);
        scene.SetUnlockState(false, notify: false);
        Assert.That(events, Is.EqualTo(1), "the root handler raises its event once");

        RestartApp();
        // The setup doesn't run again within a test, so the restarted app gets its universe here,
        // and the picture is made anew once the saves are ready.
        MakeUniverse();
        WaitUntil(() => SavesManager.Instance.IsInitialized);
        scene = MakeWonPicture();
        SecretScene.UnlockSecretScenes(["saltkey"]);
        Assert.That(scene.NotificationsHandler.GetNotificationsCount(), Is.Zero, "a picture from the server's list isn't marked as new");
        // The server's list has unlocked the picture already, yet winning it still marks it as
        // new.
        scene.SetUnlockState(true, notify: true);
        Assert.That(scene.NotificationsHandler.GetNotificationsCount(), Is.EqualTo(1));
        scene.Play();
        // The same call that gave a count of 1 before leaves it at 0 now, because Play has marked
        // the picture as seen.
        scene.SetUnlockState(true, notify: true);
        Assert.That(scene.NotificationsHandler.GetNotificationsCount(), Is.Zero);
    }

    [Test]
    public void A_ring_of_borrowed_heroines_ends()
    {
        // Each season takes its heroine from the other. The first follows one step, to Eve in the
        // second, and must stop there instead of coming back to itself.
        var game = MakeGame("'seasons':[{'id':1,'bookid':1,'tokensBookId':2,'mc':'Ada'},{'id':2,'bookid':2,'tokensBookId':1,'mc':'Eve'}]");
        Assert.That((game.Seasons[0].MainCharacter.Name, game.Seasons[0].MainCharacter.TargetBook), Is.EqualTo(("Eve", (AbstractBook)game.Seasons[1])));
    }

    [Test]
    public void A_broken_part_of_an_answer_leaves_the_others_standing()
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false,'chapters':1}]");
        // 's0' and 'v1' are good and must be kept, wherever they stand among the others. None of
        // 'v0', 'vx' and the null becomes a story, so the count is 1.
        game.SetServerGraphJson(Read("{'s0':{'cdn':'h'},'v1':{'p':'free'},'v0':{},'vx':{},'v2':null}"));
        Assert.That((game.CDNHash, game.VelamyStories.Count), Is.EqualTo(("h", 1)));
        ExpectError("Json result couldn't be parsed on game : lantern");
        ExpectError("Error while parsing side stories");
    }

    [Test]
    public void A_profile_remembers_the_games_that_have_a_name_for_the_reader()
    {
        SavesManager.Instance.SetId("p1");
        var profile = SavesManager.Instance.GetCurrentActiveProfile()!;
        profile.SetGameInfos(7, "a");
        profile.SetGameInfos(9, "b");
        // Number 0 can't be given a name: asking for it below returns the profile's own id, "p1",
        // not "x".
        profile.SetGameInfos(0, "x");
        RestartApp();
        // SetId isn't called after the restart, so the current profile has to come from what was
        // stored.
        WaitUntil(() => SavesManager.Instance.IsInitialized);
        profile = SavesManager.Instance.GetCurrentActiveProfile()!;
        Assert.That(new[] { 0, 7, 8, 9 }.Select(id => profile.GetGameInfos(id)?.jid), Is.EqualTo(new[] { "p1", "a", null, "b" }));
        // The fusion replaces the profile instead of adding one: "p2" is current and "p1" is gone
        // from the list.
        SavesManager.Instance.DoFusion("p2");
        Assert.That((SavesManager.Instance.GetSaveId(), SavesManager.Instance.GetProfiles().Keys), Is.EqualTo(("p2", new[] { "p2" })));
    }

    [Test]
    public void A_typed_name_that_never_arrived_outlives_the_program()
    {
        SavesManager.Instance.SetId("p1");
        SavesManager.Instance.GetCurrentActiveProfile()!.SetToken(null, "firstname", "Ada");
        RestartApp();
        SavesManager.Instance.SetId("p1");
        var profile = SavesManager.Instance.GetCurrentActiveProfile()!;
        // The typed "Ada" wins over the "Old" that arrives later, while "boat", for which nothing
        // was typed, is taken over.
        profile.SetTokens(null, new Json { ["firstname"] = "Old", ["boat"] = "Gull" });
        Assert.That((profile.GetToken(null, "firstname"), profile.GetToken(null, "boat")), Is.EqualTo(("Ada", "Gull")));
    }

    [Test]
    public void Each_server_has_a_reader_of_its_own_and_this_machine_is_one()
    {
        // The first and third differ only in the port on this machine and share a reader. The
        // second and fourth are the same server, visited again after another one.
        string[] servers = ["http://127.0.0.1:5000/", "https://stories.example/", "http://127.0.0.1:6000/", "https://stories.example/"];
        var ids = new List<string>();
        foreach (var (index, server) in servers.Index())
        {
            ConfigSettings.Settings.AIOHost = server;
            // ReInit picks the reader by the host, so the host has to be set before it. An empty
            // id then means that this server has no reader yet; on the third and fourth visits one
            // is found, so "p2" and "p3" aren't given out.
            SavesManager.Instance.ReInit();
            if (SavesManager.Instance.GetSaveId() == "")
                SavesManager.Instance.SetId($"p{index}");
            ids.Add(SavesManager.Instance.GetSaveId());
        }
        Assert.That(ids, Is.EqualTo(new[] { "p0", "p1", "p0", "p1" }));
    }

    /// <summary>
    /// Single quotes keep the test data legible inside C# strings. Every one becomes a double
    /// quote, so a value can't contain an apostrophe.
    /// </summary>
    private static Json Read(string json) => Json.Parse(json.Replace('\'', '"'), "a test");

    private static string StatusOf(Season season) => string.Join(' ', season.Chapters.Select(chapter => chapter.ProgressionStatus));

    /// <summary>
    /// Makes a new game on each call. Single also checks that the data gives exactly one picture.
    /// </summary>
    private SecretScene MakeWonPicture()
    {
        var game = MakeGame("'seasons':[{'id':1,'tuto':false,'chapters':1}],'images':[{'name':'saltkey','s':1,'ch':1}]");
        _universe.NotificationsHandler.AddHandler(game.NotificationsHandler);
        game.Reset();
        return game.GetAllSecretScenes().Single();
    }

    /// <summary>
    /// The members follow a comma, so an empty text leaves "{'id':1,}", and the parser has to
    /// accept that.
    /// </summary>
    private Season MakeSeason(string members) => MakeGame($"'seasons':[{{'id':1,{members}}}]").Seasons[0];

    /// <summary>
    /// The members are pairs without braces around them. The name "lantern" also appears in the
    /// error that one test expects, so the two must change together.
    /// </summary>
    private Game MakeGame(string members) => _universe.CreateGame(Read($"{{'id':1,'m_name':'lantern','d_name':'The Lantern Keeper',{members}}}"));
}
