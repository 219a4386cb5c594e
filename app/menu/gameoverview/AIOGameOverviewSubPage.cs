using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the lists on the page of a season. Their items are reused for the next season.</summary>
internal abstract class AIOGameOverviewSubPage : UI_SelectionWindow
{
    internal required SceneObject _scrollViewContent;
    internal required AIOVerticalScrollRect _scrollRect;
    internal required AiOVerticalScrollRectButtonsController _scrollRectButtonsController;

    protected readonly List<AIOVerticalScrollRectButtonItem> _listItems = [];
    protected AIOGameOverview? _parentPage;
    protected Season? _season;

    public void SetSeason(Season season, AIOGameOverview parentPage)
    {
        (_season, _parentPage) = (season, parentPage);
        StartRoutine(nameof(UpdateUI), UpdateUI());
    }

    public override void Show()
    {
        _parentPage?.TriggerSubPageChanged(this);
        base.Show();
    }

    public abstract Coroutine FillScrollView();

    public void ResetScrollViewPosition() => _scrollRect.verticalNormalizedPosition = 1;

    /// <summary>Scrolls an item to the top of the list, and folds the header to make room for it.</summary>
    public void OnClickOnItemEventHandler(AIOVerticalScrollRectButtonItem item)
    {
        _scrollRect.AutoScrollToY(item.Rect, 1, false, 0);
        _parentPage?.Header.Fold();
    }

    /// <summary>Creates the objects of a list with two columns, or one in portrait.</summary>
    protected static SceneObject Build(
        string name, Func<SceneObject, AIOVerticalScrollRect, AiOVerticalScrollRectButtonsController, AIOGameOverviewSubPage> make)
    {
        var content = new SceneObject("Items") { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap }, new ListColumns() } };
        var list = AIOVerticalScrollRect.Template("List", content);
        var controller = new AiOVerticalScrollRectButtonsController();
        content.Components.Add(controller);
        var page = make(content, list.Get<AIOVerticalScrollRect>()!, controller);
        page._deactivateObjectByDefaultOnHide = false;
        return new SceneObject(name) { Components = { new Canvas { Enabled = false }, new HitTester(), page }, Children = { list } }.Filling();
    }

    /// <summary>Returns the item at an index of the list, and creates it if the list has none there.</summary>
    protected T ItemAt<T>(int index, Template template) where T : AIOVerticalScrollRectButtonItem
    {
        if (index == _listItems.Count)
            _listItems.Add(template.MakeIn<T>(_scrollViewContent));
        var item = (T)_listItems[index];
        item.Show();
        // Items are reused: if the handler were added twice, one tap would scroll twice.
        item.OnClickEvent -= OnClickOnItemEventHandler;
        item.OnClickEvent += OnClickOnItemEventHandler;
        return item;
    }

    /// <summary>Hides the items that are left over from a longer season.</summary>
    protected void HideItemsFrom(int index)
    {
        foreach (var item in _listItems.Skip(index))
        {
            item.Hide();
            item.Owner.Active = false;
        }
    }

    private async Coroutine UpdateUI()
    {
        await FillScrollView();
        ResetScrollViewPosition();
    }
}
