using Corvelle.Engine;

namespace Corvelle;

/// <summary>The chapters of a season, the newest first.</summary>
internal sealed class AIOGameOverviewChaptersPage : AIOGameOverviewSubPage
{
    private const int ItemsInFrame = 8;

    internal required Template _chapterTemplate;

    public static SceneObject Template() => Build("chapters", static (content, list, controller) => new AIOGameOverviewChaptersPage
    {
        _scrollViewContent = content,
        _scrollRect = list,
        _scrollRectButtonsController = controller,
        _chapterTemplate = new Template(AIOGraphChapterItem.Template),
    });

    public override async Steps FillScrollView()
    {
        var chapters = _season!.PlayableChapters;
        for (int i = 0; i < chapters.Count; i++)
        {
            CreateScrollViewItemForChapter(chapters[^(i + 1)], i);
            if ((i + 1) % ItemsInFrame == 0)
                await Wait.Frame;
        }
        HideItemsFrom(chapters.Count);
    }

    // The controller doesn't know them: it keeps one item chosen, and a chapter never stays chosen.
    public AIOGraphChapterItem CreateScrollViewItemForChapter(Chapter chapter, int index)
    {
        var item = ItemAt<AIOGraphChapterItem>(index, _chapterTemplate);
        item.SetChapter(chapter);
        return item;
    }
}
