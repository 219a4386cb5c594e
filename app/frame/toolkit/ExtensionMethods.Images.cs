using Corvelle.Engine;

namespace Corvelle;

/// <summary>Methods that fade in pictures as soon as they are loaded, and crop them.</summary>
internal static partial class ExtensionMethods
{
    private static readonly CubicBezierCurve _cubicBezierCurveEaseOut = CubicBezierCurve.EaseOut;

    /// <summary>
    /// Shows a sprite at once and fades it in from the picture's present colour, which callers make transparent first.
    /// The fade continues if the caller is deactivated. Without a sprite nothing happens, and the callback is never called.
    /// </summary>
    /// <param name="time">Seconds.</param>
    public static void DisplayAsyncSprite(this Picture? image, Sprite? sprite, Action? callback, float alphaTarget, float time)
    {
        if (image != null && sprite != null)
            VantorRoutineHost.Start(FadeIn(image, sprite, callback, alphaTarget, time));
    }

    /// <summary>The callback is called once, after the last fade, and never if one of the pictures is null.</summary>
    public static void DisplayAsyncSprite(this Picture?[] images, Sprite? sprite, Action? callback, float alphaTarget, float time)
    {
        int done = 0;
        void CountDone()
        {
            if (++done == images.Length)
                callback?.Invoke();
        }
        foreach (var image in images)
            image.DisplayAsyncSprite(sprite, CountDone, alphaTarget, time);
    }

    /// <summary>Clears the picture, requests a sprite and fades it in when it is loaded: <c>_image.Expect(show => game.GetAsyncLogo(show))</c>.</summary>
    public static void Expect(this Picture image, Action<Action<Sprite?>> ask, float alpha = 1) =>
        image.Expect(ask, sprite => image.DisplayAsyncSprite(sprite, null, alpha, Theme.ArriveTime));

    /// <summary>The largest part of a sprite's texture that has the shape of the picture.</summary>
    /// <param name="xPivot">Which part of a texture to keep if it is too wide: 0 the left, 1 the right.</param>
    /// <param name="yPivot">Which part to keep if it is too high: 0 the lower, 1 the upper.</param>
    public static PixelRect GetCropSpriteRect(Sprite sprite, Picture image, float xPivot, float yPivot = 1)
    {
        float width = sprite.Texture.Width, height = sprite.Texture.Height;
        float fitting = height * image.Rect.Width / image.Rect.Height;
        if (fitting <= width)
            return new((width - fitting) * xPivot, 0, fitting, height);
        float band = height * width / fitting;
        return new(0, (height - band) * yPivot, width, band);
    }

    /// <summary>Copies a part of a texture, whose position is counted from the lower left corner. Null if the part is outside of the texture.</summary>
    /// <param name="top">Counted from the lower edge of the texture, like that of a <see cref="PixelRect"/>.</param>
    public static Texture? CropTexture(Texture source, int left, int top, int width, int height)
    {
        var (x, columns) = Inside(left, width, source.Width);
        var (y, rows) = Inside(top, height, source.Height);
        if (columns < 1 || rows < 1)
            return null;
        const int pixel = 4;
        byte[] from = source.ReadPixels(), to = new byte[pixel * columns * rows];
        for (int row = 0; row < rows; row++)
            from.AsSpan(pixel * ((y + row) * source.Width + x), pixel * columns).CopyTo(to.AsSpan(pixel * row * columns));
        return Texture.FromPixels(source.Name, columns, rows, to);
    }

    private static (int Start, int Length) Inside(int start, int length, int all)
    {
        int first = Math.Max(start, 0);
        return (first, Math.Min(start + length, all) - first);
    }

    private static async Coroutine FadeIn(Picture image, Sprite sprite, Action? callback, float alphaTarget, float time)
    {
        var from = image.Color;
        var to = from.WithAlpha(alphaTarget);
        image.Sprite = sprite;
        image.Owner.Get<AspectRatioFitterUpdaterProcessScript>()?.LaunchProcess();
        for (float t = 0; t < 1; t += Host.FrameLength / time)
        {
            if (!Component.Alive(image))
                return;
            image.Color = Color.Lerp(from, to, _cubicBezierCurveEaseOut.GetPoint(t).Y);
            await Wait.Frame;
        }
        if (Component.Alive(image))
        {
            image.Color = to;
            image.ForceRefreshComponent(0);
        }
        callback?.Invoke();
    }
}
