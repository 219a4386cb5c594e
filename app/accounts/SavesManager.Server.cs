using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the saves ask the game server for.</summary>
internal sealed partial class SavesManager
{
    /// <summary>Hands over the reader's id. A device without one gets it from the server; none when that fails.</summary>
    public void GetSaveId(Action<string?>? callback)
    {
        if (_currentSaveId != "")
        {
            callback?.Invoke(_currentSaveId);
            return;
        }
        var screen = Host.Current.ScreenSize;
        var form = new RequestForm
        {
            ["deviceId"] = UniqueId.GetUniqueId(),
            ["langue"] = i18n.GetInstance().GetCurrentAppLanguage(),
            ["device"] = Device.Instance.Model,
            ["os"] = Device.Instance.System,
            ["resolution"] = $"{screen.X}x{screen.Y}",
        };
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.PLAYERID_GET),
            form,
            answer =>
            {
                if (answer["id"].Text is { Length: > 0 } id)
                {
                    SetId(id);
                    TellProfilesChanged();
                }
                callback?.Invoke(answer["id"].Text);
            },
            () => callback?.Invoke(null));
    }

    /// <summary>Hands over the reader's name on the server of one game, and keeps it; none when there is none.</summary>
    public void GetJidForGame(string saveId, int gameId, Action<string?> callback)
    {
        var profile = GetProfile(saveId, sendChangeEvent: true);
        var form = new RequestForm { ["id"] = saveId, ["gameid"] = gameId.ToString(CultureInfo.InvariantCulture) };
        GetWWWCrypt.POST(
            ConfigSettings.GetURLFor(ConfigSettings.URL.PLAYER_GET_JID),
            form,
            answer =>
            {
                string? jid = answer["jid"].Text;
                if (jid != null)
                    profile.SetGameInfos(gameId, jid);
                callback(jid);
            },
            () => callback(null));
    }

    /// <summary>The server has joined the current save to another one, which is played from now on.</summary>
    public void DoFusion(string fusionId)
    {
        string old = _currentSaveId;
        _currentSaveId = fusionId;
        MyPrefs.SetString(VantorPrefs.PLAYER_CURRENT_ID, fusionId);
        if (_localSaveId == old)
            SetLocalSaveId(fusionId);
        _profiles.Remove(old);
        GetProfile(fusionId, sendChangeEvent: false);
        TellProfilesChanged();
    }
}
