/*
 * Drives screens, popups, loading signs, fades and scene changes through the app's shared
 * instances and the host's own clock, then reads back what is shown, what the back history holds
 * or which colour a pixel has. A test either wraps its screen with Screen or shows a template and
 * uses the static Instance. The length of each wait matters: a short one catches a screen or fade
 * on its way, a longer one lets it settle. Where the order of callbacks counts, they add words to
 * a list that is joined and compared as one text.
 */
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

/// <summary>How screens show and hide, what covers them, and the tweens that move them.</summary>
public sealed class ScreenTests : AppTest
{
    [Test]
    public void A_screen_enters_the_history_only_when_it_stays()
    {
        var screen = Screen(new VantorUI { _registerBackButtonOnShowHide = true });
        screen.Show();
        // The screen is hidden 0.2 seconds after it was shown, and even a second later no history
        // entry may turn up. The second round waits 0.4 seconds and does find one.
        Host.AdvanceSeconds(0.2);
        screen.Hide();
        Host.AdvanceSeconds(1);
        Assert.That(NavigationService.Instance.Frames, Is.Empty);
        screen.Show(new UIParameters());
        Host.AdvanceSeconds(0.4);
        Assert.That(NavigationService.Instance.CurrentUI, Is.SameAs(screen));
        screen.Hide();
        // No frame passes after Hide, so the entry must be removed within the call itself.
        Assert.That(NavigationService.Instance.CurrentUI, Is.Null);
    }

    [Test]
    public void A_screen_that_was_shown_again_with_other_parameters_leaves_the_history_too()
    {
        var screen = Screen(new VantorUI { _registerBackButtonOnShowHide = true });
        screen.Show(new UIParameters());
        Host.AdvanceSeconds(0.4);
        // The entry made by the first Show belongs to another UIParameters object than the one
        // passed here. Hide must find and remove it all the same.
        screen.Show(new UIParameters());
        screen.Hide();
        Assert.That(NavigationService.Instance.CurrentUI, Is.Null);
    }

    [TestCase(0, "script listener", TestName = "Without a delay the process scripts run before the show event")]
    [TestCase(2, "listener script", TestName = "With a delay the show event is raised before the process scripts run")]
    public void Order_of_showing(int delay, string order)
    {
        var calls = new List<string>();
        var script = new Told { What = () => calls.Add("script") };
        var screen = Screen(new VantorUI { _frameToDelayShow = delay, _processScripts = [script] });
        screen.OnShowEvent += _ => calls.Add("listener");
        screen.Show();
        // The second call must not start the showing again: each word is expected only once.
        screen.Show();
        // Three frames are enough for the longer case, whose scripts wait two frames.
        Host.Advance(3);
        Assert.That(string.Join(' ', calls), Is.EqualTo(order));
    }

    [TestCase(true, TestName = "The page is bright again after a popup was destroyed")]
    [TestCase(false, TestName = "The page is bright again after a popup was switched off and hidden")]
    public void Dim_ground(bool destroys)
    {
        var popup = Screen(new VantorUI { _displayInterfaceBackground = true });
        Show(UI_InterfaceBackground.Template());
        popup.Show();
        Assert.That(UI_InterfaceBackground.IsClear, Is.False, "the background counts as used at once, so that no second popup opens at the same time");
        Host.AdvanceSeconds(0.2);
        Assert.That(UI_InterfaceBackground.Instance!.IsShown);
        if (destroys)
            popup.Owner.Destroy();
        else
            popup.Owner.Active = false;
        // Hide is also called on a popup that has just been destroyed or switched off, and the
        // background must still be gone 0.2 seconds later.
        popup.Hide();
        Host.AdvanceSeconds(0.2);
        Assert.That(UI_InterfaceBackground.Instance.IsShown, Is.False);
    }

    [TestCase(true, TestName = "A part that was fading out with its page stays hidden when the page is shown again")]
    [TestCase(false, TestName = "A part that was hidden after its page stays hidden when the page is shown again")]
    public void Hidden_part(bool fades)
    {
        var (canvas, tween) = (new Canvas { Enabled = false }, new TweenUICanvasGroupAlpha { Duration = 1 });
        var part = new VantorUI();
        var page = new SceneObject("Page") { Children = { new SceneObject("Part") { Components = { canvas, new CanvasGroup(), tween, part } } } };
        Show(page);
        part.Show();
        Host.Advance();
        Assert.That(canvas.Enabled);
        // The fade lasts a second, but the page is switched off in the same frame, so it can't
        // finish by itself. In the other case the part is still fully shown when its page goes.
        if (fades)
            part.Hide();
        page.Active = false;
        part.Hide();
        page.Active = true;
        // The part was told to hide while its page was off, so coming back must not switch its
        // canvas on, neither from the earlier Show nor from the broken-off fade.
        Host.Advance();
        Assert.That(canvas.Enabled, Is.False);
    }

    [Test]
    public void Another_loading_sign_waits_until_nothing_loads()
    {
        Show(AIOLoading.Template(), AIOLoadingGame.Template());
        var loading = LoadingManager.Instance;
        loading.StartLoading();
        loading.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        loading.StartLoading();
        // Two loads were started and one has ended, so one is still open and the old sign stays,
        // although the type has been changed. The next stop brings the count to zero, and only the
        // start after it shows the other sign.
        loading.StopLoading();
        Assert.That((AIOLoading.Instance!.IsShown, AIOLoadingGame.Instance!.IsShown), Is.EqualTo((true, false)));
        loading.StopLoading();
        loading.StartLoading();
        Assert.That((AIOLoading.Instance.IsShown, AIOLoadingGame.Instance.IsShown), Is.EqualTo((false, true)));
    }

    [Test]
    public void A_new_fade_ends_the_one_that_would_uncover_the_screen()
    {
        var calls = new List<string>();
        Show(UI_TransitionPanel.Template());
        var panel = UI_TransitionPanel.Instance!;
        panel.FadeInAndOut(1, () => calls.Add("both"));
        Host.AdvanceSeconds(0.5);
        // This comes while the first fade is still running. Its way out must be dropped, or the
        // panel would be hidden two seconds later, but its callback is still called, before the
        // new one.
        panel.FadeIn(() => calls.Add("in"));
        Host.AdvanceSeconds(2);
        Assert.That((panel.IsShown, string.Join(' ', calls)), Is.EqualTo((true, "both in")));
    }

    [Test]
    public void An_answered_popup_leaves_the_history_of_its_tab()
    {
        Show(UI_Alert.Template());
        Host.Advance();
        NavigationService.Instance.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: true);
        UI_Alert.StaticDisplay(null, "Nothing to read yet.");
        // The popup was opened in the default frame, and another frame is current when it is
        // answered. The sum over all frames shows that the entry leaves the frame it was made in.
        NavigationService.Instance.SelectFrame(NavigationService.SHOP_FRAME, hidePrevious: false);
        UI_Alert.Instance!.Yes();
        Assert.That(NavigationService.Instance.Frames.Sum(frame => frame.BackCount), Is.Zero);
    }

    [Test]
    public void No_flash_of_a_new_scene_is_seen_before_it_fades_in()
    {
        // The white ground fills the scene and the black screen lies over it, so a white pixel in
        // the middle means that nothing covers the scene.
        static IEnumerable<SceneObject> Bright()
        {
            var ground = new SceneObject { Components = { new Picture() } }.Filling();
            return [new SceneObject("UI") { Components = { new Canvas(), new HitTester() }, Children = { ground, UI_BlackScreen.Template() } }];
        }
        Scenes.Define("AIO_0_Home", Bright);
        Scenes.Define("AIO_1_Game", Bright);
        Scenes.Load("AIO_0_Home");
        Host.Advance();
        UI_BlackScreen.HideStatic();
        Host.AdvanceSeconds(0.5);
        Assert.That(Middle(), Is.EqualTo(SKColors.White));
        SceneService.Instance.LoadScene(SceneType.GAME, null);
        WaitUntil(static () => Scenes.ActiveName == "AIO_1_Game");
        // The first check comes before the first Advance, so the frame in which the new scene was
        // found active is checked too, and then the 19 after it.
        for (int frame = 0; frame < 20; frame++, Host.Advance())
            Assert.That(Middle(), Is.EqualTo((SKColor)Theme.Saltlight.Background), $"the screen must stay dark in frame {frame}");
        Host.AdvanceSeconds(1);
        Assert.That(Middle(), Is.EqualTo(SKColors.White));
    }

    [Test]
    public void What_is_said_while_a_scene_is_left_is_read_in_the_next()
    {
        foreach (string scene in new[] { "AIO_0_Home", "AIO_1_Game" })
            Scenes.Define(scene, static () => [AppScenes.Root("UI", ground: null, UI_Alert.Template())]);
        Scenes.Load("AIO_0_Home");
        Host.Advance(2);
        SceneService.Instance.LoadScene(SceneType.GAME, null);
        // The message is started after the change of scene was asked for. Each scene has its own
        // alert, so the one that is read at the end must be that of the new scene.
        VantorRoutineHost.Start(UI_Alert.Say("It is paid, and it will come."));
        Host.AdvanceSeconds(1);
        Assert.That((Scenes.ActiveName, UI_Alert.Instance!.IsShown), Is.EqualTo(("AIO_1_Game", true)));
    }

    [TestCase(0, 1, 0.5f, 0.25f, 0.5f, TestName = "A fade is half-way after half its duration")]
    [TestCase(0, 1, 0.5f, 0.6f, 1, TestName = "A fade ends exactly at its destination")]
    [TestCase(0, 1, 0, 0, 1, TestName = "A fade without a duration ends at once")]
    [TestCase(1, 1, 0.5f, 0, 1, TestName = "A fade that is already at its destination ends at once")]
    public void A_fade_is(float from, float to, float duration, float after, float alpha)
    {
        var group = new CanvasGroup { Alpha = from };
        var tween = new TweenUICanvasGroupAlpha { Destination = to, Duration = duration };
        Show(new SceneObject { Components = { group, tween } });
        tween.PlayForward();
        // Half of 0.5 seconds gives an alpha of 0.5, and 0.6 seconds go past the end but must stop
        // at 1. The last two cases wait 0 seconds, so they must be finished without any time
        // passing.
        Host.AdvanceSeconds(after);
        Assert.That(group.Alpha, Is.EqualTo(alpha).Within(0.001));
        // The progression may say Destination only when the end is reached: in the half-way case
        // alpha is 0.5 and the destination 1, so it must say something else.
        Assert.That(tween.Progression == TweenUIBase.ProgressionType.Destination, Is.EqualTo(alpha == to));
    }

    [Test]
    public void A_tween_between_equal_ends_takes_a_frame_each_way()
    {
        var tween = new TweenUIRedAlpha { pingPong = true, Duration = 0 };
        Show(new SceneObject { Components = { new Picture { Color = Color.Clear }, tween } });
        // With no duration each way ends as soon as it begins. If a turn didn't wait for the next
        // frame, the tween would turn round endlessly and this call would not return.
        Host.Advance(10);
        tween.StopTweener();
        // After the stop the tween may still need to run back, and three frames must be enough to
        // reach its origin.
        Host.Advance(3);
        Assert.That(tween.Progression, Is.EqualTo(TweenUIBase.ProgressionType.Origin));
    }

    /// <summary>
    /// The point is the centre of a 1280 by 720 picture, so a test that changes the screen size
    /// can't rely on it. PeekPixels gives a view into the picture's memory; the using declarations
    /// release the view first and the picture after it.
    /// </summary>
    private SKColor Middle()
    {
        using var picture = Host.Picture();
        using var pixels = picture.PeekPixels();
        return pixels.GetPixelColor(640, 360);
    }

    /// <summary>
    /// The canvas starts switched off, so the screen is hidden until a test calls Show on it.
    /// </summary>
    private static VantorUI Screen(VantorUI screen)
    {
        Show(new SceneObject("Screen") { Components = { new Canvas { Enabled = false }, screen } });
        return screen;
    }

    private sealed class Told : UIProcessScript
    {
        public required Action What { get; init; }

        public override void LaunchProcess() => What();
    }

    [Test]
    public void A_question_leaves_more_room_at_its_sides_in_a_wide_window()
    {
        Show(AppScenes.Root("UI", null, UI_Alert.Template()));
        Host.Advance(2);
        // A function rather than a value, because the padding has to be read again after the
        // window has changed.
        float Side() => UI_Alert.Instance!._buttonsContainerTransform.Parent!.Get<LayoutGroup>()!.Padding.Left;
        Assert.That(Side(), Is.EqualTo(150));
        Host.SetScreenSize(720, 1280);
        // The new margin is read only after half a second, so it needn't change within the resize
        // call.
        Host.AdvanceSeconds(0.5);
        Assert.That(Side(), Is.EqualTo(50), "the margin changes with the window's orientation");
    }

    [Test]
    public void Muted_is_muted_after_a_restart_too()
    {
        MyPrefs.SetInt(VantorPrefs.DEVICE_SOUND_MUTE, 1);
        // The setting is stored before the restart and nothing mutes the sound afterwards, so the
        // pause has to come from the stored value.
        RestartApp();
        Show(UISoundManager.Template());
        Assert.That(Mixer.Instance.Paused);
    }
}
