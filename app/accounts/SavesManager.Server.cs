using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Requests to the game server about saves.</summary>
internal sealed partial class SavesManager
{
    private Routine? _idRequest;

    /// <summary>Id of a save whose deletion the reader already knows about, so that no message is needed.</summary>
    private string _deletedSaveId = "";

    /// <summary>
    /// Returns the id of the current save. If there is none, it is requested from
    /// the server, once for all callers that wait for it; null if that fails.
    /// </summary>
    public async Coroutine<string?> FetchSaveId()
    {
        await Wait.Until(() => IsInitialized && !_isChangingAccount);   // else a known reader would get a second id
        if (_currentSaveId == "" && _idRequest is not { IsRunning: true })
            _idRequest = VantorRoutineHost.Start(ObtainSaveId());
        await Wait.For(_idRequest);
        return _currentSaveId == "" ? null : _currentSaveId;
    }

    /// <summary>Requests the reader's player id in a game from the server, and stores it; null if there is none.</summary>
    public async Coroutine<string?> GetJidForGame(string saveId, int gameId)
    {
        var profile = GetProfile(saveId, sendChangeEvent: true);
        var form = new RequestForm { ["id"] = saveId, ["gameid"] = gameId.ToString(CultureInfo.InvariantCulture) };
        GetWWWCrypt.AddNetwork(form, profile.IsLinkedToFacebook(), profile.IsLinkedToApple());
        if ((await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYER_GET_JID, form))?["jid"].Text is not { Length: > 0 } jid)
            return null;
        profile.SetGameInfos(gameId, jid);
        return jid;
    }

    /// <summary>Switches to the save by which the server has replaced the current one.</summary>
    public void DoFusion(string fusionId)
    {
        string old = _currentSaveId;
        if (fusionId == "" || fusionId == old)
            return;
        _currentSaveId = fusionId;
        MyPrefs.SetString(KeyHere(VantorPrefs.PLAYER_CURRENT_ID), fusionId);
        Replace(old, fusionId);
        GetProfile(fusionId, sendChangeEvent: false);
        TellProfilesChanged();
    }

    /// <summary>Returns the id of the save that has replaced this one, or the same id. Data stored under the old id belongs to the new save.</summary>
    public static string FindSuccessor(string id) =>
        MyPrefs.GetString(id + VantorPrefs.PLAYER_SUCCESSOR) is { Length: > 0 } successor ? FindSuccessor(successor) : id;

    /// <summary>Replaces a save on this device, because the server has replaced it by another one.</summary>
    private void Replace(string old, string successor)
    {
        if (old == successor)
            return;
        MyPrefs.SetString(old + VantorPrefs.PLAYER_SUCCESSOR, successor);
        MyPrefs.DeleteKey(successor + VantorPrefs.PLAYER_SUCCESSOR);
        if (_localSaveId == old)
            SetLocalSaveId(successor);
        foreach (var accounts in AccountLists)
            accounts.Rename(old, successor);
        _profiles.Remove(old);
    }

    /// <summary>
    /// Call when a save was deleted on another device. If it is the current one, the
    /// reader sees a message, and the app switches to the save that replaces it.
    /// </summary>
    /// <param name="successor">Id of the save that replaces it; if null, a request to connect makes the server name it.</param>
    public void FollowDeletion(string id, string? successor)
    {
        if (id != _currentSaveId)
            return;
        bool isKnown = _deletedSaveId == id;
        _deletedSaveId = id;
        if (!isKnown)
            VantorRoutineHost.Start(TellDeletion());
        if (successor != null)
        {
            DoFusion(successor);
            UpdateCurrentSaveId();
        }
        else if (!isKnown)
            VantorRoutineHost.Start(ConnectAnswer.Ask(id, addBook: false));
    }

    /// <summary>Tells the reader that her save was lost, and that the server has created a new one.</summary>
    public static async Coroutine TellLoss()
    {
        AIO_LoadProgression.ClearCurrentProfile();           // the library may still contain the lost progress when the reader returns from a story
        await Wait.Until(ReadyForMessage.OnPage);
        await UI_Alert.Say(i18n.Translate("PROFILE_LOST"));
    }

    /// <summary>Deletes a save for good.</summary>
    public void DestroyProfileServerSide(Profile profile)
    {
        async Coroutine Destroy()
        {
            var form = new RequestForm { ["id"] = profile.Id };
            profile.AddOwner(form);
            _deletedSaveId = profile.Id;         // no message is needed, because the reader deletes the save herself
            using (LoadingManager.Instance.Cover())
            {
                if ((await GetWWWCrypt.Ask(ConfigSettings.URL.UNLINK, form))?["ok"].Int == 1)
                {
                    DestroyProfileLocally(profile);
                    return;
                }
            }
            _deletedSaveId = "";
            UI_Alert.StaticDisplay(null, ServerKeeper.Explain());
        }
        VantorRoutineHost.Start(Destroy());
    }

    private static async Coroutine TellDeletion()
    {
        if (SceneService.GetCurrentSceneType() == SceneType.GAME)
        {
            SceneService.Instance.LoadScene(SceneType.HOME, null);
            await Wait.Until(static () => SceneService.GetCurrentSceneType() == SceneType.HOME);
        }
        await Wait.Until(static () =>
            AIO_LoadProgression.Instance is not { IsDoneInitializing: false });       // otherwise the library's first page would take the selection
        await UI_Alert.Say(i18n.Translate("PROFILE_DELETED_ELSEWHERE"));
    }

    /// <summary>Requests a save from the server: that of an account, the one that this device had before, or a new one.</summary>
    /// <param name="addOldIds">True to accept a save that was read on this device earlier, if no account is signed in.</param>
    /// <returns>Null if the server returned no save.</returns>
    private static async Coroutine<SaveAnswer?> GetPlayerId(bool addApple, bool addFB, bool addOldIds)
    {
        var screen = Host.Current.ScreenSize;
        var form = new RequestForm();
        GetWWWCrypt.AddNetwork(form, addFB, addApple);
        if (addOldIds && form.Count == 0 && !ConfigSettings.Settings.aioBuild)
        {
            form["connect_idfv"] = Device.Instance.Id;
            form["connect_idfv_first"] = Joueur.GetFirstDeviceId();
        }
        form["deviceId"] = UniqueId.GetUniqueId();
        form["langue"] = i18n.GetInstance().GetCurrentAppLanguage();
        form["device"] = Device.Instance.Model;
        form["os"] = Device.Instance.System;
        form["resolution"] = $"{screen.X}x{screen.Y}";
        return await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYERID_GET, form) is { } json && new SaveAnswer(json) is { Id: not "" } answer ? answer : null;
    }

    private async Coroutine ObtainSaveId()
    {
        var answer = await GetPlayerId(addApple: true, addFB: true, addOldIds: true);
        var signedIn = AccountLists.Select(static accounts => accounts.Linker).Where(static linker => linker.IsLogged()).ToList();
        if (answer is { oldSave: true } && !ConfigSettings.Settings.aioBuild && !MyPrefs.HasKey(VantorPrefs.PLAYER_FIRSTNAME) && signedIn.Count == 0)
        {
            bool? isWanted = await AskForOldSave(answer);
            if (isWanted == null)
                return;
            if (isWanted == false)
                answer = await GetPlayerId(addApple: true, addFB: true, addOldIds: false);
        }
        if (answer == null)
            return;
        SetId(answer.Id);
        var profile = GetProfile(answer.Id, sendChangeEvent: true);
        profile.Take(answer);
        if (answer.newPlayerOrPortalRegister && signedIn.Count > 0)
            SendTrackingAuthentification(string.Concat(signedIn.Select(static linker => linker.GetNetworkName())), profile);
        TellProfilesChanged();
    }

    /// <summary>Asks the reader whether she wants to continue a save that was read on this device earlier.</summary>
    /// <returns>True to continue it, also if the question can't be shown; null if the question was closed without an answer.</returns>
    private static async Coroutine<bool?> AskForOldSave(SaveAnswer answer)
    {
        if (UI_Confirm.Instance?.IsReady() != true)
            return true;
        string question = i18n.Translate("OLD_SAVE_FOUND")
            .Replace("{BONUSNRJ}", answer.bonusEnergy.ToString(DateParser.GetCurrentCultureInfo()))
            .Replace("{CHAPTER}", GetChapterString(answer.chap, answer.season, answer.seasonChap))
            .Replace("{DATE}", Clock.LocalNow.AddSeconds(-answer.deltaTime).ToString("D", DateParser.GetCurrentCultureInfo()));
        return await UI_Confirm.GetAnswer(question, i18n.Translate("CHAPTER_CONTINUE"), i18n.Translate("OLD_SAVE_IGNORE"),
            safeAnswer: true);                   // an ignored save can't be found again
    }
}
