/*
 * Softens a picture by averaging colours along one axis at a time, which takes fewer reads than a
 * full square. FastBlur feeds the result of each BlurImage pass into the next. For each pixel,
 * ResetPixel, AddPixel and CalcPixel must run in that order, and they share the sums in the
 * fields, so one instance can't blur two images at once.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Blurs a texture on the processor. Each pixel becomes the average of its neighbours, first in rows, then in columns.</summary>
internal sealed class Blur
{
    private const int Pixel = 4;

    private float _avgR, _avgG, _avgB;
    private float _blurPixelCount;

    public Texture FastBlur(Texture image, int radius, int iterations)
    {
        for (int i = 0; i < iterations; i++)
            image = BlurImage(BlurImage(image, radius, horizontal: true), radius, horizontal: false);
        return image;
    }

    /// <summary>
    /// The size must be at least 1, or nothing is added and CalcPixel divides 0 by 0. The result is
    /// opaque, whatever the source's alpha.
    /// </summary>
    public Texture BlurImage(Texture image, int blurSize, bool horizontal)
    {
        byte[] from = image.ReadPixels(), to = new byte[from.Length];
        var (lines, length) = horizontal ? (image.Height, image.Width) : (image.Width, image.Height);
        var (across, along) = horizontal ? (image.Width, 1) : (1, image.Width);
        for (int line = 0; line < lines; line++)
        {
            for (int at = 0; at < length; at++)
            {
                ResetPixel();
                // With a size of 3, pixel 5 averages 5, 6, 7 and 5, 4, 3. Near the ends fewer
                // pixels are added, hence the count.
                for (int i = at; i < Math.Min(at + blurSize, length); i++)
                    AddPixel(from.AsSpan(Pixel * (line * across + i * along), Pixel));
                for (int i = at; i > Math.Max(at - blurSize, 0); i--)
                    AddPixel(from.AsSpan(Pixel * (line * across + i * along), Pixel));
                CalcPixel();
                ReadOnlySpan<byte> average = [(byte)_avgR, (byte)_avgG, (byte)_avgB, byte.MaxValue];
                average.CopyTo(to.AsSpan(Pixel * (line * across + at * along)));
            }
        }
        return Texture.FromPixels(image.Name, image.Width, image.Height, to);
    }

    public void ResetPixel() => _avgR = _avgG = _avgB = _blurPixelCount = 0;

    /// <param name="color">Red, green, blue and whatever follows.</param>
    public void AddPixel(ReadOnlySpan<byte> color)
    {
        _avgR += color[0];
        _avgG += color[1];
        _avgB += color[2];
        _blurPixelCount++;
    }

    public void CalcPixel()
    {
        _avgR /= _blurPixelCount;
        _avgG /= _blurPixelCount;
        _avgB /= _blurPixelCount;
    }
}
