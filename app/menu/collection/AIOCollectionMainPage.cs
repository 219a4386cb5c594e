/*
 * Lists the universes as cards and opens the universe page when one is clicked. The cards are
 * created once, after the layout has been loaded; later calls of Show only update them. Since
 * loading takes time, CreateButtons itself reveals the cards if the page is open by then.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The universes that have pictures to win. The layout "ui_collection" can select and order them.</summary>
internal sealed class AIOCollectionMainPage : AIOCollectionSubPage
{
    /// <summary>In reverse order: the last button is the first on the page.</summary>
    private readonly List<AIOCollectionUniverseButton> _buttonList = [];

    protected override IReadOnlyList<VantorUI> Items => [.. _buttonList.AsEnumerable().Reverse()];

    public static SceneObject Template() => Build(
        new AIOCollectionMainPage { _id = "main", _addNavigationHistory = false }, AIOCollectionUniverseButton.Template, new Columns(wide: 2, tall: 1));

    public override void Show()
    {
        UpdateUI();
        base.Show();
        ShowAllItems();
    }

    public void UpdateUI()
    {
        if (_buttonList.Count == 0)
        {
            VantorRoutineHost.Start(CreateButtons());
            return;
        }
        foreach (var button in _buttonList)
            button.UpdateUI();
    }

    private async Coroutine CreateButtons()
    {
        var layout = await ConfigFilesService.Instance.GetConfigJSON("ui_collection");
        if (!Alive(this) || _buttonList.Count > 0)
            return;                              // another call has created the buttons meanwhile
        // For A, B, C the loop runs C, B, A. CreateButton inserts each at index 0, so the page
        // reads A, B, C while _buttonList holds C, B, A, which Items turns round again.
        foreach (var universe in Choose(layout.GetValueOrDefaultForBuildVersion("universe_filter_default")).Reverse())
            CreateButton(universe);
        RefreshList();
        // Show has already called ShowAllItems, but with an empty list.
        if (IsShown)
            ShowAllItems();
    }

    private static IEnumerable<Universe> Choose(Json names)
    {
        // Without a list in the layout, each universe with at least one secret scene in a game is
        // chosen.
        if (!names.HasValue)
            return (Progression.Instance.GetAllUniverses() ?? [])
                .Where(static universe => universe.GetAllGames().Any(static game => game.GetAllSecretScenes().Count > 0));
        // Keeps the layout's order; OfType drops names for which no universe was found.
        return names.Items.Select(static name => Progression.Instance.GetUniverse(name.AsText())).OfType<Universe>();
    }

    private void CreateButton(Universe universe)
    {
        var made = _itemTemplate!.Make();
        _parentItem!.Children.Insert(0, made);
        var button = made.Get<AIOCollectionUniverseButton>()!;
        button.SetUniverse(universe);
        button.OnClick += () => Open(universe);
        _buttonList.Add(button);
    }

    private void Open(Universe universe) => _collectionPage?.ShowPage(AIOCollectionPage.UniversePage, new() { ["universe"] = universe });
}
