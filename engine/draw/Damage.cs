using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>The parts of a picture that must be painted again: a few rectangles that don't overlap.</summary>
internal sealed class Damage
{
    private const int Most = 6;

    private readonly List<SKRectI> _areas = [];

    public IReadOnlyList<SKRectI> Areas => _areas;

    public void Clear() => _areas.Clear();

    public void Add(SKRectI area)
    {
        if (area.IsEmpty)
            return;
        for (int i = 0; i < _areas.Count; i++)
        {
            var both = SKRectI.Union(_areas[i], area);
            // Joined when they touch, or when the gap between them is cheaper than a second pass.
            if (!_areas[i].IntersectsWith(area) && Size(both) > (Size(_areas[i]) + Size(area)) * 5 / 4 && _areas.Count < Most)
                continue;
            if (both == _areas[i])
                return;
            _areas.RemoveAt(i);
            Add(both);                           // the larger one may touch others now
            return;
        }
        _areas.Add(area);
    }

    /// <summary>Clips all areas to the picture.</summary>
    public void Limit(SKRectI picture)
    {
        for (int i = _areas.Count - 1; i >= 0; i--)
        {
            var inside = SKRectI.Intersect(_areas[i], picture);
            if (inside.IsEmpty)
                _areas.RemoveAt(i);
            else
                _areas[i] = inside;
        }
    }

    private static long Size(SKRectI area) => (long)area.Width * area.Height;
}
