/*
 * Covers two ways a link gets into the program: AppLinks passes it on to DeepLinkingService, which
 * hands its code to the registered callbacks, and SingleInstance passes it from a second start to
 * the first one.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public class LinkTests : AppTest
{
    [Test]
    public void A_link_is_told_once_and_again_to_who_comes_late()
    {
        var received = new List<string>();
        var service = DeepLinkingService.Instance;
        service.Register(received.Add);
        // Of these five links the repeated a and the foreign scheme are dropped; the last a
        // counts, since b came in between.
        foreach (string link in new[] { "corvellemain://a", "corvellemain://a", "other://x", "https://link.corvelle.example/b", "corvellemain://a" })
            AppLinks.Instance.Activate(link);
        service.Register(code => received.Add($"late {code}"));
        Assert.That(received, Is.EqualTo(new[] { "a", "b", "a", "late a" }));
    }

    [Test]
    public void A_second_start_hands_its_link_to_the_running_program()
    {
        string folder = Path.Join(DataFolder.Instance.Root, new string('x', 120));
        string? received = null;
        AppLinks.Instance.Activated += link => received = link;
        using var claim = SingleInstance.Claim(folder, "corvellemain://early", out _);
        // Claimed in a task, because this thread still has to open the first claim and then wait
        // for the link.
        var second = Task.Run(() => (SingleInstance.Claim(folder, "corvellemain://x", out bool isHeard), isHeard));
        SingleInstance.Open(folder);             // called last, as if both programs had started at the same moment
        WaitUntil(() => received != null && second.IsCompleted);
        Assert.That((claim != null, second.Result, received), Is.EqualTo((true, ((IDisposable?)null, true), "corvellemain://x")));
    }
}
