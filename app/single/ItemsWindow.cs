using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page of cards that come and go one after the other. What is new on it is scrolled into view.</summary>
internal abstract class ItemsWindow<TKey, TItem> : UI_SelectionWindow where TKey : notnull where TItem : VantorUI
{
    private const double BetweenItems = 0.01;
    private const float ScrollTime = 0.3f;

    /// <summary>In the order in which they were first listed.</summary>
    protected readonly OrderedDictionary<TKey, TItem> _itemsDict = [];

    protected virtual bool ScrollsToNews => true;

    /// <param name="above">Takes whole lines.</param>
    protected SceneObject Build(Func<SceneObject> item, Columns columns, params SceneObject[] above)
    {
        _itemTemplate = new Template(item);
        _parentItem = new SceneObject("Items") { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap }, columns } };
        var content = Theme.Column("Content", Theme.GroupGap, [.. above, _parentItem]);
        content.Components.Add(new OrientationLayout(isTall =>
            content.Arranged(padding: new(isTall ? Theme.MarginTall : Theme.Margin, isTall ? Theme.MarginTall : Theme.Margin, ScreenHead.Height, Theme.SectionGap))));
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
        foreach (var item in _itemsDict.Values.ToArray())     // a story that is over leaves while it is shown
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

    /// <param name="news">What has to be seen first; none when nothing is new.</param>
    protected void SetNews(TItem? news)
    {
        _buttonToScroll = news?.Owner;
        _hasNotifications = news != null;
        TriggerOnNotificationChangeEvent(_hasNotifications);
    }
}
