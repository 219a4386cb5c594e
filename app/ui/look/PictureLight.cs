using System.Runtime.CompilerServices;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Finds the colour that a picture throws on the page below it: that of its bright parts, dimmed.</summary>
internal static class PictureLight
{
    private const int Step = 9;                  // every so many pixels are enough
    private const float Strength = 0.42f;

    private static readonly PerRun<ConditionalWeakTable<Texture, object>> _known = new(static () => []);

    /// <summary>At once for a picture that was asked about before.</summary>
    public static void Find(Sprite sprite, Action<Color> found)
    {
        var known = _known.Value;
        if (known.TryGetValue(sprite.Texture, out object? color))
        {
            found((Color)color);
            return;
        }
        MainThread.Run(() => Measure(sprite.Texture), light =>
        {
            known.AddOrUpdate(sprite.Texture, light);
            found(light);
        });
    }

    private static Color Measure(Texture texture)
    {
        byte[] pixels = texture.ReadPixels();
        var (r, g, b) = (0.0, 0.0, 0.0);
        for (int at = 0; at + 3 < pixels.Length; at += 4 * Step)
        {
            double bright = Math.Max(pixels[at], Math.Max(pixels[at + 1], pixels[at + 2])) / 255.0;
            double dark = Math.Min(pixels[at], Math.Min(pixels[at + 1], pixels[at + 2])) / 255.0;
            // Lamps count more than large faint areas, and white has no colour to give.
            double weight = Math.Pow(bright, 6) * Math.Pow(bright - dark, 2);
            (r, g, b) = (r + weight * pixels[at], g + weight * pixels[at + 1], b + weight * pixels[at + 2]);
        }
        double most = Math.Max(r, Math.Max(g, b));
        if (most == 0)
            return Color.Black;
        // A mean is always greyer than what one remembers of the picture.
        float Part(double value) => (float)Math.Pow(value / most, 1.8) * Strength;
        return new(Part(r), Part(g), Part(b));
    }
}
