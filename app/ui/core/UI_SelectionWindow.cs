using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page that belongs to a tab. Its items may come and go with motions of their own.</summary>
internal class UI_SelectionWindow : VantorUI
{
    /// <summary>What the items of a list are made from, and where they go.</summary>
    internal Template? _itemTemplate;
    internal SceneObject? _parentItem;

    internal TabButton? _tabButton;

    /// <summary>The first list in the page, unless it is given.</summary>
    internal AIOVerticalScrollRect? _verticalScrollRect;

    /// <summary>Tabs of pages inside this one.</summary>
    internal TabsWidget? _subPagesTabWidget;

    protected readonly NotificationsHandler _notificationHandler = new();

    /// <summary>What has to be seen when the page opens.</summary>
    protected SceneObject? _buttonToScroll;

    protected bool _hasNotifications;

    public virtual AIOVerticalScrollRect? CurrentScrollRect => _verticalScrollRect;

    public bool HasNotifications => _hasNotifications;

    public TabButton? TabButton => _tabButton;

    public bool IsSelected => _tabButton is { IsSelected: true };

    private UI_SelectionWindow? ShownSubPage => _subPagesTabWidget?.CurrentButtonSelected?.UIWindow;

    public void SetTabButton(TabButton tabButton) => _tabButton = tabButton;

    /// <summary>Shows it as a press on its tab does.</summary>
    public void Select()
    {
        if (_tabButton != null)
            _tabButton.Select(displayWindow: true);
        else
            Show();
    }

    public override void Show()
    {
        base.Show();
        ShownSubPage?.OnEnterViewport();
        UpdateNotificationStatus();
        MoveItems(nameof(ShowItemsRoutine), ShowItemsRoutine());
    }

    public override void Hide()
    {
        base.Hide();
        ShownSubPage?.OnExitViewport();
        UpdateNotificationStatus();
        MoveItems(nameof(HideItemsRoutine), HideItemsRoutine());
    }

    /// <summary>Says whether something new waits on this page.</summary>
    public void TriggerOnNotificationChangeEvent(bool status)
    {
        var notification = new Notification();
        if (status)
            _notificationHandler.AddNotification(notification);
        else
            _notificationHandler.RemoveNotification(notification.Name);
    }

    protected virtual async Coroutine ShowItemsRoutine() => await Wait.Frame;

    protected virtual async Coroutine HideItemsRoutine() => await Wait.Frame;

    protected virtual void UpdateNotificationStatus() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        _verticalScrollRect ??= Owner.GetBelow<AIOVerticalScrollRect>(inactive: true).FirstOrDefault();
    }

    private void MoveItems(string name, Coroutine routine)
    {
        if (!Alive(this) || !Owner.Active)
            return;
        StopRoutine(nameof(ShowItemsRoutine));
        StopRoutine(nameof(HideItemsRoutine));
        StartRoutine(name, routine);
    }
}
