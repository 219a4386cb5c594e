/*
 * Opens the slide show of won pictures in two ways, with "Open" at the second picture and with
 * "Win" through the page of a picture that was just won. On the way, Play checks paging, fading
 * controls, the enlarged picture, sharing and the portrait window. The steps depend on their
 * order: all pictures are unlocked first, and the page reached by one step is where the next
 * begins. Says and Wide read the controls that are on screen, and Won supplies the pictures in the
 * order of the counter.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The slide show of won pictures, turned by dragging, arrows and keys; a picture in the whole window, in portrait orientation, and shared.</summary>
internal sealed class WonPicturesSample : Sample
{
    /// <summary>
    /// Looked up at each use, because the buttons in Build refer to the slide show before its
    /// template has become part of a scene.
    /// </summary>
    private static UI_AlbumSecretScenesDiaporama Show => UI_AlbumSecretScenesDiaporama.Instance!;

    public override SceneObject Build() => Screens.Root(
        Screens.Page(Theme.Button("Open", static () => Show.Open(Won()[1])), Theme.Button("Win", static () => UI_UnlockedImage.Instance!.DebugShowVelamy())),
        UI_UnlockedImage.Template(), UI_AlbumSecretScenesDiaporama.Template(), UI_ZoomImage.Template(), UISoundManager.Template(), UI_Alert.Template(),
        AIOLoadingGame.Template(), UI_BlackScreen.Template());

    public override async Coroutine Play()
    {
        // The black screen is one of the templates in Build and would otherwise be able to cover
        // the page.
        UI_BlackScreen.HideStatic();
        await HalfRead.Fill();
        // With notify, each picture is marked as new. The check after opening needs this mark,
        // because it expects that the count of the picture shown has gone back to 0.
        foreach (var scene in Won())
            scene.SetUnlockState(true, notify: true);
        await Tap("Open");
        await Tap("Open");                       // the second call cancels the first one
        await Wait.Until(static () => Show.IsShown);
        await Wait.Seconds(0.5);
        await Picture("second of three");
        Check(!LoadingManager.Instance.IsLoading(), "the loading screen has closed");
        Check(Says("Wide", "2/3") && Won()[1].NotificationsHandler.GetNotificationsCount() == 0,
            "the slide show opens at the chosen picture, which isn't marked as new any more");
        await Tap(Wide("Next").Rect.WorldCenter);
        await Wait.Seconds(0.6);
        Check(Says("Wide", "3/3") && !Wide("Next").ActiveInTree && Wide("Previous").ActiveInTree, "the last picture has only the arrow to the previous one");
        // Dragging to the right and the Left key each go back by one: 3/3, 2/3, 1/3.
        await Drag(Host.Current.ScreenSize / 2, Host.Current.ScreenSize / 2 + new Vector2(400, 0));
        await Press(Key.Left);
        await Wait.Seconds(1);
        Check(Says("Wide", "1/3") && !Wide("Previous").ActiveInTree, "a drag and the Left key lead back to the first picture");
        await Wait.Seconds(5);
        await Picture("left alone");
        Check(Wide("Next").Parent!.Get<CanvasGroup>()!.Alpha == 0, "the controls fade out when the reader does nothing");
        Host.Current.Tell(new InputEvent.PointerMoved(Host.Current.ScreenSize / 3));
        await Wait.Seconds(0.5);
        Check(Wide("Next").Parent!.Get<CanvasGroup>()!.Alpha == 1, "the controls fade in when the pointer moves");

        // No wait separates the two taps, so that they count as a double tap.
        for (int tap = 0; tap < 2; tap++)
            await Tap(Host.Current.ScreenSize / 2);
        await Wait.Seconds(0.5);
        Check(UI_ZoomImage.Instance!.IsShown, "a double tap enlarges the picture to the whole window");
        await Drag(Host.Current.ScreenSize / 2, Host.Current.ScreenSize / 2 + new Vector2(0, 300));
        await Wait.Seconds(0.5);
        await Picture("zoom");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!UI_ZoomImage.Instance.IsShown && Show.IsShown, "the back key closes the enlarged picture, but not the slide show");

        await Tap(Wide("Buttons/Share").Rect.WorldCenter);
        await Wait.Until(static () => Scenes.First<SharePanel>() != null);
        await Wait.Seconds(0.5);
        await Picture("share");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);

        await Tap(Host.Current.ScreenSize / 2);
        await Wait.Seconds(0.5);
        await Tap(Wide("Buttons/Turn").Rect.WorldCenter);
        await Wait.Seconds(2);
        await Picture("upright");
        // Width and height have changed places, from 1280 by 720 to 720 by 1280, and the counter
        // still shows the same picture.
        Check(Host.Current.ScreenSize == new Vector2(720, 1280) && Says("Upright", "1/3"), "the button turns the window, and the portrait controls are shown");
        await Press(Key.Escape);
        await Wait.Seconds(1.5);
        Check(!Show.IsShown && Host.Current.ScreenSize == new Vector2(1280, 720), "the window returns to its old size when the slide show closes");

        Progression.Instance.CurrentChapter = Won()[0].Chapter;
        await Tap("Win");
        await Wait.Seconds(0.5);
        // This tap comes half a second after the page and has to be ignored. The one below, at the
        // same place but two seconds later, has to open the slide show.
        await Tap(Host.Current.ScreenSize / 2);
        await Wait.Seconds(2);
        Check(!Show.IsShown, "a tap that was meant for the story doesn't open the picture that was just won");
        await Tap(Host.Current.ScreenSize / 2);
        await Wait.Until(static () => Show.IsShown);
        await Wait.Seconds(0.5);
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!Show.IsShown && UI_UnlockedImage.Instance!.IsShown, "the back key leads from the slide show to the page of the picture that was won");
        await Press(Key.Enter);
        Check(!UI_UnlockedImage.Instance!.IsShown, "Enter closes the page of the picture that was won");

        await Tap("Win");
        await Wait.Seconds(1.5);
        await Tap(Host.Current.ScreenSize / 2);
        await Wait.Until(static () => Show.IsShown);
        // Six seconds are longer than the five after which the controls had faded out above, so
        // "GoOn" has to work even after the reader has been idle.
        await Wait.Seconds(6);
        await Picture("from a story");
        await Tap("GoOn");
        Check(!Show.IsShown && !UI_UnlockedImage.Instance.IsShown, "the button to continue the story closes the slide show and the page of the picture");
    }

    /// <summary>
    /// Searches only below "Wide", so that a control of the same name elsewhere isn't taken. The
    /// name can be a path, such as "Buttons/Share".
    /// </summary>
    private static SceneObject Wide(string name) => Scenes.Find("Wide")!.Find(name)!;

    /// <summary>
    /// The pattern also fails if the widget is missing or hidden, so the text counts only while the
    /// controls are shown. The overlay itself has to exist.
    /// </summary>
    private static bool Says(string overlay, string text) =>
        Scenes.Find(overlay)!.Get<AutoHideDiaporamaWidget>() is { IsShown: true } controls && controls._pageCounterLabel.Text == text;

    /// <summary>
    /// Play needs exactly three pictures here, because its checks expect counters such as "2/3".
    /// The cast throws if book 101 isn't a Season.
    /// </summary>
    private static IReadOnlyList<SecretScene> Won() => ((Season)Progression.Instance.GetBook(101)!).GetAllSecretScenes();
}
