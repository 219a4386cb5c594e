using Corvelle.Engine;

namespace Corvelle;

/// <summary>The moment in which the reader sees what has just come up. A press in it was meant for what was there before; who presses again afterwards is heard.</summary>
/// <param name="seconds">A price, or an answer that can't be taken back, takes longer than a line.</param>
internal sealed class InputDelay(double seconds = 0.5)
{
    private double _since;

    /// <summary>Under the title of a chapter nothing is seen.</summary>
    public bool IsOver => Host.Current.Time - Math.Max(_since, UI_TransitionPanel.LastCovered) >= seconds;

    public void Begin() => _since = Host.Current.Time;
}
