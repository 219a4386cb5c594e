using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows in the label of the same object how much energy a pack contains.</summary>
internal sealed class DisplayInAppEnergie : VantorComponent
{
    public void SetEnergyValue(string value, bool prefixWithEnergy) =>
        Owner.Get<Label>()?.Text = prefixWithEnergy ? $"{i18n.Translate("ENERGIE")} +{value}" : $"+{value}";
}
