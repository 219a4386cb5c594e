using Corvelle.Engine;

namespace Corvelle;

/// <summary>On the lit button of a question that isn't a popup: Enter answers with it.</summary>
internal sealed class EnterAnswers : Component
{
    protected override void OnFrame() => WayOn.Hear(Owner, Key.Enter);
}
