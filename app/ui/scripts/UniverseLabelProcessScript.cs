/*
 * Supplies the current universe's display name, or an empty text without one.
 */
namespace Corvelle;

internal sealed class UniverseLabelProcessScript : LabelProcessScript
{
    protected override string GetText() => Progression.Instance.CurrentUniverse?.DisplayName ?? "";
}
