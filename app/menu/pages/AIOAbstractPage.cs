using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the menu's pages. It adds itself to the navigation history, and rebuilds its content after the reader's progress was loaded.</summary>
internal abstract class AIOAbstractPage : UI_SelectionWindow, IWheel
{
    internal bool _addNavigationHistory = true;

    /// <summary>The next <see cref="Show()"/> builds the content.</summary>
    protected bool _needReload = true;

    internal RoomLight? _roomLight;

    /// <summary>The part of the page whose picture <see cref="_roomLight"/> uses.</summary>
    private VantorUI? _litBy;

    public event Action? OnCurrentSubPageChanged;

    /// <summary>The background; null for a page that lies over another one.</summary>
    public Picture? Ground => Owner.Get<Picture>();

    /// <summary>The colours of the universe that the page shows, or else those of the scene.</summary>
    public Palette Colors { get; private set; } = Theme.Palette;

    public UI_SelectionWindow? CurrentSubPage { get; private set; }

    public override AIOVerticalScrollRect? CurrentScrollRect => CurrentSubPage == null ? _verticalScrollRect : CurrentSubPage.CurrentScrollRect;

    public override void Show(UIParameters? parameters)
    {
        _uiParameters = parameters;
        if (_tabButton is { IsSelected: false })
            _tabButton.Select(displayWindow: false);     // the tab needn't show the page, as that happens here
        base.Show(parameters);
    }

    public override void Show()
    {
        base.Show();
        if (_addNavigationHistory)
            NavigationService.Instance.AddHistory(this, Parameters);
    }

    /// <summary>Scrolls the list when the wheel is turned over a part that doesn't scroll by itself, such as the page's tabs.</summary>
    public void OnWheel(PointerEvent e) => CurrentScrollRect?.OnWheel(e);

    /// <summary>Shows the page without adding it to the navigation history.</summary>
    public void ShowWithoutHistory() => base.Show();

    public virtual void OnConnectEventHandler() => _needReload = true;

    /// <summary>Called when the reader's progress was loaded while this page is open. Most pages are only updated when they are shown again.</summary>
    public virtual void Renew() { }

    public void TriggerSubPageChanged(UI_SelectionWindow? subPage)
    {
        if (subPage == CurrentSubPage)
            return;
        CurrentSubPage = subPage;
        OnCurrentSubPageChanged?.Invoke();
    }

    /// <param name="value">1 is the top.</param>
    public void SetScrollRectNormalizedPosition(float value)
    {
        _verticalScrollRect ??= Owner.GetAbove<AIOVerticalScrollRect>();
        _verticalScrollRect?.verticalNormalizedPosition = value;
    }

    /// <summary>Call when a part of a page has loaded its picture. The page's light uses the picture of the topmost part, whichever is loaded first.</summary>
    public static void LightRoom(VantorUI part, Sprite picture)
    {
        if (part.Owner.GetAbove<AIOAbstractPage>() is not { _roomLight: { } light } page)
            return;
        bool isLit = light.Source != null && Alive(page._litBy);
        if (!isLit || page.Owner.GetBelow<VantorUI>(inactive: true).First(one => one == part || one == page._litBy) == part)
            (page._litBy, light.Source) = (part, picture);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AIO_LoadProgression.Instance?.OnPlayerConnectedEvent += OnConnectEventHandler;
        WhenDestroyed(() => AIO_LoadProgression.Instance?.OnPlayerConnectedEvent -= OnConnectEventHandler);
        if (_roomLight == null)
            return;
        _verticalScrollRect?.onValueChanged += MoveLight;
        WhenDestroyed(() => _verticalScrollRect?.onValueChanged -= MoveLight);
    }

    /// <summary>Runs an action when the page has faded out, unless it is shown again by then. Used to hide content that has to fade with the page.</summary>
    protected void WhenFaded(Action then)
    {
        async Coroutine Fade()
        {
            await Wait.Seconds(Theme.ArriveTime);
            if (!IsShown)
                then();
        }
        if (StartRoutine(nameof(WhenFaded), Fade()) == null)
            then();
    }

    protected void Paint(Palette colors)
    {
        Colors = colors;
        Ground!.Color = colors.Background;
        Theme.Repaint(Owner, colors);
    }

    /// <summary>Builds the object tree of a page that fades in while it moves up. A hidden page stays active, so that it can be found.</summary>
    protected static SceneObject Build(AIOAbstractPage page, string name, params SceneObject[] content)
    {
        page._deactivateObjectByDefaultOnHide = false;
        page._roomLight = new RoomLight();
        var rise = new TweenUIPosition { Origine = new(0, -Theme.ArriveRise), Duration = Theme.ArriveTime, mode = Ease.CubicOut };
        var moves = new TweenUICollection { _tweeners = [rise] };
        page._tweenCollection = moves;
        var light = new SceneObject("RoomLight") { Components = { page._roomLight } };
        light.Rect.AnchorMin = new(0, 1);
        light.Rect.AnchorMax = new(1, 1);
        light.Rect.Pivot = new(0, 1);
        light.Rect.SizeDelta = new(0, RoomLight.Depth);
        var place = new SceneObject("Place") { Components = { rise }, Children = { light } }.Filling();
        place.Children.AddRange(content);
        return new SceneObject(name)
        {
            Components =
            {
                new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, new Picture { Color = Theme.Saltlight.Background }, moves, page,
            },
            Children = { place },
        }.Filling();
    }

    private void MoveLight() => _roomLight!.Rect.AnchoredPosition = new(0, _verticalScrollRect!.Scrolled);
}
