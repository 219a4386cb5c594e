/*
 * Fills the list with the pack offer, followed by the stories that aren't event stories.
 * FillScrollView hands out the indexes in order, and ItemAt reuses the item at each index or
 * creates the next one. Items left over from a longer season are hidden at the end, not removed.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The bonus stories of a season, and the offer to buy all of them.</summary>
internal sealed class AIOGameOverviewVelamyPage : AIOGameOverviewSubPage
{
    internal required Template _velamyStoryTemplate;

    /// <summary>Null if the stories are only sold one by one.</summary>
    internal Template? _velamyStoryBannerTemplate;

    public static SceneObject Template() => Build("vly", static (content, list, controller) => new AIOGameOverviewVelamyPage
    {
        _scrollViewContent = content,
        _scrollRect = list,
        _scrollRectButtonsController = controller,
        _velamyStoryTemplate = new Template(AIOGraphSideStoryItem.Template),
        _velamyStoryBannerTemplate = new Template(AIOGameOverviewVelamyBanner.Template),
    });

    public override async Coroutine FillScrollView()
    {
        int count = 0;
        var season = _season!;
        if (season.ListVelamyStories.Count > 0)
        {
            var pack = ShopModel.Instance.GetSideStoriesPackShopItem(season);
            // The banner takes index 0 even when the pack isn't offered. ItemAt casts what it
            // finds, so an index has to keep its type of item from season to season.
            if (CreateScrollViewItemForVelamyBanner(season, 0, pack) != null)
                count = 1;
            foreach (var story in season.ListVelamyStories.Where(static story => !story.IsEventStory))
                CreateScrollViewItemForVelamy(story, count++, pack);
        }
        // With a banner and three stories, indexes 0 to 3 are used and count is 4. Without stories
        // it is 0, which hides all items.
        HideItemsFrom(count);
    }

    /// <summary>Updates the offer for all stories. It stays at the top of the list, even if it is hidden.</summary>
    public AIOGameOverviewVelamyBanner? CreateScrollViewItemForVelamyBanner(Season season, int index, ShopItem? packShopItem)
    {
        if (_velamyStoryBannerTemplate == null || season.ListVelamyStories.Count == 0)
            return null;
        // Has to be read before ItemAt, which lengthens the list when it creates an item. Only a
        // new item is added to the controller, so a reused one isn't added twice.
        bool isNew = index == _listItems.Count;
        var banner = ItemAt<AIOGameOverviewVelamyBanner>(index, _velamyStoryBannerTemplate);
        if (isNew)
            _scrollRectButtonsController.AddButton(banner);
        // Runs after ItemAt has shown the banner, so that the state of the pack decides whether it
        // stays visible.
        banner.SetSeason(season, packShopItem);
        return banner;
    }

    public AIOGraphSideStoryItem CreateScrollViewItemForVelamy(SideStory story, int index, ShopItem? packShopItem)
    {
        bool isNew = index == _listItems.Count;
        var item = ItemAt<AIOGraphSideStoryItem>(index, _velamyStoryTemplate);
        if (isNew)
            _scrollRectButtonsController.AddButton(item);
        item.SetStory(story, packShopItem);
        return item;
    }
}
