using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stories that stay only for a while: the events that run now on one part, what the reader has of them on the other.</summary>
internal sealed class AIOExtraEventOverview : AIOAbstractPage, ISingleton<AIOExtraEventOverview>
{
    private const float PinSize = 16;
    private const float SecondsBeforeCard = 2;

    internal TabButton _runningItemsPageTab = null!;
    internal AIOExtraEventRunningOverview _runningEventsPage = null!;

    /// <summary>One for all showings: the way back must not lead from the page to itself.</summary>
    private readonly UIParameters _pageParameters = new();

    private string? _requestedEvent;
    private Routine? _showDelayedRoutine;

    public static AIOExtraEventOverview? Instance => Services.Find<AIOExtraEventOverview>();

    public static SceneObject Template()
    {
        var page = new AIOExtraEventOverview();
        var (running, owned) = (AIOExtraEventRunningOverview.Template(page), AIOExtraEventOwnedOverview.Template(page));
        var pin = NotificationWidget.Template(PinSize, SourceNotificationsHandler.Progression, EventStories.New);
        var runningTab = TabLine.Tab(new TabButton { _id = "running", _windowToDisplay = running.Get<UI_SelectionWindow>(), _notificationWidget = pin, _canSelectOnStart = false });
        var ownedTab = TabLine.Tab(new TabButton { _id = "owned", _windowToDisplay = owned.Get<UI_SelectionWindow>(), _canSelectOnStart = false });
        page._runningItemsPageTab = runningTab.Get<TabButton>()!;
        page._runningEventsPage = running.Get<AIOExtraEventRunningOverview>()!;
        var tabs = TabLine.Build("EventsTabs", new TabsWidget(), runningTab.Localized("EVENTS_RUNNING"), ownedTab.Localized("EVENTS_OWNED"));
        return Build(page, "Events", running, owned, PageTabs.Template(tabs));
    }

    /// <summary>Shows an event in its list, from wherever the reader is.</summary>
    /// <param name="name">That of the event, as the app's list has it.</param>
    public static void Open(string name) => Instance?.Show(new() { ["eventstories"] = name });

    /// <summary>An event may have ended while its list was open.</summary>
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

    /// <summary>Who has gone elsewhere before the list was built stays there.</summary>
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
