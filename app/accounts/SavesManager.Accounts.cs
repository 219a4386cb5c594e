using Corvelle.Engine;

namespace Corvelle;

/// <summary>Handles sign-ins and sign-outs.</summary>
internal sealed partial class SavesManager
{
    private const double SecondsBetweenLinks = 5;

    private bool _isChangingAccount;

    public void OnFBLoginChange() => OnFBLoginChange(true);

    /// <param name="isLink">True to link the account to the current save, false to switch to the account's own save.</param>
    public void OnFBLoginChange(bool isLink) => VantorRoutineHost.Start(ChangeNetworkLoginWaitReady(isLink, _fbSaveIdsAndInfos));

    public void OnAppleLoginChange() => OnAppleLoginChange(true);

    public void OnAppleLoginChange(bool isLink) => VantorRoutineHost.Start(ChangeNetworkLoginWaitReady(isLink, _appleSaveIdsAndInfos));

    /// <summary>Sends a request that links the signed-in account to the current save. Returns null if there is no response.</summary>
    public async Coroutine<SaveAnswer?> LinkNetworkAccount(NetworkAccountList accounts)
    {
        if (accounts.Linker.GetUserId() is not { Length: > 0 })
        {
            Log.Error($"Network Link : User ID NULL ! {ConfigSettings.GetURLFor(accounts.LinkAction)}");
            return null;
        }
        var form = new RequestForm { ["id"] = _currentSaveId };
        GetWWWCrypt.AddNetwork(form, addFB: accounts == _fbSaveIdsAndInfos, addApple: accounts == _appleSaveIdsAndInfos);
        return await GetWWWCrypt.Ask(accounts.LinkAction, form) is { } answer ? new(answer) : null;
    }

    private static void SendTrackingAuthentification(string provider, Profile profile) =>
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.PLAYER_AUTHENTICATION, new()
        {
            ["provider"] = provider,
            ["gameIDs"] = string.Join(',', profile.GetGamesInfos().Keys),
        }, trackCurrentEnergy: true, trackCurrentProgress: true, trackCurrentBookAndSeason: true);

    private void ListenToAccounts(bool isListening)
    {
        var (apple, facebook) = (AppleSignInManager.Instance, FBLinker.Instance);
        apple.onLogIn -= OnAppleLoginChange;
        facebook.onLogIn -= OnFBLoginChange;
        apple.onLogOut -= OnAppleLoginChange;
        facebook.onLogOut -= OnFBLoginChange;
        if (!isListening)
            return;
        apple.onLogIn += OnAppleLoginChange;
        facebook.onLogIn += OnFBLoginChange;
        apple.onLogOut += OnAppleLoginChange;
        facebook.onLogOut += OnFBLoginChange;
    }

    /// <summary>Restores the save of the signed-in account after the device has lost its list of linked saves. After a failure nobody is signed in.</summary>
    private async Coroutine LinkAgain(NetworkAccountList accounts)
    {
        if (await ChangeNetworkLoginWaitReady(isLinker: true, accounts))
            return;
        await Wait.Seconds(SecondsBetweenLinks);
        ReInit();
    }

    /// <summary>Handles one change at a time. A sign-in may raise its event twice; then the second call finds nothing left to do.</summary>
    private async Coroutine<bool> ChangeNetworkLoginWaitReady(bool isLinker, NetworkAccountList accounts)
    {
        await Wait.Until(() => !LoadingManager.Instance.IsLoading() && !_isChangingAccount && _idRequest is not { IsRunning: true });
        _isChangingAccount = true;
        try
        {
            return await ChangeNetworkLogin(isLinker, accounts);
        }
        finally
        {
            _isChangingAccount = false;
        }
    }

    /// <returns>False when the server had no save for the account; the reader has been told.</returns>
    private async Coroutine<bool> ChangeNetworkLogin(bool isLinker, NetworkAccountList accounts)
    {
        var linker = accounts.Linker;
        if (!linker.IsLogged())
        {
            UpdateCurrentSaveId();
            return true;
        }
        bool isSwitch = _currentSaveId == "" || !isLinker;
        string? known = accounts.FindSaveOf(linker.GetUserId());
        if (known == null || (!isSwitch && known != _currentSaveId && !GetCurrentActiveProfile()!.IsLinked()))     // the known save may be unused
        {
            using var cover = LoadingManager.Instance.Cover();
            if (isSwitch ? await SwitchToAccount(accounts) : await LinkAccount(accounts))
                return true;
        }
        if (known != null)
        {
            bool isNameless = string.IsNullOrEmpty(accounts.Find(known)!.name);
            if (isNameless)
                accounts.SetToCurrentAccount(known);
            bool isGoingOver = isSwitch || known != _currentSaveId;
            if (isGoingOver)
                Play(known);
            if (isNameless || isGoingOver)
                TellProfilesChanged();
            return true;
        }
        if (accounts.SaveIds.Count == 0)
            linker.LogOut();
        else
            SignInOwner();
        await UI_Alert.Say(ServerKeeper.Explain());
        return false;
    }

    private async Coroutine<bool> SwitchToAccount(NetworkAccountList accounts)
    {
        if (await GetPlayerId(addApple: accounts == _appleSaveIdsAndInfos, addFB: accounts == _fbSaveIdsAndInfos, addOldIds: false) is not { } answer)
            return false;
        TakeAccount(accounts, answer.Id, answer);
        Play(answer.Id);
        TellProfilesChanged();
        return true;
    }

    /// <summary>
    /// Links the account to the current save. If the account already has a save, the app
    /// switches to that one, unless it is unused: then the current save replaces it.
    /// </summary>
    private async Coroutine<bool> LinkAccount(NetworkAccountList accounts)
    {
        if (await LinkNetworkAccount(accounts) is not { } answer)
            return false;
        string id = answer.IsLinked ? _currentSaveId : answer.AccountId;
        if (id == "")
            return false;
        if (accounts.FindSaveOf(accounts.Linker.GetUserId()) is { } before)
            Replace(before, id);
        TakeAccount(accounts, id, answer);
        if (!answer.IsLinked)
            Play(id);
        TellProfilesChanged();
        return true;
    }

    private void TakeAccount(NetworkAccountList accounts, string id, SaveAnswer answer)
    {
        accounts.SetToCurrentAccount(id);
        var profile = GetProfile(id, sendChangeEvent: false);
        profile.Take(answer);
        if (answer.newPlayerOrPortalRegister)
            SendTrackingAuthentification(accounts.Linker.GetNetworkName(), profile);
    }

    private void Play(string id)
    {
        _currentSaveId = id;
        UpdateCurrentSaveId();
    }
}
