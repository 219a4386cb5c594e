/*
 * Builds the list of current events and rebuilds it when it no longer matches the events that may
 * be listed. Init takes the stories from Progression and runs UpdateUIRoutine, which empties the
 * list, has InstantiateItemsRoutine create an item per listed event, and shows the items once they
 * have loaded. Show builds the list only if no build has begun yet, scrolls to the item named by
 * SetAnchor, and starts Watch, which looks for changes every 60 seconds until Hide. The build
 * routines share _displayedItems and _eventStoriesList, so a newer build has to stop or join an
 * earlier one.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The list of the current events, each with its stories.</summary>
internal sealed class AIOExtraEventRunningOverview : UI_SelectionWindow
{
    internal readonly Template _runningItemTemplate = new(AIOExtraEventRunningItem.Template);
    internal required SceneObject _scrollViewContent;
    internal required AIOVerticalScrollRect _scrollRect;

    /// <summary>Relative speed; with 1 the movement takes a second.</summary>
    internal float _autoScrollSpeedRatio = 3;

    internal int _firstLaunchFramesToWaitBeforeAutoScroll = 2;
    internal required SceneObject _noRunningStoriesText;

    private const double SecondsBetweenLooks = 60;

    private readonly AIOExtraEventOverview _page;
    private readonly List<AIOExtraEventRunningItem> _displayedItems = [];
    private List<EventStories> _eventStoriesList = [];
    /// <summary>
    /// Compared with the name of an item's owner in the next Show, which uses it up.
    /// </summary>
    private string _anchor = "";
    /// <summary>
    /// True only until the first UpdateUIRoutine starts, so Show doesn't build again what Init has
    /// already begun.
    /// </summary>
    private bool _needReload = true;
    private float _layoutGroupTopMargin;
    private Routine? _delayedScrollToItemRoutineRef;
    private Routine? _delayedInstantiateItemsRoutineRef;
    private Routine? _delayedUpdateUIRoutineRef;

    private AIOExtraEventRunningOverview(AIOExtraEventOverview page) => _page = page;

    /// <summary>An event has begun or ended since the list was built.</summary>
    public bool IsOutdated => !_displayedItems.Select(static item => item.EventStories).SequenceEqual(_eventStoriesList.Where(IsListed));

    public static SceneObject Template(AIOExtraEventOverview page)
    {
        var events = Theme.Column("RunningEvents", Theme.SectionGap).With(new PageMargins { IsUnderTabs = true });
        var list = AIOVerticalScrollRect.Template("List", events);
        var toLibrary = Theme.Button("Library", static () => AIOTabbar.Instance?.ShowLibrary()).Localized("TAB_LIBRARY").Sized(width: 400);
        var none = Theme.Empty("EVENTS_NONE", toLibrary).Filling(Theme.Margin, Theme.Margin).Arranged(alignment: new(0.5f));
        var overview = new AIOExtraEventRunningOverview(page)
        {
            _scrollViewContent = events,
            _scrollRect = list.Get<AIOVerticalScrollRect>()!,
            _noRunningStoriesText = none,
        };
        return overview.Around("Running", new SceneObject("Content") { Children = { list, none } }.Filling());
    }

    public void SetAnchor(string anchor) => _anchor = anchor;

    public async Coroutine Init()
    {
        // Assigning a new list, instead of changing the old one, lets an InstantiateItemsRoutine
        // that is still going through the old list continue undisturbed.
        _eventStoriesList = [.. Progression.Instance.GetAllEventStories().Reverse()];
        // A second Init joins the running build instead of starting another, and then waits for
        // the same routine below.
        if (_delayedUpdateUIRoutineRef is not { IsRunning: true })
            _delayedUpdateUIRoutineRef = VantorRoutineHost.Start(UpdateUIRoutine());
        await Wait.Until(() => _delayedUpdateUIRoutineRef is not { IsRunning: true });
    }

    public override void Show()
    {
        if (_needReload)
            StartRoutine(UpdateUIRoutine());
        if (!string.IsNullOrWhiteSpace(_anchor))
        {
            var item = _displayedItems.Find(item => item.Owner.Name == _anchor);
            // Cleared even if no item has that name, so that a later Show doesn't scroll again.
            _anchor = "";
            if (item != null)
            {
                _delayedScrollToItemRoutineRef?.Stop();
                _delayedScrollToItemRoutineRef = StartRoutine(DelayedScrollToItemRoutine(_firstLaunchFramesToWaitBeforeAutoScroll, item.Rect));
            }
        }
        _page.TriggerSubPageChanged(this);
        base.Show();
        StartRoutine(nameof(Watch), Watch());
    }

    public override void Hide()
    {
        base.Hide();
        StopRoutine(nameof(Watch));
    }

    /// <summary>Rebuilds the list if an event has begun or ended.</summary>
    public void RefreshIfOutdated()
    {
        if (IsOutdated)
            VantorRoutineHost.Start(Init());
    }

    public async Coroutine UpdateUIRoutine()
    {
        _needReload = false;
        Clear();
        _layoutGroupTopMargin = _scrollViewContent.Get<LayoutGroup>()!.Padding.Top;
        // There is no wait between Clear and this Stop, so the earlier routine can't add an item
        // to the emptied list.
        _delayedInstantiateItemsRoutineRef?.Stop();
        _delayedInstantiateItemsRoutineRef = VantorRoutineHost.Start(InstantiateItemsRoutine());
        // The count relies on Start running the routine up to its first wait, by which time the
        // first item has been added. Zero then means that no event is listed.
        _noRunningStoriesText.Active = _displayedItems.Count == 0;
        _scrollViewContent.Active = _displayedItems.Count > 0;
        await Wait.Until(() => _delayedInstantiateItemsRoutineRef is not { IsRunning: true });
        await Wait.Frame;
        // True at once for an empty list, so the routine also ends when there are no events.
        await Wait.Until(() => _displayedItems.TrueForAll(static item => item.Loaded));
        foreach (var item in _displayedItems.Where(static item => !item.IsShown))
            item.Show();
        await Wait.Frame;
    }

    public async Coroutine InstantiateItemsRoutine()
    {
        foreach (var group in _eventStoriesList.Where(IsListed))
        {
            var item = _runningItemTemplate.MakeIn<AIOExtraEventRunningItem>(_scrollViewContent);
            // Read before the item is added, so the count is 0 for the first item only.
            item.IsFirst = _displayedItems.Count == 0;
            item.SetEventStories(group);
            _displayedItems.Add(item);
            // Notifications are cleared when the item is created, which is before it is shown.
            group.ClearNotifications();
            await Wait.Frame;
        }
        CheckChildrenComponentsReferences();
        TriggerProcessScripts();
    }

    public async Coroutine DelayedScrollToItemRoutine(int framesToWait, ScreenRect item)
    {
        for (int i = 0; i < framesToWait; i++)
            await Wait.Frame;
        _scrollRect.AutoScrollToY(item, _autoScrollSpeedRatio, resetPositionBeforeScroll: true, _layoutGroupTopMargin);
    }

    public void Clear() => _displayedItems.DestroyAll();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // The build routines run on VantorRoutineHost, not on this object, so they have to be
        // stopped here or they would go on filling a destroyed list.
        foreach (var routine in new[] { _delayedScrollToItemRoutineRef, _delayedInstantiateItemsRoutineRef, _delayedUpdateUIRoutineRef })
            routine?.Stop();
    }

    private async Coroutine Watch()
    {
        while (true)
        {
            await Wait.Seconds(SecondsBetweenLooks);
            RefreshIfOutdated();
        }
    }

    /// <summary>
    /// Both the build and IsOutdated use this filter. If they differed, Watch would rebuild the
    /// list at each look.
    /// </summary>
    private static bool IsListed(EventStories group) => !group.IsExpired && group.IsDisplayable;
}
