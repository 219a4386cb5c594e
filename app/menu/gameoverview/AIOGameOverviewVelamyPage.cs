using Corvelle.Engine;

namespace Corvelle;

/// <summary>The bonus stories of a season.</summary>
internal sealed class AIOGameOverviewVelamyPage : AIOGameOverviewSubPage
{
    internal required Template _velamyStoryTemplate;

    public static SceneObject Template() => Build("vly", static (content, list, controller) => new AIOGameOverviewVelamyPage
    {
        _scrollViewContent = content,
        _scrollRect = list,
        _scrollRectButtonsController = controller,
        _velamyStoryTemplate = new Template(AIOGraphSideStoryItem.Template),
    });

    public override async Steps FillScrollView()
    {
        int count = 0;
        foreach (var story in _season!.ListVelamyStories.Where(static story => !story.IsEventStory))
            CreateScrollViewItemForVelamy(story, count++, null);
        HideItemsFrom(count);
        return;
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
