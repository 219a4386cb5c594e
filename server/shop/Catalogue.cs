/*
 * Loads the shop's offers from a JSON file when it is constructed and then looks them up by id.
 * Mistakes go to onMistake instead of stopping the server's stories. Without the file the
 * catalogue stays empty, and Find refuses each id.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Everything that can be bought. The app reads its shop from the same file.</summary>
internal sealed class Catalogue
{
    private const string FileName = "default_remote_config.json";

    private readonly Dictionary<string, ShopOffer> _offers = [];

    public Catalogue(string folder, Action<string> onMistake)
    {
        var path = Path.Combine(folder, FileName);
        if (!File.Exists(path))
            return;                              // stories can do without a shop
        // The calls are nested: a mistake in one item ends only that item's step and the loop goes
        // on, while one outside the items, such as a missing "shop", ends the loop.
        void Try(string prefix, Action read)
        {
            try
            {
                read();
            }
            catch (Exception mistake) when (mistake is JsonException or InvalidOperationException or FormatException or ArgumentException)
            {
                onMistake($"{FileName}: {prefix}{mistake.Message}");
            }
        }
        Try("the file can't be read: ", () =>
        {
            foreach (var item in JsonNode.Parse(File.ReadAllText(path)).Need("shop").Need("shopItems").AsArray())
            {
                Try($"{item?.ToJsonString()} is left out, because ", () =>      // the app skips only broken items, too
                {
                    var offer = ShopOffer.Read(item);
                    // If two items share an id, the first one counts.
                    _offers.TryAdd(offer.Id, offer);
                });
            }
        });
    }

    public ShopOffer Find(string id) => _offers.GetValueOrDefault(id) ?? throw new RequestRefusedException("no such item");
}
