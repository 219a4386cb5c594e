/*
 * Checks the order in which the engine calls the life-cycle methods of components, what a thrown
 * exception does to the rest of the scene, and when a loaded scene replaces the old one. A Teller
 * writes its owner's name and the current moment into the shared _events list, and most tests move
 * the host on by whole frames and then compare that list. FaultyGraphic throws while it is
 * measured or drawn, for the faults that lie outside a component's own moments.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class SceneTests : EngineTest
{
    private readonly List<string> _events = [];

    /// <summary>
    /// NUnit by default runs the tests of a class on one instance, so without this the entries of
    /// one test would still be in the list of the next.
    /// </summary>
    [SetUp]
    public void Clear() => _events.Clear();

    [Test]
    public void Moments_come_in_their_order()
    {
        var parent = new SceneObject("parent")
        {
            Components = { new Teller(_events) },
            Children = { new SceneObject("child") { Components = { new Teller(_events) } } },
        };
        Show(parent);
        Host.Advance();
        // Switching off and on again brings only "off" and "on", for the parent and then the
        // child; "create" and "first" are not repeated.
        parent.Active = false;
        parent.Active = true;
        parent.Destroy();
        Assert.That(Component.Alive(parent.Children[0]), Is.False, "the children of a destroyed object count as destroyed at once");
        // The expected list ends with "child destroy", so this frame must bring no more moments to
        // the destroyed objects.
        Host.Advance();
        Assert.That(_events, Is.EqualTo(new[]
        {
            "parent create", "parent on", "child create", "child on",
            "parent first", "child first", "parent frame", "child frame", "parent after", "child after",
            "parent off", "child off", "parent on", "child on",
            "parent off", "parent destroy", "child off", "child destroy",
        }));
    }

    [Test]
    public void An_object_may_switch_itself_off_while_it_is_created()
    {
        // The first Teller switches its owner off during its own "create". It therefore gets no
        // "on", and the second Teller isn't even created until the object is switched on again.
        var shy = new SceneObject("shy")
        {
            Components = { new Teller(_events) { AtCreate = static teller => teller.Owner.Active = false }, new Teller(_events) },
        };
        Show(shy);
        Host.Advance(2);
        Assert.That(_events, Is.EqualTo(new[] { "shy create" }));
        shy.Active = true;
        Host.Advance();
        // The slice skips the "shy create" checked above. The first Teller now gets only its
        // missing "on", while the second gets "create" and "on"; from then on both go through each
        // moment together.
        Assert.That(_events[1..],
            Is.EqualTo(new[] { "shy on", "shy create", "shy on", "shy first", "shy first", "shy frame", "shy frame", "shy after", "shy after" }));
    }

    [Test]
    public void A_fault_in_one_component_stops_nobody_else()
    {
        Show(new SceneObject("bad") { Components = { new Teller(_events) { AtCreate = static _ => throw new InvalidOperationException("broken") } } },
            new SceneObject("good") { Components = { new Teller(_events) } });
        Host.Advance();
        ExpectError("broken");
        Assert.That(_events, Does.Contain("good frame"));
    }

    [TestCase("scene")]
    [TestCase("scene changed")]
    [TestCase("resized")]
    [TestCase("low memory")]
    [TestCase("log")]
    [TestCase("drawing")]
    [TestCase("measuring")]
    public void A_fault_between_the_moments_stops_nobody_either(string where)
    {
        // Each case runs through the same triggers below, but only the place named by the case
        // throws: loading, resizing, the memory notice, the log entry or the picture.
        static void Fail() => throw new InvalidOperationException("broken");
        Show(new SceneObject("good") { Components = { new Teller(_events) } });
        var bad = new FaultyGraphic { At = where };
        Show(new SceneObject("root") { Components = { new Canvas(), bad } });
        Scenes.Define("next", () =>
        {
            if (where == "scene")
                Fail();
            return [new SceneObject("next")];
        });
        if (where == "scene changed")
            Scenes.Instance.ActiveChanged += static (_, _) => Fail();
        if (where == "resized")
            Host.Resized += Fail;
        if (where == "low memory")
            MemoryNotice.Instance.Low += Fail;
        if (where == "log")
            PlatformLog.Instance.Written += static _ => Fail();
        Scenes.Load("next");
        Host.SetScreenSize(800, 600);
        MemoryNotice.Instance.Raise();
        PlatformLog.Info("somebody", "something");
        Host.Picture().Dispose();
        Host.Advance();
        Host.Picture().Dispose();
        // In the "log" case the failing handler listens to the log itself, and no error is
        // expected there.
        if (where != "log")
            ExpectError("broken");
        // The scene counts as active even if its own builder threw. A graphic that threw while it
        // was drawn or measured is switched off, and in the other cases it stays enabled.
        Assert.That((Scenes.ActiveName, bad.Enabled, _events.Contains("good frame")), Is.EqualTo(("next", where is not ("drawing" or "measuring"), true)));
    }

    [Test]
    public void A_scene_is_complete_one_frame_after_it_was_asked_for()
    {
        var survivor = new SceneObject("survivor");
        Scenes.Define("home", () => [new SceneObject("home") { Components = { new Teller(_events) } }, survivor]);
        Scenes.Define("game", () => [new SceneObject("game") { Components = { new Teller(_events) } }]);
        // The handler writes into the same list as the Tellers, so the change of scene can be
        // placed among their moments.
        Scenes.Instance.ActiveChanged += (old, now) => _events.Add($"{old?.Name} -> {now.Name}");
        Scenes.Load("home");
        Host.Advance();
        survivor.SurviveLoads();
        _events.Clear();
        var load = Scenes.Load("game");
        Assert.That(load.IsDone, Is.False);
        Host.Advance();
        Assert.That(load.IsDone);
        // The old scene is taken down completely before the new one is created, and the change is
        // announced last. Only the first five entries are compared; what follows in the same frame
        // is left open.
        Assert.That(_events[..5], Is.EqualTo(new[] { "home off", "home destroy", "game create", "game on", "home -> game" }));
        Assert.That(Scenes.Find("survivor"), Is.SameAs(survivor));
        Assert.That(Scenes.Find("home"), Is.Null);
    }

    private sealed class FaultyGraphic : Graphic
    {
        public required string At { get; init; }

        protected internal override float Bleed => At == "measuring" ? throw new InvalidOperationException("broken") : 0;

        protected internal override void Draw(in DrawContext context)
        {
            if (At == "drawing")
                throw new InvalidOperationException("broken");
        }
    }

    private sealed class Teller(List<string> events) : Component
    {
        /// <summary>
        /// Runs after "create" has been written down, so the entry is in the list even if the
        /// action throws or switches the owner off.
        /// </summary>
        public Action<Teller>? AtCreate { get; init; }

        protected override void OnCreate()
        {
            Tell("create");
            AtCreate?.Invoke(this);
        }

        protected override void OnActivate() => Tell("on");

        protected override void OnDeactivate() => Tell("off");

        protected override void OnFirstFrame() => Tell("first");

        protected override void OnFrame() => Tell("frame");

        protected override void OnAfterFrame() => Tell("after");

        protected override void OnDestroy() => Tell("destroy");

        /// <summary>
        /// Two Tellers on one object write equal entries, which is why "shy first" and its
        /// followers appear twice.
        /// </summary>
        private void Tell(string what) => events.Add($"{Owner.Name} {what}");
    }
}
