using Corvelle.Engine;

namespace Corvelle;

/// <summary>On the lit button of what comes up between two lines: Space and Enter go on by it, as long as keys have selected no other.</summary>
internal sealed class ContinueKeys : AllowQuickTaps
{
    protected override void OnFrame() => PressedBy.Hear(Owner, Key.Space, Key.Enter);
}
