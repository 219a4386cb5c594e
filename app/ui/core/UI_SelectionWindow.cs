using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page that belongs to a tab. Subclasses can animate its items when it is shown and hidden.</summary>
internal class UI_SelectionWindow : VantorUI
{
    /// <summary>The template of the list's items, and the object that they are added to.</summary>
    internal Template? _itemTemplate;
    internal SceneObject? _parentItem;

    internal TabButton? _tabButton;

    /// <summary>The page's list. If it isn't set, the first one in the page is used.</summary>
    internal AIOVerticalScrollRect? _verticalScrollRect;

    /// <summary>Tabs of pages inside this one.</summary>
    internal TabsWidget? _subPagesTabWidget;

    protected readonly NotificationsHandler _notificationHandler = new();

    /// <summary>The item to scroll to when the page opens.</summary>
    protected SceneObject? _buttonToScroll;

    protected bool _hasNotifications;

    public virtual AIOVerticalScrollRect? CurrentScrollRect => _verticalScrollRect;

    public bool HasNotifications => _hasNotifications;

    public TabButton? TabButton => _tabButton;

    public bool IsSelected => _tabButton is { IsSelected: true };

    private UI_SelectionWindow? ShownSubPage => _subPagesTabWidget?.CurrentButtonSelected?.UIWindow;

    public void SetTabButton(TabButton tabButton) => _tabButton = tabButton;

    /// <summary>Shows the page as if its tab had been pressed.</summary>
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

    /// <summary>Sets whether there is something new on this page.</summary>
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
