/*
 * Builds a page whose button opens the album, then plays a visit to it. Play fills the progress
 * and wins two of the season's three pictures before the album opens, so that its score and badge
 * have something to show. It then goes from the tab to a locked picture, its hint and the slide
 * show, and back by Escape. The season's page is looked up once its tab is open and kept, because
 * it is checked again after the slide show has closed.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The album of won pictures in the single-story app. A picture that isn't won yet is shown as a closed door, with a hint where to find it.</summary>
internal sealed class AlbumSample : Sample
{
    public override SceneObject Build() => OneGame.Root(Screens.Page(Theme.Button("Album", static () => UI_Album.Instance!.Show())), UI_Album.Template(),
        UI_AlbumSecretScenesDiaporama.Template(), UI_ZoomImage.Template(), AIOLoadingGame.Template());

    public override async Coroutine Play()
    {
        await OneGame.Fill();
        var season = Progression.Instance.GetCurrentSeason()!;
        Progression.Instance.CurrentChapter = season.Game.GetChapter(4);
        // Both pictures count as won, but only the second notifies. The page therefore has to show
        // 2/3 and a badge at the same time.
        season.Chapters[0].SetSecretSceneStatus("saltnames", unlocked: true, notify: false);
        season.Chapters[1].SetSecretSceneStatus("saltkey", unlocked: true, notify: true);
        await Tap("Album");
        await Wait.Seconds(0.5);
        await Tap(OneGame.Tab("Season 1"));
        await Settle();
        var page = Scenes.Find("Season 1")!.Get<UI_AlbumSecretScenesSeasonWindow>()!;
        Check(page._unlockScoringLabel.Text == "2/3" && page.HasNotifications,
            "the season's page shows that 2 of 3 pictures are won, and a badge for the new one");
        await Picture("open");
        await Tap("saltcoat");
        await Wait.Seconds(0.6);
        await Picture("hint");
        var hint = Scenes.Find("saltcoat")!.Get<UI_ItemSecretSceneButton>()!._lockedConditionUI;
        Check(hint.IsShown, "a tap on a locked picture shows the hint where to find it");
        await Tap("saltcoat");
        Check(!hint.IsShown, "a second tap hides the hint");

        await Tap("saltkey");
        await Wait.Until(static () => UI_AlbumSecretScenesDiaporama.Instance!.IsShown);
        await Wait.Seconds(1);
        await Picture("slides");
        Check(UI_AlbumSecretScenesDiaporama.Instance!.GetCurrentSecretSceneIndex() == 2, "a tap on a won picture opens the slide show at this picture");
        // The count came from notify: true above; opening the picture in the slide show has to
        // bring it back to 0.
        Check(season.Chapters[1].SecretScenes[0].NotificationsHandler.GetNotificationsCount() == 0, "a picture that was opened isn't marked as new any more");
        await Press(Key.Escape);
        await Wait.Seconds(1);
        Check(!UI_AlbumSecretScenesDiaporama.Instance.IsShown && UI_Album.Instance!.IsShown && page.IsSelected,
            "the back key leads from the slide show to the album's page of this season");

        Progression.Instance.CurrentChapter = season.Chapters[0];
        // The third picture brings the season from 2/3 to 3/3, so the tall page is shown with no
        // picture locked.
        season.Chapters[2].SetSecretSceneStatus("saltcoat", unlocked: true, notify: true);
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Settle();
        await Picture("tall");
        await Press(Key.Escape);
        await Wait.Seconds(0.6);
        Check(!UI_Album.Instance!.IsShown, "the back key closes the album");
    }
}
