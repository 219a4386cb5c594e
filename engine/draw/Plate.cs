using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>A cached picture of several consecutive entries of the display list, as large as the window. The lowest one includes the background.</summary>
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

    /// <summary>True if the plate contains the first entries of this run, and none of them has changed since.</summary>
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

    /// <summary>Paints the entries of the run that the plate doesn't contain yet.</summary>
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
        _first = list.Entries[first].Graphic;
        _last = list.Entries[end - 1].Graphic;
        _count = end - first;
        _madeAt = Painter.Epoch;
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

    /// <summary>Closes the plate and returns its picture for further use.</summary>
    public ScaledPicture Release()
    {
        _surface.Dispose();
        return _picture;
    }
}
