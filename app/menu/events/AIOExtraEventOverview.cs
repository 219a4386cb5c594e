using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page of the events, whose stories are sold for a limited time. It has a tab for the current events, and one for the bought stories.</summary>
internal sealed class AIOExtraEventOverview : AIOAbstractPage, ISingleton<AIOExtraEventOverview>
{
    private const float PinSize = 16;
    private const float SecondsBeforeCard = 2;

    internal TabButton _runningItemsPageTab = null!;
    internal AIOExtraEventRunningOverview _runningEventsPage = null!;

    /// <summary>Always the same instance, by which the navigation history recognizes the page; otherwise it would contain the page several times.</summary>
    private readonly UIParameters _pageParameters = new();

    private string? _requestedEvent;
    private Routine? _showDelayedRoutine;

    public static AIOExtraEventOverview? Instance => Services.Find<AIOExtraEventOverview>();

    public static SceneObject Template()
    {
        var page = new AIOExtraEventOverview();
        var (running, owned) = (AIOExtraEventRunningOverview.Template(page), AIOExtraEventOwnedOverview.Template(page));
        var pin = NotificationWidget.Template(PinSize, SourceNotificationsHandler.Progression, EventStories.New);
        var runningTab = TabLine.Tab(new TabButton
        {
            _id = "running",
            _windowToDisplay = running.Get<UI_SelectionWindow>(),
            _notificationWidget = pin,
            _canSelectOnStart = false,
        });
        var ownedTab = TabLine.Tab(new TabButton { _id = "owned", _windowToDisplay = owned.Get<UI_SelectionWindow>(), _canSelectOnStart = false });
        page._runningItemsPageTab = runningTab.Get<TabButton>()!;
        page._runningEventsPage = running.Get<AIOExtraEventRunningOverview>()!;
        var tabs = TabLine.Build("EventsTabs", new TabsWidget(), runningTab.Localized("EVENTS_RUNNING"), ownedTab.Localized("EVENTS_OWNED"));
        return Build(page, "Events", running, owned, PageTabs.Template(tabs));
    }

    /// <summary>Opens the page from anywhere in the menus, and scrolls to an event.</summary>
    /// <param name="name">The machine name of the event.</param>
    public static void Open(string name) => Instance?.Show(new() { ["eventstories"] = name });

    /// <summary>Updates the list if an event has begun or ended while it was open.</summary>
    public void RefreshIfOutdated() => _runningEventsPage.RefreshIfOutdated();

    /// <param name="parameters">"eventstories": the event to scroll to.</param>
    public override void Show(UIParameters? parameters)
    {
        if (IsShown)
            return;
        _requestedEvent = parameters?.GetData<string>("eventstories") ?? _requestedEvent;
        base.Show(_pageParameters);
    }

    public override void Show()
    {
        _showDelayedRoutine?.Stop();
        _uiParameters = _pageParameters;
        _showDelayedRoutine = StartRoutine(ShowDelayed(NavigationService.Instance.CurrentFrame));
    }

    /// <summary>Also cancels the opening of the page if its list is still being built.</summary>
    public override void Hide()
    {
        _showDelayedRoutine?.Stop();
        base.Hide();
    }

    protected override void OnCurrentActiveProfileChangeEventHandler() => _needReload = true;

    private async Coroutine ShowDelayed(NavigationFrame? frame)
    {
        TrackNavigationEvent("Events", "Extra Events Overview", "");
        await HandleAnchor();
        if (NavigationService.Instance.CurrentFrame != frame)
            return;
        base.Show();
        if (UI_AdvancedTutorials.Instance is { } cards)
            await cards.DisplayTutorialINotAlreadySeen("XES", SecondsBeforeCard);
    }

    private async Coroutine HandleAnchor()
    {
        bool isNew = _needReload || _runningEventsPage.IsOutdated;
        if (isNew)
        {
            _needReload = false;
            await _runningEventsPage.Init();
        }
        if (!string.IsNullOrWhiteSpace(_requestedEvent))
            _runningEventsPage.SetAnchor(_requestedEvent);
        if (isNew || !string.IsNullOrWhiteSpace(_requestedEvent))
            _runningItemsPageTab.Select(displayWindow: true);
        _requestedEvent = null;
    }
}
