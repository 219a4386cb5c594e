/*
 * Acts on two marks in a row: the name of a won picture and a type that starts with "secret". The
 * picture is recorded, tracked and shown in steps that last until its popup has closed. The door
 * only hands its values to the page and sets _secretSceneOnNext, without waiting.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a line opens for the reader: a picture that she wins, the door to a secret scene.</summary>
internal sealed partial class HistoireGoogleFU
{
    private readonly RatingOffer _rater = new();

    /// <summary>Shows a picture that the reader has won, also when she had it already, and waits until she has seen it.</summary>
    private static async Steps DetectUnlockIllustrationAndLaunchUI(HistoireDBRow row)
    {
        if (row._IMAGEGAIN is not { Length: > 0 } name)
            return;
        var chapter = Progression.Instance.CurrentChapter;
        // Comes before the popup is looked up, so the win is recorded even when there is nothing
        // to show it on.
        chapter?.SetSecretSceneStatus(name, unlocked: true, notify: true);
        if (UI_UnlockedImage.Instance is { } popup && chapter?.GetSecretScene(name) is { } scene)
        {
            TrackBookAlbumData(chapter, name);
            await scene.GetSprite(sprite =>
            {
                if (sprite == null)
                {
                    RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"gain/{name}", MissingAssetType.SECRET_SCENE);
                    return;
                }
                popup.SetSprite(scene, sprite);
                popup.Show();
            });
        }
        await OnCloseUnlockIllustrationPopupHandler();
    }

    private static async Steps OnCloseUnlockIllustrationPopupHandler()
    {
        UI_TransitionScene.Instance?.Hide();
        UI_TransitionPanel.Instance?.Hide();
        // A missing popup also ends the wait, so a picture without a sprite can't hold up the
        // story here.
        await Wait.Until(static () => UI_UnlockedImage.Instance is not { IsShown: true });
        await Wait.Seconds(0.5);
    }

    private static void TrackBookAlbumData(Chapter chapter, string image)
    {
        var tracking = TrackingSpooler.Instance;
        tracking.TrackReward("Progress", "SecretScene", TrackingSpooler.GetProgressDetails(), "Image", 1, image);
        tracking.TrackCustomEvent("book.album.progress", trackCurrentProgress: true, trackCurrentBookAndSeason: true);
        // Chapters not yet released don't count. Nothing remembers an earlier report, so winning a
        // picture again in a complete album sends the event again.
        if (chapter.Season.Chapters.Where(static other => other.IsReleased).All(static other => other.SecretScenesCompleted))
            tracking.TrackCustomEvent("book.album.complete", new() { ["importedSave"] = false }, trackCurrentBookAndSeason: true);
    }

    /// <summary>A line may have a door to a secret scene ("secret,13,true"): the next step opens its page.</summary>
    private void DetectSecretSceneAndLaunchUI(HistoireDBRow row)
    {
        if (row.GetTypeStartingWith("secret") is not { } type)
            return;
        // "secret,13,true" gives step 13 and an earned scene. Further parts are ignored; with
        // fewer than three, no door is prepared.
        if (type.Split(',') is not [_, var target, var condition, ..])
        {
            // Only test builds show the mistake, with the key shortened from "PHRASE_2_5_7" to
            // "2_5_7".
            if (ConfigSettings.Settings.testBuild)
                UI_Alert.StaticDisplay(null, $"Une erreur dans la formule est survenue : {Json.List([.. row._TYPES.Select(static entry => (Json)entry)])}\n{row._KEY["PHRASE_".Length..]}");
            return;
        }
        // Unreadable values don't stop the door: "secret,x,1" gives step 0 and not earned, since
        // bool.TryParse accepts only true and false as words.
        int step = int.TryParse(target, out int number) ? number : 0;
        bool isEarned = bool.TryParse(condition, out bool flag) && flag;
        if (IsMultiStory)
        {
            var parameters = new UIParameters();
            parameters.Add("isPurchased", row._SECRET_SCENE_BOUGHT);
            parameters.Add("conditionChecked", isEarned);
            parameters.Add("step", step);
            parameters.Add("chapter", Progression.Instance.CurrentChapter);
            AIOUnlockSecretScene.Instance?.SetParameters(parameters);
        }
        else
        {
            UI_SecretSceneSelector.Instance?.Init(step, isEarned, row._SECRET_SCENE_BOUGHT);
        }
        _secretSceneOnNext = true;
    }
}
