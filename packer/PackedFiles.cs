using System.IO.Compression;
using Corvelle.Engine;

namespace Corvelle.Packer;

/// <summary>The files that were made from one source file.</summary>
internal sealed class PackedFiles(string target, string source)
{
    private const string Compressed = ".gz";

    private readonly List<string> _resources = [];

    /// <summary>As the manifests list it: content path, then hash and type.</summary>
    public Json Network { get; private init; } = new();

    public IEnumerable<string> Paths =>
    [
        .. Network.Members.Select(entry => NetworkPath(entry.Key, entry.Value["hash"].Text!)),
        .. _resources.Select(ResourcePath),
    ];

    /// <summary>Returns the files made by an earlier run, if the source is unchanged and they still exist; otherwise null.</summary>
    public static PackedFiles? Known(string target, Json entry, string source)
    {
        if (entry["source"].Text != source)
            return null;
        var files = new PackedFiles(target, source) { Network = entry["network"] };
        files._resources.AddRange(entry["resources"].Items.Select(item => item.Text!));
        return files.Paths.All(File.Exists) ? files : null;
    }

    /// <summary>Puts a file on the content network.</summary>
    public void Offer(string path, string type, byte[] content)
    {
        string hash = MD5.Md5Sum32(content);
        string file = NetworkPath(path, hash);
        Write(file, Path.GetExtension(file) == Compressed ? Compress(content) : content);
        Network[path] = new Json { ["hash"] = hash, ["type"] = type };
    }

    /// <summary>Puts a copy into the app.</summary>
    public void BuildIn(string path, byte[] content)
    {
        Write(ResourcePath(path), content);
        _resources.Add(path);
    }

    /// <summary>A text that the app has from the start, and takes anew from the network when it has changed.</summary>
    public void Share(string path, byte[] content)
    {
        Offer(path, "Text", content);
        BuildIn(path, content);
    }

    public Json ToJson() => new()
    {
        ["source"] = source,
        ["network"] = Network,
        ["resources"] = Json.List([.. _resources.Select(path => (Json)path)]),
    };

    private static byte[] Compress(byte[] content)
    {
        using var compressed = new MemoryStream();
        using (var stream = new GZipStream(compressed, CompressionLevel.Optimal))
            stream.Write(content);
        return compressed.ToArray();
    }

    /// <summary>Pictures are stored compressed, as the server sends them. Otherwise they would be three times as large.</summary>
    private string NetworkPath(string path, string hash) =>
        Path.Join(target, "network", LocalContentManager.ConvertPathToCDN(path, hash)) + (path.EndsWith(".pvr", StringComparison.Ordinal) ? Compressed : "");

    private string ResourcePath(string path) => Path.Join(target, "resources", path);

    private static void Write(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + ".new", content);
        File.Move(path + ".new", path, overwrite: true);   // a running server finds the old file or the new one
    }
}
