/*
 * Builds one shop card once and refills it on demand: the constructor wires the amount, price,
 * picture and buy button into Card, and each call of Show hands them the values of another pack or
 * hides the card.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A place in the shop for one pack of energy.</summary>
internal sealed class EnergySlot
{
    private readonly buyOnclick _buy = new();
    private readonly DisplayInAppPrice _price = new();
    private readonly DisplayInAppEnergie _energy = new();
    private readonly Picture _picture = new();

    public EnergySlot(int number)
    {
        Label amount = new() { Style = Theme.PageTitle with { Size = 56, Wrap = false } }, price = new();
        var words = Theme.Text(amount, "Amount").With(_energy);
        Card = PackCard.Template(PackCard.Shop, $"Energy{number}", _picture, words, price, _buy.OnClick).With(_buy);
        // DisplayInAppPrice writes to the label of its own object, so it joins the object that
        // holds the price label.
        price.Owner.Components.Add(_price);
    }

    public SceneObject Card { get; }

    /// <param name="pack">Null hides the slot.</param>
    public void Show(ShopItem? pack)
    {
        Card.Active = pack != null;
        if (pack == null)
            return;
        _buy.SetShopItem(pack);
        _price.SetPriceText(pack.Cost.GetPriceText());
        _energy.SetEnergyValue(pack.FirstReward!.Amount.ToString(CultureInfo.InvariantCulture), prefixWithEnergy: false);
        _picture.Expect(show => Artwork.LoadFromShop(pack.Image, show));
    }
}
