/*
 * Checks the way from keys to texts, files and configuration values. ConfigFilesService reads
 * tables, merges JSON and fills in tags; i18n looks a key up in the current language, and
 * MyLocalize puts the result into a Label. Settings, preferences and resources are reached through
 * shared instances, so a test changes them or restarts the app first and looks up afterwards.
 * Errors that a lookup logs are named with ExpectError once they have happened.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>Configuration files, which are found by their keys, and texts in the reader's language.</summary>
public sealed class LocalisationTests : AppTest
{
    private static readonly string[] _languages = ["en", "fr", "it", "es", "pt", "de", "ru", "pl"];

    [Test]
    public void A_change_of_language_reaches_the_labels()
    {
        var label = new Label();
        Show(new SceneObject { Components = { label, new MyLocalize { key = "CHAPTER_CONTINUE", UpperCase = true } } });
        Host.Advance();
        string before = label.Text;
        // No frame follows this call, so the label has to get its new text during the change
        // itself.
        i18n.GetInstance().ChangeLanguage("FR");
        Assert.That((before, label.Text), Is.EqualTo(("CONTINUE", "CONTINUER")));
    }

    [Test]
    public void Keys_become_texts()
    {
        var texts = i18n.GetInstance();
        Assert.Multiple(() =>
        {
            Assert.That(texts.getTranslation("   "), Is.Empty);
            Assert.That(texts.getTranslation("$literal"), Is.EqualTo("$literal"));
            Assert.That(texts.getTranslation("TUTO_FREEREADING_DESC"), Does.StartWith("<sprite index=5>"));
            Assert.That(texts.getTranslation("LA_SCENE_SECRETE"), Is.EqualTo("The secret scene"));
        });
        Assert.That(texts.getTranslation("NO_SUCH_KEY"), Is.Empty);
        ExpectError("Localization key not found in EN");
        // The single story app has its own text for the same key, so the lookup is repeated after
        // a restart.
        RestartApp(single: true);
        Assert.That(i18n.GetInstance().getTranslation("LA_SCENE_SECRETE"), Is.EqualTo("The scene in the salt"));
    }

    [Test]
    public void A_language_without_texts_leaves_the_labels_empty()
    {
        Restart();                               // without the app's resources
        // Only the settings and the log format are registered. The table of texts is absent, so
        // the lookup fails and the label loses its question mark.
        Resources.Instance.Register(ConfigSettingsAsset.Path, ConfigSettingsAsset.MultiStory);
        Resources.Instance.Register(LogFormatAsset.Path, static () => new LogFormatAsset());
        var label = new Label { Text = "?" };
        Show(new SceneObject { Components = { label, new MyLocalize { key = "OUI" } } });
        Host.Advance(5);
        Assert.That(label.Text, Is.Empty);
        ExpectError("Asset can't be found");
        ExpectError("Localization key not found");
    }

    [Test]
    public void A_language_that_the_server_does_not_offer_becomes_English()
    {
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "PL");
        Assert.That(i18n.GetInstance().GetCurrentAppLanguage(), Is.EqualTo("PL"));
        // The stored PL stays in force until the validation compares it with this list. The list
        // is in lower case while the current language is reported in upper case.
        ConfigSettings.Settings.languages = ["en", "fr"];
        i18n.GetInstance().ValidateLanguageBasedOnConfigSettings();
        ExpectError("Language not supported : PL");
        Assert.That(i18n.GetInstance().GetCurrentAppLanguage(), Is.EqualTo("EN"));
    }

    [Test]
    public void Every_language_has_every_text_with_the_same_gaps()
    {
        var english = Table("en");
        string[] gaps = ["{X}", "{NETWORK}", "<split>", ";", "[ICON_"];
        // Splitting gives one piece more than there are gaps, so a text with {X} twice and no
        // other gap has the shape "3 1 1 1 1". Number matters, order and place don't.
        string Shape(string text) => string.Join(' ', gaps.Select(gap => text.Split(gap).Length));
        foreach (string language in _languages)
        {
            var table = Table(language);
            // The keys are compared first, as the next check indexes this table with the English
            // keys and would throw on a missing one.
            Assert.That(table.Keys, Is.EquivalentTo(english.Keys), language);
            Assert.That(english.Keys.Where(key => Shape(table[key]) != Shape(english[key])), Is.Empty, language);
        }
    }

    /// <summary>
    /// The later line for a wins, giving 2, and the third column x is ignored. The empty line and
    /// b, which has no separator, are skipped, while #c is an ordinary key and not a remark.
    /// </summary>
    [Test]
    public void Tables_are_read_line_by_line() => Assert.That(
        ConfigFilesService.CSVToDictionary("a;1;x\r\n#c;d\n\nb\na;2", null),
        Is.EqualTo(new Dictionary<string, string> { ["a"] = "2", ["#c"] = "d" }));

    /// <summary>
    /// The map has a plain entry and one for 1.22. Version 1.23.0 is one minor version later and
    /// takes the special entry; 1.28.0 is six later, 1.0.5 is earlier and 1 has no minor part, so
    /// these take the plain one.
    /// </summary>
    [TestCase("1.23.0", "b")]
    [TestCase("1.28.0", "a", Description = "the entry for 1.22 is more than five versions old")]
    [TestCase("1.0.5", "a")]
    [TestCase("1", "a")]
    public void A_key_may_have_a_form_for_a_version(string version, string expected)
    {
        ConfigSettings.Settings.bundleVersion = version;
        var map = new Json { ["graph"] = "a", ["1.22|graph"] = "b" };
        Assert.That(map.GetValueOrDefaultForBuildVersion("graph").Text, Is.EqualTo(expected));
    }

    [Test]
    public void Later_files_win_whole_members()
    {
        // The merge doesn't go into members: b comes whole from the second file, so its x is gone,
        // while a and c stand in one file each and stay.
        var merged = ConfigFilesService.MergeJSON(Json.Parse("""{"a":1,"b":{"x":1}}""", ""), Json.Parse("""{"b":{"y":2},"c":3}""", ""));
        Assert.That(merged.ToString(), Is.EqualTo("""{"a":1,"b":{"y":2},"c":3}"""));
    }

    [Test]
    public void Keys_lead_to_files()
    {
        var tags = new Dictionary<string, string> { ["%GAME%"] = "abc" };
        var root = Json.None;
        // The callback has to run during this call, since root is read right below.
        VantorComponent.GetConfigRootJSONNode(node => root = node);
        Assert.Multiple(() =>
        {
            Assert.That(root["accessibility"]["aio"]["typewriter_speed"].Int, Is.EqualTo(60));
            Assert.That(VantorComponent.GetConfigRootJSONNode(null), Is.SameAs(root));
            // %LANG% is filled in although the caller's tags lack it, and %BOOKID%, which has no
            // value here, becomes nothing.
            Assert.That(ConfigFilesService.ReplaceTags("games/%GAME%_%LANG%%BOOKID%", tags), Is.EqualTo("games/abc_en"));
            Assert.That(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_library", "salt"), Is.EqualTo("files/universes/salt/library"));
            Assert.That(AssetsFilesService.Instance.GetAssetFilePathFormat("no_such_key"), Is.Null);
            Assert.That(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_overview", "salt"), Is.Null, "a path with a missing argument is null");
        });
        ExpectError("universe_overview");
    }

    [Test]
    public void Who_comes_late_to_the_remote_configuration_hears_of_its_own_key()
    {
        Restart();
        App.Start(new Options { DataFolder = Folder, Host = "http://127.0.0.1:9/" });
        Listener early = new(), late = new();
        FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(early, "shop");
        VersionManager.Instance.Init(null);      // in the app this is called after a response of the server
        Host.Advance();
        FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(late, "shop");
        // The early listener asked for shop but gets the whole set of updated keys; the late one
        // is called during its registration, with its own key only. The CRC-32 of the digits 1 to
        // 9 is the usual check value of that algorithm.
        Assert.That((early.Heard, late.Heard), Is.EqualTo(("ads ads_test shop shop_test", "shop")));
        Assert.That(FirebaseRemoteConfigHandler.GetConfigValueCrc32("123456789"), Is.EqualTo(0xCBF43926));
    }

    /// <summary>
    /// Reads both files of a language as one table. They are joined with nothing in between, so the
    /// first must end with a line break; a key found in both takes its text from the stories.
    /// </summary>
    private static Dictionary<string, string> Table(string language) =>
        ConfigFilesService.CSVToDictionary(
            Resources.Instance.Text($"files/loc/localization_{language}") + Resources.Instance.Text($"files/loc/stories_{language}"),
            VantorLocalization.AcceptLineAndUpdateIt);

    private sealed class Listener : IRemoteConfigListener
    {
        public string Heard { get; private set; } = "";

        /// <summary>
        /// Appends instead of replacing, so a second call would show up in the compared text.
        /// </summary>
        public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys) => Heard += string.Join(' ', updatedKeys.Keys);
    }
}
