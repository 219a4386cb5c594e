using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>What can be pressed, and the clips that show it.</summary>
public sealed class ClickableTests : AppTest
{
    private readonly MotionClip _clip = new("press", 0.4f);

    [Test]
    public void What_waits_for_a_clip_goes_on_after_three_quarters()
    {
        bool isDone = false;
        Player().Play(_clip, () => isDone = true);
        Host.Advance(17);
        Assert.That(isDone, Is.False);
        Host.Advance(2);
        Assert.That(isDone);
    }

    [Test]
    public void What_waited_for_a_clip_that_was_cut_off_never_happens()
    {
        int count = 0;
        var player = Player();
        player.Play(_clip, () => count++);
        Host.Advance(2);
        player.Owner.Active = false;
        player.Owner.Active = true;
        player.Play(_clip, null);
        Host.Advance(60);
        Assert.That(count, Is.Zero);
    }

    [Test]
    public void The_next_clip_lets_the_one_before_go_on_early()
    {
        int count = 0;
        var player = Player();
        player.Play(_clip, () => count++);
        player.Play(_clip, null);
        Assert.That(count, Is.EqualTo(1));
    }

    private static AiOAnimation Player()
    {
        var item = new SceneObject("Button");
        Show(item);
        return AiOAnimation.Create(item);
    }
}
