using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// Caches its object and everything below as one picture in screen resolution, so that a card that only moves is drawn fast.
/// Only the areas of the picture that have changed are painted again.
/// </summary>
public sealed class Baked : Graphic
{
    private readonly DisplayList _list = new();
    private readonly Damage _damage = new();
    private readonly SKPaint _paint = new();
    private SKSurface? _surface;
    private ScaledPicture? _picture;
    private ScaledPicture? _faded;
    private SKSizeI _pixels;
    private float _scale;
    private int _border;                         // the room in whole pixels, so that the rectangle inside begins at a whole pixel
    private long _madeAt = -1;
    private float _room;

    /// <summary>How far the content extends beyond the rectangle, for example with shadows. In canvas units.</summary>
    public float Room
    {
        get => _room;
        set
        {
            _room = value;
            _madeAt = -1;
            Redraw();
        }
    }

    protected internal override float Bleed => _room;

    internal long DrawnAt { get; private set; }

    internal SKRectI Whole => new(0, 0, _pixels.Width, _pixels.Height);

    internal Matrix3x2 BoxToPicture => Matrix3x2.CreateScale(_scale) * Matrix3x2.CreateTranslation(_border, _border);

    /// <summary>Returns the list to fill with the visible graphics before <see cref="PaintPicture"/> is called; null if the picture is up to date.</summary>
    internal List<DisplayList.Entry>? BeginPicture(Vector2 size, float scale)
    {
        int border = (int)MathF.Ceiling(_room * scale);
        var pixels = new SKSizeI((int)MathF.Ceiling(size.X * scale) + 2 * border, (int)MathF.Ceiling(size.Y * scale) + 2 * border);
        DrawnAt = Painter.Epoch;
        bool isNew = _surface == null || _pixels != pixels || _scale != scale;
        if (!isNew && Owner.TouchedAt <= _madeAt)
            return null;
        _madeAt = Painter.Epoch;
        _damage.Clear();
        if (isNew)
        {
            Free();
            _picture = new ScaledPicture(Math.Max(1, pixels.Width), Math.Max(1, pixels.Height), isOpaque: false);
            _surface = _picture.Open();
            (_pixels, _scale, _border) = (pixels, scale, border);
            _damage.Add(Whole);
        }
        _list.Begin();
        return _list.Entries;
    }

    /// <summary>Paints what changed. True when the picture looks different now.</summary>
    internal bool PaintPicture()
    {
        _list.Compare(_damage);
        _damage.Limit(Whole);
        if (_damage.Areas.Count == 0)
            return false;
        foreach (var area in _damage.Areas)
            _list.Paint(_surface!.Canvas, area, Color.Clear);
        return true;
    }

    internal Graphic? Hit(Vector2 point) => _list.Hit(point * _scale + new Vector2(_border));

    /// <summary>Frees the picture; it is created again when needed.</summary>
    internal void Free()
    {
        _surface?.Dispose();
        _picture?.Free();
        _faded?.Free();
        (_picture, _faded, _surface) = (null, null, null);
        _list.Entries.Clear();
    }

    protected internal override void Draw(in DrawContext context)
    {
        if (_picture == null)
            return;
        float alpha = Color.A * context.Alpha;
        var image = alpha < 1 ? Fade(_picture, alpha) : _picture.Image;
        var matrix = context.Canvas.TotalMatrix;
        if (matrix is { SkewX: 0, SkewY: 0 } && matrix.ScaleX == _scale && matrix.ScaleY == _scale)
        {
            // Rounded to whole pixels, because drawing between pixels takes ten times longer and blurs the picture.
            context.Canvas.ResetMatrix();
            context.Canvas.DrawImage(image, MathF.Round(matrix.TransX) - _border, MathF.Round(matrix.TransY) - _border, SKSamplingOptions.Default, _paint);
            return;
        }
        float left = -_border / _scale;
        var box = new SKRect(left, left, left + _pixels.Width / _scale, left + _pixels.Height / _scale);
        context.Canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear), _paint);
    }

    /// <summary>Additive pixels have colour without alpha. Skia's calculation overflows when it fades these, so the picture is faded here.</summary>
    private SKImage Fade(ScaledPicture picture, float alpha)
    {
        _faded ??= new ScaledPicture(picture.Width, picture.Height, isOpaque: false);
        Pixels.Fade(picture.Span, _faded.Span, alpha);
        return _faded.Image;
    }

    protected override void OnCreate() => Host.Current.Painter.Track(this);

    protected override void OnDestroy()
    {
        Free();
        Host.Current.Painter.Forget(this);
    }
}
