/*
 * Lays out five energy cards in a shared strip, which in portrait is two half-width columns wide,
 * and leads to the shop page through ShowPageShop.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page with all pools of energy side by side. The one that pays for reading at present is highlighted.</summary>
internal sealed class AIOMenuDisplayEnergy : AIOMenuBarSubPage
{
    public static SceneObject Template()
    {
        // Made first, because the button in the head needs its method.
        var page = new AIOMenuDisplayEnergy { _id = "energy" };
        var strip = PauseCards.Strip(out var cards, static () => 2 * PageMargins.HalfWidth + Theme.CardGap);
        cards.Children.AddRange(
        [
            AIOMenuDisplayEnergyFree.Template(), AIOMenuDisplayEnergyPremium.Template(), AIOMenuDisplayEnergyDaily.Template(),
            AIOMenuDisplayEnergyBonus.Template(), AIOMenuDisplayEnergyAiO.Template(),
        ]);
        return Build(page, strip, PauseHead.Template("PAUSE_ENERGY_TITLE", Theme.Button("EnergyShop", page.ShowPageShop).Localized("PAUSE_MORE_ENERGY")));
    }

    public void ShowPageShop()
    {
        // "shop" is the _id set in AIOMenuShop.Template; the two have to match for the button to
        // find the page.
        _menuBar?.ShowPage("shop", null);
        TrackNavigationEvent("Shop", "In game Shop", "");
        MyPrefs.SetInt(VantorPrefs.SHOP_TOTAL_VISITS, MyPrefs.GetInt(VantorPrefs.SHOP_TOTAL_VISITS) + 1);
    }
}
