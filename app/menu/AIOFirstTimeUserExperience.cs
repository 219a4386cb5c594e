using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leads a new reader to the first story.</summary>
internal sealed class AIOFirstTimeUserExperience : VantorUI, IOnly<AIOFirstTimeUserExperience>
{
    public static AIOFirstTimeUserExperience? Instance => Services.Find<AIOFirstTimeUserExperience>();

    /// <summary>The reader is no new one any more.</summary>
    public static bool AlreadyLaunched => MyPrefs.GetInt(VantorPrefs.FTUE_VISITED) != 0;

    public void TrackFTUEData(string input, int step) =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.FTUE_STEP, new() { ["step"] = step, ["ftue_choice"] = input });
}
