/*
 * Checks that preferences and secrets survive a restart, that damaged files are dealt with, and
 * that names can't lead out of the data folder. Restart makes the store write its data and read
 * them anew, so values read after it come from the disk, in a folder that the tests also inspect
 * and damage directly.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public class StoreTests : EngineTest
{
    /// <summary>
    /// Looked up at each use, so that a test doesn't hold on to the store from before a restart.
    /// </summary>
    private static PreferenceStore Store => PreferenceStore.Instance;

    private string PreferenceFile => Path.Combine(Folder, "preferences.json");

    [Test]
    public void A_value_keeps_its_kind_over_a_restart()
    {
        Store.Set("count", 7);
        Store.Set("seconds", 3f);
        Store.Set("name", "Zoé 🏮");
        Store.Set("digits", "12");
        Store.Set("empty", "");
        Store.Set("gone", "x");
        // Setting null removes the key, unlike the empty text above, which is kept as a value.
        Store.Set("gone", null);
        Restart();
        Assert.That((Store.GetInt("count"), Store.GetFloat("seconds"), Store.GetText("name")), Is.EqualTo((7, 3f, "Zoé 🏮")));
        // Nothing is converted: the text "12" isn't given as a number, nor 3f as an integer.
        Assert.That((Store.GetInt("digits", -1), Store.GetInt("seconds", -1), Store.GetText("count", "other")), Is.EqualTo((-1, -1, "other")),
            "another kind gives the default");
        Assert.That((Store.Has("empty"), Store.GetText("empty", "other"), Store.Has("gone")), Is.EqualTo((true, "", false)));
    }

    [Test]
    public void A_change_saves_itself_within_a_second()
    {
        Store.Set("id", "player-1");
        Host.AdvanceSeconds(1);
        WaitUntil(() => File.Exists(PreferenceFile));
        Assert.That(File.ReadAllText(PreferenceFile), Does.Contain("player-1"));
    }

    [TestCase("")]
    [TestCase("{\"integers\":{\"a\"")]
    public void A_damaged_file_is_kept_and_the_last_good_copy_serves(string damage)
    {
        Store.Set("a", 1);
        Restart();
        Store.Set("a", 2);
        // The second write keeps the file before it as the good copy, so the copy holds 1 while
        // the file holds 2.
        Restart();
        File.WriteAllText(PreferenceFile, damage);
        Assert.That(Store.GetInt("a"), Is.EqualTo(1));
        Assert.That(File.ReadAllText(PreferenceFile + ".damaged"), Is.EqualTo(damage));
        // An empty file is set aside as well, but only broken content is expected in the log.
        if (damage != "")
            ExpectError(PreferenceFile);

        Restart();
        Assert.That(Store.GetInt("a"), Is.EqualTo(1), "the last good copy is still used if nothing was written since");
    }

    [Test]
    public void A_listener_of_the_log_may_read_preferences_while_they_load()
    {
        File.WriteAllText(PreferenceFile, "{");
        // The damaged file is reported while the store is loading, and this listener then calls
        // back into the same store. That must neither start a second load nor block.
        PlatformLog.Instance.Written += _ => Store.GetInt("threshold");
        Assert.That(Store.GetInt("threshold", 1), Is.EqualTo(1));
        ExpectError(PreferenceFile);
    }

    [Test]
    public void Secrets_are_for_the_user_only_and_leave_no_copy()
    {
        ProtectedStore.Instance.Set("token", "s3cret");
        Restart();
        Assert.That(ProtectedStore.Instance.Get("token"), Is.EqualTo("s3cret"));
        Assert.That(new FileInfo(Path.Combine(Folder, "secrets.json")).UnixFileMode, Is.EqualTo(UnixFileMode.UserRead | UnixFileMode.UserWrite));
        ProtectedStore.Instance.Set("token", null);
        Assert.That(ProtectedStore.Instance.Get("token"), Is.Null);
        // Reads every file in the folder, so a backup that still held the old secret would be
        // found.
        Assert.That(Directory.GetFiles(Folder).Where(file => File.ReadAllText(file).Contains("s3cret")), Is.Empty);
    }

    /// <summary>
    /// Empty roots and ".." parts are dropped rather than resolved, and a backslash separates like
    /// a slash: "a/..\../b" leaves a and b.
    /// </summary>
    [TestCase("bg/park day.png", "bg/park day.png")]
    [TestCase("../../etc/passwd", "etc/passwd")]
    [TestCase("/etc/passwd", "etc/passwd")]
    [TestCase("a/..\\../b", "a/b")]
    [TestCase("..", "")]
    public void No_name_leads_out_of_the_data_folder(string name, string file) =>
        Assert.That(DataFolder.Instance.PathOf(name), Is.EqualTo(Path.Join(Folder, file).TrimEnd('/')));
}
