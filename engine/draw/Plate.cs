using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A run of entries as one picture of the window's size. The lowest one holds the ground too.</summary>
internal sealed class Plate
{
    private readonly ScaledPicture _picture;
    private readonly SKSurface _surface;
    private readonly bool _hasGround;
    private readonly Damage _areas = new();
    private Graphic? _first, _last;
    private int _count;
    private long _madeAt;

    public Plate(ScaledPicture picture, Color? ground)
    {
        _picture = picture;
        _surface = _picture.Open();
        _hasGround = ground != null;
        _surface.Canvas.Clear((SKColor)(ground ?? Color.Clear));
    }

    public int First { get; private set; }

    public int End => First + _count;

    /// <summary>Holds the beginning of this run, as it still is.</summary>
    public bool Serves(DisplayList list, int first, int end, SKSizeI window)
    {
        if (_hasGround != (first == 0) || _count > end - first || _picture.Width != window.Width || _picture.Height != window.Height
            || list.Entries[first].Graphic != _first || list.Entries[first + _count - 1].Graphic != _last)
            return false;
        for (int i = first; i < first + _count; i++)
        {
            if (list.Entries[i].Graphic.ChangedAt >= _madeAt)
                return false;
        }
        return true;
    }

    /// <summary>Paints what the run holds beyond the picture.</summary>
    public void Extend(DisplayList list, int first, int end)
    {
        First = first;
        if (end == End)
            return;
        for (int i = End; i < end; i++)
        {
            if (!list.Entries[i].IsVisible)
                continue;
            list.Entries[i].Paint(_surface.Canvas);
            _areas.Add(list.Entries[i].Bounds);
        }
        (_first, _last, _count, _madeAt) = (list.Entries[first].Graphic, list.Entries[end - 1].Graphic, end - first, Painter.Epoch);
    }

    public void Paint(SKCanvas canvas, SKRectI area, SKPaint paint)
    {
        if (_hasGround)
        {
            canvas.DrawImage(_picture.Image, 0, 0, SKSamplingOptions.Default, paint);
            return;
        }
        foreach (var part in _areas.Areas)
        {
            var seen = SKRectI.Intersect(part, area);
            if (seen.IsEmpty)
                continue;
            canvas.Save();
            canvas.ClipRect(seen);
            canvas.DrawImage(_picture.Image, 0, 0, SKSamplingOptions.Default, paint);
            canvas.Restore();
        }
    }

    /// <summary>Ends it and gives its picture back.</summary>
    public ScaledPicture Release()
    {
        _surface.Dispose();
        return _picture;
    }
}
