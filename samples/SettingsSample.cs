/*
 * Walks through the settings on top of a served library and photographs each page. Play first
 * waits for the library, then opens one page at a time from the main page and returns with Escape,
 * since the next row can only be tapped there. The saves and the main page are seen again in a
 * portrait window in Russian, and the last Escape leaves the settings.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The settings of the library: rows that lead to pages, a sound that is switched off, and the reader's saves.</summary>
internal sealed class SettingsSample : Sample
{
    public override SceneObject Build() => Screens.Root(
        [.. Menus.Build(), ServedHome.Template(), UI_InterfaceBackground.Template(), UI_Alert.Template(), UI_Confirm.Template(), UI_PopupChoice.Template()]);

    public override async Coroutine Play()
    {
        await ServedHome.Open();
        await Wait.Seconds(1);
        await Tap("Logo");
        await Wait.Seconds(1);
        await Picture("main");
        // The CanvasGroup sits on the button's parent, so its alpha tells whether the fade-in is
        // over; 1 is fully opaque.
        Check(Scenes.Find("Back")!.Parent!.Get<CanvasGroup>()!.Alpha == 1, "the back button is visible");

        await Tap("options");
        await Wait.Seconds(0.6);
        await Tap("SETTINGS_SOUNDS");
        Check(Mixer.Instance.Paused && MyPrefs.GetInt(VantorPrefs.DEVICE_SOUND_MUTE) == 1, "the switch mutes all sound, and its state is stored");
        await Wait.Seconds(0.3);
        await Picture("options");
        // Flips the switch back before leaving, as the state is stored and would otherwise stay
        // muted for the rest of the run.
        await Tap("SETTINGS_SOUNDS");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(AIOSettingsPage.Instance!.IsShown && AIOSettingsPage.Instance._mainPage.IsShown, "the back key leads to the first page of the settings");

        await Tap("support");
        await Wait.Seconds(0.6);
        await Picture("help");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        // Each string is both the name of the row to tap and the name of the picture, so a new
        // entry must match a row.
        foreach (string page in new[] { "changelog", "credits", "legal" })
        {
            await Tap(page);
            await Wait.Seconds(0.6);
            await Picture(page);
            await Press(Key.Escape);
            await Wait.Seconds(0.6);
        }
        await Tap("accounts");
        await Wait.Seconds(1.5);
        await Picture("saves");

        // Size and language change while the saves are open, so the open page itself has to adapt.
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("RU");
        await Wait.Seconds(1.5);
        await Picture("saves tall");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        await Picture("main tall");
        Host.Current.SetScreenSize(1280, 720);
        i18n.GetInstance().ChangeLanguage("EN");
        await Wait.Seconds(1);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!AIOSettingsPage.Instance.IsShown && AIOLibrary.Instance!.IsShown, "the back key leads from the first page of the settings to the library");
        await Picture("library again");
    }
}
