using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// Animated values, as routines. If they are started under a name, a new one replaces the running one:
/// <c>StartRoutine("zoom", Tween.Value(camera.HalfHeight, 7, 1, height => camera.HalfHeight = height));</c>
/// </summary>
public static class Tween
{
    /// <summary>Animates a value, for at least one frame. <paramref name="update"/> gets the first value immediately, and the last one at the end.</summary>
    /// <param name="done">Called after the last value.</param>
    public static Coroutine Value(float from, float to, float seconds, Action<float> update, Ease ease = Ease.QuadraticIn, Action? done = null) =>
        Run(seconds, part => update(float.Lerp(from, to, ease.At(part))), done);

    /// <inheritdoc cref="Value(float, float, float, Action{float}, Ease, Action)"/>
    public static Coroutine Value(Vector2 from, Vector2 to, float seconds, Action<Vector2> update, Ease ease = Ease.QuadraticIn, Action? done = null) =>
        Run(seconds, part => update(Vector2.Lerp(from, to, ease.At(part))), done);

    /// <summary>Rotates an object counter-clockwise, without end.</summary>
    public static async Coroutine Spin(SceneObject thing, float turnsPerSecond = 1)
    {
        while (true)
        {
            await Wait.Frame;
            thing.Rect.Rotation = (thing.Rect.Rotation + 360 * turnsPerSecond * Host.FrameLength) % 360;
        }
    }

    private static async Coroutine Run(float seconds, Action<float> step, Action? done)
    {
        int frames = Math.Max(1, (int)MathF.Round(seconds / Host.FrameLength));
        for (int frame = 0; frame < frames; frame++)
        {
            step(frame / (float)frames);
            await Wait.Frame;
        }
        step(1);
        done?.Invoke();
    }
}
