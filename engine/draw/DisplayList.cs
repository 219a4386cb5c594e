using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// All visible graphics, in drawing order. The list is created again when something has changed, and compared with the last
/// one: only the areas where they differ are painted.
/// </summary>
internal sealed class DisplayList
{
    private readonly List<Entry> _entries = [];
    private readonly List<Entry> _before = [];
    private readonly SKPaint _plain = new();
    private bool[] _stayed = [];

    public List<Entry> Entries => _entries;

    /// <summary>Starts the next list; the present one is kept to compare.</summary>
    public void Begin()
    {
        _before.Clear();
        _before.AddRange(_entries);
        _entries.Clear();
    }

    public bool Holds(Graphic graphic, int index) => index < _entries.Count && _entries[index].Graphic == graphic;

    /// <summary>Adds the areas in which this list looks different from the last one.</summary>
    public void Compare(Damage damage)
    {
        if (_stayed.Length < _before.Count)
            _stayed = new bool[_before.Count * 2];
        Array.Clear(_stayed);
        int last = -1;
        for (int i = 0; i < _entries.Count; i++)
        {
            var now = _entries[i];
            var (list, index) = now.Graphic.Drawn;
            now.Graphic.Drawn = (this, i);
            if (list != this || index >= _before.Count || _before[index].Graphic != now.Graphic)
            {
                now.Graphic.ChangedAt = Painter.Epoch;
                damage.Add(now.Bounds);
                continue;
            }
            _stayed[index] = true;
            var before = _before[index];
            // After a change in the order, other graphics may cover this one.
            if (index < last || !before.LooksLike(now))
            {
                now.Graphic.ChangedAt = Painter.Epoch;
                damage.Add(before.Bounds);
                damage.Add(now.Bounds);
            }
            last = Math.Max(last, index);
        }
        for (int i = 0; i < _before.Count; i++)
        {
            if (!_stayed[i])
                damage.Add(_before[i].Bounds);
        }
    }

    /// <param name="plates">Cached pictures that are drawn instead of parts of the list.</param>
    public void Paint(SKCanvas canvas, SKRectI area, Color ground, Plates? plates = null)
    {
        int first = _entries.Count - 1;
        while (first >= 0 && !_entries[first].Covers(area))
            first--;
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(area);
        if (first < 0 && plates?.At(0) == null)
            canvas.Clear((SKColor)ground);
        for (int i = Math.Max(first, 0); i < _entries.Count; i++)
        {
            if (plates?.At(i) is { } plate)
            {
                plate.Paint(canvas, area, _plain);
                i = plate.End - 1;
            }
            else if (_entries[i].IsVisible && _entries[i].Bounds.IntersectsWith(area))
            {
                _entries[i].Paint(canvas);
            }
        }
        canvas.Restore();
    }

    /// <summary>The topmost graphic at a pixel that catches the pointer, or null.</summary>
    public Graphic? Hit(Vector2 pixel)
    {
        for (int i = _entries.Count - 1; i >= 0; i--)
        {
            if (_entries[i].Hit(pixel) is { } hit)
                return hit;
        }
        return null;
    }

    /// <param name="ToPixels">Transforms positions in the graphic's box into pixels of the picture.</param>
    /// <param name="Hits">True if the pointer can hit the graphic: a hit tester is on, and no canvas group lets the pointer through.</param>
    /// <param name="IsCut">True if a part of it is hidden by masks or lies outside the picture.</param>
    internal readonly record struct Entry(
        Graphic Graphic, Matrix3x2 ToPixels, Vector2 Size, float Alpha, Clip Clip, SKRectI Bounds, int Version, bool Hits, bool IsCut)
    {
        public bool IsVisible => Alpha > 0 && !Bounds.IsEmpty;

        public bool LooksLike(in Entry other) =>
            Version == other.Version && ToPixels == other.ToPixels && Size == other.Size && Alpha == other.Alpha && Clip == other.Clip;

        public bool Covers(SKRectI area) =>
            Alpha >= 1 && Clip.Shape == null && ToPixels is { M12: 0, M21: 0 } && Graphic.IsOpaque && Inner(Bounds).Contains(area);

        public void Paint(SKCanvas canvas)
        {
            canvas.Save();
            if (IsCut)
                canvas.ClipRect(SKRectI.Round(Clip.Pixels));
            Clip.Shape?.Cut(canvas, Bounds);
            canvas.SetMatrix(new SKMatrix(ToPixels.M11, ToPixels.M21, ToPixels.M31, ToPixels.M12, ToPixels.M22, ToPixels.M32, 0, 0, 1));
            try
            {
                Graphic.Draw(new DrawContext(canvas, Size, Alpha, new Vector2(ToPixels.M11, ToPixels.M12).Length()));
            }
            catch (Exception exception)
            {
                Graphic.Fail(exception);
            }
            canvas.Restore();
        }

        public Graphic? Hit(Vector2 pixel)
        {
            if (!Hits || !Graphic.CatchesPointer || !Clip.Pixels.Contains(pixel.X, pixel.Y) || !Matrix3x2.Invert(ToPixels, out var back))
                return null;
            var point = Vector2.Transform(pixel, back);
            if (point.X < 0 || point.Y < 0 || point.X >= Size.X || point.Y >= Size.Y)
                return null;
            return Graphic is Baked baked ? baked.Hit(point) : Graphic;
        }

        // The pixels that are surely covered: pixels at the edge may be covered in part, and rounding may move the box by a pixel.
        private SKRectI Inner(SKRectI bounds)
        {
            float left = ToPixels.M31, top = ToPixels.M32, right = left + Size.X * ToPixels.M11, bottom = top + Size.Y * ToPixels.M22;
            var whole = new SKRectI((int)MathF.Ceiling(left) + 1, (int)MathF.Ceiling(top) + 1, (int)MathF.Floor(right) - 1, (int)MathF.Floor(bottom) - 1);
            return SKRectI.Intersect(whole, bounds);
        }
    }
}
