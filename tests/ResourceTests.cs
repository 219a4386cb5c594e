/*
 * Checks how Resources finds files in several folders and keeps records made on demand. Files are
 * looked up by a path without extension plus a kind, and records by name and type.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public class ResourceTests : EngineTest
{
    private static Resources Resources => Resources.Instance;

    /// <summary>
    /// Both folders have a text called config, and the one added first wins. The result has the
    /// letter case of the disk, not of the request. A dot in the name, as in app.contents, doesn't
    /// begin an extension, and a path can't climb out of its folder.
    /// </summary>
    [TestCase("FILES/config", ResourceKind.Text, "first/files/Config.txt")]
    [TestCase("files/config", ResourceKind.Picture, "second/Files/config.png")]
    [TestCase("files/Only Here", ResourceKind.Sound, "second/files/only here.ogg")]
    [TestCase("files/app.contents", ResourceKind.Text, "first/files/app.contents.json")]
    [TestCase("files/config", ResourceKind.Sound, null)]
    [TestCase("../second/files/config", ResourceKind.Text, null)]
    public void A_file_is_found_by_path_and_kind_in_any_letter_case(string path, ResourceKind kind, string? file)
    {
        AddFolders();
        Assert.That(Resources.FileOf(path, kind), Is.EqualTo(file == null ? null : Path.Combine(Folder, file)));
    }

    [Test]
    public void A_record_is_the_same_object_until_it_is_dropped()
    {
        Resources.Register("Config Settings", () => new List<int>());
        var first = Resources.Record<List<int>>("Config Settings");
        Assert.That(Resources.Record<List<int>>("config settings"), Is.SameAs(first).And.Not.Null);
        // A wrong type gives null and leaves the record alone. After Drop, the registered function
        // makes a new object.
        Assert.That(Resources.Record<string>("Config Settings"), Is.Null);
        Resources.Drop<List<int>>("Config Settings");
        Assert.That(Resources.Record<List<int>>("Config Settings"), Is.Not.SameAs(first));
    }

    private void AddFolders()
    {
        foreach (string file in new[] { "first/files/Config.txt", "first/files/app.contents.json", "second/files/config.json", "second/Files/config.png",
            "second/files/only here.ogg" })
        {
            string path = Path.Combine(Folder, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, file);
        }
        // One folder is added with a slash at its end and one without; both must work.
        Resources.AddFolder(Path.Combine(Folder, "first") + "/");
        Resources.AddFolder(Path.Combine(Folder, "second"));
        Assert.That(Resources.FileOf("none", ResourceKind.Text), Is.Null);       // waits until both folders are read, because the test deletes them at its end
    }
}
