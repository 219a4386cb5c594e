using System.Numerics;

namespace Corvelle;

/// <summary>A curve through four points. As an easing, the y of <see cref="GetPoint"/> at a time from 0 to 1 is the progress.</summary>
internal sealed class CubicBezierCurve(params ReadOnlySpan<Vector3> points)
{
    private readonly Vector3[] _controlVerts = points[..4].ToArray();

    public static CubicBezierCurve Linear => new(Vector3.Zero, new(0.25f, 0.25f, 0), new(0.75f, 0.75f, 0), new(1, 1, 0));

    public static CubicBezierCurve EaseIn => new(Vector3.Zero, new(0.25f, 0.1f, 0), new(0.75f, 0.75f, 0), new(1, 1, 0));

    public static CubicBezierCurve EaseOut => new(Vector3.Zero, new(0.25f, 0.25f, 0), new(0.75f, 0.9f, 0), new(1, 1, 0));

    public static CubicBezierCurve EaseInOut => new(Vector3.Zero, new(0.35f, 0, 0), new(0.65f, 1, 0), new(1, 1, 0));

    public Vector3 GetPoint(float t)
    {
        float left = 1 - t;
        return left * left * left * _controlVerts[0]
            + 3 * left * left * t * _controlVerts[1]
            + 3 * left * t * t * _controlVerts[2]
            + t * t * t * _controlVerts[3];
    }
}
