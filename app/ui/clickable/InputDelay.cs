using Corvelle.Engine;

namespace Corvelle;

/// <summary>A short time after something new has appeared. Presses during this time are to be ignored: they were meant for what was there before.</summary>
/// <param name="seconds">Should be longer for a price, or for an answer that can't be undone, than for a line of text.</param>
internal sealed class InputDelay(double seconds = 0.5)
{
    private double _since;

    /// <summary>Whether the time is over. If a chapter's title covers the screen, the time begins when the title has disappeared.</summary>
    public bool IsOver => Host.Current.Time - Math.Max(_since, UI_TransitionPanel.LastCovered) >= seconds;

    public void Begin() => _since = Host.Current.Time;
}
