namespace Corvelle;

/// <summary>Where the packer has put the demo.</summary>
internal static class PackedContent
{
    private const string Mark = "packed.json";

    /// <summary>Searched beside the program and in the folders above it, such as the repository. Null if the demo wasn't packed.</summary>
    public static string? Folder { get; } = Find();

    private static string? Find()
    {
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place != null; place = place.Parent)
        {
            foreach (string folder in new[] { Path.Join(place.FullName, "content"), Path.Join(place.FullName, "out", "content") })
            {
                if (File.Exists(Path.Join(folder, Mark)))
                    return folder;
            }
        }
        return null;
    }
}
