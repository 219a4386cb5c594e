/*
 * Plays the small shop on its two pages and checks when each one closes. Build puts the screens
 * into one tree, and Play then drives them as a reader would: it buys a diamond pack from the
 * library, opens and leaves the energy shop over a story, and reads a price after changes of
 * language. Arrived stands between opening a shop and taking its picture.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The small shops for a reader with too little energy or diamonds, in the library and over a story. They close after a purchase.</summary>
internal sealed class MiniShopSample : Sample
{
    /// <summary>
    /// Play reaches the screens through their Instance properties without a null check, so each
    /// screen it uses has to be in this tree.
    /// </summary>
    public override SceneObject Build() => Screens.Root(
        [new SceneObject("Energy") { Components = { new Energie() } }, .. Menus.Build(), AIOInGameMiniShopPage.Template(), AIOLoading.Template(),
            AIOLoadingGame.Template(),
        UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_ItemPurchased.Template(), UI_EnergyPurchased.Template(), ServedHome.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Until(static () => Bank.Instance.CurrentPurchaseState == Bank.PurchaseState.READY);
        UINavigationHelper.OpenMainMiniShop(Currencies.CurrencyTypeEnum.Diamond);
        await Arrived();
        await Picture("diamonds");
        // SequenceEqual also fails when a card is missing or added, so a different number of
        // diamond packs needs a change here too.
        Check(AIOMainMiniShopPage.Instance!._scrollViewContent.Children.Select(static card => card.Name).SequenceEqual(["dia1", "dia2", "dia3", "dia4"]),
            "the cheapest pack comes first");
        await Tap("Price");
        await Wait.Seconds(0.5);
        await Press(Key.Enter);
        await Wait.Until(static () => UI_ItemPurchased.Instance!.IsShown);
        await Wait.Seconds(0.5);
        await Press(Key.Escape);
        await Wait.Seconds(0.8);
        Check(!AIOMainMiniShopPage.Instance.IsShown && AIOLibrary.Instance!.IsShown, "after a purchase the shop closes, and the library is shown");

        UINavigationHelper.OpenInGameMiniShop(Currencies.CurrencyTypeEnum.Energy, null);
        await Arrived();
        await Picture("over a story");
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("DE");
        await Arrived();
        await Picture("over a story, tall");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!AIOInGameMiniShopPage.Instance!.IsShown, "Escape closes the shop over a story");
        UINavigationHelper.OpenMainMiniShop(Currencies.CurrencyTypeEnum.Energy);
        await Arrived();
        await Picture("energy, tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(0.5);
        // The shop is opened again after the switch to EN, and the price is read without a wait.
        // English puts the euro sign before the number and German after it, so StartsWith tells
        // them apart.
        UINavigationHelper.OpenMainMiniShop(Currencies.CurrencyTypeEnum.Energy);
        Check(AIOMainMiniShopPage.Instance!._scrollViewContent.Children[^1].Get<AIOPackItem>()!._priceText.Text.StartsWith('€'),
            "prices are written as in the reader's language");
    }

    /// <summary>Waits until the pictures are loaded from their files and have faded in.</summary>
    private static async Coroutine Arrived()
    {
        // Files load in real time, so the middle wait counts real seconds. The last 0.6 seconds
        // leave time for the fade.
        await Wait.Seconds(0.6);
        await Wait.RealSeconds(0.4);
        await Wait.Seconds(0.6);
    }
}
