using Corvelle.Engine;

namespace Corvelle;

/// <summary>How much more that is than elsewhere for the same money, in the label beside it.</summary>
internal sealed class DisplayInAppEnergieBonus : VantorComponent
{
    public void SetPercentageValue(string value) => Owner.Get<Label>()?.Text = $"+{value}%";
}
