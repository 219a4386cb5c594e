/*
 * Arms an offer and starts its routine by hand, to check that ReviewPanel stays away during 120
 * calls within a scene and appears at the first call that reports a new one.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Tests when a reader is asked to rate the app.</summary>
public sealed class RatingTests : AppTest
{
    [Test]
    public void The_request_waits_for_the_end_of_a_scene()
    {
        var offer = new RatingOffer();
        offer.Arm();
        bool Asks(bool isNewScene)
        {
            VantorRoutineHost.Start(offer.DetectRaterAndLaunchUI(isNewScene));
            return Scenes.First<ReviewPanel>() != null;
        }
        Assert.That(Enumerable.Range(0, 120).Any(_ => Asks(isNewScene: false)), Is.False);
        Assert.That(Asks(isNewScene: true));
    }
}
