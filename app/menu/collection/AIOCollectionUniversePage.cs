/*
 * Shows the seasons of one universe as cards, and opens the season page when a card is clicked.
 * Show with parameters stores the universe and its colors before it calls the base. The Show
 * without parameters rebuilds the cards from the stored universe, so SetUniverse has to come
 * first.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The seasons of a universe that have pictures to win.</summary>
internal sealed class AIOCollectionUniversePage : AIOCollectionSubPage
{
    private readonly List<AIOCollectionSeasonButton> _buttonList = [];

    protected override IReadOnlyList<VantorUI> Items => _buttonList;

    public static SceneObject Template() => Build(
        new AIOCollectionUniversePage { _id = AIOCollectionPage.UniversePage }, AIOCollectionSeasonButton.Template, new Columns(wide: 4, tall: 2));

    /// <param name="parameters">"universe": the universe to show.</param>
    public override void Show(UIParameters? parameters)
    {
        // Without the parameter the universe becomes null, and UpdateUI then makes an empty list.
        SetUniverse(parameters?.GetData<Universe>("universe"));
        base.Show(parameters);
    }

    public override void Show()
    {
        UpdateUI();
        SelectTab();
        base.Show();
        ShowAllItems();
        TrackNavigationEvent("Collection", "Universe Page", "");
    }

    public void SetUniverse(Universe? universe)
    {
        _universe = universe;
        Paint(Theme.Of(universe?.MachineName));
    }

    public void UpdateUI()
    {
        Clear();
        // Games are sorted by machine name and, within a game, the highest season index comes
        // first: game "a" with seasons 1 and 2 and game "b" with season 1 give a2, a1, b1.
        var seasons = _universe?.GetAllGames().OrderBy(static game => game.MachineName, StringComparer.Ordinal)
            .SelectMany(static game => game.ReleasedSeasons.OrderByDescending(static season => season.SeasonIndex))
            .Where(static season => season.SecretScenesToUnlockCount > 0) ?? [];
        foreach (var season in seasons)
            CreateButton(season);
        RefreshList();
    }

    public void Clear() => _buttonList.DestroyAll();

    private void CreateButton(Season season)
    {
        var button = _itemTemplate!.MakeIn<AIOCollectionSeasonButton>(_parentItem!);
        button.SetSeason(season);
        // The handler keeps this season. The button is new, so it gets one handler.
        button.OnClick += () => Open(season);
        _buttonList.Add(button);
    }

    private void Open(Season season) => _collectionPage?.ShowPage(AIOCollectionPage.SeasonPage, new() { ["season"] = season });
}
