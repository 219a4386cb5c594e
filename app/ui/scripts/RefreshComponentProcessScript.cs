/*
 * Disables and at once re-enables the target component after a number of frames, in a routine on
 * VantorRoutineHost.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Switches a component off and on again.</summary>
internal sealed class RefreshComponentProcessScript : UIProcessScript
{
    internal Component? _targetScript;
    internal int _numberOfFramesToWait;

    public override void LaunchProcess() => VantorRoutineHost.Start(Refresh());

    private async Coroutine Refresh()
    {
        // The owner's visibility is checked only before the wait, so hiding it later doesn't
        // cancel the refresh.
        if (_targetScript == null || !Owner.ActiveInTree)
            return;
        for (int i = 0; i < _numberOfFramesToWait; i++)
            await Wait.Frame;
        if (!Alive(_targetScript))
            return;
        _targetScript.Enabled = false;
        _targetScript.Enabled = true;
    }
}
