/*
 * Fills the reused items with a chapter's side stories, handing each one the season's pack from
 * the shop, then updates the counter.
 */
namespace Corvelle;

/// <summary>The bonus stories that are found in a chapter.</summary>
internal sealed class AIOGraphSideStoryCollection : ChapterExtras<AIOGraphSideStoryItem>
{
    public override void UpdateUI()
    {
        if (_chapter?.GetSideStories(false) is not { Count: > 0 } stories)
            return;
        // Looked up once before the loop, because the stories share the season's pack.
        var pack = ShopModel.Instance.GetSideStoriesPackShopItem(_chapter.Season);
        for (int i = 0; i < stories.Count; i++)
            CreateSideStoryThumbnail(stories[i], i, pack);
        Finish(stories.Count, _chapter.VelamyUnlockedCount, stories.Count);
    }

    public void CreateSideStoryThumbnail(SideStory sideStory, int index, ShopItem? packShopItem) => ItemAt(index).SetStory(sideStory, packShopItem);
}
