using Corvelle.Engine;

namespace Corvelle;

/// <summary>What happens when somebody signs in or out.</summary>
internal sealed partial class SavesManager
{
    private const double SecondsBetweenLinks = 5;

    private bool _isChangingAccount;

    public void OnFBLoginChange() => OnFBLoginChange(true);

    /// <param name="isLink">The account is joined to the current save; else the app changes to the account's own.</param>
    public void OnFBLoginChange(bool isLink) => VantorRoutineHost.Start(ChangeNetworkLoginWaitReady(isLink, _fbSaveIdsAndInfos));

    public void OnAppleLoginChange() => OnAppleLoginChange(true);

    public void OnAppleLoginChange(bool isLink) => VantorRoutineHost.Start(ChangeNetworkLoginWaitReady(isLink, _appleSaveIdsAndInfos));

    /// <summary>Sends a link request for the current save; none when it got no answer.</summary>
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

    private static void SendTrackingAuthentification(string provider, Profile profile) => TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.PLAYER_AUTHENTICATION, new()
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

    /// <summary>Somebody is signed in, and no save is linked to the account: the device has lost its list.</summary>
    private async Coroutine LinkAgain(NetworkAccountList accounts)
    {
        if (await ChangeNetworkLoginWaitReady(isLinker: true, accounts))
            return;
        await Wait.Seconds(SecondsBetweenLinks);
        ReInit();
    }

    /// <summary>One change after the other: a first sign-in is told twice, and the second time there is nothing left to do.</summary>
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
        if (known == null || (!isSwitch && known != _currentSaveId && !GetCurrentActiveProfile()!.IsLinked()))     // that one may be empty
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

    /// <summary>An account that has a save already keeps that one, and the reader goes over to it; but an empty one gives way to hers.</summary>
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
