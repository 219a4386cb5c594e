/*
 * Plays the app from the outside: taps, keys, links and calls to its pages go in, and the tests
 * look at the library, the current book and the popups that come of it. A test opens the app with
 * OpenHome, Open or OpenOnlyGame and lets time pass with WaitUntil or Host.AdvanceSeconds.
 * SetOnServer changes the reader's data behind the app's back, usually followed by Restart and
 * OpenHome so that the app starts with them. Objects such as books have to be fetched again after
 * a restart. Tests of failures stop the server or set IsServerAway, and name the error they
 * expect.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>The library with the stories of the demo, in the app with its own game server.</summary>
public sealed class LibraryTests : ProgramTest
{
    [Test]
    public void All_books_of_the_server_are_in_the_library_with_their_numbers()
    {
        OpenHome();
        string list = Path.Join(TestContext.CurrentContext.TestDirectory, "stories", "books.tsv");
        // The first line holds the headings. The columns used are the book, its game's number and
        // name, the kind, the index, the chapter count and the book whose names it uses.
        var books = File.ReadLines(list).Skip(1).Select(line => line.Split('\t')).ToList();
        // Both sides are brought into the same text, so a mismatch shows the whole book at once.
        // An empty last column stands for -1, and a book the app doesn't know becomes "nothing"
        // instead of stopping the test.
        Assert.That(books.Select(book => Describe(Progression.Instance.GetBook(int.Parse(book[0])))),
            Is.EqualTo(books.Select(book => $"{book[0]} {book[2]} ({book[1]}): {book[3]} {book[4]}, chapters {book[6]}, names of {(book[7] == "" ? "-1" : book[7])}")));
        Assert.That(books.Select(book => Progression.Instance.GetBook(int.Parse(book[0]))!.DisplayName), Has.None.Empty);
    }

    [Test]
    public void The_first_chapters_are_open_and_what_was_read_is_known_after_a_restart()
    {
        OpenHome();
        var season = (Season)Progression.Instance.GetBook(101)!;
        Assert.That(season.Chapters.Select(chapter => $"{chapter.ProgressionStatus}"), Is.EqualTo(new[] { "AVAILABLE", "LOCKED", "LOCKED" }));
        Assert.That(((Season)Progression.Instance.GetBook(104)!).IsReleased, Is.False);
        Assert.That(Progression.Instance.GetEventStories("cometdays") is { IsDisplayable: true, UnlockedMax: 2 });
        Assert.That(Progression.Instance.GetUniverse("farorbit")!.GetCharacter("JUNO") is { IsDisplayable: true, DisplayLastname: "Lark" });
        Assert.That(CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond), Is.EqualTo(20));

        // Beginning the chapter is what makes it the last one played, which is looked for after
        // the restart.
        Open(season.Chapters[0]);
        WaitUntil(() => season.Game.IsGameConnected);
        Assert.That(Energie.GetInstance()!.TotalEnergy, Is.EqualTo(200), "the total is the energy of this book and the energy that all books share");
        Restart();
        OpenHome();
        // The restart makes new books, so the season is looked up again; SameAs below would fail
        // with the old object.
        season = (Season)Progression.Instance.GetBook(101)!;
        Assert.That(season.LastChapterPlayed, Is.SameAs(season.Chapters[0]).And.Property(nameof(Chapter.HasAlreadyBeenPlayed)).True);
        Assert.That(Progression.Instance.GetLastPlayedSeason(), Is.SameAs(season));
    }

    [Test]
    public void Who_has_read_all_that_is_out_is_led_to_what_comes_next()
    {
        OpenHome();
        // Sets the reader to chapter 3 of book 121 on the server. The restart makes the app begin
        // from there, and Continue must then lead to the page of another game.
        SetOnServer("energy=0&chapter-121=3");
        Restart();
        OpenHome();
        Host.Tap(Scenes.Find("Continue")!.Rect.WorldCenter);
        WaitUntil(static () => AIOGameOverview.Instance!.IsShown);
        // The page shows its title in more than one label, and they have to agree.
        Assert.That(AIOGameOverview.Instance!.Header._gameTitle.Select(static title => title.Text), Has.All.EqualTo("Vesper Station"));
    }

    [Test]
    public void Who_signs_in_or_thinks_better_of_it_still_finds_the_way_on([Values("Cancel", "Nora Finch")] string answer)
    {
        OpenHome();
        FBLinker.Instance.LogIn(true);
        // The parameter is the name of the object to press in the login dialog: one value breaks
        // off, the other chooses an account.
        WaitUntil(() => Scenes.Find(answer) != null);
        Scenes.Find(answer)!.Get<Button>()!.Clicked!();
        // Loading may begin a little after the click; without these two seconds the wait below
        // could end before it has started.
        Host.AdvanceSeconds(2);
        WaitUntil(static () => !LoadingManager.Instance.IsLoading());
        Host.Tap(Scenes.Find("Continue")!.Rect.WorldCenter);
        // Whichever answer was given, Continue has to react and open a popup instead of staying
        // blocked by the login.
        Assert.That(NavigationService.Instance.CurrentUI, Is.InstanceOf<Popup>());
    }

    [Test]
    public void A_link_is_followed_also_by_who_pressed_escape_before_the_library_came()
    {
        Open();
        // The library is selected but not yet shown, and Escape has to arrive in this gap.
        // OpenHome isn't used because the test needs this early moment.
        WaitUntil(static () => AIOLibrary.Instance is { IsSelected: true });
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        WaitUntil(static () => AIOLibrary.Instance!.IsShown);
        AppLinks.Instance.Activate($"{DeepLinkingService.AIOBaseSaveURL}goto?dest=vy;book=101");
        // The wait is itself the check: the link must still open the page of the book.
        WaitUntil(static () => AIOGameOverview.Instance!.IsShown);
    }

    [Test]
    public void Who_was_quicker_than_the_library_finds_it_on_her_way_back([Values("aio_collection", "aio_shop")] string tab)
    {
        Open();
        WaitUntil(static () => AIOLibrary.Instance is { IsSelected: true });
        // Leaves for another tab while the library is still on its way. When it is ready, it must
        // not push itself in front of the tab the reader chose.
        AIOTabbar.Instance!.SelectButton(tab);
        Host.AdvanceSeconds(2);
        Assert.That(AIOLibrary.Instance!.IsShown, Is.False);
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        WaitUntil(static () => AIOLibrary.Instance!.IsShown);
    }

    [Test]
    public void A_chapter_that_the_server_refuses_leaves_the_reader_in_the_library()
    {
        OpenHome();
        var chapter = ((Season)Progression.Instance.GetBook(101)!).Chapters[2];
        // The app itself refuses this one, because it knows the chapter as locked.
        chapter.Play();
        Assert.That(UI_Alert.Instance is { IsShown: true }, "a locked chapter opens an alert");
        UI_Alert.Instance!.Yes();
        // Opens the chapter in the app alone. The second attempt therefore gets past the app's own
        // check, and it is the server that says no.
        chapter.ProgressionStatus = Chapter.ProgressionType.AVAILABLE;
        chapter.Play();
        WaitUntil(() => UI_Alert.Instance is { IsShown: true });
        // After the refusal nothing may be left half done: no book is current, nothing loads and
        // the home scene is still active. The cast gives both tuples the same type, which the
        // comparison needs.
        Assert.That((Progression.Instance.CurrentBook, LoadingManager.Instance.IsLoading(), Scenes.ActiveName),
            Is.EqualTo(((AbstractBook?)null, false, "AIO_0_Home")));
    }

    [TestCase(101, "FREEREADING")]
    [TestCase(102, "DAILYENERGY")]
    [TestCase(131, "DAILYENERGY")]
    public void The_first_line_says_what_reading_costs_there(int book, string expected)
    {
        OpenHome();
        // Forgets that the tip was seen, so that only this run can set the mark again.
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_TUTO_SEEN + expected);
        ((Season)Progression.Instance.GetBook(book)!).Chapters[0].ProgressionStatus = Chapter.ProgressionType.AVAILABLE;
        Open(((Season)Progression.Instance.GetBook(book)!).Chapters[0]);
        // Lists the tips already seen in a fixed order. Comparing the whole list also catches the
        // wrong tip appearing beside the expected one.
        static string[] Seen() => [.. new[] { "FREEREADING", "DAILYENERGY" }.Where(static tip => MyPrefs.GetInt(VantorPrefs.PLAYER_TUTO_SEEN + tip) != 0)];
        WaitUntil(static () =>
        {
            // The dialog for the names may come before the first line; it is closed whenever it
            // shows up, so that the story goes on to the tip.
            if (AIOAvatarSettings.Instance is { IsShown: true } names)
                names.Hide();
            return Seen() is not [];
        });
        Assert.That(Seen(), Is.EqualTo(new[] { expected }));
    }

    [Test]
    public void Who_has_read_on_elsewhere_in_the_next_season_goes_on_there()
    {
        OpenHome();
        // Tells the server directly that book 102 is being read, as another device would. The app
        // knows nothing of it and still asks for a chapter of book 101.
        TestBrowser.Send(Services.Find<GameServer>()!.Page, "", """action=chapter_set&members={"bk":"102"}""");
        ((Season)Progression.Instance.GetBook(101)!).Chapters[0].Play();
        WaitUntil(static () => Scenes.ActiveName == "AIO_1_Game");
        Assert.That(Progression.Instance.CurrentBook, Is.SameAs(Progression.Instance.GetBook(102)));
    }

    [Test]
    public void Who_has_read_on_elsewhere_but_gets_no_further_answer_is_in_the_library_and_in_no_book()
    {
        OpenHome();
        TestBrowser.Send(Services.Find<GameServer>()!.Page, "", """action=chapter_set&members={"bk":"102"}""");
        // Lets the answer to the chapter request through and cuts the server off right after it,
        // so the app learns of the other book but gets nothing more. The flag is set anew at each
        // accepted answer.
        AnswerNotice.Instance.Accepted += static (_, address) => IsServerAway = ConfigSettings.IsURLOf(ConfigSettings.URL.CHAPTER_SET, address);
        ((Season)Progression.Instance.GetBook(101)!).Chapters[0].Play();
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        ExpectError("Checksum");
        Assert.That(Progression.Instance.CurrentBook, Is.Null, "otherwise the library would later ask for the progress in this book alone");
    }

    [Test]
    public void Who_would_lose_her_place_is_asked_first_and_can_still_go_on_from_it()
    {
        OpenHome();
        var chapter = ((Season)Progression.Instance.GetBook(101)!).Chapters[0];
        // A chapter in progress doesn't start at once: the reader first gets a choice, and its
        // second option asks for a confirmation.
        chapter.ProgressionStatus = Chapter.ProgressionType.IN_PROGRESS;
        chapter.ConfirmPlayChapter();
        UI_PopupChoice.Instance!.Choice2();
        Assert.That((UI_Confirm.Instance!.IsShown, LoadingManager.Instance.IsLoading()), Is.EqualTo((true, false)));
        // Escape goes back one step at a time: the first press returns from the confirmation to
        // the choice, the second closes the choice and leaves the library.
        foreach (bool isAsked in new[] { true, false })
        {
            Host.Tell(new InputEvent.KeyPressed(Key.Escape));
            Host.Tell(new InputEvent.KeyReleased(Key.Escape));
            Host.AdvanceSeconds(1);
            Assert.That((UI_PopupChoice.Instance.IsShown, AIOLibrary.Instance!.IsShown), Is.EqualTo((isAsked, true)));
        }
    }

    [Test]
    public void Without_its_server_the_app_tells_once_and_goes_on_when_it_is_back()
    {
        OpenHome();
        var chapter = ((Season)Progression.Instance.GetBook(101)!).Chapters[0];
        // Here the server is really gone, so the connection is refused; the tests with
        // IsServerAway meet a checksum error instead.
        Services.Find<GameServer>()!.Dispose();
        chapter.ConfirmPlayChapter();
        UI_Confirm.Instance!.Yes();
        WaitUntil(() => UI_Alert.Instance is { IsShown: true });
        ExpectError("Connection refused");
        UI_Alert.Instance!.Yes();
        // Gives a second alert the time to appear. After one confirmation there must be no alert,
        // no loading and no current book.
        Host.AdvanceSeconds(1);
        Assert.That((UI_Alert.Instance.IsShown, LoadingManager.Instance.IsLoading(), Progression.Instance.CurrentBook),
            Is.EqualTo((false, false, (AbstractBook?)null)));
    }

    [Test]
    public void A_bonus_story_brings_the_names_of_its_heroine_along()
    {
        OpenHome();
        var (season, profile) = (Progression.Instance.GetBook(121)!, SavesManager.Instance.GetCurrentActiveProfile()!);
        profile.SetToken(season, "firstname", "Ada");
        // Lets the app pass the name on before its own copy is emptied in the next line. After
        // that, the name can come back only from what was kept elsewhere.
        Host.AdvanceSeconds(0.5);
        profile.GetTokens(season).Clear();
        var story = (SideStory)Progression.Instance.GetBook(211)!;
        story.Unlock(updateUIAndNotification: false);
        story.ConfirmPlay(null, null);
        UI_Confirm.Instance!.Yes();
        // The story is book 211, but the name is expected under book 121, whose heroine it shares.
        WaitUntil(() => profile.GetToken(season, "firstname") == "Ada");
        Assert.That((Progression.Instance.CurrentBook, Progression.GetCurrentStory()), Is.EqualTo(((AbstractBook)story, 1)));
    }

    [Test]
    public void Another_season_is_a_choice_away()
    {
        OpenHome();
        var page = AIOGameOverview.Instance!;
        // The page needs the book to show and the name of the frame it was opened from.
        page.Show(new() { ["season"] = Progression.Instance.GetBook(101), ["navFrame"] = NavigationService.Instance.CurrentFrame!.Name });
        WaitUntil(() => page.IsShown);
        var selector = page.Owner.GetBelow<AIOBookSelector>(inactive: true).First();
        selector.UI_Click();
        var seasons = selector._dropdown!.Owner.GetBelow<DropDownButtonWidget>().ToList();
        Assert.That(seasons.Select(season => season.DisplayText), Is.EqualTo(new[] { "Season 1", "Season 2", "Season 3" }),
            "a season that is only announced isn't listed");
        // Chooses a second season 0.3 seconds after the first, while that one may still be
        // loading. The later choice must win, and the list must be closed.
        seasons[1].UI_Click();
        Host.AdvanceSeconds(0.3);
        seasons[2].UI_Click();
        Host.AdvanceSeconds(3);
        Assert.That((selector._label!.Text, selector._dropdown.IsShown, LoadingManager.Instance.IsLoading()), Is.EqualTo(("Season 3", false, false)));

        var row = page.Owner.GetBelow<AIOBookSelectorInline>().First();
        Assert.That(row.Marked!.Text, Is.EqualTo("Season 3"), "both selectors show the same season");
        // The choice also works from the other selector, and the label of the first one has to
        // follow.
        row.SelectButton("2");
        Host.AdvanceSeconds(2);
        Assert.That((selector._label.Text, page.IsShown, LoadingManager.Instance.IsLoading()), Is.EqualTo(("Season 2", true, false)));
    }

    [Test]
    public void The_app_with_one_game_opens_it_where_the_reader_is()
    {
        OpenOnlyGame();
        var (progression, game) = (Progression.Instance, Progression.Instance.CurrentGame!);
        // With a single game, the game itself is the current book, and the story stands at its
        // first scene.
        Assert.That((game.MachineName, progression.CurrentBook, progression.ProgressionValues.sceneId), Is.EqualTo(("lantern", (AbstractBook)game, 1)));
        Assert.That(game.AllChapters.Select(chapter => chapter.AbsoluteConfigId), Is.EqualTo(new[] { 1, 2, 3, 4, 5, 6 }));
        Assert.That(game.GetSideStory(2) is { IsReleased: true, AbsoluteChapterIdToUnlock: 2, SceneIdToUnlock: 2 });
        // The last chapter that exists and the last one that can be played differ: 6 against 5.
        Assert.That((progression.LastChapterId, progression.LastPlayableChapterID), Is.EqualTo((6, 5)));
    }

    [Test]
    public void Who_begins_with_an_event_names_its_heroine_there_and_goes_on_where_she_was()
    {
        OpenHome();
        var story = (SideStory)Progression.Instance.GetBook(221)!;
        // The first call comes with the shop item and buys the story; the second, without an item,
        // begins it. The notice about the purchase has to be closed in between.
        story.ConfirmPlay(null, ShopModel.Instance.GetSideStoryShopItemForId(221));
        WaitUntil(() => UI_ItemPurchased.Instance!.IsShown);
        UI_ItemPurchased.Instance!.Hide();
        story.ConfirmPlay(null, null);
        UI_Confirm.Instance!.Yes();
        NameHeroine();
        // The names belong to book 121, not to the event being read, so they are looked up there.
        Assert.That(SavesManager.Instance.GetCurrentActiveProfile()!.GetToken(Progression.Instance.GetBook(121), "firstname"), Is.EqualTo("Ada"));
        // More than 20 characters of text show that the dialogue is running and not just opened.
        WaitUntil(() => UI_Dialogue.Instance is { _mainDialogue.Text.Length: > 20 });

        Restart();
        OpenHome();
        Assert.That(((SideStory)Progression.Instance.GetBook(221)!).ProgressionStatus, Is.EqualTo(SideStory.ProgressionType.In_progress));
    }

    [Test]
    public void The_end_of_an_event_is_known_at_the_next_start_wherever_the_reader_lives()
    {
        OpenHome();
        var end = Clock.UtcNow.AddHours(3);
        // The end is sent in UTC and without seconds, which is why the check below allows a
        // minute.
        TestBrowser.Send(Services.Find<GameServer>()!.Page, "", $"event=cometdays&end={end:yyyy-MM-ddTHH:mm}");
        Restart();
        // Set before the library loads, so that the app reads the end in this zone. If it took the
        // time for a local one, the end would be 5 hours off.
        Host.Clock.LocalZone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(5), "here", "here");
        OpenHome();
        var group = Progression.Instance.GetEventStories("cometdays")!;
        Assert.That(new DateTime(group.UtcTimeStampExpiration), Is.EqualTo(end).Within(TimeSpan.FromMinutes(1)));
        // Three hours in seconds. As the end was cut to the full minute, it has surely passed by
        // then.
        Host.Clock.Advance(3 * 3600);
        Assert.That((group.IsExpired, group.IsDisplayable), Is.EqualTo((true, false)));
    }

    [Test]
    public void A_chapter_of_the_season_uses_up_the_energy_and_a_new_day_brings_it_back()
    {
        OpenHome();
        SetOnServer("energy=0&chapter-101=2");
        Restart();
        OpenHome();
        Assert.That(((Season)Progression.Instance.GetBook(101)!).LastChapterPlayed!.RelativeSeasonId, Is.EqualTo(2), "the reader continues at chapter 2");
        AIOGameOverview.Instance!.Show(new() { ["season"] = Progression.Instance.GetBook(101), ["navFrame"] = NavigationService.Instance.CurrentFrame!.Name });
        WaitUntil(() => AIOGameOverview.Instance.IsShown);
        // The tap goes to a place on the screen, so the page gets half a second to come to rest.
        Host.AdvanceSeconds(0.5);
        Host.Tap(Scenes.Find("Chapter 2")!.Rect.WorldCenter);
        WaitUntil(() => UI_Confirm.Instance!.IsShown);
        UI_Confirm.Instance!.Yes();
        WaitUntil(() => UI_Dialogue.Instance is { _mainDialogue.Text.Length: > 20 });
        // One shared energy and three of this book make 4. The steps then leave 3, 2, 1 and 0, and
        // the refused step reports 0 once more.
        SetOnServer("energy=1&energy-101=3");
        var left = new List<int>();
        Energie.GetInstance()!.OnEnergyValuesChangedEvent += () => left.Add(Energie.GetInstance()!.TotalEnergy);
        // Taps the middle of the screen at each check, which moves the story on until the energy
        // is used up.
        WaitUntil(() =>
        {
            Host.Tap(Host.ScreenSize / 2);
            return UI_OutOfEnergy.Instance!.IsShown;
        });
        Assert.That(left, Is.EqualTo(new[] { 3, 2, 1, 0, 0 }), "each step costs 1 energy, and the step without energy is refused");

        Restart();
        OpenHome();
        // Another start on the same day brings no popup; this is the counterpart to the next
        // steps.
        Assert.That(UI_EnergyDailyRefilled.Instance!.IsShown, Is.False);
        SetOnServer("energy=0", daysAhead: 1);
        // The first start on the new day shows the popup, the second must remember that it was
        // shown.
        foreach (bool isNew in new[] { true, false })
        {
            Restart();
            OpenHome();
            Assert.That(UI_EnergyDailyRefilled.Instance!.IsShown, Is.EqualTo(isNew), "the popup about the refilled energy is shown once a day");
        }
    }

    /// <summary>Changes the reader's data with the form on the server's web page.</summary>
    private static void SetOnServer(string fields, int daysAhead = 0)
    {
        // Needs an app that is already open, since the save it belongs to comes from there.
        // Diamonds are set to 0 and the day is sent in each call, whatever fields the caller adds.
        var answer = TestBrowser.Send(Services.Find<GameServer>()!.Page, SavesManager.Instance.GetSaveId(),
            $"diamonds=0&day={Clock.UtcNow.AddDays(daysAhead):yyyy-MM-dd}&{fields}");
        Assert.That(answer, Is.EqualTo(System.Net.HttpStatusCode.OK));
    }

    private static string Describe(AbstractBook? book)
    {
        // Series come first because they are seasons too, and the next arm would take them. The
        // wording has to match the text built from books.tsv.
        string kind = book switch
        {
            Season { Type: AbstractBook.BookType.MiniSeries } series => $"miniseries {series.SeasonIndex}, chapters {series.Chapters.Count}",
            Season season => $"season {season.SeasonIndex}, chapters {season.Chapters.Count}",
            SideStory story => $"{(story.IsEventStory ? "event" : "bonus")} {story.Index}, chapters 1",
            _ => "nothing",
        };
        return $"{book?.ID} {book?.BookGame.MachineName} ({book?.BookGame.ID}): {kind}, names of {book?.MainCharacter.BookIdTokensLink}";
    }

    /// <summary>
    /// Starts a chapter from the home scene and waits until the game is there. It must be one that
    /// goes straight to the confirmation: a chapter in progress would ask for a choice first.
    /// </summary>
    private void Open(Chapter chapter)
    {
        chapter.ConfirmPlayChapter();
        // A brace in the text would be a placeholder that nobody filled in.
        Assert.That(UI_Confirm.Instance!._mainTextLabel.Text, Does.Not.Contain("{"));
        UI_Confirm.Instance.Yes();
        WaitUntil(() => Scenes.ActiveName == "AIO_1_Game");
        Assert.That(Progression.Instance.CurrentBook, Is.SameAs(chapter.Season));
    }

    [TestCase(false, "AIO_0_Home")]
    [TestCase(true, "STD_2_Game")]
    public void A_next_chapter_that_does_not_come_leaves_a_way_on(bool isSingle, string scene)
    {
        if (isSingle)
            OpenOnlyGame();
        else
        {
            OpenHome();
            Open(((Season)Progression.Instance.GetBook(101)!).Chapters[0]);
            WaitUntil(() => AIOAvatarSettings.Instance is { IsShown: true });
        }
        // Both chapters are taken before the current one is changed, as the end of the test
        // compares with the finished one.
        var (finished, next) = (Progression.Instance.CurrentChapter, Progression.Instance.GetNextChapter()!);
        IsServerAway = true;
        // Moves on to the next chapter before its data are there; this is the step that has to be
        // undone when the server stays silent.
        Progression.Instance.CurrentChapter = next;
        next.PlayAsNextChapter();
        WaitUntil(() => UI_Alert.Instance is { IsShown: true });
        ExpectError("Checksum");
        IsServerAway = false;
        UI_Alert.Instance!.Yes();
        // The app with one game returns to the finished chapter in its game scene; the one with
        // the library goes home and has no current chapter.
        WaitUntil(() => Scenes.ActiveName == scene && Progression.Instance.CurrentChapter == (isSingle ? finished : null));
    }

    /// <summary>
    /// Goes through the first launch, the naming and up to the first long line of dialogue, so
    /// callers start in the middle of a running story.
    /// </summary>
    private void OpenOnlyGame()
    {
        Open(isSingle: true);
        WaitUntil(() => Accueil.Instance != null && VantorPlatformMain.Instance!.IsInit);
        Host.AdvanceSeconds(1);
        Accueil.Instance!.LaunchGame();
        UI_FirstLaunch.Instance!.Continue();
        NameHeroine();
        WaitUntil(() => UI_Dialogue.Instance is { _mainDialogue.Text.Length: > 20 });
    }

    /// <summary>
    /// Waits for the dialog, fills in both names and confirms them without tapping. Tests that look
    /// for "Ada" after this rely on the name given here.
    /// </summary>
    private void NameHeroine()
    {
        WaitUntil(() => AIOAvatarSettings.Instance is { IsShown: true });
        (AIOAvatarSettings.Instance!._firstNameInput.TextInput, AIOAvatarSettings.Instance._lastNameInput.TextInput) = ("Ada", "Reed");
        AIOAvatarSettings.Instance.ModifyTokensWithInputFields();
    }
}
