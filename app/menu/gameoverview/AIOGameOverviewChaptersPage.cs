using Corvelle.Engine;

namespace Corvelle;

/// <summary>The chapters of a season, the newest first.</summary>
internal sealed class AIOGameOverviewChaptersPage : AIOGameOverviewSubPage
{
    private const int ItemsInFrame = 8;

    internal required Template _chapterTemplate;
    internal Template? _miniseriesBannerTemplate;
    private AIOGameOverviewShortStoryBanner? _miniSeriesBanner;

    public static SceneObject Template() => Build("chapters", static (content, list, controller) => new AIOGameOverviewChaptersPage
    {
        _scrollViewContent = content,
        _scrollRect = list,
        _scrollRectButtonsController = controller,
        _chapterTemplate = new Template(AIOGraphChapterItem.Template),
        _miniseriesBannerTemplate = new Template(AIOGameOverviewShortStoryBanner.Template),
    });

    public override async Coroutine FillScrollView()
    {
        var chapters = _season!.PlayableChapters;
        for (int i = 0; i < chapters.Count; i++)
        {
            CreateScrollViewItemForChapter(chapters[^(i + 1)], i);
            if ((i + 1) % ItemsInFrame == 0)
                await Wait.Frame;
        }
        UpdateMiniSeriesBanner();
        HideItemsFrom(chapters.Count);
    }

    // Chapters aren't added to the controller, because it would call Select a second time, and the reader would be asked twice.
    public AIOGraphChapterItem CreateScrollViewItemForChapter(Chapter chapter, int index)
    {
        var item = ItemAt<AIOGraphChapterItem>(index, _chapterTemplate);
        item.SetChapter(chapter);
        return item;
    }

    /// <summary>Creates the banner that offers the pass of a mini-series.</summary>
    public AIOGameOverviewShortStoryBanner CreateScrollViewItemForMiniSeriesBanner()
    {
        var banner = _miniseriesBannerTemplate!.MakeIn<AIOGameOverviewShortStoryBanner>(_scrollViewContent);
        _scrollRectButtonsController.AddButton(banner);
        banner.OnClickEvent += OnClickOnItemEventHandler;
        return banner;
    }

    private void UpdateMiniSeriesBanner()
    {
        if (_miniseriesBannerTemplate == null || !_season!.ShowsPass)
        {
            _miniSeriesBanner?.Owner.Active = false;
            return;
        }
        _miniSeriesBanner ??= CreateScrollViewItemForMiniSeriesBanner();
        _scrollViewContent.Children.Move(_miniSeriesBanner.Owner, _scrollViewContent.Children.Count - 1);     // the banner is the last in the list
        _miniSeriesBanner.Owner.Active = true;
        _miniSeriesBanner.Show();
        _miniSeriesBanner.SetSeason(_season);
    }
}
