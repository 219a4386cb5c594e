using Corvelle.Engine;

namespace Corvelle;

/// <summary>Switches a component off and on again.</summary>
internal sealed class RefreshComponentProcessScript : UIProcessScript
{
    internal Component? _targetScript;
    internal int _numberOfFramesToWait;

    public override void LaunchProcess() => VantorRoutineHost.Start(Refresh());

    private IEnumerator<Wait> Refresh()
    {
        if (_targetScript == null || !Owner.ActiveInTree)
            yield break;
        for (int i = 0; i < _numberOfFramesToWait; i++)
            yield return Wait.Frame;
        if (!Alive(_targetScript))
            yield break;
        _targetScript.Enabled = false;
        _targetScript.Enabled = true;
    }
}
