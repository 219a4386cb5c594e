using Corvelle.Engine;

namespace Corvelle;

/// <summary>On the lit button of a question that isn't a popup: Enter answers with it.</summary>
internal sealed class EnterAnswers : Component
{
    /// <summary>Space does so, too: she comes from reading.</summary>
    public bool HearsSpace { get; init; }

    protected override void OnFrame()
    {
        WayOn.Hear(Owner, Key.Enter);
        if (HearsSpace)
            WayOn.Hear(Owner, Key.Space);
    }
}
