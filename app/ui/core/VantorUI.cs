using Corvelle.Engine;

namespace Corvelle;

internal enum DisplayStateAttribute { SHOWN, HIDDEN }

/// <summary>What happens to the controls of the reading screen while another screen is shown.</summary>
internal enum DisplayStateInGameUI { Dont_Affect, Show, Hide }

/// <summary>
/// The base of every screen, page, popup and widget: it shows and hides them in one fixed order of steps.
/// A new screen counts as hidden. Popups and pages start as active objects with their canvas disabled, because inactive ones can't be found.
/// </summary>
internal class VantorUI : VantorComponent
{
    private const float SecondsToHistory = 0.3f;
    private const float SecondsToRest = 0.5f;

    internal TweenUICollection? _tweenCollection;
    internal MotionPlayer? _animationOnShow;
    internal bool _animationOnlyOnce;
    internal Canvas? _canvas;
    internal HitTester? _hitTester;
    internal UIProcessScript?[] _processScripts = [];
    internal DisplayStateInGameUI _displayStateInGameUI;
    internal int _frameToDelayShow;
    internal bool _deactivateObjectByDefaultOnHide = true;
    internal bool _displayInterfaceBackground;
    internal bool _closeMenuOnShow;
    internal bool _hideOnParentHide;

    /// <summary>The back key closes this screen.</summary>
    internal bool _registerBackButtonOnShowHide;

    /// <summary>Uses the back history of the current tab or flow instead of the one for ordinary screens.</summary>
    internal bool _useCurrentNavigationFrame;

    internal SoundClip? _soundOnShow;
    internal SoundClip? _soundOnHide;
    internal List<LayoutGroupOptimization> _layoutGroupOptimizations = [];
    protected UIParameters? _uiParameters;

    private TweenUIBase[] _tweeners = [];
    private MotionClip? _defaultClip;
    private int _animationCount;
    private Component[] _masks = [];
    private DisplayStateAttribute _displayState = DisplayStateAttribute.HIDDEN;
    private bool _displayStateInit;

    /// <summary>The parameters in the screen's entry of the back history. They stay if the screen is shown again with others while it is open.</summary>
    private UIParameters? _historyParameters;

    /// <summary>The object that was selected before this screen opened, and the one in it when it was hidden. Each is selected again on return.</summary>
    private SceneObject? _selectedBefore, _selectedHere;

    public event Action<VantorUI>? OnShowEvent;

    public event Action<VantorUI>? OnHideEvent;

    public ScreenRect ScreenRect => Rect;

    /// <summary>Whether the screen plays the standard sounds when it opens and closes.</summary>
    internal bool PlaysSounds
    {
        set => (_soundOnShow, _soundOnHide) = value ? (InterfaceSounds.Open, InterfaceSounds.Close) : (null, null);
    }

    public DisplayStateAttribute DisplayState => _displayState;

    public bool WillPlayAnimation => _animationOnShow != null && _animationOnlyOnce && _animationCount < 1;

    /// <summary>The parameters that the screen was last shown with. The getter creates them if there are none.</summary>
    public UIParameters Parameters
    {
        get => _uiParameters ??= new UIParameters();
        set => _uiParameters = value;
    }

    /// <summary>Whether the screen opens on top of others: it then clears the keyboard selection, which is restored when it closes.</summary>
    protected virtual bool IsOverOthers => _registerBackButtonOnShowHide;

    /// <summary>Whether this is a part of a screen, which is visible together with the screen without being shown itself.</summary>
    protected virtual bool IsPart => false;

    public bool IsShown => _displayState == DisplayStateAttribute.SHOWN;

    public virtual void OnParentHideEventHandler(VantorUI parent)
    {
        if (_hideOnParentHide)
            Hide();
    }

    public virtual void Show(UIParameters? parameters)
    {
        _uiParameters = parameters;
        Show();
    }

    public virtual void Show()
    {
        if (!Alive(this) || (IsShown && _displayStateInit))
            return;
        if (IsOverOthers)
            (_selectedBefore, Selection.Current) = (Selection.Current, null);        // keys mustn't reach what lies behind
        _displayStateInit = true;
        _displayState = DisplayStateAttribute.SHOWN;
        Owner.Active = true;
        StopRoutine(nameof(HideRoutine));
        StartRoutine(nameof(ShowRoutine), ShowRoutine());
        OnShowEvent?.Invoke(this);
    }

    /// <summary>Shows the screen when the reader goes back to it, and selects what was selected when it was hidden.</summary>
    public void Return(UIParameters? parameters)
    {
        bool wasHidden = !IsShown;
        Show(parameters);
        if (wasHidden && Selection.IsByKeys && Selection.Current == null && Alive(_selectedHere))
            Selection.Current = _selectedHere;
    }

    public virtual void Hide()
    {
        if (!Alive(this) || (!IsShown && _displayStateInit))
            return;
        _displayStateInit = true;
        _displayState = DisplayStateAttribute.HIDDEN;
        LeaveSelection();
        if (Owner.ActiveInTree)
        {
            StopRoutine(nameof(ShowRoutine));
            StartRoutine(nameof(HideRoutine), HideRoutine());
        }
        else
            SetCanvas(false);
        OnHideEvent?.Invoke(this);
    }

    /// <summary>Moves the selection away from the hidden screen; otherwise a text field on it, for example, would still receive keys.</summary>
    private void LeaveSelection()
    {
        var selected = Selection.Current;
        var at = selected;
        while (at != null && at != Owner)
            at = at.Parent;
        _selectedHere = at == null ? null : selected;
        if (at != null || selected == null)
            Selection.Current = Alive(_selectedBefore) ? _selectedBefore : null;
        _selectedBefore = null;
    }

    /// <summary>Called when this is shown, and by lists when it comes near their viewport, because they draw only such items.</summary>
    public virtual void OnEnterViewport()
    {
        if (_canvas != null && IsShown)
            _canvas.Enabled = true;
    }

    public virtual void OnExitViewport()
    {
        if (_canvas != null)
            _canvas.Enabled = false;
    }

    /// <summary>Builds the object of a page that shares its place with other pages: it fades in and out, and fills its parent.</summary>
    public SceneObject Around(string name, SceneObject content)
    {
        _deactivateObjectByDefaultOnHide = false;
        return AddFadingTo(new SceneObject(name) { Children = { content } }).Filling();
    }

    /// <summary>Adds this component to an object, and others that make the object fade in and out when this screen is shown and hidden.</summary>
    public SceneObject AddFadingTo(SceneObject tree) =>
        tree.With(
            new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 },
            new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this);

    public void StopAnimation()
    {
        if (_animationOnShow is { IsPlaying: true })
            _animationOnShow.Stop();
    }

    public static void PlaySoundOneShot(SoundClip? clip)
    {
        if (clip != null)
            UISoundManager.Instance?.PlayOneShot(clip);
    }

    public static void DisplayComingSoonPopup() => UI_Alert.StaticDisplay(null, i18n.Translate("COMING_SOON"));

    /// <summary>Removes the characters from a text field that no font can draw.</summary>
    public static void FilterInputFieldEntry(TextField input, string text)
    {
        var missing = Fonts.Instance.Missing(input.Label.Font, text);
        if (missing.Count == 0)
            return;
        foreach (string character in missing)
        {
            if (text.IndexOf(character, StringComparison.Ordinal) is >= 0 and var at)
                text = text.Remove(at, character.Length);
        }
        input.Text = text;
    }

    /// <summary>Arranges layout groups again whose size was fixed, for example after the window was resized.</summary>
    internal void RefreshLayoutGroups()
    {
        if (!_layoutGroupOptimizations.Exists(static pair => Alive(pair.layoutGroup) && !pair.layoutGroup.Enabled))
            return;
        RebuildLayoutGroups();
        OptimizeLayoutGroups();
    }

    protected override void OnCreate()
    {
        _tweeners = [.. Owner.Components.OfType<TweenUIBase>()];
        _defaultClip = _animationOnShow?.Clip;
        if (_canvas == null)
        {
            _canvas = Owner.Get<Canvas>();
            _hitTester = Owner.Get<HitTester>();
        }
        CheckChildrenComponentsReferences();
        if (!IsShown && !IsPart)                 // an inactive screen gets here only when it is shown
            HandleChildrenComponentsDisplayState(false);
    }

    /// <summary>Turns the canvas off when the fade-out is interrupted; otherwise the screen would be visible again as soon as its parent is.</summary>
    protected override void OnDeactivate()
    {
        if (_displayStateInit && !IsShown)
            SetCanvas(false);
    }

    /// <summary>The full-screen container of the scene's interface.</summary>
    protected static SceneObject? GetUIRoot() => VantorUIRoot.FindRoot()?.Children.FirstOrDefault();

    protected void ResizeToFullScreen()
    {
        Rect.AnchorMin = new(0);
        Rect.AnchorMax = new(1);
        Rect.SizeOnCanvas = new(1);
        Rect.CornerOnCanvas = new(0);
    }

    protected static void SetDisplayInGameUI(bool show)
    {
        if (show)
            UI_InGameUI.Instance?.Show();
        else
            UI_InGameUI.Instance?.Hide();
    }

    protected static void TrackNavigationEvent(string category, string pageName, string? story) =>
        TrackingSpooler.Instance.TrackNavigationEvent(category, pageName, story, null);

    protected void TriggerProcessScripts()
    {
        foreach (var script in _processScripts)
            script?.LaunchProcess();
    }

    protected static Material? GetDisabledMaterial() => Resources.Instance.Record<Material>(Material.Disabled);

    /// <summary>Replaces the layout groups by fixed sizes at the end of the next frame, even if the screen is hidden meanwhile.</summary>
    protected void OptimizeLayoutGroups()
    {
        foreach (var pair in _layoutGroupOptimizations)
            VantorRoutineHost.Start(Freeze(pair));
    }

    /// <summary>Enables the layout groups again. Call this before their content changes.</summary>
    protected void RebuildLayoutGroups()
    {
        foreach (var (group, element) in _layoutGroupOptimizations)
        {
            if (!Alive(group) || !Alive(element))
                continue;
            group.Enabled = true;
            element.Enabled = false;
        }
    }

    /// <summary>Finds the masks and particles below this object. Call this again after children were added.</summary>
    protected void CheckChildrenComponentsReferences() =>
        _masks = [.. Owner.GetBelow<Component>(inactive: true).Where(static part => part is Mask or Particles)];

    protected void HandleChildrenComponentsDisplayState(bool enable)
    {
        foreach (var mask in _masks)
        {
            if (Alive(mask))
                mask.Enabled = enable;
        }
    }

    private static async Coroutine Freeze(LayoutGroupOptimization pair)
    {
        await Wait.Frame;
        await Wait.EndOfFrame;
        var (group, element) = pair;
        if (!Alive(group) || !Alive(element))
            return;
        var size = group.BlockSize;
        group.Enabled = false;
        (element.PreferredWidth, element.PreferredHeight) = (size.X, size.Y);
        element.Enabled = true;
    }

    private async Coroutine ShowRoutine()
    {
        for (int i = 0; i < _frameToDelayShow; i++)
            await Wait.Frame;
        _displayState = DisplayStateAttribute.SHOWN;
        SetCanvas(true);
        OnEnterViewport();
        _tweeners.PlayAllTweenersForward();
        _tweenCollection?.PlayForward();
        if (_displayInterfaceBackground)
            UI_InterfaceBackground.Instance?.AddCall(this);
        PlaySoundOneShot(_soundOnShow);
        PlayAnimation();
        HandleChildrenComponentsDisplayState(true);
        if (_displayStateInGameUI != DisplayStateInGameUI.Dont_Affect)
            SetDisplayInGameUI(_displayStateInGameUI == DisplayStateInGameUI.Show);
        TriggerProcessScripts();

        if (_registerBackButtonOnShowHide && _useCurrentNavigationFrame)
            EnterHistory();

        await Wait.Seconds(SecondsToHistory);
        if (_closeMenuOnShow)
            UI_MenuButton.CloseStatic();
        if (!_registerBackButtonOnShowHide || _useCurrentNavigationFrame)
            return;
        EnterHistory();                          // this hides the screens behind: by now they are covered
    }

    private async Coroutine HideRoutine()
    {
        if (IsShown)
            return;
        bool fades = _tweeners.Length > 0;
        _tweenCollection?.PlayReverse();
        if (fades)
            _tweeners.PlayAllTweenersReverse();
        else
            SetCanvas(false);
        if (_displayInterfaceBackground)
            UI_InterfaceBackground.Instance?.RemoveCall(this);
        PlaySoundOneShot(_soundOnHide);
        if (_displayStateInGameUI != DisplayStateInGameUI.Dont_Affect)
            SetDisplayInGameUI(true);
        if (_registerBackButtonOnShowHide)
            NavigationService.Instance.RemoveHistory(this, _historyParameters);
        if (!fades)
        {
            OnExitViewport();
            // Comes last, because a routine of an inactive object ends at its next await.
            if (_deactivateObjectByDefaultOnHide)
                Owner.Active = false;
        }

        await Wait.Seconds(SecondsToRest);
        if (IsShown)
            return;
        if (fades)
            OnExitViewport();                    // only now, because it turns the canvas off and would cut the fade-out short
        HandleChildrenComponentsDisplayState(false);
    }

    private void EnterHistory()
    {
        var navigation = NavigationService.Instance;
        if (!_useCurrentNavigationFrame || navigation.CurrentFrame == null)
            navigation.SelectFrame(NavigationFrame.Screens, hidePrevious: true);
        _historyParameters = Parameters;
        navigation.AddHistory(this, _historyParameters);
    }

    private void PlayAnimation()
    {
        if (_animationOnShow is not { IsPlaying: false } player || (_animationOnlyOnce && _animationCount >= 1))
            return;
        _animationCount++;
        player.Clip = _defaultClip;
        player.Play();
    }

    private void SetCanvas(bool on)
    {
        if (_canvas == null)
            return;
        if (_hitTester != null)
            _hitTester.Enabled = on;
        _canvas.Enabled = on;
    }
}
