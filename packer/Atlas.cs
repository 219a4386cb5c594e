using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Packer;

/// <summary>The layers of a figure side by side on one picture.</summary>
internal sealed class Atlas : IDisposable
{
    public const string Page = "0";

    private const int Gap = 2;                   // so that smooth edges don't touch their neighbours

    public Atlas(Dictionary<string, SKBitmap> layers)
    {
        // Rows from tall to low, as wide as the widest two layers.
        int width = layers.Values.Select(layer => layer.Width + Gap).OrderDescending().Take(2).Sum();
        var corners = new Dictionary<string, SKPointI>();
        int x = 0, y = 0, below = 0;
        foreach (var (name, layer) in layers.OrderByDescending(layer => layer.Value.Height).ThenBy(layer => layer.Key, StringComparer.Ordinal))
        {
            if (x + layer.Width > width)
                (x, y) = (0, below);
            corners[name] = new(x, y);
            x += layer.Width + Gap;
            below = Math.Max(below, y + layer.Height + Gap);
        }
        Picture = new SKBitmap(new SKImageInfo(width, below));
        Picture.Erase(SKColor.Empty);
        using var canvas = new SKCanvas(Picture);
        foreach (var (name, corner) in corners)
        {
            var layer = layers[name];
            canvas.DrawBitmap(layer, corner.X, corner.Y, SKSamplingOptions.Default);
            // Places are counted from the bottom of the page.
            Places[name] = new Json { ["x"] = corner.X, ["y"] = below - corner.Y - layer.Height, ["w"] = layer.Width, ["h"] = layer.Height, ["txt"] = Page };
        }
    }

    public SKBitmap Picture { get; }

    public Json Places { get; } = new();

    public void Dispose() => Picture.Dispose();
}
