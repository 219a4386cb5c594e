/*
 * Plays chapters through the user interface as a reader would, with simulated time, taps, keys and
 * typed text, and checks where the story stands afterwards. Each test first opens the library or
 * the single-story app, starts a chapter by Press or Read, and usually leaves the reading to
 * ReadUntil until a condition holds. ReadUntil answers what is on the screen and notes in _met
 * what it came across, so that a test can check it later. Line is the common measure of progress:
 * it is empty while a text is still being typed out, which is why the conditions ask for a line
 * that isn't empty before they compare it.
 */
using System.Numerics;
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>The way of a new reader: from the first start through the first chapters, home, and back to the same line, even after a crash.</summary>
public sealed class RoadTests : ProgramTest
{
    /// <summary>The buttons that continue a story where a tap on the line isn't enough.</summary>
    private static readonly string[] _waysOn = ["Answer1", "PlaySecret", "SecretStory", "CloseImage", "SkipStory", "CloseStory", "Take", "Action", "OK", "No",
        "Choice1", "Close", "Continue"];

    /// <summary>
    /// What ReadUntil and Type have come across: names of pressed buttons and short descriptions of
    /// events. NUnit by default runs the tests of a class on one instance, so without clearing the
    /// set before each test, an entry from one test could satisfy the check of another.
    /// </summary>
    private readonly HashSet<string> _met = [];

    /// <summary>The current line once it is completely shown; an empty text before that.</summary>
    private static string Line => UI_Dialogue.Instance is { TypeWriterInProgress: false, _mainDialogue: { IsShown: true, Text: { } text } } ? text : "";

    [SetUp]
    public void MeetNobodyYet() => _met.Clear();

    [Test]
    public void The_first_visit_leads_to_the_chosen_story_and_counts_as_one()
    {
        Open(skipsFirstVisit: false);
        Press("Begin");
        // The variable is declared outside the lambda so that the card found by the last try can
        // be tapped after the wait. The wait ends only when the card exists and is shown, so it
        // isn't null below.
        AIOFTUEButton? card = null;
        WaitUntil(() => (card = Scenes.Roots().SelectMany(static root => root.GetBelow<AIOFTUEButton>())
            .FirstOrDefault(static card => card.Key == "vesper")) is { IsShown: true });
        Host.AdvanceSeconds(1);
        Host.Tap(card!.Rect.WorldCenter);
        ReadUntil(static () => Line != "");
        Assert.That((Progression.Instance.CurrentChapter?.Season.MachineName, Progression.Instance.CurrentChapter?.RelativeSeasonId),
            Is.EqualTo(("vesper seasonID: 1", 1)));
        // The flag is read after a kill and a new start, so the check covers what outlives a crash
        // and not just the running app.
        Kill();
        OpenLibrary();
        Assert.That(AIOFirstTimeUserExperience.AlreadyLaunched);
    }

    [Test]
    public void From_the_library_to_the_chapter_and_back_to_the_same_line()
    {
        OpenLibrary();
        // The expected set below contains "an ad", so ads have to be on before the reading starts.
        MobileAds.Instance.IsOff = false;
        // The wheel event carries only an amount and no place, so the pointer is first moved to
        // the middle of the screen.
        Host.Tell(new InputEvent.PointerMoved(Host.ScreenSize / 2));
        Host.Tell(new InputEvent.Wheel(new(0, 3)));
        Press("lantern seasonID: 1");
        Press("Chapter 1");
        Press("Yes");
        // Reading goes on from season 1 into season 3. The new chapter is current before its first
        // line is complete, hence the second wait for a line.
        ReadUntil(static () => Progression.Instance.CurrentChapter is { RelativeSeasonId: 3 });
        ReadUntil(static () => Line != "");
        Assert.That(_met,
            Is.SupersetOf(new[] { "Answer1", "the heroine's name", "the boat's name", "PlaySecret", "CloseImage", "a goal is reached", "an ad" }));
        // The test goes one line further than the first one it sees here. Otherwise a return to
        // the start of the chapter would pass for a return to the same line.
        string first = Line;
        ReadUntil(() => Line != "" && Line != first);
        string line = Line;

        // The way back is tried twice: first after leaving in the ordinary way with Escape and
        // Yes, then after a kill in the middle of the story, where nothing was closed properly.
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        Press("Yes");
        Continue(line);
        Kill();
        OpenLibrary();
        Continue(line);
    }

    [Test]
    public void One_game_by_itself_is_read_across_its_seasons_until_the_energy_is_used_up()
    {
        Open(isSingle: true);
        Press("Play");
        ReadUntil(static () => UI_OutOfEnergy.Instance is { IsShown: true });
        Assert.That(Progression.Instance.CurrentSeasonId, Is.EqualTo(3));
        // The line is kept to show that declining costs nothing: after "Later" the same line is
        // still there and the player still has its request for the next one open. The tap that
        // follows must bring the offer back, because "More" is pressed on it.
        string line = Line;
        Press("Later");
        Host.AdvanceSeconds(0.5);
        Assert.That((Line, HistoireGoogleFU.GetInstance()!.Status), Is.EqualTo((line, HistoireGoogleFU.StatusType.Next_Requested)));
        Host.Tap(Host.ScreenSize / 2);
        Press("More");
        Press("TakeGift");
        Press("OK");
        Press("CloseShop");
        // Only a line other than the old one proves that the energy from the gift lets the story
        // go on.
        ReadUntil(() => Line != "" && Line != line);
    }

    [Test]
    public void One_game_goes_on_where_the_server_is_when_its_answers_were_lost()
    {
        Open(isSingle: true);
        Press("Play");
        ReadUntil(static () => Line != "" && HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow is { _NEXT: "-2" or "-3" });
        string id = SavesManager.Instance.GetSaveId();
        // These two requests are sent past the story player. The server moves on to chapter 2
        // while the app still holds the last screen of the chapter before, just as if the app had
        // asked and the answers had been lost.
        var lost = VantorRoutineHost.Start(GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_COMPLETED, new() { ["id"] = id }));
        // The pattern also holds for null, so the wait ends too if no routine was started. The
        // second request must not start before the first has ended.
        WaitUntil(() => lost is not { IsRunning: true });
        lost = VantorRoutineHost.Start(GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, new() { ["id"] = id, ["chapitre"] = "2" }));
        WaitUntil(() => lost is not { IsRunning: true });
        // The app still holds the old screen here, so reading on has to bring it to the chapter
        // where the server already is.
        ReadUntil(static () => Line != "" && Progression.Instance.CurrentChapterAbsoluteId == 2);
    }

    [Test]
    public void One_game_opens_anew_when_another_reader_comes_after_the_settings_have_closed()
    {
        Open(isSingle: true);
        Press("Play");
        ReadUntil(static () => Line != "");
        // The old player is kept so that the wait below can tell a new one from it. Between the
        // two there may be none at all, and null also differs from the old player, so the wait
        // asks for an instance first.
        var (saves, player) = (SavesManager.Instance, HistoireGoogleFU.GetInstance());
        saves.SetCurrentActiveProfile(PlayerStore.NewId());
        WaitUntil(() => HistoireGoogleFU.GetInstance() is { } next && next != player);
    }

    [Test]
    public void One_game_gives_nobody_what_the_reader_before_was_answered()
    {
        Open(isSingle: true);
        Press("Play");
        // The reader before must have a name, because the last check is that no token of hers
        // reaches the next reader.
        ReadUntil(() => _met.Contains("the heroine's name"));
        string next = PlayerStore.NewId();
        // Changes the reader at the very moment when the answer to "connect" for the old one is
        // accepted. The comparison of the ids makes this happen once: after the change the id
        // equals next, so a later "connect" passes without another change.
        AnswerNotice.Instance.Accepted += (_, address) =>
        {
            if (address.EndsWith("=connect", StringComparison.Ordinal) && SavesManager.Instance.GetSaveId() != next)
                SavesManager.Instance.SetCurrentActiveProfile(next);
        };
        SceneService.Instance.ReloadScene(null);
        WaitUntil(() => SavesManager.Instance.GetSaveId() == next);
        // Leaves time for the old answer to be handled to its end; a token written late would
        // otherwise be missed by the check.
        Host.AdvanceSeconds(1);
        Assert.That(SavesManager.Instance.GetCurrentActiveProfile()!.GetTokens(0), Is.Empty);
    }

    [Test]
    public void Who_has_begun_the_next_chapter_before_goes_on_there_under_its_own_title()
    {
        Open(isSingle: true);
        Press("Play");
        ReadUntil(static () => Line != "" && HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow is { _NEXT: "-2" or "-3" });
        var next = Progression.Instance.GetNextChapter()!;
        // Marks the next chapter as begun before the current one ends, so that the app meets this
        // state when it moves on.
        next.ProgressionStatus = Chapter.ProgressionType.IN_PROGRESS;
        // ReadUntil would press "Choice1" itself, but it tests its condition before it looks for
        // buttons. So it stops with the button still there, and the test can press it and check
        // the title that follows.
        ReadUntil(static () => Seen("Choice1") != null);
        Press("Choice1");
        WaitUntil(static () => UI_NewChapter.Instance is { IsShown: true });
        Assert.That(UI_NewChapter.Instance!.Text, Does.EndWith($"\n{next.DisplayName}"));
    }

    /// <summary>Four taps a second, where answers, gifts or prices appear, or by a key. The reader pauses only where further taps are ignored.</summary>
    [TestCase(850, 109, Key.Other, "SkipSecret ")]
    [TestCase(640, 180, Key.Other, "Answer1 Answer1 SkipSecret Answer1 ")]
    [TestCase(640, 360, Key.Enter, "Answer1 Answer1 SkipSecret Answer1 ")]
    [TestCase(640, 360, Key.Space, "Answer1 Answer1 SkipSecret Answer1 ")]
    public void Who_taps_on_and_on_passes_answers_and_buys_nothing_unseen(int x, int y, Key key, string expected)
    {
        OpenLibrary();
        Accessibility.Instance.TypeWriterSpeedMode = 3;      // lines are shown at once, so that every tap leads on
        int diamonds = CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond);
        Read("lantern", 1);
        // The pauses list the buttons that had to be pressed on purpose. The count in vain covers
        // the taps made while one of these buttons was there, and seenAt is the last moment at
        // which the line was not visible.
        string pauses = "";
        int frames = 0, vain = 0;
        double seenAt = 0;
        // Ends at the title with "End" in it. The limit is 900 simulated seconds, after which the
        // assertion names the last line.
        for (double end = Host.Time + 900; UI_NewChapter.Instance is not { IsShown: true, Text: { } title } || !title.Contains("End"); Host.Advance())
        {
            Assert.That(Host.Time, Is.LessThan(end), $"the chapter didn't end in time; the last line was \"{Line}\"");
            // Visibility is checked in every frame, though taps come only in every 15th, because
            // seenAt must be exact to the frame. If the line was last unseen at 10.0 and a tap at
            // 10.25 leads on, the difference of 0.25 is below 0.4 and the test fails.
            bool isSeen = IsLineSeen(new(x, y));
            if (!isSeen)
                seenAt = Host.Time;
            // A second has 60 frames, so 15 of them make a quarter of a second.
            if (++frames % 15 != 0)
                continue;
            string? way = new[] { "Answer1", "SkipSecret", "Take" }.FirstOrDefault(static name => Seen(name) != null);
            // Starts again at 0 as soon as none of the buttons can be reached. After 12 taps
            // without effect, about three seconds, the button is pressed on purpose, since the
            // reader would otherwise stay there for good.
            vain = way == null ? 0 : vain + 1;
            if (AIOAvatarSettings.Instance is { IsShown: true })
                Type("the heroine's name", "Ada", "Reed");
            else if (UI_Dialogue.Instance is { _inputUI.IsShown: true })
                Type("the boat's name", "Petrel");
            else if (way != null && vain > 12)
            {
                vain = 0;
                pauses += $"{way} ";
                Press(way);
                // "SkipSecret" leads to a question that has to be confirmed; the other two buttons
                // don't.
                if (way == "SkipSecret")
                    Press("Yes");
            }
            else
            {
                // Key.Other stands for the pointer in the test cases. Press and release are one
                // frame apart, so that the app sees both in turn.
                Host.Tell(key == Key.Other ? new InputEvent.PointerPressed(new(x, y)) : new InputEvent.KeyPressed(key));
                Host.Advance();
                Host.Tell(key == Key.Other ? new InputEvent.PointerReleased(new(x, y)) : new InputEvent.KeyReleased(key));
                // The value of isSeen dates from before the tap and IsStaged from after it. If the
                // line was staged then and isn't now, the tap has led on, and only such taps are
                // measured.
                if (isSeen && !UI_NewChapter.IsStaged)
                    Assert.That(Host.Time - seenAt, Is.GreaterThanOrEqualTo(0.4), "a tap leads on only if the line was visible for 0.4 seconds");
            }
        }
        // The taps at (850, 109) pass the answers by themselves, so only "SkipSecret" remains to
        // be pressed. In the middle, or by key, three answers have to be chosen on purpose as
        // well. Each name is followed by a space, also the last.
        Assert.That(pauses, Is.EqualTo(expected));
        Assert.That(CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond), Is.EqualTo(diamonds));
    }

    [Test]
    public void Taps_are_ignored_until_the_reader_can_have_seen_what_a_title_uncovers()
    {
        OpenLibrary();
        Read("lantern", 1);
        // Reads the number anew at each call, so the waits below see it change.
        static int Phrase() => Progression.Instance.ProgressionValues.phraseId;
        ReadUntil(static () => Line != "" && Phrase() == 2);
        // The reload brings back the same phrase 2. The first tap comes right after the title has
        // gone and must change nothing; the second comes 0.4 seconds later and must lead to phrase
        // 3.
        Uncover();
        Host.Tap(Host.ScreenSize / 2);
        Host.AdvanceSeconds(0.4);
        Assert.That(Phrase(), Is.EqualTo(2), "a tap is ignored while the line has only just become visible");
        Host.Tap(Host.ScreenSize / 2);
        WaitUntil(static () => Phrase() == 3);

        var choice = UI_Dialogue.Instance!._choiceDialogue;
        // The condition is tested before any button is pressed, so ReadUntil stops here with the
        // choice still open.
        ReadUntil(() => choice.IsShown);
        Uncover();
        // Taken again after the reload, because the dialogue that was held before may belong to
        // the scene that is gone.
        choice = UI_Dialogue.Instance!._choiceDialogue;
        // The bar shows the time that is left. As long as it is as wide as its parent, no time has
        // run off.
        var clock = choice._timerBarWidget._timerFillRectTransform!;
        Assert.That(clock.Width, Is.EqualTo(clock.Owner.Parent!.Rect.Width), "the time for a choice doesn't run while the title covers it");
        Host.Tap(Scenes.Find("Answer2")!.Rect.WorldCenter);
        Host.AdvanceSeconds(0.48);
        Assert.That(choice.IsShown, "a tap on an answer is ignored while it has only just become visible");
        Host.Tap(Scenes.Find("Answer2")!.Rect.WorldCenter);          // the second tap counts
        WaitUntil(() => !choice.IsShown);
    }

    [TestCase(false, true)]
    [TestCase(false, false, Description = "the server refuses")]
    [TestCase(true, true)]
    public void Who_opens_a_bonus_story_in_vain_reads_on(bool isSingle, bool isOff)
    {
        if (isSingle)
        {
            Open(isSingle: true);
            Press("Play");
        }
        else
        {
            OpenLibrary();
            Read("lantern", 1);
        }
        ReadUntil(static () => Line != "");
        string line = Line;
        // The network is off only from here until the message is closed, so the story can be
        // loaded before and read on afterwards. In the case where it stays on, the request gets
        // through to the server.
        Network.Instance.IsOff = isOff;
        Progression.Instance.CurrentChapter!.Season.ListVelamyStories[0].LaunchSideStoryInProgress();
        Press("Choice1");
        Press("OK");
        Network.Instance.IsOff = false;
        ReadUntil(() => Line != "" && Line != line);
        // A new line alone could also come from the bonus story, so the book and the scene are
        // checked too.
        Assert.That((Progression.Instance.CurrentBook is SideStory, SceneService.GetCurrentSceneType()), Is.EqualTo((false, SceneType.GAME)));
    }

    [Test]
    public void Who_leaves_at_the_end_of_a_chapter_is_followed_by_nothing_of_it()
    {
        OpenLibrary();
        // Taken before the chapter is read, so that the check at the end also notices a reward
        // that arrives after leaving.
        int diamonds = CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond);
        Read("lantern", 1);
        ReadUntil(static () => UI_NewChapter.Instance is { IsShown: true, Text: { } title } && title.Contains("End"));
        Leave();
        Read("vesper", 1);
        WaitUntil(static () => AIOAvatarSettings.Instance is { IsShown: true });
        // Looks after each frame for five seconds, because a reward or message left over from the
        // first story might be visible only briefly.
        for (double end = Host.Time + 5; Host.Time < end; Host.Advance())
            Assert.That((AIORewardDisplay.Instance!.IsShown, UI_Alert.Instance!.IsShown), Is.EqualTo((false, false)));
        Assert.That(CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond), Is.EqualTo(diamonds));
    }

    [Test]
    public void Who_cant_open_a_chapter_that_she_knows_reads_on()
    {
        OpenLibrary();
        Read("lantern", 1);
        ReadUntil(static () => Line != "" && HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow is { _NEXT: "-2" });
        // The current chapter changes while reading on, so the old one is kept for both conditions
        // below.
        var chapter = Progression.Instance.CurrentChapter!;
        Progression.Instance.GetNextChapter()!.ProgressionStatus = Chapter.ProgressionType.IN_PROGRESS;
        ReadUntil(() => chapter.IsCompleted);
        // The network goes off only once the chapter is completed, so that opening the next one is
        // what fails. "OK" closes the message, and with the network back the reader must still get
        // to another chapter.
        Network.Instance.IsOff = true;
        Press("OK");
        Network.Instance.IsOff = false;
        ReadUntil(() => Line != "" && Progression.Instance.CurrentChapter != chapter);
    }

    [Test]
    public void A_heroine_without_a_name_is_asked_for_it_each_time()
    {
        OpenLibrary();
        var story = Progression.Instance.GetGame("vesper")!.ExtraEventStories[0];
        // The purchase is started directly and not through the shop, so the test itself has to
        // wait until the bank is ready.
        WaitUntil(static () => Bank.Instance.CurrentPurchaseState == Bank.PurchaseState.READY);
        story.startPurchase(isShopItemPack: false, ShopModel.Instance.GetSideStoryShopItemForId(story.ID));
        WaitUntil(() => story.IsPurchased);
        // No name is typed in either visit, so the second must show the settings again. Only the
        // button that confirms the start differs: "Yes" the first time, "Choice1" the second.
        for (int visit = 0; visit < 2; visit++)
        {
            story.ConfirmPlay(null, null);
            Press(visit == 0 ? "Yes" : "Choice1");
            WaitUntil(static () => AIOAvatarSettings.Instance is { IsShown: true });
            Leave();
        }
    }

    [Test]
    public void A_heroine_with_a_name_keeps_it_in_the_next_season()
    {
        OpenLibrary();
        Read("lantern", 1);
        ReadUntil(() => _met.Contains("the heroine's name"));
        // The name is noted before it is typed, but ReadUntil tests its condition only after Type
        // has returned, so both parts are entered here. The second leaves time to store them
        // before the kill.
        Host.AdvanceSeconds(1);
        Kill();
        OpenLibrary();
        Read("lantern", 2);
        // Waits for either outcome, so that an unwanted question for the name fails at the check
        // below and not by running out of time.
        WaitUntil(static () => Line != "" || AIOAvatarSettings.Instance is { IsShown: true });
        Assert.That((Line == "", HistoireGoogleFU.ReplaceTokensInString("$firstname")), Is.EqualTo((false, "Ada")));
    }

    /// <summary>Loads the story again and waits until its title has just disappeared.</summary>
    private void Uncover()
    {
        // Both waits are needed, in this order. Right after the call the title may not cover the
        // screen yet, and a single wait for its absence would end at once.
        SceneService.Instance.ReloadScene(null);
        WaitUntil(static () => UI_TransitionPanel.Covers);
        WaitUntil(static () => !UI_TransitionPanel.Covers);
    }

    /// <summary>Whether a line is shown and a tap at this place would reach it.</summary>
    private static bool IsLineSeen(Vector2 place) =>
        UI_NewChapter.IsStaged && UI_Dialogue.Instance is { _mainDialogue.IsShown: true } && Pointer.Find(place)?.Get<TapArea>() != null;

    /// <summary>
    /// Finds a button by name that a tap on its centre would really reach. Whatever the pointer
    /// finds there must lie in this same button, so a covered one is passed over and another with
    /// the same name can still be found. The result is null if there is none.
    /// </summary>
    private static Button? Seen(string name) => Scenes.Roots().SelectMany(static root => root.GetBelow<Button>())
        .FirstOrDefault(button => button.Owner.Name == name && Pointer.Find(button.Rect.WorldCenter)?.GetAbove<Button>() == button);

    private void OpenLibrary()
    {
        Open();
        WaitUntil(static () => AIOLibrary.Instance is { IsShown: true } && !LoadingManager.Instance.IsLoading());
    }

    /// <summary>
    /// Starts the first chapter without the cards of the library. Seasons count from 1 here, so
    /// season 2 is index 1. It doesn't wait for the story to appear.
    /// </summary>
    private static void Read(string game, int season) => Progression.Instance.GetGame(game)!.Seasons[season - 1].Chapters[0].Play();

    /// <summary>Leaves the story and opens the library.</summary>
    private void Leave()
    {
        // Escape is sent again every half second until "Yes" can be reached, so one press without
        // effect doesn't matter. The key is released each time, so that the next press is a new
        // one.
        WaitUntil(() =>
        {
            Host.Tell(new InputEvent.KeyPressed(Key.Escape));
            Host.Tell(new InputEvent.KeyReleased(Key.Escape));
            Host.AdvanceSeconds(0.5);
            return Seen("Yes") != null;
        });
        Press("Yes");
        WaitUntil(static () => AIOLibrary.Instance is { IsShown: true } && !LoadingManager.Instance.IsLoading());
    }

    /// <summary>Presses a button as soon as it exists and nothing covers it.</summary>
    private void Press(string name)
    {
        Button? button = null;
        WaitUntil(() => (button = Seen(name)) != null);
        Host.AdvanceSeconds(0.5);                // the button may still be moving to its place
        Host.Tap(button!.Rect.WorldCenter);
    }

    /// <summary>
    /// Reads on like a patient player until the condition holds, which is tested before each step
    /// and may be true at once. Each step does one thing: it types a name, presses a button from
    /// _waysOn or taps the middle of the screen. Then 0.25 seconds pass. After 1800 simulated
    /// seconds the test fails and names the last line.
    /// </summary>
    private void ReadUntil(Func<bool> done)
    {
        for (double end = Host.Time + 1800; !done(); Host.AdvanceSeconds(0.25))
        {
            Assert.That(Host.Time, Is.LessThan(end), $"the story didn't get there in time; the last line was \"{Line}\"");
            // The toast and the ad are only noted and need no answer of their own, so the step
            // goes on to the checks below in either case.
            if (Scenes.Find("firstchapter")?.Get<AIOChallengesToast>() is { IsShown: true })
                _met.Add("a goal is reached");
            if (Services.Find<AdPanel>() != null)
                _met.Add("an ad");
            // The text fields come first because a tap doesn't fill them. Among the buttons, the
            // order in _waysOn decides: if both "Answer1" and "Continue" can be reached, "Answer1"
            // is pressed.
            if (AIOAvatarSettings.Instance is { IsShown: true })
                Type("the heroine's name", "Ada", "Reed");
            else if (UI_Dialogue.Instance is { _inputUI.IsShown: true })
                Type("the boat's name", "Petrel");
            else if (_waysOn.Select(Seen).FirstOrDefault(static button => button != null) is { } way)
            {
                _met.Add(way.Owner.Name);
                Host.AdvanceSeconds(0.5);        // buttons ignore taps that follow too quickly
                Host.Tap(way.Rect.WorldCenter);
            }
            else
                Host.Tap(Host.ScreenSize / 2);
        }
    }

    /// <summary>
    /// Notes the event, then enters each name and confirms it with Enter. "Ada" and "Reed" thus go
    /// in one after the other, with two frames after each for the app to handle the input before
    /// the next.
    /// </summary>
    private void Type(string what, params string[] names)
    {
        _met.Add(what);
        Host.AdvanceSeconds(0.5);
        foreach (string name in names)
        {
            Host.Tell(new InputEvent.Typed(name));
            Host.Tell(new InputEvent.KeyPressed(Key.Enter));
            Host.Tell(new InputEvent.KeyReleased(Key.Enter));
            Host.Advance(2);
        }
    }

    /// <summary>Continues the story from its card in the library, and checks the line.</summary>
    private void Continue(string line)
    {
        Press("Continue");
        Press("Choice1");
        // Waits for any complete line and not for the expected one, so that a wrong place fails
        // with both texts in the message.
        WaitUntil(() => Line != "");
        Assert.That(Line, Is.EqualTo(line));
    }
}
