/*
 * Plays through the shop against a game server that runs inside the sample. Build starts the
 * server and points the app at it before the screens are made; Play then connects, takes the gift,
 * resizes the window, closes pages with Escape and opens the shop again. The later steps rest on
 * what the earlier ones left behind: the save that has taken the gift, the stored preference
 * SHOP_GIFT_TAKEN and the FreeBuy flag of Config.
 */
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Samples;

/// <summary>The shop of the single-story app: packs sorted by size, a gift that can be taken once, and the starter pack with its countdown.</summary>
internal sealed class EnergyShopSample : Sample
{
    private GameServer? _server;

    public override SceneObject Build()
    {
        ConfigSettings.Settings.aioBuild = false;
        ConfigSettings.Settings.appName = "Lantern";
        string data = DataFolder.Instance.Root;
        _server = GameServer.Start(new ServerOptions { DataFolder = data, Clock = new HostTime() });
        Services.Set(_server);                   // it stops with the host
        App.UseServer(_server.Address, data);
        // The template hands back two objects, the offer's own screen and the button that leads to
        // it. Both have to be added to the tree below, the button at its place on the page and the
        // screen among the other screens.
        var starter = UI_Earlybird.Template(out var button);
        var config = new SceneObject("Config") { Components = { new Config { FreeBuy = true } } };
        return Screens.Root(config, new SceneObject("Energy") { Components = { new Energie() } },
            Screens.Page(Theme.Button("More", static () => UI_Shop.Instance!.Show())),
            button.At(Theme.Margin, 600, 80, 80), UI_Shop.Template(), UI_MoreApps.Template(), starter,
            UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_EnergyPurchased.Template(), AIOLoadingGame.Template());
    }

    public override async Coroutine Play()
    {
        Bank.Instance.Init();
        string? id = null;
        // The save id is asked for only once SavesManager is ready, and the shop needs its items
        // before the page is opened.
        await Wait.Until(static () => SavesManager.Instance.IsInitialized && ShopModel.Instance.ShopItems.Count > 0);
        id = await SavesManager.Instance.FetchSaveId();
        Check(id != null, "the server returns a save id");
        await Wait.Frame;
        // The order is fixed: the connect request needs the save id, and Bank takes the purchases
        // from its answer.
        Bank.Instance.OnConnect((await ConnectAnswer.Ask(id))!.Purchases);
        await Tap("More");
        await Wait.RealSeconds(0.4);
        await Wait.Seconds(0.8);
        await Picture("open");
        Check(!IsFilmLit(), "only the button of the gift is highlighted, not that of the video");
        await Tap("TakeGift");
        await Wait.Until(static () => UI_EnergyPurchased.Instance!.IsShown);
        await Wait.Seconds(1.5);
        await Picture("gift");
        // One tap has three effects, checked together: 20 energy added, the offer inactive, and
        // the highlight passed on to the button of the video.
        Check(Energie.GetInstance()!.GameBonusEnergy == 20 && !UI_Shop.Instance!.freeOneGO.Active && IsFilmLit(),
            "the gift was added and is hidden, and the button of the video is highlighted");
        await Press(Key.Enter);
        await Wait.Seconds(0.6);
        // Size and language change together, so the next picture and check see Russian texts in a
        // portrait window. Both are put back before the run goes on.
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1);
        await Picture("tall");
        Check(UI_Shop.Instance!._dailyAdReward.Rect.SizeOnCanvas.X <= 1, "the offer of the video fits into the portrait window");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1);
        await Press(Key.Escape);
        await Wait.Seconds(0.8);
        Check(!UI_Shop.Instance!.IsShown, "Escape closes the shop");
        // Nothing is tapped after Escape, so the page with other apps has to open by itself.
        await Wait.Until(static () => UI_MoreApps.Instance!.IsShown);
        await Wait.Seconds(0.6);
        await Picture("promotion");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.6);
        await Picture("promotion tall");
        Host.Current.SetScreenSize(1280, 720);
        await Press(Key.Escape);
        await Wait.Seconds(0.8);
        Check(!UI_MoreApps.Instance!.IsShown, "Escape closes the page with other apps");

        // With the flag set again, only the memory of the taken gift can keep the offer hidden.
        Config.GetInstance()!.FreeBuy = true;    // as after a restart
        await Tap("More");
        await Wait.Seconds(0.8);
        Check(!UI_Shop.Instance!.freeOneGO.Active, "the gift isn't offered again after it was taken");
        await Tap("CloseShop");
        await Wait.Seconds(0.8);
        // Now the flag and the preference are both reset, so the offer is back and can be tapped.
        // The save has already taken the gift, however, and the tap ends in an alert and not in
        // UI_EnergyPurchased.
        Config.GetInstance()!.FreeBuy = true;
        MyPrefs.SetString(VantorPrefs.SHOP_GIFT_TAKEN, "");      // as on another device
        await Tap("More");
        await Wait.Seconds(0.8);
        await Tap("TakeGift");
        await Wait.Until(static () => UI_Alert.Instance!.IsShown);
        await Wait.Seconds(0.5);
        await Picture("again");
        Check(!UI_Shop.Instance!.freeOneGO.Active, "the offer goes, too");
        await Press(Key.Enter);
        await Wait.Seconds(0.5);
        await Tap("CloseShop");
        await Wait.Seconds(0.8);
        await Tap("StarterPack");
        await Wait.RealSeconds(0.4);
        await Wait.Seconds(0.8);
        await Picture("starter");
        await Press(Key.Escape);
        await Wait.Seconds(0.8);
        Check(!UI_Earlybird.Instance!.IsShown, "Escape closes the offer of the starter pack");
    }

    private static bool IsFilmLit() => Scenes.Find("WatchFilm")!.Get<ButtonFace>()!.Kind == ButtonKind.Primary;
}
