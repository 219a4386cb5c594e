/*
 * Fills the reused thumbnails with a chapter's secret scenes each time the chapter is set, then
 * updates the counter.
 */
namespace Corvelle;

/// <summary>The secret scenes of a chapter.</summary>
internal sealed class AIOGraphSecretSceneThumbnailCollection : ChapterExtras<AIOGraphSecretSceneThumbnailItem>
{
    public override void SetChapter(Chapter? chapter)
    {
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        base.SetChapter(chapter);
    }

    public override void UpdateUI()
    {
        if (_chapter is not { SecretScenes: { Count: > 0 } scenes })
            return;
        for (int i = 0; i < scenes.Count; i++)
            CreateSecretSceneThumbnail(scenes[i], i);
        // Thumbnails are made for all scenes, but the total counts the displayable ones: 3 scenes
        // with 2 displayable and 1 unlocked give three thumbnails and 1/2.
        Finish(scenes.Count, _chapter.SecretScenesUnlockedCount, _chapter.SecretScenesDisplayable.Count);
    }

    public void CreateSecretSceneThumbnail(SecretScene secretScene, int index) => ItemAt(index).SetSecretScene(secretScene);
}
