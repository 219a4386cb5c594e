using System.Diagnostics;
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tests when the frames of a window begin, with a simulated clock.</summary>
public sealed class PaceTests
{
    private const int Never = int.MaxValue;

    private Pace _pace = new(0);
    private long _now;

    [SetUp]
    public void Start() => (_pace, _now) = (new(0), 0);

    /// <param name="picture">Milliseconds that it takes to draw a picture.</param>
    /// <param name="press">Number of pictures from one press of the reader to the next.</param>
    /// <param name="longest">The longest time from one picture to the next, in milliseconds.</param>
    [TestCase(2, Never, 17)]
    [TestCase(50, Never, 50, TestName = "Slow drawing doesn't slow down the frames")]
    [TestCase(2, 1, 17, TestName = "Constant presses don't speed up the frames")]
    [TestCase(2, 20, 25, TestName = "After a press no frame is delayed for long")]
    public void There_are_sixty_frames_a_second(int picture, int press, int longest)
    {
        var (frames, wait) = (0, 0L);
        for (int drawn = 1; _now < Ticks(10_000); drawn++)
        {
            long before = _now;
            _now += Ticks(picture);
            _pace.NoteChange();
            if (drawn % press == 0)
                _pace.Press();
            frames += Step();
            wait = Math.Max(wait, _now - before);
        }
        Assert.That(frames, Is.EqualTo(600).Within(7));
        Assert.That(wait, Is.AtMost(Ticks(longest)));
    }

    [Test]
    public void A_still_picture_lets_the_processor_rest_until_the_reader_presses()
    {
        var (frames, times) = (0, 0);
        for (; _now < Ticks(10_000); times++)
            frames += Step();
        Assert.That(frames, Is.EqualTo(600).Within(4));
        Assert.That(times, Is.AtMost(180));
        _pace.NoteResult();
        Assert.That(_pace.Left(_now), Is.Positive, "finished background work doesn't start a frame at once if the reader hasn't pressed anything recently");
        _pace.Press();
        Assert.That(_pace.Left(_now), Is.Not.Positive, "a press starts a frame at once");
        Step();
        _pace.NoteResult();
        Assert.That(_pace.Left(_now), Is.Not.Positive, "background work that ends after a press starts a frame at once");
    }

    private static long Ticks(long milliseconds) => milliseconds * Stopwatch.Frequency / 1000;

    private int Step()
    {
        _now += Math.Max(0, _pace.Left(_now));
        return _pace.Begin(_now);
    }
}
