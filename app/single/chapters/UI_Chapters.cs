/*
 * Adds up to two pages of stories to the season tabs: one for bonus stories and one for event
 * stories. Update receives the reader's progression, creates a page when its list first has a
 * released story, and refreshes that page afterwards. Both kinds share one template and the same
 * private helpers, and differ in name, translation key and the IsEventStories flag. The methods
 * that select a tab or remove a story do nothing while the page is missing.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The screen with everything that can be read in the single-story app: chapters, bonus stories, and event stories.</summary>
internal sealed class UI_Chapters : SeasonScreen<UI_ChaptersSeasonWindow>, ISingleton<UI_Chapters>
{
    /// <summary>
    /// Used for both pages of stories; CreatePage tells them apart with IsEventStories.
    /// </summary>
    internal readonly Template _sideStoryWindowTemplate = new(UI_SideStoriesWindow.Template);

    /// <summary>
    /// Null until Update finds a released story of that kind. Later updates reuse the page, so its
    /// tab isn't added twice.
    /// </summary>
    private UI_SideStoriesWindow? _sideStoryWindow;
    private UI_SideStoriesWindow? _eventStoryWindow;

    public static UI_Chapters? Instance => Services.Find<UI_Chapters>();

    public static SceneObject Template()
    {
        var screen = new UI_Chapters { _tabWindowTemplate = new(UI_ChaptersSeasonWindow.Template) };
        var name = Theme.Text("", Theme.PageTitle with { MaxLines = 1 }, "Game").With(new GetEpisodeName());
        return screen._head.Build(screen, name, screen.Close, screen._parentWindow, out _);
    }

    /// <summary>Selects the season that is being read, unless the screen is open already.</summary>
    public override void Show()
    {
        UpdateUI(setTab: !IsShown);
        TrackNavigationEvent("Library", "Chapter", "");
        base.Show();
    }

    /// <summary>Opens the screen with the tab of a bonus story that has ended. At first quick taps are ignored, because the screen opens by itself.</summary>
    public void ShowAfter(SideStory? story)
    {
        // Comes first because Show may select a season's tab, which would replace the choice made
        // below. A null story counts as a bonus story, and if the page is missing, the tab chosen
        // by Show stays.
        Show();
        (story is { IsEventStory: true } ? _eventStoryWindow : _sideStoryWindow)?.Select();
        Pointer.AwaitPause();
    }

    public void Close()
    {
        DisplayIV();
        Hide();
    }

    /// <summary>
    /// Close ignores the result; other callers can use it.
    /// </summary>
    public static bool DisplayIV() => TrackingSpooler.Instance.TrackIVAd("season", nameof(UI_Chapters));

    /// <summary>Selects the tab of the bonus stories, if there is one.</summary>
    public void SelectTabSideStory() => _sideStoryWindow?.Select();

    /// <summary>Removes an event story that has expired.</summary>
    public void RemoveEventStory(UI_ItemSideStoryButton button) => _eventStoryWindow?.DeleteStory(button);

    public UI_SideStoriesWindow CreateSideStoriesUI(IReadOnlyList<SideStory> stories) =>
        CreatePage(stories, "Velamy Stories", "SIDESTORY_BUTTON", areOfEvents: false);

    public UI_SideStoriesWindow CreateEventStoriesUI(IReadOnlyList<SideStory> stories) =>
        CreatePage(stories, "Event Stories", "EVENTSTORY_BUTTON", areOfEvents: true);

    public static void UpdateSideStoriesUI(IReadOnlyList<SideStory> stories, UI_SideStoriesWindow page) => UpdatePage(stories, page, "SIDESTORY_BUTTON");

    public static void UpdateEventStoriesUI(IReadOnlyList<SideStory> stories, UI_SideStoriesWindow page) => UpdatePage(stories, page, "EVENTSTORY_BUTTON");

    protected override void Fill(UI_ChaptersSeasonWindow page, Season season) => page.UpdateList(season.Chapters);

    protected override void Update(Progression progression)
    {
        // Runs first, so that tabs it adds come before those of the stories.
        base.Update(progression);
        // A list without a released story creates no page and leaves an existing one as it is.
        // With three stories of which one is released, the whole list is passed on, not just that
        // one.
        if (progression.SideStories is { } stories && stories.Any(static story => story.IsReleased))
        {
            if (_sideStoryWindow == null)
                _sideStoryWindow = CreateSideStoriesUI(stories);
            else
                UpdateSideStoriesUI(stories, _sideStoryWindow);
        }
        // Checked after the bonus stories, so if both pages are created in one update, the event
        // tab comes second.
        if (progression.EventStories is { } ofEvents && ofEvents.Any(static story => story.IsReleased))
        {
            if (_eventStoryWindow == null)
                _eventStoryWindow = CreateEventStoriesUI(ofEvents);
            else
                UpdateEventStoriesUI(ofEvents, _eventStoryWindow);
        }
    }

    private static void UpdatePage(IReadOnlyList<SideStory> stories, UI_SideStoriesWindow page, string key)
    {
        // Translated again on each update, so the tab follows a change of language.
        page.TabButton!.Text = i18n.Translate(key);
        page.UpdateList(stories);
    }

    private UI_SideStoriesWindow CreatePage(IReadOnlyList<SideStory> stories, string name, string key, bool areOfEvents)
    {
        // The current number of tabs is the new tab's position: with four tabs, at 0 to 3, it gets
        // 4 and comes last.
        var page = CreatePage<UI_SideStoriesWindow>(_sideStoryWindowTemplate, name, i18n.Translate(key), _head.Tabs.Children.Count);
        _head.AddExtra(page, page._moreInfos);
        // Set before the list is filled, so the page knows its kind by then.
        page.IsEventStories = areOfEvents;
        page.UpdateList(stories);
        return page;
    }
}
