using Corvelle.Engine;

namespace Corvelle;

/// <summary>How much energy a pack brings, in the label beside it.</summary>
internal sealed class DisplayInAppEnergie : VantorComponent
{
    public void SetEnergyValue(string value, bool prefixWithEnergy) =>
        Owner.Get<Label>()?.Text = prefixWithEnergy ? $"{i18n.Translate("ENERGIE")} +{value}" : $"+{value}";
}
