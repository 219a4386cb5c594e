/*
 * Tests when the side menu over a story opens, stays open and closes. Build switches the settings
 * to the single-story app and leaves the scene to the base class; Play adds the menu to that
 * scene, stages a line of text and then works with the same menu object throughout. It closes the
 * menu by its button, by a tap on the story, by waiting and by the back key, and between these
 * checks what keeps it open.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The menu over the text in the single-story app. It shows how much energy is left, and closes by itself after a while.</summary>
internal sealed class SideMenuSample : ReadingSample
{
    /// <summary>
    /// The settings are shared, so they are changed before the base class builds anything that
    /// might read them.
    /// </summary>
    public override SceneObject Build()
    {
        (ConfigSettings.Settings.aioBuild, ConfigSettings.Settings.appName) = (false, "Lantern");
        return base.Build();
    }

    public override async Coroutine Play()
    {
        Scenes.Find("Container")!.Children.Add(UI_Menu.OfStory());
        await OneGame.Fill();
        var game = Progression.Instance.CurrentGame!;
        game.IsGameConnected = true;
        // The enum member's name becomes part of the key, here sidestory_Unlocked, so renaming the
        // member would change the key.
        game.VelamyStories[0].NotificationsHandler.AddNotification(new($"sidestory_{SideStory.NotificationType.Unlocked}"));
        await Stage("""{"bg1img":"lamproom","looks":"","pnj1img":"mara_happy","pnj1x":0,"pnj":"Mara","text":"You came! I thought the sea had kept you. Sit by the lamp, and don’t touch the salt on the door."}""");
        await Wait.Seconds(5);
        var energy = Energie.GetInstance()!;
        // The maximum is set before the energy is displayed. The label checked below combines both
        // calls: 7 of 10, and 3 as the coloured bonus.
        energy.MaxEnergy = 10;
        energy.DisplayNRJ(0, 7, 3);
        Check(!UI_MenuButton.Instance!.IsShown, "the menu button is hidden until the reader has answered the question about tracking");
        // Stands for the reader's answer about tracking; until then there is no menu button to
        // tap.
        GDPRService.Instance.ValidateSettings(null);
        await Wait.Seconds(0.3);
        await Tap(nameof(UI_MenuButton));
        await Wait.Seconds(0.5);
        await Picture("open");
        var menu = UI_Menu.Instance!;
        Check(menu._energyBonusLabel!.Text == "7/10 <color=#FFC46B>+3</color>", "the menu shows today's remaining energy and the bonus energy");
        await Tap(nameof(UI_MenuButton));
        Check(!menu.IsShown, "the menu button closes the open menu");
        await Wait.Seconds(0.5);
        await Tap(nameof(UI_MenuButton));
        await Wait.Seconds(0.5);
        await Tap(Host.Current.ScreenSize / 2);
        Check(!menu.IsShown, "a tap on the story closes the menu, because the story waits while it is open");
        await Wait.Seconds(0.5);
        var page = UI_Dialogue.Instance!;
        page.ShowInputDialogue("Petrel");
        await Tap(nameof(UI_MenuButton));
        await Wait.Seconds(0.5);
        await Tap(Host.Current.ScreenSize / 2);
        // Compares the selected object with the input field's own object, because typing goes on
        // only if the focus returns there after the menu closes.
        Check(!menu.IsShown && Selection.Current == page._inputUI._inputPro!.Owner, "after a look into the menu, the reader can continue to type a name");
        page.HideInputDialogue();
        await Wait.Seconds(0.5);
        await Tap(nameof(UI_MenuButton));
        // Looks at both sides of the 4-second limit: 3.5 seconds after the tap the menu is open,
        // and at 4.1 it is closed. Earlier openings mustn't shorten this one.
        await Wait.Seconds(3.5);
        Check(menu.IsShown, "the menu stays open for 4 seconds each time");
        await Wait.Seconds(0.6);
        Check(!menu.IsShown, "the menu closes by itself after 4 seconds");
        await Tap(nameof(UI_MenuButton));
        // The three rounds last 9 seconds, more than twice the limit, but no pause between keys
        // exceeds 3. The menu survives only if each key starts the countdown afresh.
        for (int i = 0; i < 3; i++)
        {
            await Wait.Seconds(3);
            await Press(Key.Tab);
        }
        Check(menu.IsShown, "the menu stays open while the reader uses keys");
        // Only moves the pointer, without a tap; the 5 seconds that follow are longer than the
        // limit, so the pointer alone must hold the menu open.
        Host.Current.Tell(new InputEvent.PointerMoved(Scenes.Find("Settings")!.Rect.WorldCenter));
        await Wait.Seconds(5);
        Check(menu.IsShown, "the menu stays open while the pointer is over it");
        await Press(Key.Escape);
        await Wait.Seconds(0.5);
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Wait.Seconds(1);
        await Tap(nameof(UI_MenuButton));
        await Wait.Seconds(0.5);
        await Picture("tall");
        await Press(Key.Escape);
        Check(!menu.IsShown, "the back key closes the menu");
    }
}
