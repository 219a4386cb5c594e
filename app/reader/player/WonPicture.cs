/*
 * Unlocks a line's picture in the current chapter, reports the gain, then shows the popup and
 * holds the caller until it is closed.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows the picture that the reader wins on a line, even if she has won it before.</summary>
internal static class WonPicture
{
    /// <summary>Does nothing for a line without a picture; otherwise ends when the reader has closed it.</summary>
    public static async Coroutine Show(HistoireDBRow row)
    {
        if (row._IMAGEGAIN is not { Length: > 0 } name)
            return;
        var chapter = Progression.Instance.CurrentChapter;
        // Comes before the popup check, so the picture is unlocked even when nothing can be shown.
        chapter?.SetSecretSceneStatus(name, unlocked: true, notify: true);
        if (UI_UnlockedImage.Instance is { } popup && chapter?.GetSecretScene(name) is { } scene)
        {
            // Tracked before the sprite is loaded, so a gain whose image is missing is still
            // reported.
            Track(chapter, name);
            if (await scene.GetSprite() is { } sprite)
            {
                popup.SetSprite(scene, sprite);
                popup.Show();
            }
            else
                RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"gain/{name}", MissingAssetType.SECRET_SCENE);
        }
        // The covers stay up while the sprite loads and go only now.
        UI_TransitionScene.Instance?.Hide();
        UI_TransitionPanel.Instance?.Hide();
        // Passes at once when no popup was opened, so a missing image can't block the story.
        await Wait.Until(static () => UI_UnlockedImage.Instance is not { IsShown: true });
        await Wait.Seconds(0.5);
    }

    private static void Track(Chapter chapter, string image)
    {
        var tracking = TrackingSpooler.Instance;
        tracking.TrackReward("Progress", "SecretScene", TrackingSpooler.GetProgressDetails(), "Image", 1, image);
        tracking.TrackCustomEvent(TrackingEvents.BOOK_ALBUM_PROGRESS, trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        // Chapters that aren't released yet don't count, so they can't hold back the completion
        // event.
        if (chapter.Season.Chapters.Where(static other => other.IsReleased).All(static other => other.SecretScenesCompleted))
            tracking.TrackCustomEvent(TrackingEvents.BOOK_ALBUM_COMPLETE, new() { ["importedSave"] = false }, trackCurrentBookAndSeason: true);
    }
}
