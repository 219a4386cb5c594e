using Corvelle.Engine;

namespace Corvelle;

/// <summary>Counts the label beside it down to the end of an offer.</summary>
/// <param name="label">Beside it, or elsewhere.</param>
/// <param name="addSup">Marks days as "more than".</param>
internal sealed class OfferCountdown(Label label, bool addSup) : VantorComponent
{
    private const double RefreshInterval = 1;

    private static float Remaining(string id) => (float)TimedOfferController.Instance.GetRemainingTime(id).TotalSeconds;

    public void StartCountDown(string id) => StartRoutine(nameof(Count), Count(id));

    public void StopCountDown() => StopRoutine(nameof(Count));

    private async Coroutine Count(string id)
    {
        for (float remaining = Remaining(id); remaining > 0;)
        {
            remaining = Remaining(id);
            label.Text = ReadableTime.SecondesToReadableTime(remaining, addSup);
            await Wait.RealSeconds(RefreshInterval);
        }
    }
}
