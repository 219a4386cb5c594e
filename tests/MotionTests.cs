/*
 * Checks tweens and clips frame by frame, at 60 frames a second, so that 15 frames are a quarter
 * of a second. Tween produces routines that hand values to a callback, while MotionPlayer plays a
 * MotionClip on the thing it belongs to. SetUp shows a fresh thing for each test; those about
 * clips then call AddPlayer, which sets the picture and the player.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class MotionTests : EngineTest
{
    private MotionPlayer _player = null!;
    private Picture _picture = null!;
    private SceneObject _thing = null!;

    [SetUp]
    public void MakeThing() => Show(_thing = new SceneObject("thing") { Components = { new Plain() } });

    /// <summary>
    /// The second number is the eased share at half time: 0.5² = 0.25 for QuadraticIn, 1 − 0.5³ =
    /// 0.875 for CubicOut, so the value is 12.5 or 18.75 on its way from 10 to 20.
    /// </summary>
    [TestCase(Ease.QuadraticIn, 0.25f)]
    [TestCase(Ease.CubicOut, 0.875f)]
    [TestCase(Ease.CubicInOut, 0.5f)]
    [TestCase(Ease.Linear, 0.5f)]
    public void A_value_takes_its_time_and_arrives_exactly(Ease ease, float halfway)
    {
        float value = -1;
        int arrivals = 0;
        _thing.StartRoutine(Tween.Value(10, 20, 0.5f, now => value = now, ease, () => arrivals++));
        Assert.That(value, Is.EqualTo(10), "the callback gets the first value during the call");
        Host.Advance(15);
        Assert.That(value, Is.EqualTo(10 + 10 * halfway).Within(0.001));
        // This makes 29 of 30 frames, so the value is still short of 20. The next five go past the
        // end, where it must be exactly 20 and the arrival reported just once.
        Host.Advance(14);
        Assert.That((value < 20, arrivals), Is.EqualTo((true, 0)));
        Host.Advance(5);
        Assert.That((value, arrivals), Is.EqualTo((20f, 1)));
    }

    [Test]
    public void A_new_value_takes_over_from_its_own_kind_only()
    {
        var part = _thing.Get<Plain>()!;
        var (zoom, place) = (0f, Vector2.Zero);
        part.StartRoutine("zoom", Tween.Value(0, 1, 1, now => zoom = now, Ease.Linear));
        part.StartRoutine("place", Tween.Value(Vector2.Zero, new(6, 60), 1, now => place = now, Ease.Linear));
        Host.Advance(30);
        // A routine started under a name replaces the running one of that name. Zoom has reached
        // 0.5 and goes back to 0 in half a second, so 15 frames later it is 0.25. Place keeps its
        // own pace: 45 of 60 frames give 0.75 × (6, 60).
        part.StartRoutine("zoom", Tween.Value(zoom, 0, 0.5f, now => zoom = now, Ease.Linear));
        Host.Advance(15);
        Assert.That(zoom, Is.EqualTo(0.25f).Within(0.001));
        Assert.That(place, Is.EqualTo(new Vector2(4.5f, 45)));
    }

    [Test]
    public void Back_and_forth_without_any_time_doesn_t_hang()
    {
        var part = _thing.Get<Plain>()!;
        int turns = 0;
        // Each turn starts the next as soon as it is done. That must not happen within the call,
        // or Turn would call itself without end; a turn takes one frame, hence ten in ten frames.
        void Turn() => part.StartRoutine("turn", Tween.Value(0, 1, 0, _ => { }, done: () =>
        {
            turns++;
            Turn();
        }));
        Turn();
        Host.Advance(10);
        Assert.That(turns, Is.EqualTo(10));
    }

    [Test]
    public void A_spin_goes_on_from_where_the_thing_is()
    {
        _thing.Rect.Rotation = 30;
        _thing.StartRoutine(Tween.Spin(_thing));
        // The expected 120 fits one turn a second: 100 whole turns change nothing, the last
        // quarter adds 90 to the initial 30, and the angle stays within one circle.
        Host.AdvanceSeconds(100.25);
        Assert.That(_thing.Rect.Rotation, Is.EqualTo(120).Within(0.1));
    }

    [Test]
    public void A_clip_moves_everything_and_calls_in_time()
    {
        AddPlayer();
        string calls = "";
        _player.Clips["show"] = new MotionClip("show", 0.4f)
        {
            Scale = { { 0, 0.5f, Ease.Linear }, { 0.4f, 1, Ease.Linear } },
            Position = { { 0, new Vector2(0, -16), Ease.Linear }, { 0.2f, 0, Ease.Linear } },
            Alpha = { { 0.2f, 0, Ease.Linear }, { 0.4f, 1, Ease.Linear } },
            Rotation = { { 0.4f, 90, Ease.Linear } },
            Calls = { (0, _ => calls += "start "), (0.2f, _ => calls += "half "), (0.4f, thing => calls += thing.Name) },
        };
        _thing.Rect.AnchoredPosition = new(100, 100);
        // Play applies the keys and calls of time 0 at once. Positions are offsets from the place
        // of the thing, so 100 − 16 = 84.
        _player.Play("show");
        Assert.That((_thing.Rect.AnchoredPosition.Y, _thing.Rect.Scale.X, calls), Is.EqualTo((84f, 0.5f, "start ")));
        // After 0.1 of 0.4 seconds the position is halfway through its 0.2 seconds, 100 − 8 = 92,
        // and the rotation has done a quarter of 90, which is 22.5.
        Host.Advance(6);
        Assert.That(_thing.Rect.AnchoredPosition.Y, Is.EqualTo(92).Within(0.01));
        Assert.That(_picture.Color.A, Is.EqualTo(0.5f).Within(0.01), "alpha changes from its initial value to that of the first key");
        Assert.That(_thing.Rect.Rotation, Is.EqualTo(22.5f).Within(0.01));
        Host.Advance(6);
        Assert.That((_player.NormalizedTime, calls), Is.EqualTo((0.5f, "start half ")));
        Host.Advance(12);
        Assert.That((_player.IsPlaying, _player.NormalizedTime, calls), Is.EqualTo((false, 1f, "start half thing")));
        Assert.That((_thing.Rect.AnchoredPosition, _thing.Rect.Scale, _thing.Rect.Rotation, _picture.Color.A),
            Is.EqualTo((new Vector2(100), Vector2.One, 90f, 1f)));
    }

    [TestCase("hide")]
    [TestCase("stop")]
    [TestCase("replace")]
    [TestCase("move")]
    public void A_button_that_is_disturbed_while_it_sinks_comes_back_to_its_place(string how)
    {
        AddPlayer();
        _thing.Rect.AnchoredPosition = new(0, 50);
        // Six frames sink the thing by the full 4 units, from 50 to 46. The place to come back to
        // is 50: a player that took 46 for it after a disturbance would leave the button too low.
        var press = new MotionClip("press", 0.2f) { Position = { { 0.1f, new Vector2(0, -4) }, { 0.2f, 0 } } };
        // Has no key at time 0, so it begins with the offset the interrupted clip left behind, −4,
        // and takes it to 0.
        var leave = new MotionClip("leave", 0.1f) { Position = { { 0.1f, 0 } } };
        _player.Clip = press;
        _player.Play();
        Host.Advance(6);
        Assert.That(_thing.Rect.AnchoredPosition.Y, Is.EqualTo(46));
        switch (how)
        {
            case "hide":
                _thing.Active = false;
                _thing.Active = true;
                break;
            case "stop":
                _player.Stop();
                break;
            case "replace":
                _player.Clip = leave;
                _player.Play();
                Assert.That(_thing.Rect.AnchoredPosition.Y, Is.EqualTo(46), "the new clip starts at the current position");
                break;
            default:
                _thing.Rect.AnchoredPosition = new(0, 50);     // as a layout group does
                break;
        }
        Host.Advance(20);
        Assert.That((_player.IsPlaying, _thing.Rect.AnchoredPosition.Y), Is.EqualTo((false, 50f)));
    }

    [Test]
    public void A_loop_goes_round_until_it_is_stopped()
    {
        AddPlayer();
        int rounds = 0;
        _player.Clip = new MotionClip("glow", 0.5f) { Loops = true, Alpha = { { 0, 1 }, { 0.25f, 0.5f }, { 0.5f, 1 } }, Calls = { (0, _ => rounds++) } };
        _player.Play();
        // This is three and a half rounds. The call at time 0 comes at 0, 0.5, 1 and 1.5 seconds,
        // so four times, and the fourth round is at its middle key, alpha 0.5. Stopping gives back
        // the initial alpha.
        Host.AdvanceSeconds(1.75);
        Assert.That((_player.IsPlaying, rounds, _picture.Color.A), Is.EqualTo((true, 4, 0.5f)));
        _player.Stop();
        Assert.That((_player.IsPlaying, _picture.Color.A), Is.EqualTo((false, 1f)));
    }

    private void AddPlayer()
    {
        _thing.Components.Add(_picture = new Picture());
        _thing.Components.Add(_player = new MotionPlayer());
    }

    /// <summary>
    /// Does nothing by itself; it gives the tests a component on which to start named routines.
    /// </summary>
    private sealed class Plain : Component;
}
