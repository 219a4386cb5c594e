using System.Runtime.CompilerServices;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Finds the colour of the glow around a picture: that of its bright and colourful parts, dimmed.</summary>
internal static class PictureLight
{
    private const int Step = 9;                  // reads only every ninth pixel, which is enough
    private const float Strength = 0.42f;

    private static readonly PerRun<ConditionalWeakTable<Texture, object>> _known = new(static () => []);

    /// <summary>Calls back with the colour: at once for a texture that was measured before, otherwise later.</summary>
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
            // Small bright areas, such as lamps, count more than large dim ones. Grey and white don't count.
            double weight = Math.Pow(bright, 6) * Math.Pow(bright - dark, 2);
            (r, g, b) = (r + weight * pixels[at], g + weight * pixels[at + 1], b + weight * pixels[at + 2]);
        }
        double most = Math.Max(r, Math.Max(g, b));
        if (most == 0)
            return Color.Black;
        // Raises the saturation, because the mean colour is greyer than the picture appears.
        float Part(double value) => (float)Math.Pow(value / most, 1.8) * Strength;
        return new(Part(r), Part(g), Part(b));
    }
}
