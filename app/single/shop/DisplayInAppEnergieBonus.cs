using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows in the label of the same object how much more energy a pack contains for its price than the worst pack.</summary>
internal sealed class DisplayInAppEnergieBonus : VantorComponent
{
    public void SetPercentageValue(string value) => Owner.Get<Label>()?.Text = $"+{value}%";
}
