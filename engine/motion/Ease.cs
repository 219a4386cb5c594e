namespace Corvelle.Engine;

/// <summary>How a value goes from one end to the other.</summary>
public enum Ease { QuadraticIn, CubicOut, CubicInOut, Linear }

public static class Eases
{
    /// <summary>The part of the way that is done at this part of the time, both from 0 to 1.</summary>
    public static float At(this Ease ease, float time) => ease switch
    {
        Ease.QuadraticIn => time * time,
        Ease.CubicOut => 1 - MathF.Pow(1 - time, 3),
        Ease.CubicInOut => time < 0.5f ? 4 * time * time * time : 1 - 4 * MathF.Pow(1 - time, 3),
        _ => time,
    };
}
