using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the price of a pack in the label of the same object.</summary>
internal sealed class DisplayInAppPrice : VantorComponent
{
    public void SetPriceText(string text) => Owner.Get<Label>()?.Text = text;
}
