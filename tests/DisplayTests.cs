/*
 * Checks how the app adapts to its display: window size, orientation, notch, frame rate and the
 * options for UI size and text. The tests set the screen through the host, show a small scene and
 * let frames or seconds pass before they read results, because components react over time and not
 * within the setter. Settings live in singletons and in stored preferences, and RestartApp is used
 * to see what survives a quit. The Screen helper builds the canvas with a safe area that the
 * orientation tests need.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class DisplayTests : AppTest
{
    [Test]
    public void A_window_that_is_pulled_wide_or_tall_says_so()
    {
        Assert.That(SafeArea.IsLandscape, "the orientation is known before a SafeArea exists");
        Show(Screen(new SafeArea { _isMainSafeArea = true, _simulatedOrientation = ScreenOrientation.Automatic }));
        int changes = 0;
        // Added after the scene is shown, so that the count covers only what the new window size
        // causes.
        SafeArea.onResolutionChange += () => changes++;
        Host.SetScreenSize(720, 1280);
        Host.Advance(3);
        Assert.That((SafeArea.IsLandscape, changes), Is.EqualTo((false, 1)));
    }

    [Test]
    public void A_canvas_turns_with_its_window()
    {
        WaitUntil(() => Accessibility.Instance.IsLoaded);
        Accessibility.Instance.UISizeMode = 2;
        Show(AppScenes.Root("UI", ground: null));
        Host.Advance(2);
        var scaler = VantorUIRoot.Instance!.CanvasScaler!;
        // The 1280 × 720 window is scaled by 1080 / 720 = 1.5, which makes the canvas 1280 × 1.5 =
        // 1920 units wide.
        Assert.That((scaler.Reference, VantorUIRoot.Instance.ScreenSizeRelativeToCanvasScalerWidth), Is.EqualTo((new Vector2(1920, 1080), 1920)));
        int events = 0;
        Accessibility.Instance.OnChangeEvent += () => events++;
        foreach (int height in new[] { 1280, 1290, 1300 })
        {
            Host.SetScreenSize(720, height);
            Host.Advance(2);
            Assert.That((scaler.Reference, events), Is.EqualTo((new Vector2(1080, 1920), 1)),
                "the canvas turns at once, but only one event is raised while the window is being resized");
        }
        Host.AdvanceSeconds(0.3);
        // The second event comes once the size has been still for a moment. The canvas is now 1300
        // × 1080 / 720 = 1950 units high.
        Assert.That((events, VantorUIRoot.Instance.ScreenSizeRelativeToCanvasScalerHeight), Is.EqualTo((2, 1950)));
    }

    [TestCase(2300, 1300, "Default:Default")]
    [TestCase(2200, 1240, "Default:Default")]
    [TestCase(2300, 1000, "Default:HeightTooBig")]
    [TestCase(2000, 1300, "WidthTooBig:Default")]
    [TestCase(2000, 1000, "WidthTooBig:HeightTooBig")]
    [TestCase(2600, 1300, "WidthTooSmall:Default")]
    [TestCase(2600, 1600, "Default:HeightTooSmall")]
    public void Pages_hear_what_is_wrong_with_their_room(int width, int height, string expected) =>
        Assert.That(UIResponsiveCode.For(new(width, height)).ToString(), Is.EqualTo(expected));

    [Test]
    public void Only_the_main_safe_area_stays_off_the_notch()
    {
        Host.SetScreenSize(1125, 2436);
        Host.SetSafeArea(new(0, 102, 1125, 2202));
        var main = new SafeArea { _isMainSafeArea = true, _simulatedOrientation = ScreenOrientation.Automatic, _affectTop = false };
        var other = new SafeArea();
        Show(Screen(other), Screen(main));
        Host.Advance();
        // The lower margin is 102 of 2436 pixels, and 102 / 2436 = 0.041872.
        Assert.That(main.Rect.AnchorMin.Y, Is.EqualTo(0.041872f).Within(1e-5));
        Assert.That(main.Rect.AnchorMax, Is.EqualTo(Vector2.One), "the top edge ignores the notch, because _affectTop is false");
        Assert.That(other.Rect.AnchorMin, Is.EqualTo(Vector2.Zero));
    }

    /// <summary>
    /// The arguments are what the scene asks for, how the phone is held, whether auto-rotation is
    /// on, and the expected results. Auto-rotation adds the upside-down variant. A landscape scene
    /// takes the side on which the phone is held, even if it names the other one. An automatic
    /// scene without auto-rotation allows no turn and stays in portrait.
    /// </summary>
    [TestCase(ScreenOrientation.Portrait, ScreenOrientation.Portrait, false, ScreenOrientation.Portrait, ScreenOrientation.Portrait)]
    [TestCase(ScreenOrientation.Portrait, ScreenOrientation.Portrait, true, ScreenOrientation.Portrait | ScreenOrientation.PortraitUpsideDown,
        ScreenOrientation.Portrait)]
    [TestCase(ScreenOrientation.LandscapeLeft, ScreenOrientation.LandscapeRight, false, ScreenOrientation.LandscapeRight, ScreenOrientation.LandscapeRight)]
    [TestCase(ScreenOrientation.Automatic, ScreenOrientation.LandscapeLeft, false, ScreenOrientation.None, ScreenOrientation.Portrait)]
    public void A_phone_turns_as_its_scene_and_its_holder_want(
        ScreenOrientation asked, ScreenOrientation held, bool isAutoRotationOn, ScreenOrientation allowed, ScreenOrientation shown)
    {
        Host.SetScreenSize(720, 1280);
        // MayTurnTo starts as None, so that a direction found there later has been set by the
        // scene.
        var turn = ScreenTurn.Instance;
        (turn.IsHandheld, turn.IsAutoRotationOn, turn.MayTurnTo) = (true, isAutoRotationOn, ScreenOrientation.None);
        turn.Hold(held);
        Show(Screen(new SafeArea { _isMainSafeArea = true, _simulatedOrientation = asked }));
        Host.AdvanceSeconds(1.1);
        Assert.That((turn.MayTurnTo, turn.Orientation, SafeArea.IsLandscape), Is.EqualTo((allowed, shown, ScreenTurn.IsLandscape(shown))));
    }

    /// <summary>
    /// Turning the phone on its side swaps the axes of the safe rectangle: the offset (40, 120)
    /// becomes (120, 40), and the size 1025 × 2200 becomes 2200 × 1025.
    /// </summary>
    [TestCase(ScreenOrientation.Portrait, 1125, 2436, 40, 120, 1025, 2200)]
    [TestCase(ScreenOrientation.LandscapeLeft, 2436, 1125, 120, 40, 2200, 1025)]
    public void A_simulated_phone_has_its_notch_where_it_is_held(ScreenOrientation held, int width, int height, int x, int y, int safeWidth, int safeHeight) =>
        Assert.That(SafeAreaDevicesInfos.IPhoneX.GetRectForScreenEditor(new(width, height), held), Is.EqualTo(new PixelRect(x, y, safeWidth, safeHeight)));

    [Test]
    public void A_check_of_the_frame_rate_ends_in_a_quality_that_is_kept()
    {
        var qualities = new List<PerformanceQuality>();
        Performance.Instance.Quality = PerformanceQuality.HIGH;
        // Added after the quality is set above, so that only the outcome of the check is recorded.
        Performance.Instance.OnPerformanceQualityChangedEvent += qualities.Add;
        Performance.Instance.StartFPSCheck(null);
        Host.AdvanceSeconds(2.3);
        // The check is still running at 2.3 seconds and over at 2.7. Meanwhile the quality reads
        // AUTO, every frame is drawn and no event is raised.
        Assert.That((Performance.Instance.Quality, Host.DrawsEveryFrame, qualities.Count), Is.EqualTo((PerformanceQuality.AUTO, true, 0)));
        Host.AdvanceSeconds(0.4);
        Assert.That((Performance.Instance.LastAverageFPS, Host.DrawsEveryFrame), Is.EqualTo((59, false)));
        Assert.That(qualities, Is.EqualTo(new[] { PerformanceQuality.HIGH }), "the event is raised even if the quality is the same as before");
        RestartApp();
        Assert.That(Performance.Instance.Quality, Is.EqualTo(PerformanceQuality.HIGH));
    }

    [Test]
    public void A_check_that_is_stopped_changes_nothing_that_is_kept()
    {
        Performance.Instance.Quality = PerformanceQuality.MEDIUM;
        Performance.Instance.StartFPSCheck(null);
        Host.Advance(5);
        Performance.Instance.StopFPSCheck();
        // Stopping leaves the quality in use at AUTO, while the stored choice stays MEDIUM. Only a
        // completed check replaces what is stored.
        Assert.That((Performance.Instance.Quality, Performance.GetSavedQualityOnPrefs(), Host.DrawsEveryFrame),
            Is.EqualTo((PerformanceQuality.AUTO, PerformanceQuality.MEDIUM, false)));
    }

    [Test]
    public void Choices_that_were_never_made_come_from_the_configuration()
    {
        // Stored before the restart, so that the app starts with one choice made and the others
        // missing. A stored 0 must count as a choice.
        MyPrefs.SetInt(VantorPrefs.ACCESSIBILITY_UI_SIZE, 0);
        RestartApp();
        int changes = 0;
        var accessibility = Accessibility.Instance;
        accessibility.OnChangeEvent += () => changes++;
        WaitUntil(() => accessibility.IsLoaded);
        // The handler was added before loading ended, so a count of 0 means that loading the
        // options raises no event.
        Assert.That((accessibility.UISizeMode, accessibility.TypeWriterSpeedMode, accessibility.AvatarDisplayMode, changes), Is.EqualTo((0, 1, 0, 0)));
        // The fallback of -1 shows that the configured value has been written to the preferences
        // and is not just held in memory.
        Assert.That(MyPrefs.GetInt(VantorPrefs.ACCESSIBILITY_TYPEWRITER_SPEED, -1), Is.EqualTo(1));
        Assert.That(accessibility.GetIntList("typewriter_speeds"), Is.EqualTo(new[] { 30, 60, 120, 1000 }));
        accessibility.AvatarDisplayMode = 0;
        Assert.That(changes, Is.EqualTo(1), "setting an option raises the event even if its value is the same as before");
    }

    [Test]
    public void A_page_whose_layout_is_frozen_follows_the_window()
    {
        var column = Theme.Column("Column", 0, new SceneObject("Section").Sized(height: 300)).Filling();
        column.Components.Add(new LayoutElement { Enabled = false });
        var page = new FrozenPage { _layoutGroupOptimizations = [new(column.Get<LayoutGroup>()!, column.Get<LayoutElement>()!)] };
        column.Components.Add(page);
        Show(AppScenes.Root("UI", null, column));
        Host.Advance(2);
        page.Freeze();
        Host.Advance(3);
        // The frozen group is off, yet its child has the full canvas width. That is 2208 units
        // here, where the UI size is left alone, and not 1920 as with size mode 2.
        Assert.That((column.Get<LayoutGroup>()!.Enabled, column.Children[0].Rect.Width), Is.EqualTo((false, 2208f)));
        Host.SetScreenSize(720, 1280);
        Host.AdvanceSeconds(1);
        // The child takes the new width of 1242 although the group is off again afterwards. A page
        // that merely kept its group off would still show 2208.
        Assert.That((column.Get<LayoutGroup>()!.Enabled, column.Children[0].Rect.Width), Is.EqualTo((false, 1242f)));
    }

    [Test]
    public void An_object_grows_with_the_layout_inside_it()
    {
        var layout = Theme.Column("Layout", 0, new SceneObject("Item").Sized(300, 400)).At(0, 20, 300, 100);
        var size = new UISizeLayout { _matchHeight = true };
        var item = new SceneObject("Box") { Components = { size }, Children = { layout } }.At(0, 0, 500, 100);
        Show(AppScenes.Root("UI", null, item));
        Host.Advance();
        // The height is the 400 of the item plus the offset of 20. Only the height is matched, so
        // the box keeps its width of 500, while TargetSize still reports the 300 of the layout.
        Assert.That((item.Rect.Size, size.TargetSize), Is.EqualTo((new Vector2(500, 420), new Vector2(300, 420))));
    }

    [Test]
    public void A_background_covers_the_notch_while_its_page_is_shown()
    {
        Host.SetScreenSize(1242, 2208);
        Host.SetSafeArea(new(0, 100, 1242, 2000));
        var ground = new SceneObject("Ground") { Components = { new SafeAreaInverter() } }.Filling();
        var page = new VantorUI();
        Show(AppScenes.Root("UI", null, new SceneObject("Page") { Components = { page }, Children = { ground } }.Filling()));
        Host.Advance(3);
        // Until its page is shown, the background is as high as the safe area. Afterwards it must
        // cover all 2208 units and start at the lower edge of the canvas.
        Assert.That(ground.Rect.Height, Is.EqualTo(2000).Within(0.1));
        page.Show();
        Host.Advance(2);
        Assert.That((ground.Rect.Height, ground.Rect.CornerOnCanvas.Y),
            Is.EqualTo((2208, 0)).Using<(float, float)>((a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.1));
    }

    private static SceneObject Screen(SafeArea area)
    {
        var inside = new SceneObject("SafeArea") { Components = { area } };
        // Stretched over the whole canvas, so that anchors of 0 and 1 mean no margin and any other
        // value comes from the SafeArea.
        inside.Rect.Fill();
        return new SceneObject("UI") { Components = { new Canvas() }, Children = { inside } };
    }

    /// <summary>
    /// Lets a test choose the moment at which the layout groups are frozen.
    /// </summary>
    private sealed class FrozenPage : VantorUI
    {
        public void Freeze() => OptimizeLayoutGroups();
    }
}
