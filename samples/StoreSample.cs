/*
 * Starts purchases through the shared Bank and answers the store's panel as a reader would: Enter
 * or the Buy button accepts, Escape cancels, and Fail has the purchase refused. Energy and
 * Diamonds read the current amounts at each use, so Play stores one in a variable before a
 * purchase and compares it afterwards. Every purchase is brought to its end before the next one
 * begins, except for the pair that tests a double start.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Purchases in the store: of energy and diamonds, one that the reader cancels, and one that fails and leads to a message.</summary>
internal sealed class StoreSample : Sample
{
    private static int Energy => Energie.AiOBonusEnergy;

    private static int Diamonds => CurrencyManager.Instance.GetCurrencyAmount(Currencies.CurrencyTypeEnum.Diamond);

    private static bool IsReady => Bank.Instance.CurrentPurchaseState == Bank.PurchaseState.READY;

    public override SceneObject Build()
    {
        ConfigSettings.Settings.testBuild = true;            // in a test build the store has a button that lets a purchase fail
        return Screens.Root(
            [new SceneObject("Energy") { Components = { new Energie() } }, .. Menus.Build(), AIOLoading.Template(), AIOLoadingGame.Template(),
                UI_InterfaceBackground.Template(), UI_Alert.Template(),
            UI_EnergyDailyRefilled.Template(), UI_ItemPurchased.Template(), UI_EnergyPurchased.Template(), ServedHome.Template()]);
    }

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Until(static () => IsReady);
        int before = Energy;
        Buy("nrg2");
        // This second start comes while the first purchase is still open and must have no effect:
        // the check below expects 70 more energy, not 140.
        Buy("nrg2");
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(0.6);
        await Picture("panel");
        await Press(Key.Enter);
        await Wait.Until(static () => UI_EnergyPurchased.Instance!.IsShown);
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(0.6);
        // The waits since the popup opened must stay shorter than its delay, or the energy would
        // already have been added here.
        Check(Energy == before, "the energy is added a moment after the popup has opened");
        await Picture("energy");
        await Wait.Seconds(1.5);
        Check(Energy == before + 70, "a pack is bought only once, although the purchase was started twice");
        await Picture("poured");
        await Press(Key.Escape);
        await Wait.Seconds(0.5);

        // This amount serves for all three purchases of diamonds: the cancelled and the refused
        // one must leave it as it is, so the last check can still expect exactly 50 more.
        before = Diamonds;
        Buy("dia1");
        await Wait.Seconds(0.5);
        await Press(Key.Escape);
        await Wait.Seconds(0.5);
        Check(IsReady && !UI_Alert.Instance!.IsShown && Diamonds == before, "a cancelled purchase changes nothing, and shows no alert");
        Buy("dia1");
        await Wait.Seconds(0.5);
        await Tap("Fail");
        await Wait.Seconds(0.5);
        Check(IsReady && UI_Alert.Instance!.IsShown && Diamonds == before, "a purchase that the store refuses shows an alert, and changes nothing");
        await Picture("refused");
        // Closes the alert, so that it isn't in the way of the next purchase.
        await Press(Key.Enter);
        await Wait.Seconds(0.5);
        Buy("dia1");
        await Wait.Seconds(0.5);
        await Tap("Buy");
        await Wait.Until(static () => UI_ItemPurchased.Instance!.IsShown);
        await Wait.Seconds(0.8);
        Check(Diamonds == before + 50, "a pack of 50 diamonds adds 50 diamonds");
        await Picture("diamonds");
        await Press(Key.Enter);
        await Wait.Seconds(0.5);
    }

    /// <summary>
    /// The id must be that of an item in the shop model, as the item found is passed on without a
    /// check.
    /// </summary>
    private static void Buy(string id) =>
        Bank.Instance.StartPurchase(isAiOBook: true, ShopModel.Instance.ShopItems.Find(item => item.Id == id), 0, -1, -1);
}
