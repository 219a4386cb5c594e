using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The saves that are linked to accounts of one network, in the order in which they were linked.</summary>
/// <param name="baseKey">Preference key of the first entry. From the second entry on a number is appended.</param>
/// <param name="linkAction">Action of the game server that links an account to a save.</param>
internal sealed class NetworkAccountList(INetworkAccountManager linker, string baseKey, ConfigSettings.URL linkAction)
{
    private readonly OrderedDictionary<string, NetworkAccountInfos> _infos = [];

    public INetworkAccountManager Linker => linker;

    public ConfigSettings.URL LinkAction => linkAction;

    public IReadOnlyList<string> SaveIds => _infos.Keys;

    public bool Has(string saveId) => _infos.ContainsKey(saveId);

    public NetworkAccountInfos? Find(string saveId) => _infos.GetValueOrDefault(saveId);

    /// <summary>The save that an account is linked to.</summary>
    public string? FindSaveOf(string? userId) => _infos.FirstOrDefault(entry => entry.Value.id == userId).Key;

    /// <summary>Links the account that is signed in now.</summary>
    public void SetToCurrentAccount(string saveId)
    {
        _infos[saveId] = linker.GetUserInfos();
        SaveNetworkIdsAndInfos();
    }

    /// <summary>Changes the id of a save. It keeps its position in the list.</summary>
    public void Rename(string saveId, string newId)
    {
        if (_infos.IndexOf(saveId) is not (>= 0 and var place) || saveId == newId)
            return;
        var infos = _infos.GetAt(place).Value;
        _infos.RemoveAt(place);
        _infos.Remove(newId);
        _infos.Insert(Math.Min(place, _infos.Count), newId, infos);
        SaveNetworkIdsAndInfos();
    }

    /// <returns>Whether the save was linked.</returns>
    public bool Remove(string saveId)
    {
        if (!_infos.Remove(saveId))
            return false;
        SaveNetworkIdsAndInfos();
        return true;
    }

    public void LoadNetworkIdsAndInfos()
    {
        _infos.Clear();
        for (int n = 1; n <= StoredCount; n++)
        {
            string id = MyPrefs.GetString(KeyOf(n));
            if (id == "")
                continue;
            _infos[id] = new(
                MyPrefs.GetString(KeyOf(n, VantorPrefs.ID), null) ?? linker.GetUserId(),
                MyPrefs.GetString(KeyOf(n, VantorPrefs.NAME), null) ?? linker.GetUserName(),
                MyPrefs.GetString(KeyOf(n, VantorPrefs.EMAIL), null) ?? linker.GetUserEmail(),
                ProtectedStore.Instance.Get(KeyOf(n, VantorPrefs.TOKEN)) ?? linker.GetUserAccessTokenInfos());
        }
    }

    public void SaveNetworkIdsAndInfos()
    {
        int before = StoredCount, n = 0;
        foreach (var (id, infos) in _infos)
            Store(++n, id, infos);
        MyPrefs.SetInt(SavesManager.KeyHere(baseKey + VantorPrefs.COUNT), n);
        // Deletes the stored data of entries that aren't in the list any more, especially their tokens.
        while (n < before)
            Store(++n, null, new(null, null, null, null));
    }

    public void Clear()
    {
        _infos.Clear();
        SaveNetworkIdsAndInfos();
    }

    private int StoredCount => MyPrefs.GetInt(SavesManager.KeyHere(baseKey + VantorPrefs.COUNT), 1);

    private void Store(int n, string? id, NetworkAccountInfos infos)
    {
        MyPrefs.SetString(KeyOf(n), id);
        MyPrefs.SetString(KeyOf(n, VantorPrefs.ID), infos.id);
        MyPrefs.SetString(KeyOf(n, VantorPrefs.NAME), infos.name);
        MyPrefs.SetString(KeyOf(n, VantorPrefs.EMAIL), infos.email);
        ProtectedStore.Instance.Set(KeyOf(n, VantorPrefs.TOKEN), infos.accessToken);
    }

    private string KeyOf(int n, string suffix = "") =>
        SavesManager.KeyHere(baseKey + (n == 1 ? "" : n.ToString(CultureInfo.InvariantCulture)) + suffix);
}
