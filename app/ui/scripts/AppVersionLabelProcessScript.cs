/*
 * Supplies the bundle version, so that a test build of 1.2 reads "1.2 | TEST".
 */
namespace Corvelle;

internal sealed class AppVersionLabelProcessScript : LabelProcessScript
{
    protected override string GetText() => CurrentBundleVersion.version + (ConfigSettings.Settings.testBuild ? " | TEST" : "");
}
