using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of a season. Those that weren't won yet are shown as a closed door.</summary>
internal sealed class AIOCollectionSeasonPage : AIOCollectionSubPage
{
    private const int ItemsInFrame = 5;

    /// <summary>Reused for the next season.</summary>
    private readonly List<AIOGraphSecretSceneThumbnailItem> _listItem = [];

    protected override IReadOnlyList<VantorUI> Items => _listItem;

    public static SceneObject Template() => Build(
        new AIOCollectionSeasonPage { _id = AIOCollectionPage.SeasonPage }, AIOGraphSecretSceneThumbnailItem.Template,
        new Columns(wide: 5, tall: 3) { Ratio = AIOGraphSecretSceneThumbnailItem.Ratio });

    /// <param name="parameters">"season": the season to show.</param>
    public override void Show(UIParameters? parameters)
    {
        if (IsShown && parameters == _uiParameters)
            return;                              // the page was open all the time, and only a popup over it has closed
        SetSeason(parameters?.GetData<Season>("season"));
        base.Show(parameters);
    }

    public override void Show()
    {
        StartRoutine(nameof(ShowDelayed), ShowDelayed());
        SelectTab();
        TrackNavigationEvent("Collection", "Season Page", _season?.MachineName);
    }

    /// <summary>Also cancels the opening of the page if that is still running.</summary>
    public override void Hide()
    {
        StopRoutine(nameof(ShowDelayed));
        base.Hide();
    }

    public void SetSeason(Season? season)
    {
        (_season, _universe) = (season, season?.Game.Universe);
        _roomLight!.Source = null;               // set again by the first picture of this season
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

    /// <summary>Downloads the list of the book's latest contents, without which newer pictures aren't found.</summary>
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
