using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Simulates the expansion files that an Android store keeps beside an app. Here they are in the data folder, and fetching creates one.</summary>
internal sealed class ExpansionFiles
{
    public bool IsAndroid { get; set; } = OperatingSystem.IsAndroid();

    /// <summary>Null if the phone has no external storage.</summary>
    public string? Folder { get; set; } = DataFolder.Instance.PathOf("expansion");

    public static string? FindMain(string folder) => Directory.Exists(folder) ? Directory.GetFiles(folder, "main.*.obb").FirstOrDefault() : null;

    public void Fetch() => AtomicFile.Write(Path.Join(Folder, $"main.1.{ConfigSettings.Settings.bundleID}.obb"), "The app's larger half");
}
