using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the collection's levels. They register with the <see cref="AIOCollectionPage"/>, which opens them by name.</summary>
internal class AIOCollectionSubPage : NamedPage<AIOCollectionSubPage>
{
    private const double BetweenItems = 0.05;

    protected AIOCollectionPage? _collectionPage;
    protected Universe? _universe;
    protected Season? _season;

    private SceneObject? _empty;
    private ScrollViewVerticalOptiProcessScript? _culling;

    /// <summary>Null on the first page.</summary>
    public Universe? Universe => _universe;

    public Season? Season => _season;

    /// <summary>The cards in the order in which they are shown.</summary>
    protected virtual IReadOnlyList<VantorUI> Items => [];

    public override void Show()
    {
        _collectionPage?.SetHeaderWithPage(this);
        if (_collectionPage is { } root && root != this)
        {
            root.SetCurrentPage(this);
            root.ShowRoot();
        }
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        MoveAllItems(nameof(HideAllItemsRoutine), HideAllItemsRoutine());
    }

    protected void ShowAllItems() => MoveAllItems(nameof(ShowAllItemsRoutine), ShowAllItemsRoutine());

    /// <summary>Call after cards were added or removed.</summary>
    protected void RefreshList()
    {
        _empty!.Active = !Items.Any(static item => item.Owner.Active);
        _culling!.Reset();
        TriggerProcessScripts();
    }

    /// <summary>Selects the tab of the collection, because a link can open the page while another tab is selected.</summary>
    protected void SelectTab()
    {
        if (_collectionPage?.TabButton is { IsSelected: false } tab)
            tab.Select(displayWindow: false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnFirstFrame()
    {
        _collectionPage = AIOCollectionPage.Instance;
        _collectionPage?.RegisterPage(this);
    }

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    /// <summary>Creates the objects of a page with a list of cards.</summary>
    protected static SceneObject Build(AIOCollectionSubPage page, Func<SceneObject> card, Columns columns)
    {
        page._itemTemplate = new Template(card);
        page._parentItem = new SceneObject("Items") { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap }, columns } };
        page._empty = Theme.Empty("AIO_COLLECTION_EMPTY");
        page._empty.Arranged(padding: new(0, 0, Theme.Margin, 0));
        page._empty.Active = false;
        var list = AIOVerticalScrollRect.Template("List", Theme.Column("Content", 0, page._parentItem, page._empty));
        page._verticalScrollRect = list.Get<AIOVerticalScrollRect>();
        page._culling = list.Get<ScrollViewVerticalOptiProcessScript>()!;
        page._culling._parentTr = page._parentItem.Rect;
        page._processScripts = [page._culling];
        return Build(page, page._id, list);
    }

    private void Arrange()
    {
        if (_parentItem?.Parent?.Get<LayoutGroup>() is { } content)
            content.Padding = new(PageMargins.Side, PageMargins.Side, AIOCollectionPageHeader.Below(this), AIOTabbar.RoomBelow + Theme.SectionGap);
    }

    private void MoveAllItems(string name, Coroutine routine)
    {
        StopRoutine(nameof(ShowAllItemsRoutine));
        StopRoutine(nameof(HideAllItemsRoutine));
        StartRoutine(name, routine);
    }

    // The loops use an index because cards may be added while these routines are running.

    private async Coroutine ShowAllItemsRoutine()
    {
        for (int i = 0; i < Items.Count; i++)
        {
            if (!Items[i].Owner.Active)
                continue;
            Items[i].Show();
            await Wait.Seconds(BetweenItems);
        }
    }

    private async Coroutine HideAllItemsRoutine()
    {
        for (int i = 0; i < Items.Count; i++)
        {
            Items[i].Hide();
            await Wait.Seconds(BetweenItems);
        }
    }
}
