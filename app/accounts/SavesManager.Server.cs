using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the saves ask the game server for.</summary>
internal sealed partial class SavesManager
{
    /// <summary>The reader's id. A device without one gets it from the server; none when that fails.</summary>
    public async Steps<string?> FetchSaveId()
    {
        await Wait.Until(() => IsInitialized);   // else a known reader would get a second id
        if (_currentSaveId != "")
            return _currentSaveId;
        var screen = Host.Current.ScreenSize;
        var form = new RequestForm
        {
            ["deviceId"] = UniqueId.GetUniqueId(),
            ["langue"] = i18n.GetInstance().GetCurrentAppLanguage(),
            ["device"] = Device.Instance.Model,
            ["os"] = Device.Instance.System,
            ["resolution"] = $"{screen.X}x{screen.Y}",
        };
        if ((await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYERID_GET, form))?["id"].Text is not { Length: > 0 } id)
            return null;
        SetId(id);
        TellProfilesChanged();
        return id;
    }

    /// <summary>Asks for the reader's name on the server of one game, and keeps it; none when there is none.</summary>
    public async Steps<string?> GetJidForGame(string saveId, int gameId)
    {
        var profile = GetProfile(saveId, sendChangeEvent: true);
        var form = new RequestForm { ["id"] = saveId, ["gameid"] = gameId.ToString(CultureInfo.InvariantCulture) };
        string? jid = (await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYER_GET_JID, form))?["jid"].Text;
        if (jid != null)
            profile.SetGameInfos(gameId, jid);
        return jid;
    }

    /// <summary>The server has joined the current save to another one, which is played from now on.</summary>
    public void DoFusion(string fusionId)
    {
        string old = _currentSaveId;
        _currentSaveId = fusionId;
        MyPrefs.SetString(CurrentIdKey, fusionId);
        if (_localSaveId == old)
            SetLocalSaveId(fusionId);
        _profiles.Remove(old);
        GetProfile(fusionId, sendChangeEvent: false);
        TellProfilesChanged();
    }
}
