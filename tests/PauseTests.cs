/*
 * Opens the menu over a story that is set up by hand, without going through the library. `Read`
 * fills the shop and the save, chooses a book and a chapter, and shows the menu's objects; until
 * then `_season` is null. The tests then open and close the menu, advance the simulated time, and
 * look at the overview page, the story's timer or the energy card.
 */
using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>The menu over a story, and what happens to the story while it is open.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class PauseTests : AppTest
{
    /// <summary>
    /// `Read` puts this component into the scene. Each test case has its own instance of the class,
    /// so energy or free reading that one case sets doesn't reach the next.
    /// </summary>
    private readonly Energie _energy = new();
    private Season _season = null!;

    /// <summary>
    /// Looked up at each use, so it also gives the right object after a test has restarted the app.
    /// </summary>
    private static AIOMenuBar Menu => AIOMenuBar.Instance!;

    private static AIOMenuOverviewPage Overview => (AIOMenuOverviewPage)Menu._mainPage;

    private void Read()
    {
        Bank.Instance.Init();
        bool isFilled = false;
        async Coroutine Fill()
        {
            // The saves and the diamond packs must be there before the demo state is filled in.
            // The coroutine only goes on while time advances, so `WaitUntil` below drives it until
            // `isFilled` is set.
            await Wait.Until(static () => SavesManager.Instance.IsInitialized && ShopModel.Instance.PacksOfCurrencyType(Currencies.CurrencyTypeEnum.Diamond).Count > 0);
            await HalfRead.Fill();
            isFilled = true;
        }
        VantorRoutineHost.Start(Fill());
        WaitUntil(() => isFilled);
        SavesManager.Instance.SetId("10482");
        _season = (Season)Progression.Instance.GetBook(101)!;
        Progression.Instance.SetCurrentBook(_season);
        Progression.Instance.CurrentChapter = _season.Chapters[1];
        Show(AppScenes.Root("UI", null, new SceneObject { Components = { _energy } }, AIOMenuBar.Template(), UI_InterfaceBackground.Template()));
        Host.Advance(2);
    }

    [Test]
    public void A_choice_waits_as_long_as_the_menu_is_open()
    {
        Read();
        var timer = DialogueChoiceTimerBar.Template(Theme.Saltlight);
        Show(AppScenes.Root("Reading", null, timer));
        bool isOver = false;
        // Of the 3 seconds, 2 pass before the menu opens. The 10 seconds in the menu must not
        // count, so 1 second is left, and the 4 seconds after closing are enough.
        timer.Get<DialogueChoiceTimerBar>()!.DisplayTimer(3, () => isOver = true);
        Host.AdvanceSeconds(2);
        Menu.Show();
        Host.AdvanceSeconds(10);
        Assert.That(isOver, Is.False);
        Menu.HideMenuBar();
        Host.AdvanceSeconds(4);
        Assert.That(isOver);
    }

    [Test]
    public void Who_closes_the_menu_before_it_is_built_reads_on()
    {
        Read();
        Menu.Show();
        // No frame passes between opening and closing, so the page isn't built yet. When it is
        // ready, it must neither appear nor remain as the current UI.
        Menu.Hide();
        Host.AdvanceSeconds(2);
        Assert.That((Overview.IsShown, NavigationService.Instance.CurrentUI), Is.EqualTo((false, (VantorUI?)null)));
        Menu.Show();
        WaitUntil(() => Overview.IsShown);
    }

    [Test]
    public void A_menu_without_a_layout_can_be_left_and_asks_again()
    {
        Restart();
        string file = Path.Join(Directory.CreateDirectory(Path.Join(Folder, "first", "files", "config")).FullName, "ui_ingamepause.json");
        // Valid JSON, but without any sections. It is written before the app is prepared and the
        // menu opened, so the first attempt meets it.
        File.WriteAllText(file, "{}");
        Resources.Instance.AddFolder(Path.Join(Folder, "first"));
        App.Prepare(new Options { DataFolder = Folder });
        Read();
        Menu.Show();
        Host.AdvanceSeconds(1);
        ExpectError("ui_ingamepause");
        Assert.That((Menu.IsShown, Overview.IsShown), Is.EqualTo((true, false)));
        Menu.HideMenuBar();
        // The app isn't restarted here. The overview can appear only if the menu reads the file
        // again and doesn't keep the failed result.
        File.WriteAllText(file, """{"sections":["avatar"]}""");
        Menu.Show();
        WaitUntil(() => Overview.IsShown);
    }

    [Test]
    public void Who_is_short_of_diamonds_is_led_to_them_once()
    {
        Read();
        UINavigationHelper.OpenMainShop(Currencies.CurrencyTypeEnum.Diamond);
        WaitUntil(() => Overview.IsShown);
        Host.AdvanceSeconds(2);
        // The page is scrolled as far as it goes, to the end where the diamonds are.
        Assert.That((Menu.IsShown, Overview._scrollRect.Scrolled), Is.EqualTo((true, Overview._scrollRect.ScrollRange)));
        // Moves back to the beginning. If the wish to see the diamonds were still remembered, the
        // next opening would scroll to the end again.
        Overview.ScrollRectToDefaultPosition();
        Host.AdvanceSeconds(2);
        Menu.Hide();
        Menu.Show();
        Host.AdvanceSeconds(2);
        Assert.That(Overview._scrollRect.Scrolled, Is.Zero);
    }

    [TestCase(200)]
    [TestCase(480)]
    [TestCase(800, Description = "begins on an offer")]
    [TestCase(1150)]
    public void Each_card_can_be_drawn_aside(float x)
    {
        Read();
        _energy.SetFreeReading(1);
        Menu.Show();
        WaitUntil(() => Overview.IsShown);
        Host.AdvanceSeconds(1);
        Host.Tell(new InputEvent.PointerPressed(new(x, 500)));
        // Nine moves of 15 make 135 to the left. Only more than 100 is required, which leaves room
        // for the distance that a drag needs before it begins.
        for (int step = 1; step < 10; step++)
        {
            Host.Tell(new InputEvent.PointerMoved(new(x - 15 * step, 500)));
            Host.Advance();
        }
        Assert.That(Overview._scrollRect.Scrolled, Is.GreaterThan(100));
    }

    /// <summary>
    /// A blank field keeps the old part of the name, so " " leaves "Finch". Otherwise the blanks
    /// around the input are removed, so " Ada " becomes "Ada".
    /// </summary>
    [TestCase("Nora", " ", "Nora Finch")]
    [TestCase(" Ada ", "", "Ada Finch")]
    public void A_name_of_blanks_changes_nothing(string first, string last, string expected)
    {
        Read();
        var profile = SavesManager.Instance.GetCurrentActiveProfile()!;
        profile.SetToken(_season.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME, "Nora");
        profile.SetToken(_season.BookOfNames, VantorPrefs.PLAYER_NAME, "Finch");
        var popin = Menu.SettingsAvatarPopin;
        popin.Show();
        (popin._firstNameInput.Text, popin._lastNameInput.Text) = (first, last);
        popin.ModifyTokensWithInputFields();
        Assert.That($"{profile.GetToken(_season.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME)} {profile.GetToken(_season.BookOfNames, VantorPrefs.PLAYER_NAME)}",
            Is.EqualTo(expected));
    }

    /// <summary>
    /// Today's energy comes into view while some is left, or when there is no bonus for the story
    /// either; with 0 and 5 it is the story's. Free reading replaces both slides. A bought season
    /// adds its own slide and brings it into view, and together with free reading it is the only
    /// one.
    /// </summary>
    [TestCase(0, 3, 0, false, "PAUSE_TODAY", "PAUSE_TODAY")]
    [TestCase(0, 3, 5, false, "PAUSE_TODAY PAUSE_STORY", "PAUSE_TODAY")]
    [TestCase(0, 0, 5, false, "PAUSE_TODAY PAUSE_STORY", "PAUSE_STORY")]
    [TestCase(0, 0, 0, false, "PAUSE_TODAY", "PAUSE_TODAY", TestName = "The card shows the daily energy when only the shared energy is left")]
    [TestCase(1, 3, 5, false, "PAUSE_FREE", "PAUSE_FREE")]
    [TestCase(0, 3, 5, true, "PAUSE_TODAY PAUSE_STORY PAUSE_PREMIUM", "PAUSE_PREMIUM")]
    [TestCase(1, 3, 5, true, "PAUSE_PREMIUM", "PAUSE_PREMIUM")]
    public void The_card_shows_what_pays(int free, int daily, int bonus, bool isBought, string slides, string inView)
    {
        Read();
        _energy.MaxEnergy = 20;
        Menu.Show();
        WaitUntil(() => Overview.IsShown);
        // The values change while the page is already open, so the card has to follow them and
        // can't rely on what it read when it was built.
        _energy.DisplayNRJ(7, daily, bonus);
        _energy.SetFreeReading(free);
        if (isBought)
            _season.SetAsPaid();
        Host.AdvanceSeconds(1);
        var show = Overview.Owner.GetBelow<AIOMenuEnergyCounterSection>().First()._slideShow;
        Assert.That((string.Join(' ', show._listItems.Select(static slide => slide.Owner.Name)), show._listItems[show.Index].Owner.Name),
            Is.EqualTo((slides, inView)));
    }
}
