/*
 * Decides which offers stand beside the open story and fills their cards. UpdateUI does this work
 * only while _needRefresh is set, which is so at the start, after a shop update and after a change
 * of chapter. A shop update merely sets the flag, and the cards follow at the next UpdateUI, while
 * a new chapter updates them at once. Each offer that doesn't apply is hidden or cleared, and
 * CardColumns closes the gap.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>What is on sale for the open story: the pass of a mini-series, all bonus stories of the season, and the starter pack.</summary>
internal sealed class AIOMenuSpecialOffersSection : AIOAbstractSection, IShopModelUpdateListener, IShopItemAvailabilityUpdateListener
{
    internal required AIOGameOverviewShortStoryBanner _passMiniSeries;
    internal required AIOGameOverviewVelamyBanner _vlyPack;
    internal required AIOStarterPackSection _starterPack;

    private bool _needRefresh = true;

    public static SceneObject Template()
    {
        var pass = AIOGameOverviewShortStoryBanner.Card();
        var stories = AIOGameOverviewVelamyBanner.Card();
        var starter = AIOStarterPackSection.Card();
        var section = new AIOMenuSpecialOffersSection
        {
            _passMiniSeries = pass.Get<AIOGameOverviewShortStoryBanner>()!,
            _vlyPack = stories.Get<AIOGameOverviewVelamyBanner>()!,
            _starterPack = starter.Get<AIOStarterPackSection>()!,
        };
        // Columns are filled from the top: the starter pack stands above the stories, and the pass
        // begins the second column. Without the stories, the pass moves up under the starter pack.
        return PauseCards.Section(section, null, CardColumns.Template("Offers", PackCard.Offer, starter, stories, pass));
    }

    public override void UpdateUI()
    {
        base.UpdateUI();
        // _needRefresh stays set on this path, so the refresh is still due once a book is open.
        if (Progression.Instance.CurrentBook == null)
        {
            Log.Error("This component (AIOMenuSpecialOffersSection) cannot work without a CurrentBook active");
            return;
        }
        if (!_needRefresh)
            return;
        UpdateMiniSeriesPass();
        UpdateVLYPack();
        UpdateStarterpack();
        _needRefresh = false;
    }

    public void UpdateMiniSeriesPass()
    {
        var season = Progression.Instance.CurrentBook is Season { ShowsPass: true } book ? book : null;
        _passMiniSeries.Owner.Active = season != null;
        if (season == null)
            return;
        _passMiniSeries.SetSeason(season);
        _passMiniSeries.Show();
    }

    public void UpdateVLYPack()
    {
        // A bonus story brings its own chapter, and the three other listed types use the current
        // one. Anything else gives null, which clears the card below.
        var chapter = Progression.Instance.CurrentBook switch
        {
            { Type: AbstractBook.BookType.Classic or AbstractBook.BookType.LongRunner or AbstractBook.BookType.MiniSeries } =>
                Progression.Instance.CurrentChapter,
            SideStory { Type: AbstractBook.BookType.Velamy } story => story.Chapter,
            _ => null,
        };
        if (chapter == null || !SideStory.IsPackAvailable(chapter.Season))
        {
            _vlyPack.Clear();
            return;
        }
        _vlyPack.Owner.Active = true;
        _vlyPack.SetSeason(chapter.Season, ShopModel.Instance.GetSideStoriesPackShopItem(chapter.Season));
        _vlyPack.Show();
    }

    public void UpdateStarterpack()
    {
        _starterPack.Owner.Active = Bank.IsStarterPackAvailable();
        if (!_starterPack.Owner.Active)
            return;
        _starterPack.UpdateUI();
        _starterPack.Show();
    }

    public void OnShopModelUpdate() => _needRefresh = true;

    /// <summary>
    /// Runs at once and for this card alone, whatever _needRefresh says.
    /// </summary>
    public void OnShopItemAvailabilityUpdate() => UpdateStarterpack();

    protected override void OnCreate()
    {
        base.OnCreate();
        Bank.RegisterToShopUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopUpdateEvent(this));
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this));
        Progression.Instance.OnChapterChange += OnChapterChange;
        WhenDestroyed(() => Progression.Instance.OnChapterChange -= OnChapterChange);
    }

    /// <summary>Updates the offers, because the next chapter may belong to another season.</summary>
    private void OnChapterChange()
    {
        // Tested here too, as UpdateUI would log an error without a book.
        if (Progression.Instance.CurrentBook == null)
            return;
        // Without the flag, UpdateUI would return before it reaches the offers.
        _needRefresh = true;
        UpdateUI();
    }
}
