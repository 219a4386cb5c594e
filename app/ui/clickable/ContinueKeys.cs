using Corvelle.Engine;

namespace Corvelle;

/// <summary>Added to the primary button of a screen that appears between two lines of a story: Space and Enter press it while no control is selected.</summary>
internal sealed class ContinueKeys : AllowQuickTaps
{
    protected override void OnFrame() => PressedBy.Hear(Owner, Key.Space, Key.Enter);
}
