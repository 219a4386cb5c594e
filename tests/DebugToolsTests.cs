/*
 * Checks how missing assets are reported: which existing names are suggested for a wrong one, and
 * what the log file holds after the app has quit. Both tests must also expect the logged error.
 */
namespace Corvelle.Tests;

public sealed class DebugToolsTests : AppTest
{
    [TestCase("sounds/rain_night_loud", "rain_night ")]
    [TestCase("sounds/owl", "night_owl ")]
    [TestCase("rain_", "rain_night , rain_day ")]
    [TestCase("sounds/bell_night_owl", "night_owl ")]
    public void A_missing_asset_finds_names_that_are_there(string name, string suggestions)
    {
        var asset = new MissingAsset(name, 12, 3, 40, MissingAssetType.SOUND);
        asset.SearchForSuggestions(new Dictionary<string, List<string>> { ["SOUND"] = ["rain_night", "rain_day", "night_owl"] });
        Assert.That(asset.ToStringSuggestions(), Is.EqualTo(suggestions));
        ExpectError("MissingAsset");
    }

    [Test]
    public void What_was_missing_is_in_the_file_after_each_quit()
    {
        foreach (string name in new[] { "sounds/rain", "sounds/\"é\"" })
        {
            // Set again in each round, so that the setting is on in both runs of the app before an
            // asset is reported.
            ConfigSettings.Settings.testBuild = true;
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset(name, MissingAssetType.SOUND);
            ExpectError("MissingAsset");
            RestartApp();
        }
        string written = Directory.GetFiles(Folder, "*", SearchOption.AllDirectories)
            .Single(static file => file.EndsWith("VantorLogs/MissingAssets/MissingAssets_2026_5_4.json"));
        // Each quit appends an array of its own to one file, so two arrays stand side by side.
        // Quotes and é are escaped.
        Assert.That(File.ReadAllText(written), Is.EqualTo("""["[SOUND] 1_0_0 : sounds/rain "]["[SOUND] 1_0_0 : sounds/\"\u00e9\" "]"""));
    }
}
