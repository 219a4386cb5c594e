/*
 * Checks what the engine takes from the machine it runs on: opening addresses, the device id,
 * servers it can reach, free memory and the main thread. Most checks go through shared instances
 * such as UrlOpener.Instance, so a test sets what it needs before it asks. Two tests call Restart
 * to see what holds once the engine has started again.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public class PhoneTests : EngineTest
{
    [TestCase("https://example.org/a b?x=1", "https://example.org/a%20b?x=1")]
    [TestCase("HTTP://example.org", "HTTP://example.org")]
    [TestCase("mailto:team@example.org", "mailto:team@example.org")]
    [TestCase("ownscheme://goto?game=1", "ownscheme://goto?game=1")]
    [TestCase("other://goto", null)]
    [TestCase("file:///etc/passwd", null)]
    [TestCase("/etc/passwd", null)]
    [TestCase("javascript:alert(1)", null)]
    [TestCase("--help", null)]
    [TestCase("", null)]
    public void Only_addresses_that_are_safe_to_hand_over_are_opened(string address, string? opened)
    {
        // Stays null unless Open calls Launch, so the pair below checks both the result and the
        // exact text handed on. OwnScheme is set in mixed case and the address uses lower case, so
        // the match must ignore case.
        string? launched = null;
        UrlOpener.Instance.OwnScheme = "OwnScheme";
        UrlOpener.Instance.Launch = url => launched = url;
        Assert.That((UrlOpener.Instance.Open(address), launched), Is.EqualTo((opened != null, opened)));
    }

    [Test]
    public void The_device_keeps_its_id_when_the_preferences_go()
    {
        string id = Device.Instance.Id;
        PreferenceStore.Instance.Set("a", 1);
        PreferenceStore.Instance.Clear();
        Restart();
        Assert.That((Device.Instance.Id, id.Length, PreferenceStore.Instance.Has("a")), Is.EqualTo((id, 32, false)));
    }

    [TestCase("http://127.0.0.1:5000/")]
    [TestCase("http://localhost/")]
    [TestCase("http://[::1]:80/")]
    public void A_server_on_this_machine_needs_no_network_but_the_switch(string address)
    {
        Assert.That(Network.Instance.CanReach(address));
        Network.Instance.IsOff = true;
        Assert.That(Network.Instance.CanReach(address), Is.False);
    }

    /// <summary>
    /// 400 / 16000 = 0.025, so MemAvailable counts; MemFree would give 0.00625. An empty table
    /// yields 1, as if all memory were free.
    /// </summary>
    [TestCase("MemTotal:       16000 kB\nMemFree:          100 kB\nMemAvailable:     400 kB\n", 0.025)]
    [TestCase("", 1)]
    public void Free_memory_is_what_programs_can_still_get(string table, double share) =>
        Assert.That(MemoryNotice.FreeShare(table), Is.EqualTo(share));

    [Test]
    public void The_thread_of_the_host_is_the_main_one_whoever_asked_first()
    {
        // With the host gone, a task asks for the main thread before Restart runs here, and that
        // early question must not settle the answer.
        Host.Dispose();
        Task.Run(() => MainThread.IsCurrent).Wait();
        Restart();
        Assert.That(MainThread.IsCurrent);
    }
}
