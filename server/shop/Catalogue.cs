using System.Text.Json;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>What can be bought, from the very file that the app sells by.</summary>
internal sealed class Catalogue
{
    private const string FileName = "default_remote_config.json";

    private readonly Dictionary<string, ShopOffer> _offers = [];

    public Catalogue(string folder, Action<string> onMistake)
    {
        var path = Path.Combine(folder, FileName);
        if (!File.Exists(path))
            return;                              // stories can do without a shop
        void Try(Action read)
        {
            try
            {
                read();
            }
            catch (Exception mistake) when (mistake is JsonException or InvalidOperationException or NullReferenceException or FormatException or ArgumentException)
            {
                onMistake($"{FileName}: {mistake.Message}");
            }
        }
        Try(() =>
        {
            foreach (var item in JsonNode.Parse(File.ReadAllText(path))!["shop"]!["shopItems"]!.AsArray())
            {
                Try(() =>                        // the app, too, leaves out only what is broken
                {
                    var offer = ShopOffer.Read(item!);
                    _offers.TryAdd(offer.Id, offer);
                });
            }
        });
    }

    public ShopOffer Find(string id) => _offers.GetValueOrDefault(id) ?? throw new RequestRefusedException("no such item");
}
