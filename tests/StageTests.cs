/*
 * Checks what the stage makes of a story line: backgrounds, figures, moods, sounds, effects and
 * camera. The base class opens a book and builds the stage before each test, and its Play loads
 * the scenery of a line, waits for it and launches it. A test plays one or more lines, lets Host
 * pass the time of the fades and movements, and then reads the controllers. State carries over
 * from one line to the next within a test, and many tests check just what is kept, replaced or
 * removed there.
 */
using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Tests;

public sealed class StageTests : StageTest
{
    /// <summary>
    /// Differs from the slot's own x of 10, so that a start at the present place can be told from a
    /// start at the slot.
    /// </summary>
    private static readonly Vector2 _before = new(5, 0);

    /// <summary>
    /// The slot lies at x = 10. With "horizontal" the object comes from 10 - 20 = -10 to the slot,
    /// and with "horizontalout" it goes from its present 5 to 10 + 20 = 30; both take one second,
    /// although the line ends in 3. Five numbers give start, end and seconds. A decimal comma is
    /// read like a point, and four numbers leave the object where it was.
    /// </summary>
    [TestCase("10|0|horizontal|-20|3", -10f, 10f, 1.0)]
    [TestCase("10|0|horizontalout|20|3", 5f, 30f, 1.0)]
    [TestCase("10|0|elsewhere|20|3", 5f, 10f, 1.0)]
    [TestCase("10|0|30|0|3", 10f, 30f, 3.0)]
    [TestCase("horizontal|-20|3", -10f, 10f, 1.0)]
    [TestCase("30|0|3", 5f, 30f, 3.0)]
    [TestCase("2,5|0|1", 10f, 2.5f, 1.0)]
    [TestCase("3|0", 3f, 3f, 0.0)]
    [TestCase("1|2|3|4", 5f, 5f, 0.0)]
    [TestCase("", 10f, 10f, 0.0)]
    public void A_slot_is_entered_as_its_line_says(string way, float from, float to, double seconds)
    {
        var animator = new SpriteController();
        Show(new SceneObject { Components = { animator }, Rect = { LocalPosition = _before } });
        animator.StartTranslation(new SceneryParameters(1, "any", x: 10, translateExpression: way));
        Assert.That(animator.Rect.LocalPosition.X, Is.EqualTo(from), "at first");
        Host.AdvanceSeconds(seconds / 2);
        Assert.That(animator.Rect.LocalPosition.X, Is.EqualTo((from + to) / 2).Within(0.5), "half-way");
        // The extra 0.05 seconds carry the movement past its last frame, since the end must be met
        // exactly and not just nearly.
        Host.AdvanceSeconds(seconds / 2 + 0.05);
        Assert.That(animator.Rect.LocalPosition.X, Is.EqualTo(to), "at the end");
    }

    /// <summary>
    /// The size is raised to at least 1 while the sign, which mirrors the picture, is kept: -0.5
    /// gives -1 across and 1 upwards. Zero is the exception and stays zero. With the zoomed figure
    /// 0.05 is added to the size, so 1.2 becomes 1.25 and -1 becomes -1.05.
    /// </summary>
    [TestCase("0.5|0", 1f, 1f)]
    [TestCase("1,2|0", 1.2f, 1.2f)]
    [TestCase("-0.5|0", -1f, 1f)]
    [TestCase("0|0", 0f, 0f)]
    [TestCase("1.2|0", 1.25f, 1.25f, "mara_calm_zoom")]
    [TestCase("-1|0", -1.05f, 1.05f, "mara_calm_zoom")]
    public void A_background_never_shrinks_below_the_view(string zoom, float x, float y, string figure = "")
    {
        Play($$""" "bg1img":"pier", "bg1zoom":"{{zoom}}", "pnj1img":"{{figure}}" """);
        Host.AdvanceSeconds(0.3);
        Assert.That(Background("pier?1").Rect.Scale, Is.EqualTo(new Vector2(x, y)));
    }

    [Test]
    public void A_background_that_stays_keeps_its_object_and_one_that_goes_leaves_when_the_next_line_begins()
    {
        Play(""" "bg1img":"pier" """);
        var pier = Background("pier?1");
        Play(""" "bg1img":"pier", "bg1fade":"out|1", "bg2img":"noir", "bg2fade":"in|1" """);
        Assert.That(Background("pier?1"), Is.SameAs(pier));
        Assert.That(BackgroundsController.Instance.IsBlack, Is.True);
        // Loading and launching are called one by one here, because Play does both and would hide
        // the state between them.
        BackgroundsController.Instance.LoadBackgrounds(null);
        Assert.That(Component.Alive(pier), Is.True, "the old background stays until the new line is launched");
        BackgroundsController.Instance.Launch();
        Assert.That(Component.Alive(pier), Is.False);
    }

    [Test]
    public void A_background_that_is_loaded_again_too_soon_has_each_picture_once()
    {
        var stage = new SceneObject("Stage");
        Show(stage);
        var pier = BackgroundInstance.Create("pier?1", new SceneryParameters(1, "pier"), stage);
        Host.Advance();
        // The second call comes before the first has finished, so both could add their pictures.
        pier.Load();
        pier.Load();
        WaitUntil(() => pier.IsLoaded);
        // Leaves time for pictures that a second load would add after IsLoaded is already true.
        Host.AdvanceSeconds(0.5);
        Assert.That(pier.Owner.GetBelow<StageSprite>().Count(), Is.EqualTo(2), "the sharp and the blurred one");
    }

    /// <summary>
    /// After 1.5 of 3 seconds the background is near 0, half-way from -1 to 1. A new place of 0.5
    /// is taken at once. A place of 1 is where the movement ends anyway, so it is left to run and
    /// arrives within the next two seconds.
    /// </summary>
    [TestCase("0.5|0", 0.5f, 0.5f)]
    [TestCase("1|0", 0f, 1f, Description = "its movement ends there, so it goes on")]
    public void A_background_that_still_moves_ends_where_the_next_line_puts_it(string place, float soon, float later)
    {
        Play(""" "bg1img":"pier", "bg1translation":"-1|0|1|0|3" """);
        Host.AdvanceSeconds(1.5);
        Play($$""" "bg1img":"pier", "bg1translation":"{{place}}" """);
        Assert.That(Background("pier?1").Rect.LocalPosition.X, Is.EqualTo(soon).Within(0.1));
        Host.AdvanceSeconds(2);
        Assert.That(Background("pier?1").Rect.LocalPosition.X, Is.EqualTo(later));
    }

    [Test]
    public void A_place_throws_its_light_as_soon_as_it_comes_out_of_the_dark()
    {
        Play(""" "bg1img":"pier", "bg2img":"noir", "bg2fade":"in|1" """);
        Assert.That(BackgroundsController.Instance.Light, Is.Null);
        // No time passes after the launch, so the light must be there while the fade of 0.6
        // seconds has only begun.
        Play(""" "bg2img":"noir", "bg1img":"pier", "bg1fade":"in|0.6" """);
        Assert.That(BackgroundsController.Instance.Light, Is.Not.Null);
    }

    [Test]
    public void A_reader_who_goes_on_while_a_background_fades_in_sees_the_last_one_behind_it()
    {
        Play(""" "bg2img":"pier" """);
        var pier = Background("pier?2");
        Play(""" "bg2img":"pier", "bg1img":"lamproom", "bg1fade":"in|0.6" """);
        Host.AdvanceSeconds(0.2);
        // This line no longer names the pier, but the fade begun by the line before is still
        // running, so the pier has to stay behind it until the 0.6 seconds are over.
        Play(""" "bg1img":"lamproom" """);
        // A background has several pictures, so the topmost one stands for its order. The old
        // background must lie exactly 10 below the new one.
        int Order(BackgroundInstance background) => background.Owner.GetBelow<StageSprite>().Max(static picture => picture.Order);
        Assert.That((Component.Alive(pier), Order(pier)), Is.EqualTo((true, Order(Background("lamproom?1")) - 10)));
        Host.AdvanceSeconds(0.5);
        Assert.That(Component.Alive(pier), Is.False);
    }

    [Test]
    public void Black_is_black_and_colours_no_other_background()
    {
        Play(""" "bg1img":"noir" """);
        // The black background is kept from the first line while the pier joins it, so a colour
        // meant for one could show on the other.
        Play(""" "bg1img":"noir", "bg2img":"pier" """);
        Color ColorOf(string key) => Background(key).Owner.GetBelow<StageSprite>().Last().Color;
        Assert.That((ColorOf("noir?1"), ColorOf("pier?2")), Is.EqualTo((Color.Black, Color.White)));
    }

    [TestCase("noir")]
    [TestCase("blanc")]
    public void Pages_over_a_stage_of_one_colour_show_the_last_real_place(string color)
    {
        Play(""" "bg1img":"pier" """);
        Play($$""" "bg1img":"{{color}}" """);
        Assert.That(BackgroundsController.Instance.Place?.Name, Is.EqualTo("pier"));
    }

    [Test]
    public void What_a_line_names_and_nobody_has_leaves_an_empty_slot_and_the_reading_goes_on()
    {
        // Play waits until the scenery counts as loaded, so coming back from this call already
        // shows that missing assets don't hold up the reading.
        Play(""" "bg1img":"nowhere", "pnj1img":"nobody_happy", "fg1img":"nothing", "sound1":"silence", "fx":"hail" """);
        // The background is looked for twice, blurred and sharp, and the figure by the part of its
        // name before the underscore.
        foreach (string missing in new[] { "bg_flou/nowhere", "bg/nowhere", "nobody", "sounds/silence", "hail" })
            ExpectError(missing);
        Assert.That(CharactersController.Instance.ListCharactersInstances, Is.Empty);
        Assert.That(BackgroundsController.Instance.isAllLoaded, Is.True);
    }

    /// <summary>
    /// The number after the bar is the time in seconds, so half the temperature is reached after
    /// 0.5. The loop runs between two equal moods, which gives one steady value to compare. An
    /// unknown mood leaves everything at zero.
    /// </summary>
    [TestCase("warm(50)|1", 0.05f, 0.025f)]
    [TestCase("loop(cold, cold)|1|1", -0.1f, 0.05f)]
    [TestCase("unheard of|1", 0f, 0f)]
    public void A_mood_comes_in_its_time_and_figures_get_half(string looks, float temperature, float contrast)
    {
        var moods = LooksController.Instance;
        Play($$""" "bg1img":"pier", "looks":"{{looks}}" """);
        Host.AdvanceSeconds(0.5);
        Assert.That(moods.Grading._Temperature, Is.EqualTo(temperature / 2).Within(0.01));
        Host.AdvanceSeconds(0.6);
        Assert.That((moods.Grading._Temperature, moods.Grading._Contrast), Is.EqualTo((temperature, contrast)));
        Assert.That(moods.CharactersMaterial.Grading, Is.EqualTo(moods.Grading * 0.5f));
    }

    [Test]
    public void A_looping_sound_goes_on_as_long_as_lines_name_it_and_then_fades_away()
    {
        Play(""" "sound1":"gulls" """);
        Play(""" "sound1":"storm" """);
        WaitUntil(static () => Scenes.First<SoundInstance>() is { IsPlaying: true, Owner.Name: "storm" });   // the line is shown without waiting for the sound
        // The sound takes three seconds to fade in. Full volume is 0.5 here, and the line's own
        // 0.4 scales it to 0.2.
        Host.AdvanceSeconds(3.1);
        var storm = Scenes.First<SoundInstance>()!;
        Assert.That(storm.AudioSource!.Volume, Is.EqualTo(0.5f));
        Play(""" "sound1":"storm", "sound1volume":0.4 """);
        Host.AdvanceSeconds(3.1);
        Assert.That(Scenes.First<SoundInstance>(), Is.SameAs(storm));
        Assert.That(storm.AudioSource.Volume, Is.EqualTo(0.2f));
        // A line without sounds starts a fade of three seconds: from 0.2 it is at 0.1 after 1.5
        // seconds, and after 3.2 the object is gone.
        Play("");
        Host.AdvanceSeconds(1.5);
        Assert.That(storm.AudioSource.Volume, Is.EqualTo(0.1f).Within(0.01));
        Host.AdvanceSeconds(1.7);
        Assert.That(Component.Alive(storm), Is.False);
    }

    [Test]
    public void A_sound_that_was_heard_once_can_go_on_from_the_next_line()
    {
        Play(""" "sound2":"gulls" """);
        WaitUntil(static () => Scenes.First<SoundInstance>() is { IsPlaying: true });
        Play(""" "sound1":"gulls" """);
        SoundInstance? gulls = null;
        // Searches all sounds for the looping one, since the one from the first line may still be
        // there and would be found first.
        WaitUntil(() => (gulls = SoundsController.Instance.Owner.GetBelow<SoundInstance>()
            .FirstOrDefault(static sound => sound is { IsPlaying: true, SceneryParameters.soundLoop: true })) != null);
        // Only 5% of the clip is left, so any clip of up to 62 seconds reaches its end within the
        // next 3.1 and plays on only if it loops.
        gulls!.AudioSource!.Position = gulls.AudioSource.Clip!.Length * 0.95f;
        Host.AdvanceSeconds(3.1);
        Assert.That((gulls.IsPlaying, gulls.AudioSource.Volume), Is.EqualTo((true, 0.5f)));
    }

    [Test]
    public void The_camera_moves_in_a_second_and_still_shakes_after_that()
    {
        Play(""" "bg1img":"pier", "camerazoom":"4", "cameratranslate":"2|-0,5" """);
        Host.AdvanceSeconds(1.1);
        var camera = Camera.Main!;
        Assert.That((camera.HalfHeight, camera.Rect.WorldPosition), Is.EqualTo((4f, new Vector2(2, -0.5f))));
        // Zoom and position are both missing here, but they are treated differently: the zoom goes
        // back to 5.5, while the position stays. The shake only adds to that position for a while.
        Play(""" "bg1img":"pier", "vibrationimage":true """);
        Host.AdvanceSeconds(0.1);
        Assert.That(camera.Rect.WorldPosition, Is.Not.EqualTo(new Vector2(2, -0.5f)));
        Host.AdvanceSeconds(3);
        Assert.That((camera.HalfHeight, camera.Rect.WorldPosition), Is.EqualTo((5.5f, new Vector2(2, -0.5f))),
            "the camera returns to its default size and keeps its position");
    }

    [Test]
    public void New_pictures_are_ready_while_the_camera_still_moves()
    {
        Play(""" "bg1img":"pier", "camerazoom":"4" """);
        // Three frames only start the zoom, which takes a second to come down to 4. Play then has
        // to finish loading within the rest of that second.
        Host.Advance(3);
        long before = Host.FrameNumber;
        Play(""" "bg1img":"stilts", "pnj1img":"mara_calm" """);
        Assert.That(Camera.Main!.HalfHeight, Is.GreaterThan(4),
            $"the camera must still move when the new pictures are ready, but that took {Host.FrameNumber - before} frames");
    }

    [Test]
    public void Effects_go_on_while_lines_name_them()
    {
        // Names are matched without regard to case: "Dust" is found as "dust" below.
        Play(""" "bg1img":"pier", "fx":"Dust(density=3, speed=2); dust_2" """);
        var dust = FXController.Instance.GetInstance("dust")!;
        Play(""" "bg1img":"pier", "fx":"dust;rain" """);
        Assert.That(FXController.Instance.GetInstance("dust"), Is.SameAs(dust));
        Assert.That(dust.Parameters.ToString(), Is.EqualTo("(speed=2,density=3)"), "an effect that is named without brackets keeps its parameters");
        Play(""" "bg1img":"pier", "fx":"dust()" """);
        Assert.That(dust.Parameters.ToString(), Is.Empty);
        Play(""" "bg1img":"pier" """);
        // No line names the godrays: a line without effects gets those that go with its picture,
        // and the black one has none.
        Assert.That(FXController.Instance.FXInstances.Keys, Is.EqualTo(new[] { "dust", "godrays" }));
        Play(""" "bg1img":"noir" """);
        Assert.That(FXController.Instance.FXInstances, Is.Empty);
    }

    [Test]
    public void A_measurement_shows_its_own_effects_and_gives_back_those_of_the_line()
    {
        // The base class sets a fixed quality, so it must be AUTO first for the measurement to
        // have something to decide.
        Performance.Instance.Quality = PerformanceQuality.AUTO;
        Play(""" "bg1img":"pier", "fx":"fog" """);
        FXController.Instance.LaunchBenchmark(null);
        // A second call during a measurement must not take the measurement's own effects for those
        // of the line, or the fog would be lost at the end.
        FXController.Instance.LaunchBenchmark(null);
        Assert.That(FXController.Instance.GetInstance("rain")!.Owner.Active, Is.True);
        Host.AdvanceSeconds(3);
        Assert.That(Performance.Instance.Quality, Is.Not.EqualTo(PerformanceQuality.AUTO));
        Assert.That(FXController.Instance.FXInstances.Keys, Is.EqualTo(new[] { "fog" }));
    }

    /// <summary>
    /// With effects each of the 30 counted frames is drawn; without them none is, as nothing on the
    /// stage changes.
    /// </summary>
    [TestCase(false, 0)]
    [TestCase(true, 30)]
    public void A_stage_at_rest_is_drawn_only_for_its_effects(bool hasEffects, int frames)
    {
        ConfigSettings.Settings.canFX = hasEffects;
        Play(""" "bg1img":"pier", "pnj":"Mara", "pnj1img":"mara_calm" """);
        // Lets the fades and movements of the line end, since they would need drawing too.
        Host.AdvanceSeconds(2);
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        int drawn = 0;
        for (int frame = -10; frame < 30; frame++)               // new pictures are first drawn with a fast method, and soon again in full quality
        {
            Host.Advance();
            bool isDrawn = Host.Painter.Paint(surface.Canvas, 1280, 720).Count > 0;
            drawn += isDrawn && frame >= 0 ? 1 : 0;
        }
        Assert.That(drawn, Is.EqualTo(frames));
    }

    /// <summary>
    /// The key is the picture's name, a question mark and the number of its slot.
    /// </summary>
    private static BackgroundInstance Background(string key) => BackgroundsController.Instance.GetInstance(key)!;
}
