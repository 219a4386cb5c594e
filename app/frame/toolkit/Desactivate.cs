using Corvelle.Engine;

namespace Corvelle;

/// <summary>Deactivates its object after some seconds. Intended to be called at the end of an animation.</summary>
internal sealed class Desactivate : VantorComponent
{
    public void DesactivateAfter(int sec)
    {
        async Coroutine SwitchOff()
        {
            await Wait.Seconds(sec);
            Owner.Active = false;
        }
        StartRoutine(SwitchOff());
    }
}
