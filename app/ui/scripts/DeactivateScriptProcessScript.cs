/*
 * Switches the target component on and, after the set number of seconds, off again, in a routine
 * that VantorRoutineHost runs.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lets a component work for a while.</summary>
internal sealed class DeactivateScriptProcessScript : UIProcessScript
{
    internal Component? _targetScript;
    internal float _timeBeforeDeactivate = 1;

    public override void LaunchProcess() => VantorRoutineHost.Start(SwitchOff());

    private async Coroutine SwitchOff()
    {
        if (!Alive(_targetScript))
            return;
        _targetScript.Enabled = true;
        await Wait.Seconds(_timeBeforeDeactivate);
        // The target may have been destroyed during the wait.
        if (Alive(_targetScript))
            _targetScript.Enabled = false;
    }
}
