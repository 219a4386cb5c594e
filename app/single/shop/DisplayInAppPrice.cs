using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a pack costs, in the label beside it.</summary>
internal sealed class DisplayInAppPrice : VantorComponent
{
    public void SetPriceText(string text) => Owner.Get<Label>()?.Text = text;
}
