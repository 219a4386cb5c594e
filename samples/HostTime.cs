using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Gives the game server the same clock as the app. Otherwise they would disagree about when an offer begins or ends.</summary>
internal sealed class HostTime : TimeProvider
{
    public override DateTimeOffset GetUtcNow() => new(Clock.UtcNow, TimeSpan.Zero);
}
