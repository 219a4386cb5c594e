using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>How often the reader has bought each item. The game server sends the numbers; later purchases are added to them.</summary>
internal sealed class ShopItemsPurchased
{
    private readonly Dictionary<string, uint> _purchasedItems = [];

    public static ShopItemsPurchased Instance => Services.Get<ShopItemsPurchased>();

    /// <summary>Replaces all numbers by those of "bought_items" in a server answer, a string that contains JSON.</summary>
    public void DeserializeServerData(Json node)
    {
        _purchasedItems.Clear();
        foreach (var (id, count) in Json.Parse(node["bought_items"].Text, "bought_items").Members)
        {
            if (!string.IsNullOrWhiteSpace(id) && uint.TryParse(count.Text, NumberStyles.None, CultureInfo.InvariantCulture, out uint amount) && amount > 0)
                AddPurchasedItem(id, amount);
        }
    }

    public void AddPurchasedItem(string id, uint amount) => _purchasedItems[id] = GetPurchasedItemAmount(id) + amount;

    public uint GetPurchasedItemAmount(string id) => _purchasedItems.GetValueOrDefault(id);
}
