using Corvelle.Engine;

namespace Corvelle;

/// <summary>Short motions of the interface. Each eases out and belongs to a component; a new one of the same name takes over.</summary>
internal static class Glide
{
    /// <param name="step">Gets the eased progress from 0 to 1. The last step is always exactly 1.</param>
    /// <param name="curve">Used instead of the standard ease-out curve.</param>
    public static void Play(Component owner, string name, float seconds, Action<float> step, CubicBezierCurve? curve = null)
    {
        async Coroutine Run()
        {
            for (float time = Host.FrameLength; time < seconds; time += Host.FrameLength)
            {
                step(curve?.GetPoint(time / seconds).Y ?? Theme.Ease(time / seconds));
                await Wait.Frame;
            }
            step(1);
        }
        if (seconds <= 0 || owner.StartRoutine(name, Run()) == null)
        {
            owner.StopRoutine(name);
            step(1);
        }
    }
}
