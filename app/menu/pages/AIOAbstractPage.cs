using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page of the menu. The back key finds it, and it builds itself anew after the reader's progress has come.</summary>
internal abstract class AIOAbstractPage : UI_SelectionWindow, IWheel
{
    internal bool _addNavigationHistory = true;

    /// <summary>The next <see cref="Show()"/> builds the content.</summary>
    protected bool _needReload = true;

    internal RoomLight? _roomLight;

    /// <summary>Whose picture is the light.</summary>
    private VantorUI? _litBy;

    public event Action? OnCurrentSubPageChanged;

    /// <summary>None for a page that lies over another one.</summary>
    public Picture? Ground => Owner.Get<Picture>();

    /// <summary>Those of the universe that it shows.</summary>
    public Palette Colors { get; private set; } = Theme.Saltlight;

    public UI_SelectionWindow? CurrentSubPage { get; private set; }

    public override AIOVerticalScrollRect? CurrentScrollRect => CurrentSubPage == null ? _verticalScrollRect : CurrentSubPage.CurrentScrollRect;

    public override void Show(UIParameters? parameters)
    {
        _uiParameters = parameters;
        if (_tabButton is { IsSelected: false })
            _tabButton.Select(displayWindow: false);     // this page shows itself
        base.Show(parameters);
    }

    public override void Show()
    {
        base.Show();
        if (_addNavigationHistory)
            NavigationService.Instance.AddHistory(this, Parameters);
    }

    /// <summary>Turned over what doesn't scroll by itself, such as its tabs.</summary>
    public void OnWheel(PointerEvent e) => CurrentScrollRect?.OnWheel(e);

    /// <summary>The back key doesn't find it.</summary>
    public void ShowWithoutHistory() => base.Show();

    public virtual void OnConnectEventHandler() => _needReload = true;

    /// <summary>The reader's progress has come while this page stands open. Most look at it when they are shown again.</summary>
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

    /// <summary>A part of a page has its picture. The one that stands first gives the room its light, whichever comes first.</summary>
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

    /// <summary>What is on a page fades with it. Only then it may go, unless the page is back.</summary>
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

    /// <summary>Builds the tree of a page: it fades in and rises, and is found while it is hidden.</summary>
    protected static SceneObject Build(AIOAbstractPage page, string name, params SceneObject[] content)
    {
        page._deactivateObjectByDefaultOnHide = false;
        page._roomLight = new RoomLight();
        var rise = new TweenUIPosition { Origine = new(0, -Theme.ArriveRise), Duration = Theme.ArriveTime, mode = Ease.CubicOut };
        var moves = new TweenUICollection { _tweeners = [rise] };
        page._tweenCollection = moves;
        var light = new SceneObject("RoomLight") { Components = { page._roomLight } };
        (light.Rect.AnchorMin, light.Rect.AnchorMax, light.Rect.Pivot) = (new(0, 1), new(1, 1), new(0, 1));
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
