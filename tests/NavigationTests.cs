/*
 * Checks where the back key leads, from pages and frames to the question whether to quit.
 * OpenScene starts an app variant with a bare scene that has only the confirmation dialogue, Open
 * shows a page that enters itself into the current frame's history, and PressBack plays the Escape
 * key. Now sums up the outcome in one string. NavigationService holds the frames and their
 * histories, so a test selects a frame before it opens pages in it.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class NavigationTests : AppTest
{
    private static NavigationService Navigation => NavigationService.Instance;

    /// <summary>Opens the frames one after the other, each with its pages ("frame:page,page"), and then presses Escape.</summary>
    [TestCase("multi home", "UI:popup", "UI:")]
    [TestCase("multi home", "UI:", "AIO_Library:")]
    [TestCase("multi home", "AIO_Library:home,book,season", "AIO_Library:home,book")]
    [TestCase("multi home", "AIO_Library:home", "Do you want to quit?")]
    [TestCase("multi home", "FTUE:hello", "Do you want to quit?")]
    [TestCase("multi home", "", "Do you want to quit?")]
    [TestCase("multi home", "AIO_Library:home AIO_Rewards:days", "AIO_Library:home")]
    [TestCase("multi home", "AIO_Rewards:days AIO_Shop:packs", "AIO_Rewards:days")]
    [TestCase("multi home", "AIO_Rewards:days AIO_Shop:packs AIOSettings:all", "AIO_Rewards:days")]
    [TestCase("multi game", "UI:", "Leave the story for now? It keeps your place.")]
    [TestCase("multi game", "UI: AIO_InGame_Pause:overview", "UI:")]
    [TestCase("single game", "AIO_InGame_Pause:overview", "Do you want to quit?")]
    [TestCase("single home", "UI:shop,pack", "UI:shop")]
    public void The_back_key_takes_one_step_back(string scene, string frames, string expected)
    {
        OpenScene(isSingle: scene.StartsWith("single"), scene.EndsWith("game") ? SceneType.GAME : SceneType.HOME);
        // "AIO_Library:home,book" selects the frame and opens two pages. "UI:" selects a frame
        // without pages, and an empty string selects none.
        foreach (string frame in frames.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Navigation.SelectFrame(frame.Split(':')[0], hidePrevious: true);
            foreach (string page in frame.Split(':')[1].Split(',', StringSplitOptions.RemoveEmptyEntries))
                Open(page);
        }
        // The step first takes a page off the current frame, then returns to an earlier frame, and
        // asks only when neither is left. Of Rewards, Shop and Settings it goes from the last
        // straight to Rewards, passing over the shop.
        PressBack();
        Assert.That(Now(), Is.EqualTo(expected));
    }

    [Test]
    public void A_page_comes_back_with_what_it_was_shown_with()
    {
        OpenScene(isSingle: false, SceneType.HOME);
        Navigation.SelectFrame("AIO_Library", hidePrevious: true);
        var book = Open("book");
        // Kept to compare afterwards: the page must return with these parameters.
        var parameters = book.Parameters;
        Navigation.SelectFrame("AIOSettings", hidePrevious: true);
        Assert.That(book.IsShown, Is.False);
        Open("settings");
        PressBack();
        Assert.That((book.IsShown, book.Parameters), Is.EqualTo((true, parameters)));
        Assert.That(Navigation.PreviousFrames, Is.Empty, "the back key never leads to the settings");
    }

    [Test]
    public void The_way_back_leads_the_keys_to_where_they_were()
    {
        OpenScene(isSingle: false, SceneType.HOME);
        Navigation.SelectFrame("AIO_Library", hidePrevious: true);
        var book = Open("book");
        book.Owner.With(new HitTester()).Children.Add(Theme.Button("Cover").Filling());
        // Tab gives the keys to the cover, which the way back has to restore; under the settings
        // nothing is selected.
        Host.Tell(new InputEvent.KeyPressed(Key.Tab));
        Host.Advance();
        var keys = new List<string?> { Selection.Current?.Name };
        Navigation.SelectFrame("AIOSettings", hidePrevious: true);
        Open("settings");
        keys.Add(Selection.Current?.Name);
        PressBack();
        keys.Add(Selection.Current?.Name);
        Assert.That(keys, Is.EqualTo(new[] { "Cover", null, "Cover" }));
    }

    [Test]
    public void Two_quick_presses_are_one_and_a_locked_screen_stays()
    {
        OpenScene(isSingle: false, SceneType.HOME);
        Navigation.SelectFrame("UI", hidePrevious: true);
        foreach (string page in new[] { "a", "b", "c" })
            Open(page);
        PressBack();
        // Comes only two frames after the first press and is ignored, so just c is closed.
        PressBack();
        Assert.That(Now(), Is.EqualTo("UI:a,b"));
        // Lets the pause between presses run out, so that only IsBackEnable can hold back the next
        // one.
        Host.AdvanceSeconds(0.4);
        Navigation.IsBackEnable = false;
        PressBack();
        Assert.That(Now(), Is.EqualTo("UI:a,b"));
    }

    [Test]
    public void The_same_page_counts_again_when_it_is_shown_with_other_parameters()
    {
        var frame = Navigation.SelectFrame("AIO_Library", hidePrevious: true);
        var page = new VantorUI();
        var parameters = new UIParameters();
        Navigation.AddHistory(page, parameters);
        // The same page with the same parameters is one entry; new parameters make another.
        Navigation.AddHistory(page, parameters);
        Assert.That(frame.BackCount, Is.EqualTo(1));
        Navigation.AddHistory(page, new UIParameters());
        Assert.That(frame.BackCount, Is.EqualTo(2));
        Navigation.RemoveHistory(page, parameters);
        // Its argument is read after the first removal, so it names the one entry left, and the
        // frame must keep that.
        Navigation.RemoveHistory(page, frame.HistoryList[0].Parameters);
        Assert.That(frame.BackCount, Is.EqualTo(1), "the last remaining page of a tab isn't removed from its history");
    }

    [Test]
    public void Escape_goes_back_from_a_field_that_has_no_use_for_it([Values] bool isUsed)
    {
        OpenScene(isSingle: false, SceneType.HOME);
        Navigation.SelectFrame("UI", hidePrevious: true);
        Open("search");
        // With a handler the field uses up Escape: it loses the selection and the page stays.
        // Without one the field stays selected and the page is closed.
        var field = new TextField { Cancelled = isUsed ? static () => { } : null };
        Scenes.Active.Add(new SceneObject { Components = { new Canvas(), field }, Children = { field.TextArea } });
        Selection.Current = field.Owner;
        PressBack();
        Assert.That((Selection.Current, Now()), Is.EqualTo(isUsed ? (null, "UI:search") : (field.Owner, "UI:")));
    }

    [Test]
    public void Another_scene_begins_with_nothing_to_go_back_to([Values] bool isSingle)
    {
        OpenScene(isSingle, SceneType.GAME);
        Navigation.SelectFrame("UI", hidePrevious: true);
        Open("settings");
        // Loads the same type of scene again. The open page belongs to the old one, so the back
        // key must find no history and ask instead.
        SceneService.Instance.LoadScene(SceneType.GAME, null);
        Host.AdvanceSeconds(2);
        PressBack();
        Assert.That(UI_Confirm.Instance!.IsShown);
    }

    [Test]
    public void Quitting_ends_the_program_the_normal_way()
    {
        OpenScene(isSingle: true, SceneType.HOME);
        PressBack();
        UI_Confirm.Instance!.Yes();
        // Read without advancing a frame: Yes has to ask the host to quit during the call.
        Assert.That((Host.IsQuitting, Host.ExitCode), Is.EqualTo((true, 0)));
    }

    /// <summary>
    /// The scene is defined before it is loaded, in place of the real one. It needs the dialogue,
    /// as Now and several tests read UI_Confirm.Instance without a check for null.
    /// </summary>
    private void OpenScene(bool isSingle, SceneType type)
    {
        RestartApp(isSingle);
        Scenes.Define(SceneService.GetSceneName(type), static () => [AppScenes.Root("UI", ground: null, UI_Confirm.Template())]);
        Scenes.Load(SceneService.GetSceneName(type));
        // Only the access counts: the service is asked for before frames advance and keys arrive.
        _ = Navigation;
        Host.Advance(2);
    }

    /// <summary>Opens a page, which adds itself to the history of the current frame.</summary>
    private VantorUI Open(string name)
    {
        // With these two flags Show enters the page into the current frame's history. The page
        // must be in the scene by then, and a frame must be selected.
        var page = new VantorUI { _registerBackButtonOnShowHide = true, _useCurrentNavigationFrame = true };
        Scenes.Active.Add(new SceneObject(name) { Components = { new Canvas(), page } });
        page.Show(new UIParameters());
        Host.AdvanceSeconds(0.4);
        return page;
    }

    private void PressBack()
    {
        Host.Tell(new InputEvent.KeyPressed(Key.Escape));
        // Without the release the key would still be held at the next press.
        Host.Tell(new InputEvent.KeyReleased(Key.Escape));
        Host.Advance(2);
    }

    /// <summary>
    /// The dialogue goes first: while it is shown, the result is its question and not the frame,
    /// for example "UI:a,b". Without a frame the result is ":". Needs OpenScene to have run.
    /// </summary>
    private static string Now() => UI_Confirm.Instance!.IsShown
        ? UI_Confirm.Instance._mainTextLabel.Text
        : $"{Navigation.CurrentFrame?.Name}:{string.Join(',', Navigation.CurrentFrame?.HistoryList.Select(static entry => entry.UI?.Owner.Name) ?? [])}";
}
