using Corvelle.Engine;

namespace Corvelle;

/// <summary>What can be bought.</summary>
internal sealed class Bank : IRemoteConfigListener
{
    private static string Document => ConfigSettings.Settings is { testBuild: true, remoteConfigForceUseLocalStaticConfig: false } ? "shop_test" : "shop";

    public static Bank Instance => Services.Get<Bank>();

    /// <summary>The packs on sale.</summary>
    public Json Catalogue { get; private set; } = Json.None;

    /// <summary>Once, at the start of the app.</summary>
    public void Init() => FirebaseRemoteConfigHandler.Instance.RegisterToUpdateEvent(this, Document);

    /// <param name="sideStoryToBuy">Its index in the game; 0 for anything else.</param>
    public void StartPurchase(bool isAiOBook, ShopItem? shopItem, int sideStoryToBuy, int gameId, int bookToPurchase) =>
        LogManager.Instance.Log(nameof(Bank), LogLevel.ERROR, nameof(StartPurchase),
            $"Fail: Bank is not ready for purchase. ({shopItem?.Id}, book {bookToPurchase} of game {gameId}, story {sideStoryToBuy}, {isAiOBook})");

    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys)
    {
        if (updatedKeys.ContainsKey(Document))
            Catalogue = Json.Parse(FirebaseRemoteConfigHandler.Instance.GetConfigValue(Document), Document);
    }
}
