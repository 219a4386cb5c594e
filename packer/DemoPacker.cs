using Corvelle.Engine;

namespace Corvelle.Packer;

/// <summary>
/// Converts the demo for the app and the content network. In the target folder, <c>network/</c> is what the content network serves,
/// each file with its hash in its name, and <c>resources/</c> holds the copies that are built into the app.
/// Only what has changed is made again.
/// </summary>
public sealed class DemoPacker(string demo, string target)
{
    /// <summary>The <c>appName</c> of the multi-story and of the single-story app, as in <c>ConfigSettingsAsset</c>.</summary>
    private static readonly string[] _apps = ["Main", "Lantern"];

    private readonly string _index = Path.Join(target, "packed.json");
    private readonly string _lock = Path.Join(target, "packing.lock");

    /// <exception cref="InvalidDataException">Two files would have the same name in the app.</exception>
    public void Pack()
    {
        using var turn = WaitForTurn();
        var before = File.Exists(_index) ? Json.Parse(File.ReadAllText(_index), _index) : Json.None;
        string packer = DigestOfRecipe();
        var known = before["packer"].Text == packer ? before["sources"] : Json.None;
        // The largest files come first, because they take longest: otherwise the last one could keep a single core busy at the end.
        var sources = Directory.GetFiles(demo, "*", SearchOption.AllDirectories).Select(file => new Source(demo, file))
            .Where(source => source.Kind != SourceKind.Other).OrderByDescending(source => source.Size).ToArray();
        RefuseTwins(sources);
        var packed = new PackedFiles[sources.Length];
        Parallel.For(0, sources.Length, i => packed[i] = PackedFiles.Known(target, known[sources[i].Path], sources[i].Hash) ?? Make(sources[i]));

        var all = sources.Zip(packed).OrderBy(pair => pair.First.Path, StringComparer.Ordinal).ToList();
        var chapters = new PackedFiles(target, "");
        var stories = new Stories(Path.Join(demo, "stories"));
        var art = new ChapterArt(sources, target);
        new BookOrders(stories, art).WriteTo(chapters);
        new ChapterPictures(stories, sources, target).WriteTo(chapters);
        foreach (string prizes in Directory.GetFiles(Path.Join(demo, "stories"), "*.json"))     // prizes, which the game server reads as well
            chapters.Share($"files/config/{Path.GetFileName(prizes)}", File.ReadAllBytes(prizes));
        var manifest = new PackedFiles(target, "");
        WriteManifests(manifest, stories, [.. all.Select(pair => pair.Second), chapters]);
        RemoveOthers([.. packed, chapters, manifest]);
        foreach (var chapter in stories.Chapters)
            art.TellMissing(chapter);

        var index = new Json { ["packer"] = packer, ["sources"] = new Json() };
        foreach (var (source, files) in all)
            index["sources"][source.Path] = files.ToJson();
        File.WriteAllText(_index, index.ToString());
    }

    /// <summary>Digest of the files embedded in the packer: the code and package versions that determine its output. A change packs everything again.</summary>
    private static string DigestOfRecipe()
    {
        var assembly = typeof(DemoPacker).Assembly;
        using var recipe = new MemoryStream();
        foreach (string part in assembly.GetManifestResourceNames().Order(StringComparer.Ordinal))
            assembly.GetManifestResourceStream(part)!.CopyTo(recipe);
        return MD5.Md5Sum32(recipe.ToArray());
    }

    private static void RefuseTwins(IEnumerable<Source> sources)
    {
        var twins = from source in sources
                    orderby source.Path
                    group source.File by source.Id.ToUpperInvariant() into files
                    where files.Count() > 1
                    select $"{files.First()}: error : the app can't tell this file from {files.Last()}; rename one of them";
        if (string.Join('\n', twins) is { Length: > 0 } mistakes)
            throw new InvalidDataException(mistakes);
    }

    /// <summary>Two builds may pack at the same time: one waits, and then finds most of it done.</summary>
    private FileStream WaitForTurn()
    {
        Directory.CreateDirectory(target);
        while (true)
        {
            try
            {
                return new FileStream(_lock, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists(_lock))
            {
                Task.Delay(50).Wait();
            }
        }
    }

    private PackedFiles Make(Source source)
    {
        var files = new PackedFiles(target, source.Hash);
        try
        {
            source.PackInto(files);
        }
        catch (Exception exception) when (exception is InvalidDataException or System.Xml.XmlException)
        {
            Console.WriteLine($"{source.File}: warning : this file is left out, because it can't be read: {exception.Message}");
        }
        catch (Exception exception)
        {
            Console.WriteLine($"{source.File}: error : {exception.Message}");
            throw;
        }
        return files;
    }

    /// <summary>
    /// Writes the manifests of the content network, one for the library and one for each game, and those of the built-in
    /// copies, one for each app. They all list everything, because everything on the network is also built in.
    /// </summary>
    private void WriteManifests(PackedFiles manifest, Stories stories, IEnumerable<PackedFiles> packed)
    {
        var content = new Json();
        foreach (var (path, entry) in packed.SelectMany(files => files.Network.Members))
            content[path] = entry;
        var games = stories.Books.Select(book => book["game"]);
        byte[] list = System.Text.Encoding.UTF8.GetBytes(content.ToString());
        foreach (string name in games.Append("Main").Distinct())
            manifest.Offer($"config/{name}.online-contents.json", "Text", list);
        foreach (string app in _apps)
            manifest.BuildIn($"config/{app}.contents.json", list);
    }

    private void RemoveOthers(IEnumerable<PackedFiles> packed)
    {
        var wanted = packed.SelectMany(files => files.Paths).Append(_index).Append(_lock).Select(Path.GetFullPath).ToHashSet();
        foreach (string file in Directory.GetFiles(target, "*", SearchOption.AllDirectories))
        {
            if (!wanted.Contains(Path.GetFullPath(file)))
                File.Delete(file);
        }
    }
}
