using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the pages whose cards appear and disappear one after the other. If a card has news, the page scrolls to it.</summary>
internal abstract class ItemsWindow<TKey, TItem> : UI_SelectionWindow where TKey : notnull where TItem : VantorUI
{
    private const double BetweenItems = 0.01;
    private const float ScrollTime = 0.3f;

    /// <summary>The cards by key, in the order in which they were created.</summary>
    protected readonly OrderedDictionary<TKey, TItem> _itemsDict = [];

    protected virtual bool ScrollsToNews => true;

    /// <param name="above">Shown above the cards. Each object has a line of its own.</param>
    protected SceneObject Build(Func<SceneObject> item, Columns columns, params SceneObject[] above)
    {
        _itemTemplate = new Template(item);
        _parentItem = new SceneObject("Items") { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap }, columns } };
        var content = Theme.Column("Content", Theme.GroupGap, [.. above, _parentItem]);
        content.Components.Add(new OrientationLayout(isTall =>
            content.Arranged(padding: new(
                isTall ? Theme.MarginTall : Theme.Margin, isTall ? Theme.MarginTall : Theme.Margin, ScreenHead.Height, Theme.SectionGap))));
        return Around(GetType().Name, AIOVerticalScrollRect.Template("List", content));
    }

    protected TItem Add(TKey key, string name)
    {
        var made = _itemTemplate!.Make();
        made.Name = name;
        _parentItem!.Children.Add(made);
        var item = made.Get<TItem>()!;
        _itemsDict.Add(key, item);
        return item;
    }

    protected override async Coroutine ShowItemsRoutine()
    {
        foreach (var item in _itemsDict.Values.ToArray())     // a copy, because an event story that has expired is removed when it is shown
        {
            item.Show();
            await Wait.Seconds(BetweenItems);
        }
        TriggerProcessScripts();
        if (!Alive(_buttonToScroll) || !ScrollsToNews || _verticalScrollRect is not { } list)
            return;
        list.AutoScrollTo(list.GetVerticalNormalizedPositionToBringChildIntoView(_buttonToScroll), ScrollTime);
        Selection.Current = _buttonToScroll;
    }

    protected override async Coroutine HideItemsRoutine()
    {
        foreach (var item in _itemsDict.Values.ToArray())
        {
            item.Hide();
            await Wait.Seconds(BetweenItems);
        }
    }

    /// <param name="news">The card to scroll to; null if nothing is new.</param>
    protected void SetNews(TItem? news)
    {
        _buttonToScroll = news?.Owner;
        _hasNotifications = news != null;
        TriggerOnNotificationChangeEvent(_hasNotifications);
    }
}
