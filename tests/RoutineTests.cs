/*
 * Pins down in which frame and order routines run, and what ends them. Each test starts routines
 * on _owner or on a component of it, moves time on with Host.Advance, and compares the entries
 * that the routines left in _events with the expected ones. MakeOwner gives every test an empty
 * list and a new object.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class RoutineTests : EngineTest
{
    private readonly List<string> _events = [];
    private SceneObject _owner = null!;

    [SetUp]
    public void MakeOwner()
    {
        _events.Clear();
        _owner = new SceneObject("owner");
        Show(_owner);
    }

    [Test]
    public void A_routine_runs_at_once_to_its_first_wait_and_what_needs_no_wait_costs_no_frame()
    {
        async Coroutine Nothing()
        {
            _events.Add("nested");
            return;
        }
        async Coroutine Walk()
        {
            await Nothing();
            await Wait.Until(() => true);
            _events.Add("first");
            await Wait.Frame;
            _events.Add("second");
            await Wait.EndOfFrame;
            _events.Add("end");
            await Wait.Seconds(0.5);
            _events.Add("later");
        }
        _owner.StartRoutine(Walk());
        // No frame has passed yet, so all this ran within the start itself.
        Assert.That(_events, Is.EqualTo(new[] { "nested", "first" }));
        Host.Advance();
        // One frame brings both entries: the wait for a frame ends in it, and so does the wait for
        // its end that follows.
        Assert.That(_events[2..], Is.EqualTo(new[] { "second", "end" }));
        // The half second starts at the end of the first frame. After 29 more frames there are
        // still four entries, and the 30th brings the fifth.
        Host.Advance(29);
        Assert.That(_events, Has.Count.EqualTo(4));
        Host.Advance();
        Assert.That(_events, Has.Count.EqualTo(5), "half a second is 30 frames");
    }

    /// <summary>
    /// The last value says whether the routine ends. Switching off only the component leaves it
    /// running, so nothing may be cleaned up then.
    /// </summary>
    [TestCase("stop", true)]
    [TestCase("switch off", true)]
    [TestCase("destroy", true)]
    [TestCase("end", true)]
    [TestCase("fail", true)]
    [TestCase("component off", false)]
    public void A_routine_cleans_up_however_it_ends(string how, bool ends)
    {
        var component = new Plain();
        _owner.Components.Add(component);
        bool goOn = false;
        async Coroutine Inner()
        {
            try
            {
                await Wait.Until(() => goOn);
                if (how == "fail")
                    throw new InvalidOperationException("failed");
            }
            finally
            {
                _events.Add("inner");
            }
        }
        async Coroutine Outer()
        {
            try
            {
                await Inner();
            }
            finally
            {
                _events.Add("outer");
            }
        }
        // Started on the component and not on the owner, so that switching off either of them can
        // be tried.
        var routine = component.StartRoutine(Outer())!;
        switch (how)
        {
            case "stop": routine.Stop(); break;
            case "switch off": _owner.Active = false; break;
            case "destroy": _owner.Destroy(); break;
            case "component off": component.Enabled = false; break;
            // Covers "end" and "fail": both let the inner wait finish, and Inner then returns or
            // throws.
            default: goOn = true; break;
        }
        Host.Advance();
        // The inner block must be cleaned up before the outer one, also when the stop hits Outer
        // while it waits for Inner.
        Assert.That(_events, ends ? Is.EqualTo(new[] { "inner", "outer" }) : Is.Empty);
        Assert.That(routine.IsRunning, Is.Not.EqualTo(ends));
        if (how == "fail")
            ExpectError("failed");
    }

    [Test]
    public void One_that_stops_itself_runs_on_to_its_next_wait()
    {
        async Coroutine Hide()
        {
            await Wait.Frame;
            // This ends the routine from within. The code up to the next wait still runs, as it
            // can't be interrupted there, but nothing after that wait does.
            _owner.Active = false;
            _events.Add("still here");
            await Wait.Frame;
            _events.Add("never");
        }
        _owner.StartRoutine(Hide());
        Host.Advance(3);
        Assert.That(_events, Is.EqualTo(new[] { "still here" }));
        Assert.That(_owner.StartRoutine(Hide()), Is.Null, "a routine doesn't start on an inactive object");
    }

    [Test]
    public void Who_only_watches_a_routine_lives_on_without_it_and_it_without_him()
    {
        async Coroutine Work()
        {
            await Wait.Seconds(1);
            _events.Add("worked");
        }
        async Coroutine Watch(Routine? work)
        {
            await Wait.For(work);
            _events.Add("went on");
        }
        var first = _owner.StartRoutine(Work());
        _owner.StartRoutine(Watch(first));
        var second = _owner.StartRoutine(Work());
        // Here the watcher is stopped and the work goes on; with the first pair it is the other
        // way round.
        _owner.StartRoutine(Watch(second))!.Stop();
        first!.Stop();
        // One second is 60 frames, and one more is added. The watcher of the stopped work goes on
        // long before the second work is done, which gives the order below.
        Host.Advance(61);
        Assert.That(_events, Is.EqualTo(new[] { "went on", "worked" }));
    }

    [Test]
    public void A_new_start_by_name_ends_the_old_run()
    {
        var component = new Plain();
        _owner.Components.Add(component);
        async Coroutine Run(string name)
        {
            await Wait.Frame;
            _events.Add(name);
        }
        component.StartRoutine("check", Run("old"));
        // The same name on the same component stops the first run while it is still waiting, so
        // "old" is never added.
        component.StartRoutine("check", Run("new"));
        Host.Advance(2);
        Assert.That(_events, Is.EqualTo(new[] { "new" }));
    }

    private sealed class Plain : Component;
}
