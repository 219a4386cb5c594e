using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows its object for a while, also when its screen hides meanwhile.</summary>
internal sealed class DeactivateObjectProcessScript : UIProcessScript
{
    internal float _timeBeforeDeactivate = 1;

    public override void LaunchProcess() => VantorRoutineHost.Start(SwitchOff());

    private async Coroutine SwitchOff()
    {
        Owner.Active = true;
        await Wait.Seconds(_timeBeforeDeactivate);
        if (Alive(Owner))
            Owner.Active = false;
    }
}
