using System.IO.Hashing;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Documents that can change without a new version of the app: what the shop sells, how many ads there are. They are read once.</summary>
internal sealed class FirebaseRemoteConfigHandler : IStartable
{
    private const string Document = "default_remote_config";

    internal Dictionary<string, string> _cachedConfig = [];

    public event Action<SortedDictionary<string, long>>? OnConfigUpdateEvent;

    public static FirebaseRemoteConfigHandler Instance => Services.Get<FirebaseRemoteConfigHandler>();

    public void Start() => VantorRoutineHost.Start(SetDefaultConfig());

    /// <summary>Registers a listener. If the documents aren't loaded yet, it is called once for all of them; otherwise immediately, for this key.</summary>
    public void RegisterToUpdateEvent(IRemoteConfigListener listener, string key)
    {
        OnConfigUpdateEvent += listener.OnRemoteConfigUpdate;
        if (GetConfigValue(key) != "")
            listener.OnRemoteConfigUpdate(DigestsOf([key]));
    }

    /// <summary>The document as JSON text; empty when there is none, or none yet.</summary>
    public string GetConfigValue(string configKey) => _cachedConfig.GetValueOrDefault(configKey, "");

    public static long GetConfigValueCrc32(string configValueAsString) => Crc32.HashToUInt32(Encoding.UTF8.GetBytes(configValueAsString));

    public async Coroutine SetDefaultConfig()
    {
        var document = await ConfigFilesService.Instance.GetConfigJSON(Document);
        if (!document.HasValue)
            Log.Warning("SetDefaultConfig", $"Could not parse {Document}.json.");
        _cachedConfig = document.Members.ToDictionary(member => member.Key, member => member.Value.ToString());
        OnConfigUpdateEvent?.Invoke(DigestsOf(_cachedConfig.Keys));
        Log.Debug("RemoteConfigHandler initialized.");
    }

    /// <summary>Nothing is kept outside of the app, so there is nothing to clear.</summary>
    public static void ClearEditorCache() { }

    private SortedDictionary<string, long> DigestsOf(IEnumerable<string> keys) =>
        new(keys.ToDictionary(key => key, key => GetConfigValueCrc32(_cachedConfig[key])), StringComparer.Ordinal);
}
