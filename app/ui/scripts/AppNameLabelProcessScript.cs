/*
 * Supplies the configured display name as the label's text.
 */
namespace Corvelle;

internal sealed class AppNameLabelProcessScript : LabelProcessScript
{
    protected override string GetText() => ConfigSettings.Settings.appDisplayName;
}
