using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The four numbers that colour a picture; all 0 changes nothing.</summary>
/// <param name="_Temperature">Warm above 0, cold below.</param>
/// <param name="_TintFloat">Greener above 0, pinker below.</param>
/// <param name="_Sepia">How much of the colours is replaced by brown tones, from 0 to 1.</param>
/// <param name="_Contrast">Moves all colours away from medium grey.</param>
internal readonly record struct Grading(float _Temperature, float _TintFloat, float _Sepia, float _Contrast)
{
    // What each parameter adds to the colours at a value of 1. The sum is linear, so the colours change as evenly as the parameters.
    private static readonly ColorMatrix _warmth = new(new(0.8f, 0.45f, 0.2f, 0.02f), new(0.05f, 0, 0, 0), new(-0.05f, -0.1f, -0.75f, 0), 0);
    private static readonly ColorMatrix _green = new(new(-0.45f, 0, 0, 0), new(0, 0.6f, 0, 0.03f), new(0, 0, -0.45f, 0), 0);
    private static readonly ColorMatrix _brown = Add(new(Luma * 1.04f + Light(0.045f), Luma * 0.9f + Light(0.02f), Luma * 0.72f, 0), ColorMatrix.Identity, -1);
    private static readonly ColorMatrix _contrast = new(Vector4.UnitX - Light(0.5f), Vector4.UnitY - Light(0.5f), Vector4.UnitZ - Light(0.5f), 0);

    private static Vector4 Luma => ColorMatrix.Grey.Red;

    public static Grading operator *(Grading grading, float factor) =>
        new(grading._Temperature * factor, grading._TintFloat * factor, grading._Sepia * factor, grading._Contrast * factor);

    public static Grading Lerp(Grading from, Grading to, float part) => new(
        float.Lerp(from._Temperature, to._Temperature, part), float.Lerp(from._TintFloat, to._TintFloat, part),
        float.Lerp(from._Sepia, to._Sepia, part), float.Lerp(from._Contrast, to._Contrast, part));

    public ColorMatrix ToMatrix()
    {
        var colors = Add(Add(ColorMatrix.Identity, _warmth, _Temperature), _green, _TintFloat);
        return Add(Add(colors, _brown, _Sepia), _contrast, _Contrast);
    }

    private static Vector4 Light(float value) => new(0, 0, 0, value);

    private static ColorMatrix Add(in ColorMatrix to, in ColorMatrix what, float factor) => new(
        to.Red + what.Red * factor, to.Green + what.Green * factor, to.Blue + what.Blue * factor, to.Alpha);
}
