using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of a season: those that were won, and a shut door for each of the others.</summary>
internal sealed class AIOCollectionSeasonPage : AIOCollectionSubPage
{
    private const int ItemsInFrame = 5;

    /// <summary>Kept for the next season.</summary>
    private readonly List<AIOGraphSecretSceneThumbnailItem> _listItem = [];

    protected override IReadOnlyList<VantorUI> Items => _listItem;

    public static SceneObject Template() => Build(
        new AIOCollectionSeasonPage { _id = AIOCollectionPage.SeasonPage }, AIOGraphSecretSceneThumbnailItem.Template,
        new Columns(wide: 5, tall: 3) { Ratio = AIOGraphSecretSceneThumbnailItem.Ratio });

    /// <param name="parameters">"season".</param>
    public override void Show(UIParameters? parameters)
    {
        if (IsShown && parameters == _uiParameters)
            return;                              // only what lay over it has closed
        SetSeason(parameters?.GetData<Season>("season"));
        base.Show(parameters);
    }

    public override void Show()
    {
        StartRoutine(nameof(ShowDelayed), ShowDelayed());
        SelectTab();
        TrackNavigationEvent("Collection", "Season Page", _season?.MachineName);
    }

    /// <summary>Also before it has appeared: who goes elsewhere meanwhile stays there.</summary>
    public override void Hide()
    {
        StopRoutine(nameof(ShowDelayed));
        base.Hide();
    }

    public void SetSeason(Season? season)
    {
        (_season, _universe) = (season, season?.Game.Universe);
        _roomLight!.Source = null;               // its own pictures light it
        Paint(Theme.Of(_universe?.MachineName));
    }

    public void UpdateUI()
    {
        if (_season != null)
            StartRoutine(nameof(FillScrollViewWithStoryChapters), FillScrollViewWithStoryChapters(_season));
    }

    public void ClearScrollViewItems() => _verticalScrollRect!.verticalNormalizedPosition = 1;

    public AIOGraphSecretSceneThumbnailItem CreateScrollViewItem(SecretScene scene, int index)
    {
        if (index == _listItem.Count)
            _listItem.Add(_itemTemplate!.MakeIn<AIOGraphSecretSceneThumbnailItem>(_parentItem!));
        var item = _listItem[index];
        item.Owner.Active = true;
        item.SetSecretScene(scene);
        return item;
    }

    private async Coroutine ShowDelayed()
    {
        ClearScrollViewItems();
        await Wait.Frame;
        await SetSeasonRoutine();
        UpdateUI();
        base.Show();
        ShowAllItems();
        _needReload = false;
    }

    /// <summary>Without the newest contents of its book, newer pictures aren't found. Those that are built in are.</summary>
    private async Coroutine SetSeasonRoutine()
    {
        if (_season?.HostBook is not { IsCDNHashSet: false } book)
            return;
        using var cover = LoadingManager.Instance.Cover();
        await book.UpdateCDNWithHash();
    }

    private async Coroutine FillScrollViewWithStoryChapters(Season season)
    {
        ClearScrollViewItems();
        int placed = 0;
        foreach (var scene in season.GetAllSecretScenes().Where(static scene => scene.DisplayableInCollection))
        {
            CreateScrollViewItem(scene, placed++);
            if (placed % ItemsInFrame == 0)
                await Wait.Frame;
        }
        foreach (var item in _listItem.Skip(placed))
        {
            item.Hide();
            item.Owner.Active = false;
        }
        RefreshList();
    }
}
