using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a banner says about its target, and how it gets there.</summary>
internal sealed partial class AIOBannerSection
{
    private const double SecondsToUncover = 0.02;
    private const string Goto = "goto?";

    /// <returns>Whether there is something to show.</returns>
    public bool UpdateTextBasedOnTypeAndAction(string type)
    {
        bool isForSeason = type is "sequel" or "new_season" or "none";
        if (_target.Book is { } book)
        {
            if (!book.IsReleased)
                return false;
            if (book is Season season && (isForSeason || type == "vly_pack"))
                return Present(season.Game.DisplayName, season.DisplaySubtitleWithSeasonIndex, OpenGameOverview, season);
        }
        if (_target.Game is { } game)
        {
            if (!game.IsReleased)
                return false;
            if (isForSeason)
                return game.Seasons is [.., var last] && Present(game.DisplayName, last.DisplaySubtitleWithSeasonIndex, OpenGameOverview, last);
            if (type == "vly_pack")
                return Present(game.DisplayName, Translate("BANNERCONTENT_VLY_PACK"), OpenGameOverview, game.ReleasedSeasons[^1]);
        }
        if (_target.EventStories is { } stories)
            return !stories.IsExpired && Present(stories.DisplayName, stories.DisplayExpireCountdown, OpenEventStoriesOverview);
        if (_target.Universe is { } universe)
        {
            if (!universe.IsReleased)
                return false;
            if (type is "new_universe" or "none")
                return Present(universe.DisplayName, "", OpenUniverseOverview);
        }
        return _target.DeepLink != "" && Present(null, null, OpenDeepLink);
    }

    /// <summary>Covers the screen until the target's page is there.</summary>
    public void StartLoading()
    {
        Uncover();
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        _cover = LoadingManager.Instance.Cover();
        _openedFrom = NavigationService.Instance.CurrentFrame;
        NavigationService.Instance.OnNavigationFrameChanged -= OnFrameChanged;
        NavigationService.Instance.OnNavigationFrameChanged += OnFrameChanged;
    }

    public void OpenGameOverview() =>
        Open(AIOGameOverview.Instance, OnGameOverviewReadyEventHandler, page => page.Open(_season!, _type == "vly_pack" ? "vly" : null));

    /// <summary>That page has a tab, which hides all others.</summary>
    public void OpenEventStoriesOverview() => AIOExtraEventOverview.Open(_target.EventStories!.MachineName);

    public void OpenUniverseOverview() =>
        Open(AIOUniverseOverview.Instance, OnUniverseOverviewReadyEventHandler, page => page.ShowFor(_target.Universe!));

    public void OpenDeepLink()
    {
        if (!_target.DeepLink.StartsWith(Goto, StringComparison.Ordinal))
            _target = BannerTarget.RetrieveBooks("deeplink", Goto + _target.DeepLink);
        DPGotoManager.Instance.DeepLinkReceived(_target.DeepLink);
    }

    private bool Present(string? title, string? subtitle, Callback action, Season? season = null)
    {
        (_season, _actionOnClick) = (season, action);
        SetText(title, subtitle);
        return true;
    }

    private void Open<T>(T? page, Action<VantorUI> ready, Action<T> show) where T : AIOAbstractPage
    {
        if (page == null)
        {
            DisplayComingSoonPopup();
            return;
        }
        StartLoading();
        page.OnShowEvent -= ready;
        page.OnShowEvent += ready;
        show(page);
    }

    private void OnGameOverviewReadyEventHandler(VantorUI page)
    {
        page.OnShowEvent -= OnGameOverviewReadyEventHandler;
        Leave(AIOLibrary.Instance, AIOUniverseOverview.Instance);
    }

    private void OnUniverseOverviewReadyEventHandler(VantorUI page)
    {
        page.OnShowEvent -= OnUniverseOverviewReadyEventHandler;
        Leave(AIOLibrary.Instance, AIOGameOverview.Instance);
    }

    /// <summary>The target's page has started to show: what it covers can go.</summary>
    private void Leave(params ReadOnlySpan<VantorUI?> pages)
    {
        if (StartRoutine(nameof(StopLoadingRoutine), StopLoadingRoutine()) == null)
            Uncover();
        foreach (var page in pages)
            page?.Hide();
    }

    private async Steps StopLoadingRoutine()
    {
        try
        {
            await Wait.Seconds(SecondsToUncover);
        }
        finally
        {
            Uncover();
        }
    }

    /// <summary>The reader has gone elsewhere: the page won't come.</summary>
    private void OnFrameChanged(NavigationFrame frame)
    {
        if (_cover == null || frame == _openedFrom)
            return;
        AIOGameOverview.Instance?.OnShowEvent -= OnGameOverviewReadyEventHandler;
        AIOUniverseOverview.Instance?.OnShowEvent -= OnUniverseOverviewReadyEventHandler;
        Uncover();
    }

    private void Uncover()
    {
        NavigationService.Instance.OnNavigationFrameChanged -= OnFrameChanged;
        _cover?.Dispose();
        _cover = null;
    }
}
