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

    public void OnRemoteConfigUpdate(SortedDictionary<string, long> updatedKeys)
    {
        if (updatedKeys.ContainsKey(Document))
            Catalogue = Json.Parse(FirebaseRemoteConfigHandler.Instance.GetConfigValue(Document), Document);
    }
}
