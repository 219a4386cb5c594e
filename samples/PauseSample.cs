/*
 * Walks through the menu over a story and checks that each step back leads where it should. Play
 * first has Open prepare the bank, the saves, a book and its chapter, since the menu shows all of
 * these. Visit then opens a panel and takes its picture, and Back leaves it, so each visit needs
 * its own Back before the next starts from the first page. Later steps change the energy, the
 * book, the language and the screen while the menu stays open.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The menu over a story: energy, the heroine's name, the packs for sale, and the small panels. Escape always leads one step back.</summary>
internal sealed class PauseSample : Sample
{
    /// <summary>
    /// Kept in a field because Play and Open set the energy directly on the component that Build
    /// puts into the scene.
    /// </summary>
    private readonly Energie _energy = new();

    public override SceneObject Build() => Screens.Root(
        new SceneObject("Energy") { Components = { _energy } },
        Screens.Page(Theme.Button("Menu", static () => AIOMenuBar.Instance!.Show())),
        AIOMenuBar.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template());

    public override async Coroutine Play()
    {
        await Open();
        var menu = AIOMenuBar.Instance!;
        await Visit("Menu", "open");
        await Visit(nameof(AIOInGameEnergyButton), "energy");
        await Visit("EnergyShop", "shop");
        // The shop was opened from the energy panel: the first step leads back to that panel, the
        // second to the first page.
        await Back();
        await Back();
        Check(menu._mainPage.IsShown && !AIOMenuShop.Instance!.IsShown, "the back key leads from the shop in two steps to the menu's first page");
        // Each name is both the button to tap and the name of the picture.
        foreach (string button in new[] { "SoundAndLanguage", "Help", "Extras" })
        {
            await Visit(button, button);
            await Back();
        }
        await Tap("ChangeName");
        await Wait.Seconds(0.5);
        // The text is added to the stored "Nora", so the leading space makes it "Nora Ada".
        await Type(" Ada");
        await Picture("name");
        await Press(Key.Enter);
        await Press(Key.Enter);
        await Wait.Seconds(0.5);
        // The name is stored under the current book's BookOfNames, so it has to be read before the
        // book changes further down.
        string? name = SavesManager.Instance.GetCurrentActiveProfile()!.GetToken(Progression.Instance.CurrentBook!.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME);
        Check(name == "Nora Ada", "the heroine's new name is stored");

        await Tap("MoreEnergy");
        await Wait.Seconds(1);
        await Picture("packs");
        _energy.DisplayNRJ(15, 0, 20);
        _energy.SetFreeReading(0);
        // MoreEnergy has left the page at the packs, so it goes back to its start for the next
        // pictures.
        AIOMenuBar.Instance!._mainPage.Owner.GetBelow<AIOMenuOverviewPage>().First().ScrollRectToDefaultPosition();
        await Wait.Seconds(1);
        await Picture("story");
        _energy.DisplayNRJ(0, 0, 0);
        _energy.SetFreeReading(1);
        Progression.Instance.SetCurrentBook(Progression.Instance.GetBook(201));
        _energy.SetFreeReading(2);
        // Book and chapter are set separately: this book is shown without a chapter, the next one
        // with its first.
        Progression.Instance.CurrentChapter = null;
        await Wait.Seconds(1);
        await Picture("bonus story");
        var tides = (Season)Progression.Instance.GetBook(131)!;
        Progression.Instance.SetCurrentBook(tides);
        Progression.Instance.CurrentChapter = tides.Chapters[0];
        await Wait.Seconds(1);
        await Picture("mini-series");
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1);
        await Picture("russian");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1);
        await Picture("tall free");
        await Visit(nameof(AIOInGameEnergyButton), "tall energy");
        // One step leaves the energy panel, and the other closes the menu itself.
        await Back();
        await Back();
        Check(!menu.IsShown && NavigationService.Instance.CurrentUI == null, "Escape closes the menu, and leaves no other screen over the story");
    }

    private static async Coroutine Back()
    {
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
    }

    /// <summary>Opens a panel, waits until its pictures are loaded, and takes a picture.</summary>
    private async Coroutine Visit(string button, string picture)
    {
        await Tap(button);
        await Wait.Seconds(0.5);
        // Pictures load in real time, so a wait in real seconds stands between the two others.
        await Wait.RealSeconds(0.4);
        await Wait.Seconds(2);
        await Picture(picture);
    }

    /// <summary>Prepares a reader in the second chapter of a story.</summary>
    private async Coroutine Open()
    {
        Bank.Instance.Init();
        // The profile is read and written below, so the saves have to be initialized first.
        await Wait.Until(static () => SavesManager.Instance.IsInitialized);
        SavesManager.Instance.SetId("10482");
        await HalfRead.Fill();
        var season = (Season)Progression.Instance.GetBook(101)!;
        Progression.Instance.SetCurrentBook(season);
        // The index starts at 0, so 1 is the second chapter.
        Progression.Instance.CurrentChapter = season.Chapters[1];
        var profile = SavesManager.Instance.GetCurrentActiveProfile()!;
        profile.SetToken(season.BookOfNames, VantorPrefs.PLAYER_FIRSTNAME, "Nora");
        profile.SetToken(season.BookOfNames, VantorPrefs.PLAYER_NAME, "Finch");
        _energy.CallbackMaxEnergy(new Json { ["max_nrj"] = "100" });
        _energy.DisplayNRJ(15, 41, 20);
        _energy.SetFreeReading(0);
        await Wait.Until(static () => ShopModel.Instance.PacksOfCurrencyType(Currencies.CurrencyTypeEnum.Diamond).Count > 0);
        await Wait.Seconds(0.5);                  // the store needs a moment after the catalogue has arrived
    }
}
