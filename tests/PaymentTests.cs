/*
 * Carries purchases through from the button to the balance, while requests or responses get lost,
 * the program is killed or the reader changes. Afterwards the tests compare three places: the
 * balances on the server, those in the app, and the payments that are still open in the store's
 * file. `OpenLibrary` runs before each test; tests of the single-story app then restart through
 * `OpenGame`. `IsServerAway` cuts the app off, while `Server.Ask` still reaches the server.
 * `ReadWhatCame` closes the popups of purchases and notes for whom they appeared.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Corvelle.Engine;
using static Corvelle.Bank;

namespace Corvelle.Tests;

/// <summary>Whatever was paid in the store must arrive exactly once, even if the program ends or the server fails in between.</summary>
public sealed class PaymentTests : ServedTest
{
    /// <summary>
    /// An unusual maximum that is put into a response to a purchase, so that it can be recognized
    /// if the app takes it over for the wrong reader.
    /// </summary>
    private const int EnergyOfNora = 7;

    /// <summary>
    /// Save IDs by name. The entry for Nora is replaced when her save is deleted and she gets a new
    /// one.
    /// </summary>
    private readonly Dictionary<string, string> _readers = [];
    /// <summary>
    /// One entry for each popup that `ReadWhatCame` has closed, so a purchase that is shown twice
    /// appears twice.
    /// </summary>
    private readonly List<string> _shown = [];

    /// <summary>
    /// Holds the payments that the app hasn't completed yet, and is "{}" when none is open.
    /// </summary>
    private string Book => Path.Join(DataFolder.Instance.Root, "store.json");

    /// <summary>The name of the reader whose save is active.</summary>
    private string Reader => _readers.FirstOrDefault(static reader => reader.Value == SavesManager.Instance.GetSaveId()).Key ?? "somebody";

    [SetUp]
    public void Begin()
    {
        // Emptied before the library opens, because `OpenLibrary` itself can add to `_shown`.
        _readers.Clear();
        _shown.Clear();
        OpenLibrary();
        WaitUntil(static () => MyPrefs.HasKey(VantorPrefs.DEVICE_REGISTER_PARAMETERS));      // set after the last request that the app sends on its own
    }

    /// <param name="events">
    /// "away": the server can't be reached; "pay": the reader pays; "lost": she pays, but gets no response; "killed": the program crashes;
    /// "deleted": Nora's save is deleted on another device. A name: this reader signs in.
    /// </param>
    /// <param name="nora">Nora's energy and diamonds at the end; "emile" likewise.</param>
    /// <param name="shown">The active reader each time that the app shows a purchase.</param>
    [TestCase("dia1", "pay", "100 70", "100 20", "Nora")]
    [TestCase("dia1", "away pay", "100 70", "100 20", "Nora")]
    [TestCase("nrg2", "away pay killed", "170 20", "100 20", "Nora")]
    [TestCase("starter", "lost", "160 60", "100 20", "Nora")]
    [TestCase("starter", "lost killed", "160 60", "100 20", "Nora")]
    [TestCase("starter", "away pay pay", "160 60", "100 20", "Nora", Description = "each reader can buy the starter pack only once")]
    [TestCase("nrg2", "away pay pay", "240 20", "100 20", "Nora Nora")]
    [TestCase("nrg2", "away pay Émile", "170 20", "100 20", "")]
    [TestCase("dia1", "away pay Émile Nora", "100 70", "100 20", "Nora")]
    [TestCase("dia1", "lost Émile killed", "100 70", "100 20", "")]
    [TestCase("nrg2", "away pay deleted", "170 20", "100 20", "Nora",
        Description = "Nora's save is deleted on another device, and her new save gets the purchase")]
    [TestCase("starter", "away pay Émile pay", "160 60", "160 60", "Émile")]
    public void What_was_paid_arrives_once_and_for_who_has_paid(string item, string events, string nora, string emile, string shown)
    {
        // A save begins with 100 energy and 20 diamonds. "dia1" adds 50 diamonds, "nrg2" 70
        // energy, and "starter" 60 energy and 40 diamonds. Two payments for "nrg2" therefore give
        // 100 + 2 · 70 = 240 energy.
        _readers["Nora"] = SavesManager.Instance.GetSaveId();
        // Made directly on the server, so the app knows nothing of this save until Émile signs in.
        _readers["Émile"] = (string)Server.Ask("getid")["id"]!;
        foreach (string what in events.Split(' '))
            Happen(what, item);
        IsServerAway = false;
        // Popups are closed within the condition, because they can appear at any time until the
        // last payment is completed.
        WaitUntil(() =>
        {
            ReadWhatCame();
            return File.ReadAllText(Book) == "{}";
        });
        // The store's file is already empty here. The additional 15 seconds give a wrong second
        // delivery the time to show up in the balances or in `_shown`.
        for (int second = 0; second < 15; second++)
        {
            Host.AdvanceSeconds(1);
            ReadWhatCame();
        }
        Assert.That((Has("Nora"), Has("Émile"), string.Join(' ', _shown)), Is.EqualTo((nora, emile, shown)));
        Assert.That(Balances(), Is.EqualTo(Has(Reader)), "the app shows the balances that the server has");
        if (shown == "")
            Assert.That(Energie.GetInstance()!.MaxEnergy, Is.Not.EqualTo(EnergyOfNora),
                "the response for Nora's save doesn't change the energy that the app shows for Émile");
        // The server can be reached throughout only in the case "pay"; the others must have logged
        // at least one failed request.
        if (events != "pay")
            ExpectError("REQUEST ERROR");
    }

    /// <summary>In the single-story app. The server can't be reached when the reader pays, but is back before the purchase is sent again.</summary>
    [TestCase("", "Behind it, a room grown out of salt.", "")]
    [TestCase("pay", "Behind it, a room grown out of salt.", "", Description = "she tries to pay again, and an alert says that the purchase will arrive")]
    [TestCase("ask", "Behind it, a room grown out of salt.", "",
        Description = "the question whether to leave the door closed is open, and disappears when the scene opens")]
    [TestCase("killed", "There is a small door behind the lamp.", "")]
    [TestCase("pass", "You leave the door shut and sleep.", "Season 1 · Chapter 1")]
    [TestCase("pass killed", "You leave the door shut and sleep.", "Season 1 · Chapter 1")]
    [TestCase("pass update killed", "You leave the door shut and sleep.", "",
        Description = "the purchase was stored by an older version, without its reader and its place")]
    public void A_secret_door_that_was_paid_for_opens_wherever_she_is_by_now(string events, string line, string told)
    {
        // The ID has to come last, because `OpenGame` takes what follows the last "=" as the save.
        string who = $"gid=101&lg=en&id={Server.Ask("getid", "gid=101")["id"]}";
        // Moves the save to the door and checks that the server hasn't recorded the secret scene
        // yet. The same value must be 1 at the end.
        Assert.That(ReadToTheDoor(who)["sb"], Is.Null);
        OpenGame(who);
        // Taps through the story until the choice at the door is offered. The limit makes the test
        // fail instead of running forever if the story gets stuck.
        for (int taps = 0; UI_SecretSceneSelector.Instance is not { IsShown: true }; taps++)
        {
            Assert.That(taps, Is.LessThan(10));
            Host.Tap(Host.ScreenSize / 2);
            Host.AdvanceSeconds(1);
        }
        IsServerAway = true;
        // A payment comes first in all cases, so "pay" in `events` is a second one. When `events`
        // is empty, the text ends with a blank; without the option, the empty entry after it would
        // reach `default` and kill the app.
        foreach (string what in $"pay {events}".Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (what)
            {
                case "pay":
                    Press("SecretStory");
                    Host.AdvanceSeconds(0.5);
                    // At the second attempt the first purchase is still open, so the app can
                    // answer with the alert at once, without offering the button.
                    if (Scenes.Find("Buy") != null)
                        Press("Buy");
                    WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
                    UI_Alert.Instance!.Yes();
                    Host.AdvanceSeconds(2);
                    break;
                case "ask":
                    // Leaves the question unanswered. Further below, `UI_Confirm` must have
                    // disappeared without an answer.
                    Press("NormalStory");
                    break;
                case "pass":
                    // Reading on needs the server, so it has to be back before she leaves the door
                    // closed.
                    IsServerAway = false;
                    Press("NormalStory");
                    Press("Yes");
                    WaitUntil(() => HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow!._TEXT == line);
                    break;
                case "update":
                    string kept = MyPrefs.GetString(VantorPrefs.OPEN_PURCHASES);
                    // Cuts from the comma before "reader" up to the first "]" after it, and leaves
                    // the rest of the entry. It takes effect with the "killed" that follows, when
                    // the app loads its open purchases again.
                    MyPrefs.SetString(VantorPrefs.OPEN_PURCHASES, Regex.Replace(kept, ""","reader":.+?]""", ""));
                    break;
                default:
                    PreferenceStore.Instance.Dispose();      // saves the preferences now, otherwise up to a second later
                    Kill();
                    OpenGame(who);
                    break;
            }
        }
        IsServerAway = false;
        WaitUntil(static () => UI_ItemPurchased.Instance is { IsShown: true });
        Assert.That(UI_ItemPurchased.Instance!.Owner.GetBelow<Label>().Any(label => label.Text.Contains(told)), $"the popup doesn't contain \"{told}\"");
        // Checked after the popup, because the arrival of the purchase may move her only if she is
        // still at the door. Who has gone on, or has just restarted, keeps her line.
        WaitUntil(() => HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow!._TEXT == line);
        ReadWhatCame();
        Assert.That(UI_Confirm.Instance!.IsShown, Is.False);
        if (events == "killed")
            WaitUntil(static () => UI_SecretSceneSelector.Instance!.IsOpen);         // the paid scene is offered after the next tap
        Assert.That(File.ReadAllText(Book), Is.EqualTo("{}"));
        // The save has moved past the door by now or stands at it, so the chapter is reset on the
        // server before the way to the door is repeated.
        Server.Ask("chapter_set", $"{who}&chapitre=1&reset=1");
        Assert.That((int?)ReadToTheDoor(who)["sb"], Is.EqualTo(1));
        ExpectError("can't be found");           // these stories have no pictures
        ExpectError("MissingAsset");
        ExpectError("REQUEST ERROR");
    }

    [Test]
    public void Refused_by_the_server_it_stays_open_and_the_reader_is_told_once()
    {
        // Replaces one response to a purchase. It is called again before the second start, but not
        // before the third, so there the server accepts the purchase.
        void Refuse() => TestBrowser.Send(Server.Page, "", """action=shop_buy&members={"ok":"0"}""");
        Refuse();
        Pay("nrg2");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        // The second start must know that she was told already. What was stored within the last
        // second would otherwise be lost when the app is killed.
        PreferenceStore.Instance.Dispose();      // saves the preferences
        Refuse();
        Kill();
        OpenLibrary();
        Host.AdvanceSeconds(1);
        Assert.That(UI_Alert.Instance!.IsShown, Is.False);
        // The refused payment must still be in the store's file, otherwise the next start would
        // have nothing to send.
        Assert.That(File.ReadAllText(Book), Does.Contain("energy2"));
        Kill();
        OpenLibrary();
        Assert.That((Balances(), File.ReadAllText(Book)), Is.EqualTo(("170 20", "{}")), "the purchase is completed as soon as the server accepts it");
        ExpectError("refuses");
    }

    /// <param name="isServerAway">Whether the server can't be reached when she pays. It refuses later, while the alert about the failure is still open.</param>
    [TestCase(false)]
    [TestCase(true)]
    public void Money_for_what_she_has_by_now_stays_in_the_store_and_she_is_told(bool isServerAway)
    {
        // Buys the pack for the same save under another transaction ID, as another device would.
        // The app doesn't hear of it, so it still offers the pack, and the server refuses the
        // second purchase.
        Server.Ask("shop_buy", $"id={SavesManager.Instance.GetSaveId()}&item=starter&tid=elsewhere&receipt=app.corvelle.main.starter1");
        IsServerAway = isServerAway;
        Pay("starter");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        if (isServerAway)
        {
            IsServerAway = false;
            // The app repeats the request during this time and is refused while the first alert is
            // still in view. The second alert has to wait until the first one is answered.
            for (int second = 0; second < 15; second++)
                Host.AdvanceSeconds(1);
            UI_Alert.Instance!.Yes();
            // Lets the first alert close, otherwise the wait below would end at once because of
            // it.
            Host.Advance(1);
            WaitUntil(static () => UI_Alert.Instance!.IsShown);
            ExpectError("REQUEST ERROR");
        }
        Assert.That(UI_Alert.Instance!._mainTextLabel.Text, Does.Contain("You have it already"));
        // 100 + 60 energy and 20 + 40 diamonds: the pack counts once, although it was paid for
        // twice.
        Assert.That((Balances(), IsStarterPackAvailable()), Is.EqualTo(("160 60", false)), "the app shows what was bought on the other device");
        Assert.That(File.ReadAllText(Book), Does.Contain("starter1"));
        ExpectError("refuses");
    }

    /// <summary>In the single-story app. The server can't be reached when the reader pays for all bonus stories, and then wants to open one.</summary>
    /// <param name="seconds">For how long the server can be reached again while the alert about the failure is still open.</param>
    [TestCase(1, 0, false)]
    [TestCase(1, 15, false)]
    [TestCase(5, 0, true, Description = "the pack doesn't contain the story of an event, so this story is still sold")]
    public void Who_has_paid_for_all_bonus_stories_pays_for_none_of_them_again(int story, int seconds, bool isSold)
    {
        OpenGame($"gid=101&lg=en&id={Server.Ask("getid", "gid=101")["id"]}");
        IsServerAway = true;
        var wanted = Progression.Instance.CurrentGame!.GetSideStory(story)!;
        wanted.startPurchase(isShopItemPack: true, ShopModel.Instance.SideStoriesPackDefaultShopItem);
        Press("Buy");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        // With 0 seconds the pack is still undelivered at the next attempt; with 15 it can arrive
        // behind the alert. In both cases the story must not be sold again.
        IsServerAway = seconds == 0;
        for (int second = 0; second < seconds; second++)
            Host.AdvanceSeconds(1);
        // Cut off again, so the app has to decide from what it knows itself whether the story is
        // still for sale.
        IsServerAway = true;
        UI_Alert.Instance!.Yes();
        Host.AdvanceSeconds(0.5);
        wanted.startPurchase(isShopItemPack: false, ShopModel.Instance.GetSideStoryShopItemForId(wanted.ID));
        // Just one of the two may appear: the button for a story that is still sold, or the alert
        // for one that the pack contains.
        Assert.That((Scenes.Find("Buy") != null, UI_Alert.Instance.IsShown), Is.EqualTo((isSold, !isSold)));
        ExpectError("REQUEST ERROR");
    }

    [Test]
    public void A_story_that_she_has_from_another_device_is_hers_here_too()
    {
        string who = $"gid=101&id={Server.Ask("getid", "gid=101")["id"]}";
        OpenGame(who);
        // The purchase is made on the server after the app has loaded its state, so the app still
        // takes the story for unsold.
        Server.Ask("shop_buy", $"{who}&item=side_story&book=201&story=1&tid=elsewhere&receipt=app.corvelle.saltlight.lantern.sidestory");
        var story = Progression.Instance.CurrentGame!.GetSideStory(1)!;
        story.startPurchase(isShopItemPack: false, ShopModel.Instance.GetSideStoryShopItemForId(story.ID));
        Press("Buy");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        // Although the purchase is refused, the app must take over that she owns the story.
        Assert.That((UI_Alert.Instance!._mainTextLabel.Text.Contains("You have it already"), story.IsPurchased), Is.EqualTo((true, true)));
        ExpectError("refuses");
    }

    /// <param name="lost">Number of lost responses: the first two are for the purchase, the third is for the state of the series.</param>
    [TestCase(1)]
    [TestCase(2)]
    [TestCase(3)]
    public void A_series_of_gifts_is_saved_once_also_when_nobody_hears_of_it(int lost)
    {
        var gifts = RewardsManager.DailyLoginBonusController;
        // The first gift is followed by one day and the second by two, so a day without a gift
        // lies behind her and the series is in danger. The number of days also serves as a
        // distinct ID for each claim.
        foreach (int days in new[] { 1, 2 })
        {
            Server.Ask("dlb_claim", $"id={SavesManager.Instance.GetSaveId()}&lvl=0&tid={days}");
            Server.Clock.Now += TimeSpan.FromDays(days);
        }
        // Reports the end of the timer by hand, so that the app notices the changed date; the wait
        // below lasts until it considers the series in danger.
        gifts.OnTimerFinishedEvent();
        WaitUntil(() => gifts.UserCanLooseSeries);
        void Save() => Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.DailyLoginBonusSavingDefaultShopItem, 0, -1, -1);
        // Other messages leave the flag as it is. Each invalid response lowers `lost`, and the
        // server is back when it reaches 0: with 3, the counter goes to 2, 1 and 0, and the third
        // message ends the failure. `&=` can only clear the flag, so later messages don't cut the
        // app off again.
        PlatformLog.Instance.Written += message => IsServerAway &= !message.Text.Contains("Checksum not valid") || --lost > 0;
        Save();
        IsServerAway = true;                     // the request is sent already, but its response will be invalid
        WaitUntil(static () => UI_ItemPurchased.Instance is { IsShown: true } || UI_Alert.Instance is { IsShown: true });
        if (UI_Alert.Instance is { IsShown: true } alert)
        {
            // As long as the app doesn't know that the purchase went through, it must still regard
            // the series as in danger, so that she can try again. The balances below show that the
            // second attempt costs nothing more.
            Assert.That((alert._mainTextLabel.Text, gifts.UserCanLooseSeries), Is.EqualTo((i18n.Translate("ERROR_CONNEXION_SERVER"), true)));
            alert.Yes();
            Save();
            WaitUntil(static () => UI_ItemPurchased.Instance is { IsShown: true });
        }
        Assert.That((gifts.UserCanLooseSeries, Balances()), Is.EqualTo((false, "110 16")),
            "100 energy and a gift of 10; 20 diamonds and a gift of 1, less the price of 5");
        ExpectError("REQUEST ERROR");
    }

    [Test]
    public void A_payment_that_belongs_to_nothing_stays_open()
    {
        // A payment in the store's file for which the app has started no purchase. The app finds
        // it at the next start.
        const string unknown = """{"t1":"app.corvelle.main.secretscene"}""";
        File.WriteAllText(Book, unknown);
        Kill();
        OpenLibrary();
        ExpectError("last_saved_purchase");
        ExpectError("stays open");
        // The payment is left untouched, but it must not block the app: the state is ready for
        // other purchases.
        Assert.That((Instance.CurrentPurchaseState, File.ReadAllText(Book)), Is.EqualTo((PurchaseState.READY, unknown)));
    }

    [Test]
    public void Who_is_short_of_diamonds_before_a_secret_door_is_there_again_when_she_has_some()
    {
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        WaitUntil(static () => HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null && !LoadingManager.Instance.IsLoading());
        Host.AdvanceSeconds(2);
        AIOAvatarSettings.Instance!.Hide();
        WaitUntil(static () => UI_Dialogue.Instance is { _mainDialogue.IsShown: true });
        // Moves only the server to the door. The app still shows an earlier line, so `Reload` has
        // to fetch the new place, and the wait ends at phrase 11, the last one requested.
        ReadToTheDoor($"bk=101&lg=en&id={SavesManager.Instance.GetSaveId()}");
        HistoireGoogleFU.GetInstance()!.Reload();
        WaitUntil(static () => HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow is { _PHRASE: 11 } && UI_Dialogue.Instance is { IsLineWhole: true });
        ExpectError("can't be found");           // these stories have no pictures
        ExpectError("MissingAsset");
        // Changes only what the app shows; the server still has 20. Buying diamonds therefore
        // leads to 20 + 50 = 70, and the secret scene for 10 leaves 60.
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 0);
        AIOUnlockSecretScene.Instance!.Show(new() { ["conditionChecked"] = false });
        while (!AIOUnlockSecretScene.Instance._selectionPage.IsShown)
        {
            Host.Tap(Host.ScreenSize / 2);
            Host.AdvanceSeconds(1);
        }
        Press("PaySecret");
        Assert.That(AIOInGameMiniShopPage.Instance!.IsShown);
        Press("Price");
        Press("Buy");
        WaitUntil(static () => UI_ItemPurchased.Instance!.IsShown);
        ReadWhatCame();
        Host.AdvanceSeconds(1);
        // The shop closes by itself and the choice at the door is in view again, so she can go on
        // without opening it anew.
        Assert.That((AIOInGameMiniShopPage.Instance.IsShown, AIOUnlockSecretScene.Instance._selectionPage.IsShown, Balances()),
            Is.EqualTo((false, true, "100 70")));
        Press("PaySecret");
        WaitUntil(static () => UI_ItemPurchased.Instance!.IsShown);
        Assert.That((AIOUnlockSecretScene.Instance.IsShown, Balances()), Is.EqualTo((false, "100 60")));
    }

    [Test]
    public void Who_has_less_than_she_sees_is_told_so_and_nothing_stays_in_her_way()
    {
        // The reverse of a short balance: the app shows 100, but the server has 20. The app lets
        // the purchase begin, the server declines it, and the app must then show 20 and be neither
        // loading nor busy with a purchase.
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 100);
        Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(static item => item.Id == "lanternpack1"), 0, -1, -1);
        WaitUntil(static () => UI_Alert.Instance!.IsShown);
        Assert.That((Balances(), Instance.CurrentPurchaseState, LoadingManager.Instance.IsLoading()), Is.EqualTo(("100 20", PurchaseState.READY, false)));
    }

    /// <summary>
    /// Carries out one word of a test case. A word that isn't listed is taken as the name of a
    /// reader and must be a key of `_readers`.
    /// </summary>
    private void Happen(string what, string item)
    {
        switch (what)
        {
            case "away":
                IsServerAway = true;
                break;
            case "pay" or "lost":
                Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(known => known.Id == item), 0, -1, -1);
                Host.AdvanceSeconds(0.5);
                // The button is missing when the item can't be bought again, as with a second
                // starter pack; an alert appears instead.
                if (Scenes.Find("Buy") is { } button)
                    Host.Tap(button.Rect.WorldCenter);
                if (what == "lost")
                {
                    IsServerAway = true;         // the request is sent already, but its response will be invalid
                    // Asks the server in real time, for up to 10 seconds, while the app stands
                    // still and can't process the response. The comparison needs Nora's untouched
                    // balances, so "lost" only works as her first purchase.
                    Assert.That(SpinWait.SpinUntil(() => Has("Nora") != "100 20", 10_000), "the server has processed the purchase");
                }
                if (IsServerAway)
                {
                    WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
                    // Answers the alert about the failure, so that it isn't in the way of the next
                    // event.
                    UI_Alert.Instance!.Yes();
                }
                break;
            case "deleted":
                Server.Ask("unlink", $"id={_readers["Nora"]}");
                // The app can notice the deletion only when it reaches the server again. It then
                // gets a new save, whose ID is noted for the later comparison.
                IsServerAway = false;
                WaitUntil(() => SavesManager.Instance.GetSaveId() != _readers["Nora"]);
                _readers["Nora"] = SavesManager.Instance.GetSaveId();
                WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
                UI_Alert.Instance!.Yes();
                break;
            case "killed":
                Kill();
                OpenLibrary();
                break;
            default:
                IsServerAway = false;
                // Prepared before the reader changes, so that the response to Nora's open purchase
                // carries her maximum when Émile is already active.
                TestBrowser.Send(Server.Page, "", $$"""action=shop_buy&members={"max_nrj":"{{EnergyOfNora}}"}""");
                SavesManager.Instance.SetCurrentActiveProfile(_readers[what]);
                PreferenceStore.Instance.Dispose();          // saves the preferences
                WaitUntil(static () => !LoadingManager.Instance.IsLoading());
                break;
        }
    }

    /// <summary>Returns the energy and diamonds that a reader has on the server.</summary>
    private string Has(string reader)
    {
        // Asks the server itself and not the app, so the result is independent of what the app
        // shows, and is available while the app is cut off.
        var home = Server.Ask("connect", $"id={_readers[reader]}");
        return $"{home["nrg"]} {home["diam"]}";
    }

    /// <summary>
    /// Has the same form as the result of `Has`, energy before diamonds, so that both texts can be
    /// compared directly.
    /// </summary>
    private static string Balances() => $"{Energie.AiOBonusEnergy} {CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond)}";

    /// <summary>
    /// Returns only when open purchases have been dealt with and their popups are closed, so that a
    /// test begins with a quiet app. It is also used after `Kill`, where a purchase from before may
    /// arrive.
    /// </summary>
    private void OpenLibrary()
    {
        Prepare();
        Enter();
        WaitUntil(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true } && NavigationService.Instance.CurrentUI != null);
        Host.Advance(2);                         // the app begins to request open purchases
        WaitUntil(() =>
        {
            ReadWhatCame();
            return Instance.CurrentPurchaseState == PurchaseState.READY;
        });
        // The last popup can appear together with the change of state, after the condition has
        // looked for one.
        ReadWhatCame();
    }

    /// <summary>Opens the single-story app, and continues the story where this reader is.</summary>
    private void OpenGame(string who)
    {
        Restart();
        Prepare(isSingle: true);
        // From "gid=101&lg=en&id=abc" this takes "abc". It is set before the app is entered, so
        // that the app continues with this reader.
        MyPrefs.SetString(VantorPrefs.PLAYER_CURRENT_ID, who.Split('=')[^1]);
        Enter();
        WaitUntil(static () => Scenes.Find("Play") != null);
        Press("Play");
        WaitUntil(static () => HistoireGoogleFU.GetInstance()?.CurrentScreenDBRow != null);
    }

    /// <summary>
    /// Does nothing when no purchase is shown, so it can be called at any time, also within a
    /// condition. The reader is noted before the popup is closed, because the one who is active
    /// while it is in view counts.
    /// </summary>
    private void ReadWhatCame()
    {
        if (UI_EnergyPurchased.Instance is not { IsShown: true } && UI_ItemPurchased.Instance is not { IsShown: true })
            return;
        _shown.Add(Reader);
        Host.AdvanceSeconds(2);
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));
        // The key is released too, so that the next call is a new press and not one that is still
        // held.
        Host.Tell(new InputEvent.KeyReleased(Key.Enter));
        Host.AdvanceSeconds(0.5);
    }

    /// <summary>
    /// Expects that the button appears; unlike `Happen`, it fails when the app refuses the purchase
    /// before that.
    /// </summary>
    private void Pay(string item)
    {
        Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(known => known.Id == item), 0, -1, -1);
        Press("Buy");
    }

    private void Press(string button)
    {
        // Gives the button time to appear and come to rest, because the tap goes to a place on the
        // screen and not to the object itself.
        Host.AdvanceSeconds(0.5);
        Host.Tap(Scenes.Find(button)!.Rect.WorldCenter);
    }

    /// <summary>Moves the reader to the secret door on the server, because a purchase is checked against the place that the server knows.</summary>
    /// <returns>The line that offers the secret scene.</returns>
    private JsonNode ReadToTheDoor(string who)
    {
        var screen = Server.Ask("histoire_progress", who);
        // Each request repeats the place from the response before it, so the steps can't be left
        // out or exchanged. The server would otherwise be asked to go on from a place where the
        // reader isn't.
        foreach (string next in new[] { "2", "3", "4", "5", "6", "7,8", "10", "11" })
            screen = Server.Ask("histoire_spendenergie", $"{who}&chapitre={screen["chapitre"]}&scene={screen["scene"]}&phrase={screen["phrase"]}&next={next}");
        // The line is a text within the response that itself contains JSON, so it has to be parsed
        // a second time.
        return JsonNode.Parse((string)screen["info"]!)!;
    }
}
