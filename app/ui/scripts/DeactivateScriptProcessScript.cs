using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lets a component work for a while.</summary>
internal sealed class DeactivateScriptProcessScript : UIProcessScript
{
    internal Component? _targetScript;
    internal float _timeBeforeDeactivate = 1;

    public override void LaunchProcess() => VantorRoutineHost.Start(SwitchOff());

    private IEnumerator<Wait> SwitchOff()
    {
        if (!Alive(_targetScript))
            yield break;
        _targetScript.Enabled = true;
        yield return Wait.Seconds(_timeBeforeDeactivate);
        if (Alive(_targetScript))
            _targetScript.Enabled = false;
    }
}
