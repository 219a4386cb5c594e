/*
 * Sorts a demo file by its place in the folders and converts it to what the app and the network
 * need. The constructor reads and hashes the content, so that DemoPacker can compare the hash with
 * its index before anything is converted. Only when the earlier result can't be used does it call
 * PackInto, which chooses the conversion by Kind. The results go to the given PackedFiles, through
 * Offer for the network and BuildIn for the app.
 */
using SkiaSharp;

namespace Corvelle.Packer;

internal enum SourceKind { Background, Won, Foreground, Figure, Sound, Menu, Other }

/// <summary>A file of the demo. Its folder says what it is, its name is the one that stories use.</summary>
internal sealed class Source
{
    private const string Picture = "Texture", Text = "Text", BlurredFolder = "bg_flou";

    private readonly byte[] _content;

    public Source(string demo, string file)
    {
        File = file;
        // The index of packed files uses this path as its key, and the code below splits it at
        // slashes, so Windows separators are replaced.
        Path = System.IO.Path.GetRelativePath(demo, file).Replace('\\', '/');
        Name = System.IO.Path.GetFileNameWithoutExtension(file);
        string[] parts = Path.Split('/');
        Universe = parts[0];
        // Anything under menu counts, at any depth; the rest needs exactly three parts. So
        // rome/sounds/bell.ogg is a Sound of the universe rome, but rome/sounds/old/bell.ogg has
        // four parts and is Other.
        Kind = parts[0] == "menu" ? SourceKind.Menu : parts.Length != 3 ? SourceKind.Other : parts[1] switch
        {
            "backgrounds" => SourceKind.Background,
            "won" => SourceKind.Won,
            "foregrounds" => SourceKind.Foreground,
            "figures" => SourceKind.Figure,
            "sounds" => SourceKind.Sound,
            _ => SourceKind.Other,
        };
        // DemoPacker drops the kind Other, so such files aren't read. The others stay in memory,
        // and Size, by which they are ordered, comes from here.
        _content = Kind == SourceKind.Other ? [] : System.IO.File.ReadAllBytes(file);
        Hash = MD5.Md5Sum32(_content);
    }

    public string File { get; }

    /// <summary>Within the demo.</summary>
    public string Path { get; }

    public string Name { get; }

    public string Universe { get; }

    /// <summary>
    /// Name under which the app finds the file, regardless of case and extension. It
    /// must be unique: for a figure within its universe, otherwise in the whole demo.
    /// </summary>
    public string Id => Kind switch
    {
        SourceKind.Menu => System.IO.Path.ChangeExtension(Path, null),
        SourceKind.Figure => $"{Kind} {Universe} {Name}",
        _ => $"{Kind} {Name}",
    };

    public SourceKind Kind { get; }

    public string Hash { get; }

    public int Size => _content.Length;

    /// <summary>Paths, without extension, that the app requests from the content network for a chapter that uses this file.</summary>
    public IEnumerable<string> Keys => Kind switch
    {
        SourceKind.Background => [$"{Universe}/assets/bg/{Name}-etc", $"{Universe}/assets/bg_flou/{Name}-etc"],
        SourceKind.Won => [$"{Universe}/assets/gain/{Name}-etc"],
        SourceKind.Figure => [$"CH/{Universe}/{Name}", $"CH/{Universe}/{Name}.layers", $"CH/{Universe}/{Name}_{Atlas.Page}-etc"],
        SourceKind.Sound => [$"{Universe}/assets/sounds/{Name}"],
        _ => [],
    };

    /// <summary>
    /// ChapterPictures finds the thumbnail again by this name. The path names no universe, which
    /// works because Id keeps the names of backgrounds unique in the whole demo.
    /// </summary>
    public static string SmallBackground(string name) => $"bg_small/{name}.jpg";

    /// <summary>
    /// DemoPacker calls this on several threads, each with its own source and PackedFiles. After an
    /// InvalidDataException or XmlException it goes on, and keeps what was added to files before.
    /// </summary>
    public void PackInto(PackedFiles files)
    {
        string extension = System.IO.Path.GetExtension(File);
        switch (Kind)
        {
            case SourceKind.Background:
                using (var sharp = Pictures.Open(_content))
                using (var blurred = Pictures.Blur(sharp))
                using (var small = Pictures.Small(sharp))
                {
                    files.BuildIn(SmallBackground(Name), Pictures.Jpeg(small));
                    Offer(files, "bg", sharp);
                    Offer(files, BlurredFolder, blurred);
                }
                break;
            case SourceKind.Won:
                using (var picture = Pictures.Open(_content))
                using (var small = Pictures.SmallWon(picture))
                {
                    Offer(files, "gain", picture);
                    Offer(files, "gain_small", small);
                }
                break;
            case SourceKind.Foreground:
                // Foregrounds are only built in, as PNG, because a JPEG would lose their
                // transparency.
                using (var picture = Pictures.Open(_content))
                    files.BuildIn($"fg/{Name}.png", Pictures.Png(picture));
                break;
            case SourceKind.Figure:
                PackFigure(files);
                break;
            case SourceKind.Sound:
                files.Offer($"{Universe}/assets/sounds/{Name}{extension}", "Audio", _content);
                files.BuildIn($"sounds/{Name}{extension}", _content);
                break;
            case SourceKind.Menu:
                files.BuildIn($"files/{Path["menu/".Length..]}", _content);
                break;
        }
    }

    private void Offer(PackedFiles files, string folder, SKBitmap picture)
    {
        // PackedFiles compresses a .pvr on disk and adds .gz to its name there, but the manifest
        // keeps this path and the hash of the uncompressed bytes.
        files.Offer($"{Universe}/assets/{folder}/{Name}-etc.pvr", Picture, Pictures.Pvr(picture));
        if (folder == BlurredFolder)             // it is shown four times larger, so that the blocks of a JPEG would be visible
            files.BuildIn($"{folder}/{Name}.png", Pictures.Png(picture));
        else
            files.BuildIn($"{folder}/{Name}.jpg", Pictures.Jpeg(picture));
    }

    private void PackFigure(PackedFiles files)
    {
        string path = $"CH/{Universe}/{Name}";
        using var figure = new Figure(Name, _content);
        // A drawing without named groups, or with only empty ones, has no layers. It is built in
        // as one picture and not offered to the network. It is drawn from the original bytes, so
        // groups that Figure has hidden don't matter.
        if (figure.Layers.Count == 0)
        {
            using var whole = Pictures.Open(_content);
            files.BuildIn($"{path}.png", Pictures.Png(whole));
            return;
        }
        using var atlas = new Atlas(figure.Layers);
        byte[] places = System.Text.Encoding.UTF8.GetBytes(atlas.Places.ToString());
        byte[] layers = System.Text.Encoding.UTF8.GetBytes(figure.LayerMap.ToString());
        files.Offer($"{path}.json", "Character", places);
        files.Offer($"{path}.layers.json", Text, layers);
        files.Offer($"{path}_{Atlas.Page}-etc.pvr", Picture, Pictures.Pvr(atlas.Picture));
        files.BuildIn($"{path}.json", places);
        files.BuildIn($"{path}.layers.json", layers);
        files.BuildIn($"{path}_{Atlas.Page}.png", Pictures.Png(atlas.Picture));
    }
}
