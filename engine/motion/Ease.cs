namespace Corvelle.Engine;

/// <summary>The easing curve of a change from one value to another.</summary>
public enum Ease { QuadraticIn, CubicOut, CubicInOut, Linear }

public static class Eases
{
    /// <summary>The progress of the value at this fraction of the time, both from 0 to 1.</summary>
    public static float At(this Ease ease, float time) => ease switch
    {
        Ease.QuadraticIn => time * time,
        Ease.CubicOut => 1 - MathF.Pow(1 - time, 3),
        Ease.CubicInOut => time < 0.5f ? 4 * time * time * time : 1 - 4 * MathF.Pow(1 - time, 3),
        _ => time,
    };
}
