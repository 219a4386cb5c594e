/*
 * Writes the listed pairs in their order, so if a key is repeated, its last value is written last.
 */
namespace Corvelle.Samples;

/// <summary>Writes numbers into the preferences.</summary>
internal sealed class PrefsTest : SingleTest
{
    internal List<PrefsItem> _listItems = [];

    public override void LaunchTest()
    {
        foreach (var (key, value) in _listItems)
            MyPrefs.SetInt(key, value);
    }
}

internal sealed record PrefsItem(string key, int value);
