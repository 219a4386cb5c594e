using Corvelle.Engine;
using static Corvelle.Bank;

namespace Corvelle.Tests;

/// <summary>What was paid in the store arrives, once, wherever the program ends in between.</summary>
public sealed class PaymentTests : ServedTest
{
    private const string DeadServer = "http://127.0.0.1:9/";

    private string Book => Path.Join(DataFolder.Instance.Root, "store.json");

    [SetUp]
    public void Begin()
    {
        OpenLibrary();
        WaitUntil(static () => MyPrefs.HasKey(VantorPrefs.DEVICE_REGISTER_PARAMETERS));      // the last that is asked by itself
    }

    [Test]
    public void Paid_and_not_reported_it_comes_with_the_next_start()
    {
        App.Ask(DeadServer, Server.DataFolder);
        Pay("nrg2");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        Assert.That(Instance.CurrentPurchaseState, Is.EqualTo(PurchaseState.READY), "something else can be bought meanwhile");
        Pay("dia1");
        ExpectError("WWW Error");

        Kill();
        OpenLibrary();
        Assert.That((Balances(), File.ReadAllText(Book)), Is.EqualTo(("170 70", "{}")));
    }

    [Test]
    public void Reported_and_not_completed_it_is_in_the_balance_already()
    {
        Pay("nrg2");
        string paid = File.ReadAllText(Book);
        WaitUntil(static () => Balances() == "170 20");
        File.WriteAllText(Book, paid);
        Kill();
        OpenLibrary();
        Assert.That((Balances(), File.ReadAllText(Book)), Is.EqualTo(("170 20", "{}")));
    }

    [Test]
    public void Refused_by_theServer_it_stays_open_and_the_reader_is_told_once()
    {
        using var browser = new TestBrowser();
        void Refuse() => browser.Send(Server.Address, "/", """action=shop_buy&members={"ok":"0"}""");
        Refuse();
        Pay("nrg2");
        WaitUntil(static () => UI_Alert.Instance is { IsShown: true });
        PreferenceStore.Instance.Dispose();      // writes what it has
        Refuse();
        Kill();
        OpenLibrary();
        Host.AdvanceSeconds(1);
        Assert.That(UI_Alert.Instance!.IsShown, Is.False);
        Assert.That(File.ReadAllText(Book), Does.Contain("energy2"));
        Kill();
        OpenLibrary();
        Assert.That((Balances(), File.ReadAllText(Book)), Is.EqualTo(("170 20", "{}")), "the server has thought better of it");
        ExpectError("refuses");
    }

    [Test]
    public void A_payment_that_belongs_to_nothing_stays_open()
    {
        const string unknown = """{"t1":"app.corvelle.main.secretscene"}""";
        File.WriteAllText(Book, unknown);
        Kill();
        OpenLibrary();
        ExpectError("last_saved_purchase");
        ExpectError("stays open");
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
        ExpectError("can't be found");           // these stories have no pictures
        ExpectError("MissingAsset");
        ReadToTheDoor();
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
        Assert.That((AIOInGameMiniShopPage.Instance.IsShown, AIOUnlockSecretScene.Instance._selectionPage.IsShown, Balances()), Is.EqualTo((false, true, "100 70")));
        Press("PaySecret");
        WaitUntil(static () => UI_ItemPurchased.Instance!.IsShown);
        Assert.That((AIOUnlockSecretScene.Instance.IsShown, Balances()), Is.EqualTo((false, "100 60")));
    }

    [Test]
    public void Who_has_less_than_she_sees_is_told_so_and_nothing_stays_in_her_way()
    {
        CurrencyManager.Instance.SetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond, 100);
        Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(static item => item.Id == "lanternpack1"), 0, -1, -1);
        WaitUntil(static () => UI_Alert.Instance!.IsShown);
        Assert.That((Balances(), Instance.CurrentPurchaseState, LoadingManager.Instance.IsLoading()), Is.EqualTo(("100 20", PurchaseState.READY, false)));
    }

    private static string Balances() => $"{Energie.AiOBonusEnergy} {CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond)}";

    private void OpenLibrary()
    {
        Prepare();
        Enter();
        WaitUntil(() =>
        {
            ReadWhatCame();
            return AIO_LoadProgression.Instance is { IsDoneInitializing: true } && Instance.CurrentPurchaseState == PurchaseState.READY;
        });
        ReadWhatCame();
    }

    private void ReadWhatCame()
    {
        if (UI_EnergyPurchased.Instance is not { IsShown: true } && UI_ItemPurchased.Instance is not { IsShown: true })
            return;
        Host.AdvanceSeconds(2);
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));
        Host.Tell(new InputEvent.KeyReleased(Key.Enter));
        Host.AdvanceSeconds(0.5);
    }

    private void Pay(string item)
    {
        Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(known => known.Id == item), 0, -1, -1);
        Press("Buy");
    }

    private void Press(string button)
    {
        Host.AdvanceSeconds(0.5);
        Host.Tap(Scenes.Find(button)!.Rect.WorldCenter);
    }

    /// <summary>The server's place is what counts when something is bought.</summary>
    private void ReadToTheDoor()
    {
        string who = $"bk=101&lg=en&id={SavesManager.Instance.GetSaveId()}";
        var screen = Server.Ask("histoire_progress", who);
        foreach (string next in new[] { "2", "3", "4", "5", "6", "7,8", "10", "11" })
            screen = Server.Ask("histoire_spendenergie", $"{who}&chapitre={screen["chapitre"]}&scene={screen["scene"]}&phrase={screen["phrase"]}&next={next}");
    }
}
