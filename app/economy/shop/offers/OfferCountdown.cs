using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the remaining time of an offer.</summary>
/// <param name="addSup">Whether to write "&gt;" in front of a number of days.</param>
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
