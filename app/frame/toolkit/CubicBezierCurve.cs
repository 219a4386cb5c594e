using System.Numerics;

namespace Corvelle;

/// <summary>A cubic Bézier curve. As an easing function, the y of <see cref="GetPoint"/> at a time from 0 to 1 is the progress.</summary>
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

    /// <summary>Direction of the curve; the length is a third of the derivative.</summary>
    public Vector3 GetTangent(float t)
    {
        var a = Vector3.Lerp(_controlVerts[0], _controlVerts[1], t);
        var b = Vector3.Lerp(_controlVerts[1], _controlVerts[2], t);
        var c = Vector3.Lerp(_controlVerts[2], _controlVerts[3], t);
        return Vector3.Lerp(b, c, t) - Vector3.Lerp(a, b, t);
    }

    /// <summary>Finds by bisection the parameter at which the curve is closest to a position. If the curve turns back, the result may be wrong.</summary>
    public float GetClosestParam(Vector3 position, float paramThreshold)
    {
        float begin = 0, end = 1;
        while (end - begin >= paramThreshold)
        {
            float middle = (begin + end) / 2;
            if (DistanceAt((begin + middle) / 2) < DistanceAt((middle + end) / 2))
                end = middle;
            else
                begin = middle;
        }
        return (begin + end) / 2;

        float DistanceAt(float t) => Vector3.DistanceSquared(position, GetPoint(t));
    }
}
