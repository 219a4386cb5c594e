/*
 * Opens the debug menu over a story and goes through its pages: effects, moods, settings, sounds,
 * backgrounds, figures and finally the keyboard. Over adds the debug screens to the scene that
 * ReadingSample builds. The steps of Play can't be reordered freely, because each starts with the
 * menu as the step before left it. Open, Press, Find and IsSounding address an entry of the
 * browser by its file name.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The debug menu over a story: effects and moods to try out, all pictures and sounds, and the explorer for the layers of a figure.</summary>
internal sealed class ExplorersSample : ReadingSample
{
    private static UI_DebugMenuCharacterExplorer Explorer => UI_DebugMenuCharacterExplorer.Instance!;

    public override SceneObject Build()
    {
        // Set before the base class builds the tree, so that the templates already find the
        // setting.
        ConfigSettings.Settings.testBuild = true;
        return base.Build();
    }

    public override async Coroutine Play()
    {
        await Stage("""{"bg1img":"lamproom","looks":"","pnj1img":"mara_happy","pnj1x":-3.4,"pnj":"Mara","text":"You came!"}""");
        await Wait.Seconds(1.5);
        await Tap("OpenDebugMenu");
        await Wait.Seconds(1);
        // This tap comes a second after the first, too late for a double click. Together with the
        // next one, which follows without a wait, it forms the double click that opens the menu.
        await Tap("OpenDebugMenu");
        Check(Scenes.First<DebugWindow>() is { IsShown: false }, "two slow clicks aren't a double click, so the debug menu stays closed");
        await Tap("OpenDebugMenu");
        await Wait.Seconds(0.4);
        await TryTheStage();
        await ChangeSettings();
        await Open("Sounds", "bell");
        // Sound starts some time after the tap, so it is waited for.
        await Wait.Until(() => Scenes.First<UI_DebugMenuAssetsBrowserItem>() != null && IsSounding("bell"));
        await Picture("sounds");
        await Press("bell");
        // Checked without a wait: the sound has to stop at once.
        Check(!IsSounding("bell"), "a second press stops the sound");
        await Open("Backgrounds", "garden");
        await Wait.Until(static () => UI_ZoomImage.Instance!.IsShown);
        // Follows as soon as the picture is shown, as the second half of a double click. The half
        // second after it gives a wrongly closed picture time to disappear before the check.
        await Press("garden");
        await Wait.Seconds(0.5);
        Check(UI_ZoomImage.Instance!.IsShown, "a double click opens a picture and doesn't close it");
        await Picture("background");
        await Press(Key.Escape);
        await Wait.Seconds(0.4);
        await LookAtMara();
        await Open("Figures", "saltlight/gull");
        await Wait.Until(static () => Explorer.IsShown);
        await Tap("NextLayer");
        await Wait.Seconds(0.4);
        Check(Explorer._layerLabel.Text == "gull_happy_travail", "the arrow shows the next picture of a figure without layers");
        await Picture("gull");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.5);
        await Picture("tall");
        Host.Current.SetScreenSize(1280, 720);
        await UseKeys();
    }

    protected override SceneObject[] Over() => [DebugTools.Template(), UI_InterfaceBackground.Template(), UI_ZoomImage.Template()];

    private static async Coroutine Open(string page, string file)
    {
        // The page has to be open before the file is pressed, as the entry is tapped at its
        // position on the screen.
        await Tap(page);
        await Wait.Seconds(0.3);
        await Press(file);
    }

    private static Coroutine Press(string file) => Tap(Find(file).Rect.WorldCenter);

    /// <summary>
    /// First throws if no entry has this file name, so the page that lists it must have been
    /// filled.
    /// </summary>
    private static UI_DebugMenuAssetsBrowserItem Find(string file) =>
        Scenes.Find("Pages")!.GetBelow<UI_DebugMenuAssetsBrowserItem>().First(item => item.Filename == file);

    /// <summary>
    /// False for an entry without a sound source as well as for one whose sound has stopped.
    /// </summary>
    private static bool IsSounding(string file) => Find(file).Owner.Get<SoundSource>() is { IsPlaying: true };

    private async Coroutine UseKeys()
    {
        // The explorer is still open over the menu: the first Escape closes it, the second one the
        // menu.
        for (int i = 0; i < 2; i++)
        {
            await Press(Key.Escape);
            await Wait.Seconds(0.5);
        }
        Selection.Current = Scenes.Find("OpenDebugMenu");
        // Two presses without a wait count as a double click on the selected button.
        await Press(Key.Enter);
        await Press(Key.Enter);
        await Wait.Seconds(0.4);
        await Press(Key.Down);
        await Press(Key.Enter);
        await Wait.Seconds(0.4);
        await Picture("keys");
        Check(Scenes.Find("Backgrounds")!.Get<TabButton>() is { IsSelected: true }, "the keys lead from the tab of the figures to that of the backgrounds");
    }

    private async Coroutine TryTheStage()
    {
        await Tap("Scenery");
        await Wait.Seconds(0.3);
        await Tap("Expression");
        // Selects what the field already contains, so that the typed effect replaces it.
        await Press(Key.A, Modifiers.Control);
        await Type("rain(density=3)");
        await Press(Key.Enter);
        await Wait.Seconds(1);
        await Picture("effects");
        // The effect is listed under its bare name, without the parameters in brackets. Single
        // throws if another effect is running, too.
        Check(FXController.Instance.FXInstances.Keys.Single() == "rain", "the stage shows the effect that was typed");
        await Tap("Looks");
        await Wait.Seconds(0.3);
        await Tap("PreviousLook");
        await Wait.Seconds(2.2);
        Check(LooksController.Instance.CurrentLook.name == "creamy", "the arrow leads from the first mood to the last one");
        await Picture("looks");
    }

    private async Coroutine ChangeSettings()
    {
        await Tap("Settings");
        await Wait.Seconds(0.3);
        // The switch is looked up below the row that carries its label, since "Toggle" alone
        // doesn't say which one is meant.
        await Tap(Scenes.Find("Who listens is darker")!.Find("Toggle")!.Rect.WorldCenter);
        await Tap("LOW");
        await Wait.Seconds(0.3);
        Check(!ConfigSettings.Settings.useHighlightCharacters && Performance.Instance.Quality == PerformanceQuality.LOW,
            "the switches change the stage's settings");
        await Picture("settings");
    }

    private async Coroutine LookAtMara()
    {
        await Open("Figures", "saltlight/mara");
        await Wait.Until(static () => Explorer.IsShown);
        await Wait.Seconds(0.4);
        // Selecting the sad brows also selects the layers that belong with them, so the label
        // becomes "saltlight/mara_sad". The second tap on the same entry takes them all away and
        // leaves "saltlight/mara".
        await Tap("--- brows-sad");
        await Wait.Seconds(0.3);
        await Picture("sad");
        Check(Explorer._layerLabel.Text == "saltlight/mara_sad", "the label shows how a story names the selected layers");
        await Tap("--- brows-sad");
        Check(Explorer._layerLabel.Text == "saltlight/mara", "deselecting a layer also deselects those that were selected with it");
        await Tap("closeup");
        await Wait.Seconds(0.4);
        await Picture("near");
        await Press(Key.Escape);
        await Wait.Seconds(0.4);
        await Picture("back");
        Check(CharactersController.Instance.Owner.ActiveInTree && UI_Dialogue.Instance!.IsShown,
            "the stage and the text are shown again after the explorer has closed");
    }
}
