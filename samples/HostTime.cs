using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The program's own clock, for the game server beside it: else an offer that begins now would begin at another time for each of them.</summary>
internal sealed class HostTime : TimeProvider
{
    public override DateTimeOffset GetUtcNow() => new(Clock.UtcNow, TimeSpan.Zero);
}
