using System.Xml.Linq;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle.Packer;

/// <summary>
/// Splits the drawing of a figure into layers. Its named groups are the layers, with the last one in front. Named groups
/// within a named group are alternatives: mouths, eyes, brows, and the lids that blink.
/// </summary>
internal sealed class Figure : IDisposable
{
    public const string RestingFace = "calm";
    private const int DoublingHeight = 512;      // in pixels; a layer of exactly this height would make the app double the size of the figure

    private readonly string _name;
    private readonly XElement _drawing;
    private SKRectI _size;                       // taken from the rendered picture, because a drawing may state its size with a unit, or only as a view box

    public Figure(string name, byte[] file)
    {
        _name = name;
        _drawing = XElement.Load(new MemoryStream(file));
        foreach (var layer in Named(_drawing).SelectMany(part => Named(part).DefaultIfEmpty(part)))
            Show(layer, false);
        var entries = Json.List();
        foreach (var part in Named(_drawing).Reverse().ToList())
        {
            string id = IdOf(part);
            if (!Named(part).Any())
                AddLayer(entries, part, id);
            else
            {
                var choices = Json.List();
                foreach (var choice in Named(part).Reverse().ToList())
                    AddLayer(choices, choice, $"{id}/{ChoiceName(choice)}");
                entries.Add(new Json { ["name"] = id, ["sprites"] = choices });
            }
        }
        LayerMap = new Json { ["bounds"] = Bounds(_size), ["sprites"] = entries };
    }

    public Dictionary<string, SKBitmap> Layers { get; } = [];

    /// <summary>The first entry stands in front.</summary>
    public Json LayerMap { get; }

    public void Dispose()
    {
        foreach (var picture in Layers.Values)
            picture.Dispose();
    }

    private static IEnumerable<XElement> Named(XElement parent) =>
        parent.Elements().Where(element => element.Name.LocalName == "g" && element.Attribute("id") != null);

    private static string IdOf(XElement part) => (string)part.Attribute("id")!;

    private static void Show(XElement layer, bool isShown) => layer.SetAttributeValue("display", isShown ? null : "none");

    private static Json Bounds(SKRectI area) =>
        new() { ["left"] = area.Left, ["top"] = area.Top, ["right"] = area.Right, ["bottom"] = area.Bottom };

    /// <summary>Name of an alternative. The resting face also gets the figure's name, because it is shown when a story names no face.</summary>
    private string ChoiceName(XElement choice) => IdOf(choice).EndsWith($"-{RestingFace}") ? $"{IdOf(choice)}-{_name}$" : IdOf(choice);

    private void AddLayer(Json entries, XElement layer, string name)
    {
        Show(layer, true);
        using var whole = Pictures.Draw(new MemoryStream(System.Text.Encoding.UTF8.GetBytes(_drawing.ToString(SaveOptions.DisableFormatting))));
        Show(layer, false);
        _size = whole.Info.Rect;
        var area = Painted(whole);
        if (area.Width <= 0)                      // an empty group
            return;
        if (area.Height == DoublingHeight)
            area.Bottom++;
        var picture = new SKBitmap(whole.Info.WithSize(area.Size));
        picture.Erase(SKColor.Empty);
        using (var canvas = new SKCanvas(picture))
            canvas.DrawBitmap(whole, -area.Left, -area.Top, SKSamplingOptions.Default);
        Layers[name] = picture;
        entries.Add(new Json { ["name"] = $"{name}.png", ["sprites"] = Json.Null, ["bounds"] = Bounds(area) });
    }

    /// <summary>The smallest area that holds all that can be seen.</summary>
    private static SKRectI Painted(SKBitmap picture)
    {
        var area = new SKRectI(picture.Width, picture.Height, 0, 0);
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        for (int y = 0; y < picture.Height; y++)
        {
            var row = pixels.Slice(y * picture.Width, picture.Width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            area.Left = Math.Min(area.Left, first);
            area.Right = Math.Max(area.Right, row.LastIndexOfAnyExcept(0u) + 1);
            area.Top = Math.Min(area.Top, y);
            area.Bottom = y + 1;
        }
        return area;
    }
}
