using Corvelle.Engine;

namespace Corvelle;

/// <summary>Ads between chapters, and those that are watched for a reward.</summary>
internal sealed class AdsService
{
    public static AdsService Instance => Services.Get<AdsService>();

    /// <summary>Ads can be asked for.</summary>
    public bool IsStarted { get; private set; }

    public void ManualStart() => IsStarted = true;
}
