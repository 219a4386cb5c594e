/*
 * Shows the widgets for energy on one page and plays them through an ordinary day, free reading
 * and an empty store, then opens the two popups. Play calls the Energie component directly with
 * made-up amounts, so no server is needed, and the widgets show what it was told. The popups come
 * last and report through isAnswered or by closing.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>All widgets for energy: the amounts and signs beside a story, the counters of the shop and the menu, and the two popups.</summary>
internal sealed class EnergySample : Sample
{
    /// <summary>
    /// Held in a field because Build puts it into the scene and Play calls it afterwards.
    /// </summary>
    private readonly Energie _energy = new();

    public override SceneObject Build()
    {
        var reading = Theme.Row("Reading", Theme.SmallGap,
            DailyEnergyReadingBuffWidget.Template(), FreeReadingBuffWidget.Template(), PremiumReadingBuffWidget.Template(),
            HUDEnergyWidget.Template().Sized(height: 80));
        var (shop, bought) = (AIOShopEnergyCounter.Template(), AIOShopEnergyCounter.Template(inverted: true));
        // Both counters come from the same template, so this one gets a name of its own by which
        // Play can find it.
        bought.Name = "Bought";
        return Screens.Root(
            new SceneObject("Energy") { Components = { _energy } },
            Theme.Column("Page", Theme.SectionGap, reading, AIOInGameEnergyButton.Template(), Theme.Row("Shop", Theme.GroupGap, shop, bought))
                .At(Theme.Margin, Theme.Margin, 1400, 800),
            UI_InterfaceBackground.Template(), UI_Tooltip.Template(), UI_OutOfEnergy.Template(), UI_EnergyDailyRefilled.Template());
    }

    public override async Coroutine Play()
    {
        NavigationService.Instance.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        _energy.CallbackMaxEnergy(new Json { ["max_nrj"] = "100" });
        _energy.DisplayNRJ(300, 100, 0);
        _energy.SetFreeReading(0);
        await Wait.Seconds(2);
        await Picture("today's energy");
        _energy.SetFreeReading(1);
        _energy.DisplayNRJ(300, 0, 0);
        Scenes.Find("Bought")!.Get<AIOShopEnergyCounter>()!.SetEnergy(500);
        _energy.LocalUpdateEnergyDisplayed(200);
        await Wait.Frame;
        await Wait.Frame;
        await Picture("free, and none left");
        Check(Scenes.Find(nameof(HUDEnergyWidget))!.Find("Bonus")!.ActiveInTree, "the bonus energy is shown while reading uses it");
        // The widget's object bears the name of its class, so nameof finds it and follows if the
        // class is renamed.
        await Tap(nameof(FreeReadingBuffWidget));
        await Wait.Seconds(0.6);
        await Picture("explained");
        Check(UI_Tooltip.Instance!.IsShown, "a tap on the symbol for free reading opens its explanation");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // The counter was set to 500 above and runs down over time, so it is read only after the
        // waits for the tooltip.
        Check(Scenes.Find("Bought")!.Find("Number")!.Get<Label>()!.Text == "0", "the counter of bought energy counts down to 0");

        // Shared by both calls of Show below. It has to stay false after Escape, and becomes true
        // only when the second popup is answered with Enter.
        bool isAnswered = false;
        UI_OutOfEnergy.Instance!.Show(() => isAnswered = true);
        await Wait.Seconds(1);
        await Picture("out of energy");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!isAnswered && !UI_OutOfEnergy.Instance.IsShown, "the back key closes the popup without an answer");
        UI_OutOfEnergy.Instance.Show(() => isAnswered = true);
        await Wait.Seconds(0.6);
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        // No callback is passed, so only IsShown can tell that this popup was closed.
        UI_EnergyDailyRefilled.Instance!.Show(null);
        await Wait.Seconds(1);
        await Picture("full again");
        await Tap("OK");
        await Wait.Seconds(0.6);
        Check(isAnswered && !UI_EnergyDailyRefilled.Instance.IsShown, "both popups close with their button");
    }
}
