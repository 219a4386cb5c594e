using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// Values that move, as routines. Started under the value's name, a new one takes over from the running one:
/// <c>StartRoutine("zoom", Tween.Value(camera.Size, 7, 1, size => camera.Size = size));</c>
/// </summary>
public static class Tween
{
    /// <summary>Goes from one number to another: the first is told at once, the last after so many seconds, but never in the same frame.</summary>
    /// <param name="done">Told after the last value.</param>
    public static Coroutine Value(float from, float to, float seconds, Action<float> update, Ease ease = Ease.QuadraticIn, Action? done = null) =>
        Run(seconds, part => update(float.Lerp(from, to, ease.At(part))), done);

    /// <inheritdoc cref="Value(float, float, float, Action{float}, Ease, Action)"/>
    public static Coroutine Value(Vector2 from, Vector2 to, float seconds, Action<Vector2> update, Ease ease = Ease.QuadraticIn, Action? done = null) =>
        Run(seconds, part => update(Vector2.Lerp(from, to, ease.At(part))), done);

    /// <summary>Turns a thing on and on from where it is, counter-clockwise.</summary>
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
