using Corvelle.Engine;

namespace Corvelle;

/// <summary>Switches its object off after a while, as the end of an animation asks for it.</summary>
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
