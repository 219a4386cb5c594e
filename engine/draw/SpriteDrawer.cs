using System.Numerics;
using SkiaSharp;

namespace Corvelle.Engine;

/// <summary>
/// Draws the sprite of one graphic. Each graphic that shows sprites has one, and calls it from its <c>Draw</c>.
/// The sprite is scaled and coloured once; from then on it is only copied, on whole pixels.
/// </summary>
public sealed class SpriteDrawer(Graphic graphic)
{
    private const int FramesToSettle = 4;
    private const float MostPixels = 6_000_000;
    private const float MostMagnified = 8;

    private readonly SKPaint _paint = new();
    private bool _isApart;
    private ScaledPictures.Key _key;
    private ScaledPictures.Key? _prepared;
    private ScaledPicture? _scaled;
    private ScaledPicture? _colored;
    private ColorMatrix _colors = ColorMatrix.Identity;
    private SKSizeI _wanted;
    private long _wantedSince;
    private (Vector2 Place, Vector2 Pixel)? _rest;

    /// <summary>True if the required size hasn't changed for some frames.</summary>
    internal bool HasSettled => Host.Current.FrameNumber - _wantedSince >= FramesToSettle;

    /// <summary>Draws a rectangle in the graphic's colour, for graphics without a sprite.</summary>
    public static void DrawPlain(in DrawContext context, SKRect box, in SpriteLook look)
    {
        var color = look.IsGrey ? look.Color.ToGrey() : look.Color;
        using var paint = new SKPaint { ColorF = color.WithAlpha(color.A * context.Alpha), IsAntialias = true };
        if (look.IsAdditive)
            paint.BlendMode = SKBlendMode.Plus;
        context.Canvas.DrawRect(look.Shape == SpriteShape.Filled ? Filled(box, look) : box, paint);
    }

    /// <summary>The box, rounded to the whole pixels that a sprite in it takes. Use it for anything that has to cover the sprite exactly.</summary>
    public static SKRect OnPixels(in SKMatrix matrix, SKRect box)
    {
        if (matrix is not { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 } || !matrix.TryInvert(out var back))
            return box;
        var corner = RoundPlace(Corner(matrix, box));
        return back.MapRect(SKRect.Create(corner.X, corner.Y, PixelsOf(box.Width * matrix.ScaleX), PixelsOf(box.Height * matrix.ScaleY)));
    }

    /// <param name="box">Where the sprite goes, in the units of the context.</param>
    public void Draw(in DrawContext context, Sprite? sprite, SKRect box, in SpriteLook look)
    {
        // An invisible sprite needs no scaled picture yet: another thread may still be working on it.
        if (sprite == null || box.Width <= 0 || box.Height <= 0 || look.Color.A * context.Alpha <= 0)
            return;
        // A snapshot gets a drawer of its own, so that this one keeps its picture in the size for the window.
        if (Host.Current.Painter.PaintsApart && !_isApart)
        {
            new SpriteDrawer(graphic) { _isApart = true }.Draw(context, sprite, box, look);
            return;
        }
        if (!sprite.Texture.IsReady)
            sprite.Texture.TellWhenReady(graphic);
        if (sprite.Texture.Image is not { } image)
            return;
        var canvas = context.Canvas;
        var matrix = canvas.TotalMatrix;
        bool isUpright = matrix is { SkewX: 0, SkewY: 0 };
        var scale = new Vector2(new Vector2(matrix.ScaleX, matrix.SkewY).Length(), new Vector2(matrix.SkewX, matrix.ScaleY).Length());
        if (scale.X == 0 || scale.Y == 0)
            return;
        var whole = box;
        var key = Describe(sprite, image, look, isUpright ? matrix : SKMatrix.Identity, scale.X);
        if (key.Shape == SpriteShape.Simple)
            box = Part(box, sprite.Area, key.Area);
        if (box.Width <= 0 || box.Height <= 0)
            return;
        bool isExact = Choose(key, image, new Vector2(box.Width, box.Height) * scale);
        var picture = Colored(look);
        var color = look.Color.WithAlpha(look.Color.A * context.Alpha);
        canvas.Save();
        if (look.Shape == SpriteShape.Filled)
            canvas.ClipRect(Filled(whole, look));
        if (isExact && isUpright)
            DrawWhole(canvas, picture, Snap(Corner(matrix, box)), color, look.IsAdditive);
        else
            DrawStretched(canvas, picture, box, isUpright, color, look.IsAdditive);
        canvas.Restore();
    }

    /// <summary>
    /// Returns whether the sprite can be drawn with this matrix without being scaled first. If not, another thread scales
    /// it, but only once: if the matrix has changed by then, the picture is stretched at first.
    /// </summary>
    internal bool Prepare(Sprite sprite, SKRect box, in SpriteLook look, in SKMatrix matrix)
    {
        if (sprite.Texture.Image is not { } image)
            return sprite.Texture.IsReady;
        var scale = new Vector2(Math.Abs(matrix.ScaleX), Math.Abs(matrix.ScaleY));
        var key = Describe(sprite, image, look, matrix, scale.X);
        box = Part(box, sprite.Area, key.Area);
        if (box.Width <= 0 || box.Height <= 0 || scale.X == 0 || scale.Y == 0)
            return true;
        key = Fit(key, new Vector2(box.Width, box.Height) * scale).Key;
        if (_scaled is { IsFreed: false } && IsResized(_key, key))
            return true;
        if (_prepared is not { } wanted || !IsResized(wanted, key))
            _prepared = wanted = key;
        var pictures = Services.Get<ScaledPictures>();
        if (!pictures.IsMade(wanted, image, null))
            return false;
        _prepared = null;
        if (pictures.Find(wanted) is { } made)
            Take(wanted, made);
        return true;
    }

    /// <summary>Requests a redraw at the final size. Returns the number of pixels that have to be scaled for it.</summary>
    internal int Settle()
    {
        _wantedSince -= FramesToSettle;
        graphic.Redraw();
        return _wanted.Width * _wanted.Height;
    }

    /// <summary>Marks the scaled picture as still in use. If the graphic is no longer drawn, it frees the graphic's own copy and returns false.</summary>
    internal bool StaysInView(long epoch)
    {
        if (graphic.IsListed)
        {
            if (_scaled != null)
                _scaled.SeenAt = epoch;
            return true;
        }
        _colored?.Free();
        (_scaled, _colored) = (null, null);
        return false;
    }

    /// <summary>The cache key of the required picture, still without its size.</summary>
    private static ScaledPictures.Key Describe(Sprite sprite, SKImage image, in SpriteLook look, in SKMatrix matrix, float scale)
    {
        var (mirrorsX, mirrorsY) = (matrix.ScaleX < 0, matrix.ScaleY < 0);
        return look.Shape switch
        {
            SpriteShape.Sliced when sprite.Borders != default =>
                new(sprite.Texture, sprite.Area, 0, 0, SpriteShape.Sliced, sprite.Borders, look.Scale * scale, mirrorsX, mirrorsY),
            SpriteShape.Tiled => new(sprite.Texture, sprite.Area, 0, 0, SpriteShape.Tiled, default, look.Scale * scale, mirrorsX, mirrorsY),
            _ => new(sprite.Texture, sprite.SeenArea(image), 0, 0, SpriteShape.Simple, default, 0, mirrorsX, mirrorsY),
        };
    }

    /// <summary>True if only the size differs, so that the old picture may be stretched.</summary>
    private static bool IsResized(in ScaledPictures.Key before, in ScaledPictures.Key now) =>
        now.Shape == SpriteShape.Simple && now == before with { Width = now.Width, Height = now.Height };

    /// <summary>Adds the size to a key. The factor is below 1 if a smaller picture is to be stretched, as for very large or much magnified sprites.</summary>
    private static (ScaledPictures.Key Key, float Factor) Fit(ScaledPictures.Key key, Vector2 size)
    {
        float factor = Math.Min(1, MathF.Sqrt(MostPixels / (size.X * size.Y)));
        if (key.Shape == SpriteShape.Simple)
            factor = Math.Min(factor, MostMagnified * Math.Max(key.Area.Width / size.X, key.Area.Height / size.Y));
        int width = PixelsOf(size.X * factor), height = PixelsOf(size.Y * factor);
        return (key with { Width = width, Height = height, Scale = key.Scale * factor }, factor);
    }

    private static int PixelsOf(float length) => Math.Max(1, (int)MathF.Ceiling(length - 0.01f));

    private static Vector2 RoundPlace(Vector2 place) => new(MathF.Floor(place.X + 0.5f), MathF.Floor(place.Y + 0.5f));

    /// <summary>Chooses the picture of the right size. Returns false if a picture of another size has to be stretched, as while the size is changing.</summary>
    private bool Choose(ScaledPictures.Key key, SKImage image, Vector2 size)
    {
        (key, float factor) = Fit(key, size);
        var (width, height) = (key.Width, key.Height);
        var pictures = Services.Get<ScaledPictures>();
        bool isNew = _scaled is not { IsFreed: false };
        if (_wanted != new SKSizeI(width, height))
        {
            _wanted = new(width, height);
            _wantedSince = Host.Current.FrameNumber;
        }
        if (!isNew && key == _key)
            return factor == 1;
        if (!isNew && IsResized(_key, key))
        {
            if (!HasSettled)
                pictures.Settle(this);
            if (!HasSettled || !pictures.IsMade(key, image, graphic.Redraw))
                return false;
        }
        Take(key, pictures.Get(key, image));
        return factor == 1;
    }

    private void Take(in ScaledPictures.Key key, ScaledPicture picture)
    {
        _key = key;
        _scaled = picture;
        _scaled.SeenAt = Painter.Epoch;
        _rest = null;
        _colors = ColorMatrix.Identity;
        if (!_isApart)
            Services.Get<ScaledPictures>().Track(this);
    }

    /// <summary>The picture in the colours of this graphic: a copy, unless its colours stay the same.</summary>
    private ScaledPicture Colored(in SpriteLook look)
    {
        var colors = ColorMatrix.Identity;
        if (!look.IsAdditive && look.Color.WithAlpha(1) != Color.White)
            colors = ColorMatrix.Tint(look.Color.WithAlpha(1));
        if (look.IsGrey)
            colors = ColorMatrix.Grey.Then(colors);
        if (look.Mood != null)
            colors = colors.Then(look.Mood.Matrix);
        if (colors == ColorMatrix.Identity)
            return _scaled!;
        if (_colored == null || _colored.Width != _scaled!.Width || _colored.Height != _scaled.Height || _colored.IsOpaque != _scaled.IsOpaque)
        {
            _colored?.Free();
            _colored = new ScaledPicture(_scaled!.Width, _scaled.Height, _scaled.IsOpaque);
            _colors = ColorMatrix.Identity;
        }
        if (_colors != colors)
            Pixels.Recolor(_scaled, _colored, colors);
        _colors = colors;
        return _colored;
    }

    private void DrawWhole(SKCanvas canvas, ScaledPicture picture, Vector2 pixel, Color color, bool isLight)
    {
        canvas.ResetMatrix();
        using var copier = new PixelCopier(canvas, _paint, isLight);
        copier.Draw(picture, (int)pixel.X, (int)pixel.Y, color);
    }

    private void DrawStretched(SKCanvas canvas, ScaledPicture picture, SKRect box, bool isUpright, Color color, bool isLight)
    {
        _paint.ColorF = Color.White.WithAlpha(isLight ? 1 : color.A);
        if (isUpright)
        {
            box = canvas.TotalMatrix.MapRect(box);             // the picture is mirrored already
            canvas.ResetMatrix();
        }
        if (isUpright && !isLight)
        {
            var seen = SKRectI.Intersect(SKRectI.Round(box), canvas.DeviceClipBounds);
            if (seen.Width < 1 || seen.Height < 1)
                return;
            var stretched = Services.Get<ScaledPictures>().Scratch(seen.Width, seen.Height, picture.IsOpaque);
            Stretcher.Stretch(picture, box, stretched, seen);
            canvas.ClipRect(seen);                             // hides the unused rest of the picture, because drawing only a part of it is slow in Skia
            canvas.DrawImage(stretched.Image, seen.Left, seen.Top, SKSamplingOptions.Default, _paint);
            return;
        }
        using var light = isLight ? picture.ToLight(color) : null;
        _paint.IsAntialias = !isUpright;
        canvas.DrawImage((light ?? picture).Image, box, new SKSamplingOptions(SKFilterMode.Linear), _paint);
        _paint.IsAntialias = false;
    }

    /// <summary>
    /// Rounds a position to whole pixels. On the stage, movements are rounded relative to the first position, so that all
    /// layers of a figure move together.
    /// </summary>
    private Vector2 Snap(Vector2 place)
    {
        if (graphic is not StageGraphic)
            return RoundPlace(place);
        var (from, pixel) = _rest ??= (place, RoundPlace(place));
        return pixel + RoundPlace(place - from);
    }

    private static Vector2 Corner(in SKMatrix matrix, SKRect box) => new(
        matrix.TransX + matrix.ScaleX * (matrix.ScaleX < 0 ? box.Right : box.Left),
        matrix.TransY + matrix.ScaleY * (matrix.ScaleY < 0 ? box.Bottom : box.Top));

    /// <summary>Where a part of the sprite lies in the box of the whole.</summary>
    private static SKRect Part(SKRect box, PixelRect whole, PixelRect part)
    {
        float across = box.Width / whole.Width, down = box.Height / whole.Height;
        float left = box.Left + (part.X - whole.X) * across, bottom = box.Bottom - (part.Y - whole.Y) * down;
        return new(left, bottom - part.Height * down, left + part.Width * across, bottom);
    }

    private static SKRect Filled(SKRect box, in SpriteLook look)
    {
        float fill = Math.Clamp(look.Fill, 0, 1);
        return look.From switch
        {
            FillSide.Right => box with { Left = box.Right - box.Width * fill },
            FillSide.Bottom => box with { Top = box.Bottom - box.Height * fill },
            FillSide.Top => box with { Bottom = box.Top + box.Height * fill },
            _ => box with { Right = box.Left + box.Width * fill },
        };
    }
}
