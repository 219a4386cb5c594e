/*
 * Signs readers in and out of the app against a game server that runs in the test, and checks
 * which save is active, which profiles the device keeps and who is logged in. Most tests call
 * Begin, which starts both sides through Prepare and fetches a first save, and then SignIn, which
 * presses a button in the sign-in panel. The outcome arrives later through coroutines, so a test
 * must wait for a visible change before it checks anything. Saves, login and settings are shared
 * singletons, and Restart is followed by Begin or Prepare before a test goes on.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>Signing in and out, against the real game server.</summary>
public sealed class AccountTests : EngineTest
{
    /// <summary>
    /// Known already has a save on the server, New has none until a test signs in with it. Both
    /// names are also the names of the buttons that SignIn looks for.
    /// </summary>
    private const string Known = "Nora Finch", New = "Ada Brook";

    /// <summary>
    /// Looks the instance up at each use, so that no test holds on to one from before a restart.
    /// </summary>
    private static SavesManager Saves => SavesManager.Instance;

    [Test]
    public void An_account_with_a_save_switches_to_it_and_the_device_keeps_its_own()
    {
        string own = Begin();
        SignIn(Known);
        WaitUntil(() => Saves.GetSaveId() != own);
        string account = Saves.GetSaveId();
        // The account's save is added beside the device's own and becomes the active one, while
        // _localSaveId still names the device's.
        Assert.That((Saves.GetProfiles().Keys, Saves._localSaveId), Is.EqualTo((new[] { own, account }, own)));
        // Looks the profile up at each call, so the same check works before and after the restart.
        string Shown() => $"{Saves.GetProfile(account, false).GetFirstFirstname(0)} {Saves.GetProfile(account, false).GetChapter(0)}";
        Assert.That(Shown(), Is.EqualTo("Nora 2"));
        // Begin returns the active save, so the device's own has to be active before the restart
        // for the check after it.
        Saves.SetCurrentActiveProfile(own);

        Restart();
        Assert.That(Begin(), Is.EqualTo(own));
        Assert.That((Shown(), Saves.GetProfile(account, false).IsLinkedAndConnected()), Is.EqualTo(("Nora 2", true)),
            "the account's save is still there after a restart");
        // The token belongs in the protected store; the preferences are a plain file that anyone
        // with the folder can read.
        Assert.That(File.ReadAllText(DataFolder.Instance.PathOf("preferences.json")), Does.Not.Contain(SocialNetwork.Instance.Token));

        Saves.GetProfile(account, false).DestroyLocally();
        Assert.That((Saves.GetSaveId(), Saves.GetProfiles().Count), Is.EqualTo((own, 1)));
        // The account's profile was the last one that used the login, so removing it also logs
        // out, but only after a while.
        WaitUntil(static () => !FBLinker.Instance.IsLogged());
        Assert.That(ProtectedStore.Instance.Get("PLAYER_FB_ID_TOKEN"), Is.Null);
        // The profile was removed from the device only. Signing in again must bring back the same
        // id from the server, not a new one.
        SignIn(Known);
        WaitUntil(() => Saves.GetSaveId() == account);
    }

    [Test]
    public void A_new_account_is_linked_once_to_the_save_that_is_played()
    {
        string own = Begin();
        MyPrefs.SetString(VantorPrefs.FB_USER_ID, null);
        SignIn(New);
        WaitUntil(() => Saves.GetCurrentActiveProfile()!.IsLinkedToFacebook());
        // Leaves time for a second link or a late switch, which would show up as another id or
        // another profile.
        Host.AdvanceSeconds(1);
        // The initials AB come from the account's name, Ada Brook, so the link has also given the
        // save its name.
        Assert.That((Saves.GetSaveId(), Saves.GetProfiles().Count, Saves.GetCurrentActiveProfile()!.GetNameInitials()), Is.EqualTo((own, 1, "AB")));
    }

    [Test]
    public void The_save_that_is_played_can_get_an_account_while_another_one_is_signed_in()
    {
        string own = Begin();
        SignIn(Known);
        WaitUntil(() => Saves.GetSaveId() != own);
        string account = Saves.GetSaveId();
        Saves.SetCurrentActiveProfile(own);
        var item = UI_ItemProfile.Template();
        Show(item);
        var row = item.Get<UI_ItemProfile>()!;
        row.Profile = Saves.GetCurrentActiveProfile();
        row.ManualUpdate();
        // The button must be there although someone is logged in, because that login belongs to
        // the other profile and not to the one in this row.
        Assert.That(row._signInFacebookButton.Active);

        SignIn(Known);
        WaitUntil(() => Saves.GetSaveId() == account);       // this account has a save already, which is loaded instead
        Saves.SetCurrentActiveProfile(own);
        SignIn(New);
        WaitUntil(() => Saves.GetProfile(own, false).IsLinked());
        // The link to New must not take the account away from the other save, although only one of
        // them can be logged in at a time.
        Assert.That((Saves.GetSaveId(), Saves.GetProfile(account, false).IsLinked()), Is.EqualTo((own, true)));
    }

    [Test]
    public void Who_takes_another_save_off_the_device_stays_in_her_own()
    {
        string own = Begin();
        // Signs in without asking for a link and waits until another save is active. It would wait
        // in vain for an account whose save is active already.
        string Play(string account)
        {
            string before = Saves.GetSaveId();
            SignIn(account, isLink: false);
            WaitUntil(() => Saves.GetSaveId() != before);
            return Saves.GetSaveId();
        }
        string first = Play(Known), other = Play("Émile Laurent-Duval"), played = Play(New);
        // Removes a profile that is neither active nor logged in. The active save, the order of
        // the others and the login of the last reader must stay as they are.
        Saves.GetProfile(other, false).DestroyLocally();
        Assert.That((Saves.GetSaveId(), Saves.GetProfiles().Keys, FBLinker.Instance.GetUserName()), Is.EqualTo((played, new[] { own, first, played }, New)));
    }

    [Test]
    public void Enter_does_not_delete_a_save()
    {
        string own = Begin();
        var item = UI_ItemProfile.Template();
        Show(AppScenes.Root("UI", ground: null, UI_Confirm.Template(), item));
        item.Get<UI_ItemProfile>()!.Profile = Saves.GetCurrentActiveProfile();
        // Opens the question whether to delete the save. The second that follows lets it appear,
        // so that Enter reaches the dialog and not the screen behind it.
        item.Get<UI_ItemProfile>()!.UI_ClickOnDeleteButton();
        Host.AdvanceSeconds(1);
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));
        Host.AdvanceSeconds(1);
        // Enter has to close the question as a no: the dialog is gone and the save is still there.
        Assert.That((UI_Confirm.Instance!.IsShown, Saves.GetProfiles().Keys), Is.EqualTo((false, new[] { own })));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void An_account_s_empty_save_gives_way_to_the_one_that_was_read_if_the_server_agrees(bool isAnswered)
    {
        string own = Begin();
        // Without a link, New gets a save of its own, which stays empty, and the device's save
        // remains unlinked.
        SignIn(New, isLink: false);
        WaitUntil(() => Saves.GetSaveId() != own);
        string empty = Saves.GetSaveId();
        Saves.SetCurrentActiveProfile(own);
        // Reports a chapter for the device's save straight to the server, which decides by that
        // whether the save was read.
        var read = VantorRoutineHost.Start(GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, new() { ["id"] = own, ["bk"] = "101", ["chapitre"] = "1" }));
        // The pattern also ends the wait if there is no routine to wait for.
        WaitUntil(() => read is not { IsRunning: true });
        // The key is part of every digest, so with another one the check of the signatures fails
        // and the server's consent can't arrive.
        if (!isAnswered)
            ConfigSettings.Settings.CryptoKey = "another key";
        SignIn(New);
        WaitUntil(() => Saves.GetCurrentActiveProfile()!.IsLinked());
        // With the consent, the read save takes the account and the empty profile disappears.
        // Without it nothing may be lost: both profiles stay, and the account's save becomes
        // active.
        Assert.That((Saves.GetSaveId(), Saves.GetProfiles().Keys), Is.EqualTo(isAnswered ? (own, new[] { own }) : (empty, new[] { own, empty })));
        if (!isAnswered)
            ExpectError("Checksum");
    }

    [Test]
    public void Who_signs_out_takes_her_save_along_and_the_next_reader_gets_another_one()
    {
        // Prepare is used instead of Begin, so that the device has no save yet and the account's
        // becomes its first.
        Prepare();
        SignIn(New);
        WaitUntil(static () => Saves.GetSaveId() != "");
        string adas = Saves.GetSaveId();
        Saves.GetCurrentActiveProfile()!.DestroyLocally();
        VantorRoutineHost.Start(Saves.FetchSaveId());
        WaitUntil(static () => Saves.GetSaveId() != "");
        // After the sign-out, a fetch must not return Ada's save to whoever uses the device next,
        // and the new save must not be linked to her account.
        Assert.That((Saves.GetSaveId() == adas, Saves.GetCurrentActiveProfile()!.IsLinked()), Is.EqualTo((false, false)));
        SignIn(New);
        WaitUntil(() => Saves.GetSaveId() == adas);
    }

    [TestCase(false)]
    [TestCase(true)]
    public void A_save_that_was_deleted_elsewhere_gives_way_to_the_one_that_its_account_has_now(bool isSingle)
    {
        Prepare(isSingle);
        SignIn(New);
        WaitUntil(static () => Saves.GetSaveId() != "");
        string old = Saves.GetSaveId();
        // Sends the deletion past SavesManager, so the app doesn't know of it. It learns of it
        // from its next request with the old id, which the server refuses.
        async Coroutine DeleteElsewhere()
        {
            await GetWWWCrypt.Ask(ConfigSettings.URL.UNLINK, new() { ["id"] = old });
            await GetWWWCrypt.Ask(ConfigSettings.URL.VIDEO_EVERY_X_HOURS_GET, new() { ["id"] = old });      // the next request of this device
        }
        VantorRoutineHost.Start(DeleteElsewhere());
        WaitUntil(() => Saves.GetSaveId() != old);
        Host.AdvanceSeconds(0.5);
        // The replacement takes the old profile's place, so there is still one, with the account's
        // initials, and an alert tells the reader.
        Assert.That((Saves.GetCurrentActiveProfile()!.GetNameInitials(), Saves.GetProfiles().Count, UI_Alert.Instance!.IsShown), Is.EqualTo(("AB", 1, true)));
        string present = Saves.GetSaveId();
        Saves.GetCurrentActiveProfile()!.DestroyLocally();
        SignIn(New);
        // Getting the same id after another sign-in shows that the replacement is the account's
        // save on the server and not just a local one.
        WaitUntil(() => Saves.GetSaveId() == present);
    }

    [Test]
    public void An_account_that_has_no_save_here_takes_nobody_elses()
    {
        string own = Begin();
        // Puts a token for New into the store, as if a sign-in had been left over. After the
        // restart the app finds a login that no save on the device belongs to.
        ProtectedStore.Instance.Set("social_network_token", $"{TestAccount.ReadAll().First(static account => account.Name == New).MakeToken()}");
        Restart();
        Begin();
        Host.AdvanceSeconds(1);
        // The leftover login must be dropped, and the device's save must not be linked to it.
        Assert.That((Saves.GetSaveId(), Saves.GetCurrentActiveProfile()!.IsLinked(), FBLinker.Instance.IsLogged()), Is.EqualTo((own, false, false)));
    }

    [TestCase(true)]
    [TestCase(false)]
    public void After_a_refusal_or_a_cancelled_sign_in_everything_is_as_before(bool isRefused)
    {
        string own = Begin();
        if (isRefused)
            ConfigSettings.Settings.CryptoKey = "another key";
        // "Cancel" is a button of the same panel, so SignIn can press it like an account.
        SignIn(isRefused ? New : "Cancel");
        if (isRefused)
        {
            WaitUntil(static () => UI_Alert.Instance!.IsShown);
            ExpectError("Checksum");
            UI_Alert.Instance!.Yes();
        }
        // Gives late answers time to arrive, so that a switch, a link or a loading screen that
        // never ends would be noticed.
        Host.AdvanceSeconds(1);
        Assert.That((Saves.GetSaveId(), Saves.GetProfiles().Count, FBLinker.Instance.IsLogged(), LoadingManager.Instance.IsLoading()),
            Is.EqualTo((own, 1, false, false)));
    }

    [Test]
    public void Two_who_ask_for_an_id_at_once_get_the_same()
    {
        Prepare();
        var ids = new List<string?>();
        // Both coroutines start before either has its answer. Without a shared request each could
        // get a save of its own, and one would be lost.
        async Coroutine Ask() => ids.Add(await Saves.FetchSaveId());
        VantorRoutineHost.Start(Ask());
        VantorRoutineHost.Start(Ask());
        WaitUntil(() => ids.Count == 2);
        Assert.That(ids, Is.All.EqualTo(Saves.GetSaveId()).And.All.Not.Empty);
    }

    [Test]
    public void Escape_gives_up_no_save_that_was_read_on_this_device_before()
    {
        Prepare(isSingle: true);
        VantorRoutineHost.Start(Saves.FetchSaveId());
        WaitUntil(static () => Saves.GetSaveId() != "");
        string old = Saves.GetSaveId();
        async Coroutine Read()
        {
            await GetWWWCrypt.Ask(ConfigSettings.URL.CHAPTER_SET, new() { ["id"] = old, ["chapitre"] = "1" });
            await ConnectAnswer.Ask(old);        // the server stores which save was read on this device
        }
        var reading = VantorRoutineHost.Start(Read());
        WaitUntil(() => reading is not { IsRunning: true });
        // The device forgets its save, so that after the restart only the server knows what was
        // read here.
        SavesManager.ClearPrefs();

        Restart();
        Prepare(isSingle: true);
        Show(UI_Confirm.Template());
        VantorRoutineHost.Start(Saves.FetchSaveId());
        WaitUntil(static () => UI_Confirm.Instance is { IsShown: true });
        Host.AdvanceSeconds(1);
        // Going back leaves the question unanswered. That must keep the old save, because a new
        // one would cost the reader her progress.
        NavigationService.Instance.GoBack();
        WaitUntil(static () => Saves.GetSaveId() != "");
        Assert.That(Saves.GetSaveId(), Is.EqualTo(old));
    }

    [Test]
    public void The_country_is_asked_for_once()
    {
        Prepare();
        // Runs both lookups in one coroutine and joins their results, so "FR True" stands for the
        // country and the GDPR answer.
        string Ask()
        {
            string? found = null;
            async Coroutine Find() => found = $"{await LocationCheck.GetAsyncLocationCountryCode()} {await LocationCheck.IsGDPRCompliant()}";
            VantorRoutineHost.Start(Find());
            WaitUntil(() => found != null);
            return found!;
        }
        Assert.That(Ask(), Is.EqualTo("FR True"));
        // With the server gone, the second answer can only come from what the app has stored. Once
        // that is deleted as well, the country is unknown and the GDPR answer is False.
        Services.Find<GameServer>()!.Dispose();
        Assert.That(Ask(), Is.EqualTo("FR True"));
        MyPrefs.DeleteKey(VantorPrefs.PLAYER_IP_LOCATION);
        Assert.That(Ask(), Is.EqualTo("unknown False"));
    }

    /// <summary>
    /// The cases show a code that differs from the culture's (nor), a region that is ignored (pt-BR
    /// gives pt) and the fallback en for unsupported or empty cultures. zh is known, but zh-Hans-CN
    /// falls back to en.
    /// </summary>
    [TestCase("nb-NO", "nor")]
    [TestCase("zh", "zh")]
    [TestCase("zh-Hans-CN", "en")]
    [TestCase("pt-BR", "pt")]
    [TestCase("uk-UA", "en")]
    [TestCase("", "en")]
    public void The_support_has_its_own_codes_for_languages(string culture, string code) => Assert.That(LocationCheck.GetCodeOf(culture), Is.EqualTo(code));

    /// <summary>
    /// Presses the button named answer, which is an account or "Cancel", and returns at once. The
    /// caller has to wait for the result itself.
    /// </summary>
    private void SignIn(string answer, bool isLink = true)
    {
        WaitUntil(() => Scenes.Find(answer) == null);        // the panel of an earlier sign-in may still be fading out
        FBLinker.Instance.LogIn(isLink);
        WaitUntil(() => Scenes.Find(answer) != null);
        Scenes.Find(answer)!.Get<Button>()!.Clicked!();
    }

    /// <summary>
    /// The server starts first, because the app needs its address. Both get the same folder, so
    /// both load the same signing key. The server is registered in Services, where a test can find
    /// it to shut it down, and the last wait makes sure that SavesManager can be used.
    /// </summary>
    private void Prepare(bool isSingle = false)
    {
        var server = GameServer.Start(new ServerOptions { DataFolder = Folder });
        App.Start(new Options { DataFolder = Folder, Single = isSingle, Host = server.Address });
        Services.Set(server);
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
        Show(UI_Alert.Template());
        WaitUntil(static () => Saves.IsInitialized);
    }

    /// <returns>The id of the reader's save.</returns>
    private string Begin()
    {
        Prepare();
        VantorRoutineHost.Start(Saves.FetchSaveId());
        WaitUntil(static () => Saves.GetSaveId() != "");
        return Saves.GetSaveId();
    }
}
