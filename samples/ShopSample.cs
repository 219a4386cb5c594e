/*
 * Follows the shop from the entrance of its packs to a purchase, with a served home behind it.
 * Play waits for the library and then for the bank, scrolls by currency, enters the shop again in
 * a portrait window in Russian, and buys the starter pack last, because the purchase hides it.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The shop's page: packs that appear one after another, scrolling to diamonds or energy, and the starter pack, which can be bought once.</summary>
internal sealed class ShopSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [new SceneObject("Energy") { Components = { new Energie() } }, .. Menus.Build(), AIOLoading.Template(), AIOLoadingGame.Template(),
            UI_InterfaceBackground.Template(), UI_Alert.Template(),
        UI_EnergyDailyRefilled.Template(), UI_ItemPurchased.Template(), UI_EnergyPurchased.Template(), ServedHome.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Until(static () => Bank.Instance.CurrentPurchaseState == Bank.PurchaseState.READY);
        var page = AIOShopPage.Instance!;
        AIOTabbar.Instance!.ShowShop();
        // The first energy pack marks the moment when packs begin to appear, so "coming" catches
        // the entrance under way and "open" its end.
        await Wait.Until(() => Scenes.Find("nrg1") != null);
        await Wait.Seconds(0.3);
        await Picture("coming");
        await Wait.RealSeconds(0.3);              // until the pictures are loaded from their files
        await Wait.Seconds(1.5);
        await Picture("open");
        page.ShowAndAutoScrollToAnchor(Currencies.CurrencyTypeEnum.Diamond);
        await Wait.Seconds(1.5);
        await Picture("diamonds");

        page.ShowAndAutoScrollToAnchor(Currencies.CurrencyTypeEnum.Energy);
        await Wait.Seconds(1.5);
        page.SetScrollRectNormalizedPosition(1);
        await Wait.Seconds(0.5);
        Host.Current.SetScreenSize(720, 1280);
        // The shop is left before the language changes and shown again afterwards, so its entrance
        // also runs in the tall layout.
        AIOTabbar.Instance.ShowLibrary();
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(0.5);
        AIOTabbar.Instance.ShowShop();
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1.5);
        await Picture("tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1.5);

        await Tap("BuyStarterPack");
        await Wait.Seconds(0.6);
        await Tap("Buy");
        // Either of the two pop-ups may announce the purchase, so the first one shown ends the
        // wait, and Enter then goes to whichever is open.
        await Wait.Until(static () => UI_ItemPurchased.Instance!.IsShown || UI_EnergyPurchased.Instance!.IsShown);
        await Wait.Seconds(1);
        await Picture("bought");
        await Press(Key.Enter);
        await Wait.Seconds(1);
        // Holds for a pack that was removed as well as for one that is only inactive.
        Check(Scenes.Find("starter_pack") is not { ActiveInTree: true }, "the starter pack is hidden after it was bought");
    }
}
