using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Methods that shake an object around its position. The movement becomes weaker until it stops.</summary>
internal static partial class ExtensionMethods
{
    private const float SmallestStart = 0.8f;    // of the intensity
    private const float Jitter = 35;             // degrees

    private static readonly PerRun<HashSet<SceneObject>> _shaking = new(static () => []);

    /// <summary>Shakes an object of the stage. If it is already being shaken, the call is ignored, and this callback is never called.</summary>
    /// <param name="cycleCount">Number of swings after the first movement away from the position.</param>
    /// <param name="intensity">The first displacement, in the units of the position.</param>
    /// <param name="speed">Movements per second.</param>
    /// <param name="decreaseFactor">Strength of each swing relative to the one before.</param>
    public static void Shake(this SceneObject transform, int cycleCount, float intensity, float speed, float decreaseFactor, Action? callback)
    {
        var shaking = _shaking.Value;
        if (!shaking.Add(transform))
            return;
        VantorRoutineHost.Start(Shake(
            transform, () => transform.Rect.LocalPosition, position => transform.Rect.LocalPosition = position,
            cycleCount, intensity, speed, decreaseFactor, () =>
            {
                shaking.Remove(transform);
                callback?.Invoke();
            }));
    }

    /// <summary>Shakes a part of a screen. A second shake runs beside the first.</summary>
    /// <inheritdoc cref="Shake(SceneObject, int, float, float, float, Action?)"/>
    public static void Shake(this ScreenRect rect, int cycleCount, float intensity, float speed, float decreaseFactor, Action? callback) =>
        VantorRoutineHost.Start(Shake(
            rect.Owner, () => rect.AnchoredPosition, position => rect.AnchoredPosition = position,
            cycleCount, intensity, speed, decreaseFactor, callback));

    /// <summary>The direction from one point to another: 0 is up, 90 left, 270 right.</summary>
    public static float Angle360(Vector2 from, Vector2 to)
    {
        var way = to - from;
        float angle = MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;
        return angle < 0 ? angle + 360 : angle;
    }

    private static async Coroutine Shake(SceneObject target, Func<Vector2> get, Action<Vector2> set,
        int cycleCount, float intensity, float speed, float decreaseFactor, Action? callback)
    {
        var rest = get();
        var from = rest + new Vector2(Displacement(intensity), Displacement(intensity));
        await Leg(target, set, rest, from, speed);
        for (int cycle = 0; cycle < cycleCount; cycle++)
        {
            var to = rest + (rest - from) * decreaseFactor;
            await Leg(target, set, from, to, speed);
            float angle = Angle360(rest, to) + (Random.Shared.NextSingle() * 2 - 1) * Jitter;
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            from = rest + Vector2.Distance(rest, to) * new Vector2(-sin, cos);
        }
        if (!Component.Alive(target))
            return;
        set(rest);
        callback?.Invoke();
    }

    private static async Coroutine Leg(SceneObject target, Action<Vector2> set, Vector2 from, Vector2 to, float speed)
    {
        for (float t = 0; t < 1 && Component.Alive(target); t += Host.FrameLength * speed)
        {
            set(Vector2.Lerp(from, to, t));
            await Wait.Frame;
        }
    }

    private static float Displacement(float intensity)
    {
        float value = (Random.Shared.NextSingle() * 2 - 1) * intensity;
        return MathF.Abs(value) < SmallestStart * intensity ? SmallestStart * intensity : value;
    }
}
