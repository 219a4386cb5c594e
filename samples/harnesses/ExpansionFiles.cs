using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The large files that a phone's store keeps beside an app. Here they lie in the data folder, and one is made when it is fetched.</summary>
internal sealed class ExpansionFiles
{
    public bool IsAndroid { get; set; } = OperatingSystem.IsAndroid();

    /// <summary>None when the phone has no storage for them.</summary>
    public string? Folder { get; set; } = DataFolder.Instance.PathOf("expansion");

    public static string? FindMain(string folder) => Directory.Exists(folder) ? Directory.GetFiles(folder, "main.*.obb").FirstOrDefault() : null;

    public void Fetch() => AtomicFile.Write(Path.Join(Folder, $"main.1.{ConfigSettings.Settings.bundleID}.obb"), "The app's larger half");
}
