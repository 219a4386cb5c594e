/*
 * Checks what the app's screens are built on: component events, routines, work handed back from
 * another thread, the log, preferences, settings of each flavour and values that are loaded once.
 * The tests move time themselves, so a routine that waits for a frame goes on when Host.Advance or
 * WaitUntil runs one. Listener writes what it hears into one string, so that a single comparison
 * shows which calls came and in which order.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class FrameTests : AppTest
{
    [Test]
    public void A_component_hears_of_changes_while_it_is_registered()
    {
        var component = new Listener();
        Show(new SceneObject { Components = { component } });
        Accessibility.Instance.UISizeMode = 1;
        SavesManager.Instance.SetCurrentActiveProfile("p1");
        // Destroying the object unregisters the listener, so the second change of size must leave
        // no second "size " in the text.
        component.Owner.DestroyNow();
        Accessibility.Instance.UISizeMode = 2;
        Assert.That(component.Heard, Is.EqualTo("size profile "));
    }

    [Test]
    public void A_collection_calls_all_below_it_but_not_itself()
    {
        Listener near = new(), deep = new();
        var collection = new VantorComponentCollection();
        // The collection and one listener share an object, and the other listener is a level
        // deeper. If the collection also called itself, ManualStart would never return.
        Show(new SceneObject { Components = { collection, near }, Children = { new SceneObject { Components = { deep } } } });
        collection.ManualStart();
        Assert.That((near.Heard, deep.Heard), Is.EqualTo(("start ", "start ")));
    }

    [Test]
    public void A_second_routine_host_goes_and_the_routines_of_the_first_go_on()
    {
        // Started before the scene changes and before the second host appears, because it has to
        // outlive both.
        var routine = VantorRoutineHost.Start(Forever());
        Scenes.Define("Home", () => []);
        Scenes.Load("Home");
        Host.Advance();
        var copy = new SceneObject("Copy") { Components = { new VantorRoutineHost() } };
        Scenes.Active.Add(copy);
        // The message names the object and the active scene, which is why both get a fixed name
        // above.
        ExpectError("VANTORROUTINE FOUND IN Copy SCENE Home MUST BE REMOVED !!!");
        Assert.That((Component.Alive(copy), routine!.IsRunning), Is.EqualTo((false, true)));
    }

    [Test]
    public void What_another_thread_hands_back_runs_in_order_and_a_fault_ends_only_itself()
    {
        var done = new List<string>();
        ActionDispatcher.RunAsync(state =>
        {
            bool isAway = !MainThread.IsCurrent;
            // The list is changed just in actions that run on the main thread, so it needs no
            // lock.
            ActionDispatcher.RunOnMainThread(() => done.Add($"{state} {isAway}"));
            ActionDispatcher.RunOnMainThread(() => throw new InvalidOperationException("a fault"));
            ActionDispatcher.RunOnMainThread(() => done.Add($"{MainThread.IsCurrent}"));
        }, "away");
        // The second entry comes from the action after the one that throws, so the fault has been
        // logged by the time the wait ends.
        WaitUntil(() => done.Count == 2);
        ExpectError("a fault");
        Assert.That(done, Is.EqualTo(new[] { "away True", "True" }));
    }

    [Test]
    public void The_log_keeps_the_last_entries_and_never_hears_itself()
    {
        // Writes 1025 entries, 0 to 1024. With "broken" and the warning that makes 1027, of which
        // 1024 are kept, so 0, 1 and 2 drop out and "3" is first. An error that came back into the
        // log as an entry of its own would shift these places.
        for (int i = 0; i <= 1024; i++)
            LogManager.Instance.Log("Test", LogLevel.DEBUG, $"{i}", null);
        LogManager.Instance.Log("Test", LogLevel.ERROR, "broken", null);
        ExpectError("broken");
        PlatformLog.Warning("Engine", "slow");
        var logs = LogManager.Instance.GetLogs();
        Assert.That((logs.Count, logs[0].infos, logs[^2].infos, logs[^1].type), Is.EqualTo((1024, "3", "broken", "LogManager")));
    }

    [TestCase("Device", "Net [LOADED] one\ntwo")]
    [TestCase("Editor", "<color=#FF0000><b>Net </b></color><color=#CC8000>[LOADED] </color><color=#FFFFFF>one</color>\n<color=#FFFFFF>two</color>")]
    public void A_log_entry_is_laid_out_for_its_reader(string display, string expected)
    {
        // Neither layout contains the time or the level. For the editor, each line of the text
        // gets its own colour tag.
        var builder = new StringBuilder();
        LogFormatAsset.Instance.AppendLogTextWithColors(
            builder, new LogInfos("now", LogLevel.ERROR, "Net", "[LOADED]", "one\ntwo"), Enum.Parse<DisplayType>(display));
        Assert.That(builder.ToString(), Is.EqualTo(expected));
    }

    [Test]
    public void Preferences_know_the_empty_text_from_none()
    {
        // An empty text is a stored value and comes back as such; null removes the key, so the
        // default is returned.
        MyPrefs.SetString("a", "");
        MyPrefs.SetString("b", "text");
        MyPrefs.SetString("b", null);
        Assert.That((MyPrefs.GetString("a", "?"), MyPrefs.GetString("b", "?"), MyPrefs.HasKey("b")), Is.EqualTo(("", "?", false)));
    }

    [Test]
    public void Each_flavour_has_its_own_settings_and_preferences()
    {
        // Changed in one flavour before the switch; the other one must still have its own value
        // afterwards.
        ConfigSettings.Settings.canFX = false;
        Assert.That((ConfigSettings.Settings.appName, ConfigSettings.Settings.canFX), Is.EqualTo(("Main", false)));
        RestartApp(single: true);
        Assert.That((ConfigSettings.Settings.appName, ConfigSettings.Settings.canFX), Is.EqualTo(("Lantern", true)));
    }

    [Test]
    public void What_is_kept_is_read_once_for_all_who_wait_and_again_after_a_failure()
    {
        int reads = 0;
        var results = new List<string?>();
        var kept = new Loaded<string>(Read);
        for (int round = 0; round < 3; round++)
        {
            kept.Tell(results.Add);
            kept.Tell(results.Add);
            Host.Advance();
        }
        // Round one: both callers share the first read, which fails, so both get null. Round two
        // reads again, and both get "read 2". Round three gets the kept value; a third read would
        // show as "read 3".
        Assert.That(results, Is.EqualTo(new[] { null, null, "read 2", "read 2", "read 2", "read 2" }));

        async Coroutine<string?> Read()
        {
            reads++;
            // Keeps the read open until the host advances, so that the second Tell comes while the
            // first one is still waiting.
            await Wait.Frame;
            return reads > 1 ? $"read {reads}" : null;
        }
    }

    private static async Coroutine Forever()
    {
        // The wait hands control back in each frame; without it the loop would block the main
        // thread.
        while (true)
            await Wait.Frame;
    }

    private sealed class Listener : VantorComponent
    {
        public string Heard { get; private set; } = "";

        public override void ManualStart() => Heard += "start ";

        protected override void OnCreate()
        {
            RegisterOnAccessibilityChangeEvent();
            RegisterOnCurrentActiveProfileChangeEvent();
        }

        protected override void OnDestroy()
        {
            UnregisterOnAccessibilityChangeEvent();
            UnregisterOnCurrentActiveProfileChangeEvent();
        }

        protected override void OnAccessibilityChangeEventHandler() => Heard += "size ";

        protected override void OnCurrentActiveProfileChangeEventHandler() => Heard += "profile ";
    }
}
