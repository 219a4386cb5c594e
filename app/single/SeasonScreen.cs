using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the screens that have a tab and a page for each released season of the game.</summary>
internal abstract class SeasonScreen<TPage> : VantorUI where TPage : UI_SelectionWindow
{
    internal readonly ScreenHead _head = new();
    internal readonly SceneObject _parentWindow = new SceneObject("Pages").Filling();
    internal readonly Template _itemTabButtonTemplate = new(static () =>
        TabLine.Tab(new TabButton { _canSelectOnStart = false, _notificationWidget = NotificationWidget.Template(PinSize) }));
    internal required Template _tabWindowTemplate;

    private const float PinSize = 16;

    private readonly OrderedDictionary<Season, TPage> _seasonList = [];

    protected IEnumerable<TPage> SeasonPages => _seasonList.Values;

    /// <summary>Creates missing pages, and updates the others.</summary>
    /// <param name="setTab">Whether to select the season that is being read.</param>
    public void UpdateUI(bool setTab) => Progression.Instance.GetProgressionStatus(progression =>
    {
        Update(progression);
        if (setTab)
            SelectTab(progression.CurrentSeasonId);
    });

    /// <param name="seasonId">The number of the season, from 1. Nothing happens if it isn't released.</param>
    public void SelectTab(int seasonId)
    {
        if (_seasonList.FirstOrDefault(entry => entry.Key.SeasonIndex == seasonId).Value is not { } page)
            return;
        Log.Debug("Select season", $"{seasonId}", source: GetType().Name);
        page.Select();
    }

    public virtual TPage CreateSeasonUI(Season season)
    {
        int place = _seasonList.Keys.Count(other => other.SeasonIndex < season.SeasonIndex);
        var page = CreatePage<TPage>(_tabWindowTemplate, $"Season {season.SeasonIndex}", season.DisplayName, place);
        Fill(page, season);
        return page;
    }

    public void UpdateSeasonUI(Season season, TPage page)
    {
        page.TabButton!.Text = season.DisplayName;
        Fill(page, season);
    }

    protected abstract void Fill(TPage page, Season season);

    protected virtual void Update(Progression progression)
    {
        foreach (var season in progression.Seasons?.Where(static season => season.IsReleased) ?? [])
        {
            if (_seasonList.TryGetValue(season, out var page))
                UpdateSeasonUI(season, page);
            else
                _seasonList.Add(season, CreateSeasonUI(season));
        }
    }

    /// <param name="place">The index of the new tab.</param>
    protected T CreatePage<T>(Template template, string name, string title, int place) where T : UI_SelectionWindow
    {
        var (made, tab) = (template.Make(), _itemTabButtonTemplate.Make());
        made.Name = name;
        tab.Name = title;
        var (page, button) = (made.Get<T>()!, tab.Get<TabButton>()!);
        button.Text = title;
        button.SetWindowToDisplay(page);
        page.SetTabButton(button);
        _parentWindow.Children.Add(made);
        _head.Tabs.Children.Insert(place, tab);
        return page;
    }

    /// <summary>A hidden screen needn't be updated here, because the next Show does that.</summary>
    protected override void OnLocalizeEventHandler()
    {
        if (IsShown)
            UpdateUI(setTab: true);
    }
}
