/*
 * Shows the unlocked pictures of a season as pages that can be swiped, with one overlay of
 * controls for portrait and one for landscape. Open starts ShowDiaporama, which builds a slide per
 * picture, waits behind a loading cover for the first one, and only then arranges the pages and
 * calls Show. Each page change comes back through OnSelectionPageChangedEventHandler, which
 * updates both overlays and chooses the slides to keep loaded. Hide closes the page at once but
 * leaves the restoring of the window and the removal of the slides to the DoHide routine, which a
 * new ShowDiaporama has to stop before it adds its own slides.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A slide show of the pictures of secret scenes. They can be shared and zoomed to the size of the window.</summary>
internal sealed class UI_AlbumSecretScenesDiaporama : VantorUI, ISingleton<UI_AlbumSecretScenesDiaporama>
{
    private const double SecondsToTurn = 1;
    private const float SecondsToFadeIn = 0.5f;
    private const double BetweenWakes = 0.5;

    /// <summary>Seconds after which the slide show opens without its first picture, which then appears as soon as it is loaded.</summary>
    private const double LongestWait = 3;

    internal readonly SceneObject _parentContainer = new("Slides");
    internal readonly PageSnapper _horizontalScrollSnap;
    internal readonly ScrollView _scrollRect;
    internal readonly CanvasGroup _canvasGroup = new();
    internal readonly AutoHideDiaporamaWidget _portraitUI;
    internal readonly AutoHideDiaporamaWidget _landscapeUI;
    internal readonly Template _itemTemplate = new(AlbumItemWidget.Template);

    /// <summary>
    /// Slides by scene name. Their order is that of the pages, so a page number is also an index
    /// into this dictionary.
    /// </summary>
    private readonly OrderedDictionary<string, AlbumItemWidget> _itemsDict = [];
    private readonly AutoHideClickableZone _touch;
    private readonly SceneObject _continue;
    /// <summary>
    /// The list as it was passed to ShowDiaporama; the page count in the title is taken from it.
    /// </summary>
    private IReadOnlyList<SecretScene> _listScenes = [];
    /// <summary>
    /// Cover of the latest ShowDiaporama call. It also serves as that call's mark: a waiting call
    /// that no longer finds its own cover here has been replaced.
    /// </summary>
    private IDisposable? _cover;
    private Vector2 _pointer;
    /// <summary>
    /// Time before which Wake ignores further input.
    /// </summary>
    private double _nextWake;

    /// <summary>Continues the story that waits behind the slide show, if there is one.</summary>
    private Action? _goOn;

    /// <summary>Size and orientation of the window before the reader rotated it in the slide show; null if she hasn't.</summary>
    private (Vector2 Size, ScreenOrientation Orientation)? _bakedOrientation;

    private UI_AlbumSecretScenesDiaporama(SceneObject upright, SceneObject wide)
    {
        _scrollRect = new() { Content = _parentContainer, Horizontal = true, Vertical = false };
        _horizontalScrollSnap = new() { View = _scrollRect };
        _portraitUI = upright.Get<AutoHideDiaporamaWidget>()!;
        _landscapeUI = wide.Get<AutoHideDiaporamaWidget>()!;
        // The touch zone has a hit area of its own that fills the page, so a tap has to be passed
        // on to the zoom script of the current slide.
        _touch = new() { _scrollRect = _scrollRect, _tapped = () => GetCurrentSecretSceneWidgetDisplayed()?._clickToZoomScript.Click() };
        _continue = Theme.Button("GoOn", GoOn, ButtonKind.Primary).Localized("CHAPTER_CONTINUE").With(new ContinueKeys())
            .FromPoint(new(0.5f, 0), new(400, Theme.ButtonHeight), new(0, Theme.SectionGap));
    }

    public static UI_AlbumSecretScenesDiaporama? Instance => Services.Find<UI_AlbumSecretScenesDiaporama>();

    public static SceneObject Template()
    {
        var upright = AutoHideDiaporamaWidget.Template("Upright", Theme.MarginTall);
        var wide = AutoHideDiaporamaWidget.Template("Wide", Theme.Margin);
        // Hide starts DoHide on this component after base.Hide, and the slides must last until
        // that routine is over, so hiding isn't left to deactivate the object.
        var show = new UI_AlbumSecretScenesDiaporama(upright, wide)
        {
            _deactivateObjectByDefaultOnHide = false,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
        };
        var view = new SceneObject("View")
        {
            Components = { new Mask(), show._canvasGroup, show._scrollRect, show._horizontalScrollSnap },
            Children = { show._parentContainer },
        }.Filling();
        return Cover.Build(show, ZOrder.Album, Theme.Palette.Background, isOpen: false,
            view, new SceneObject("Touch") { Components = { new HitArea(), show._touch } }.Filling(), upright, wide, show._continue)
                .With(new Screenshot());
    }

    /// <summary>Opens the slide show at a picture, with all unlocked pictures of its season.</summary>
    /// <param name="goOn">Called by an additional button that continues the story, and doesn't hide like the other controls.</param>
    public void Open(SecretScene scene, Action? goOn = null)
    {
        _goOn = goOn;
        // Must be set before the slides are made, because CreateWidget reads it to decide how much
        // room to leave at the bottom.
        _continue.Active = goOn != null;
        VantorRoutineHost.Start(ShowDiaporama([.. scene.Chapter.Season.GetAllSecretScenes().Where(static other => other.Unlocked)], scene));
    }

    /// <summary>Start this on another object: this one may be inactive. Shows nothing if something else opens meanwhile.</summary>
    /// <param name="itemToSnap">The picture that is shown first.</param>
    public async Coroutine ShowDiaporama(IReadOnlyList<SecretScene> list, SecretScene? itemToSnap)
    {
        // UpdateUI makes slides for unlocked scenes only. Without at least one, there would be no
        // first slide to wait for below.
        if (!list.Any(static scene => scene.Unlocked))
        {
            Log.Error("Trying to display the Diaporama but the list of images to display is null or empty");
            return;
        }
        LoadingManager.Instance.SetLoadingType(LoadingManager.LoadingType.LoadingGame);
        // Replacing the cover ends an earlier call that is still waiting: it sees that its cover
        // isn't the current one and returns without showing anything. The using declaration
        // removes the new cover on every way out of this method.
        _cover?.Dispose();
        using var cover = _cover = LoadingManager.Instance.Cover();
        StopRoutine(nameof(DoHide));             // it removes all slides at its end, and would remove the new ones
        // Remembered to notice after the wait whether another page has been opened or closed in
        // the meantime.
        var behind = NavigationService.Instance.CurrentUI;
        UpdateUI(list);
        // IndexOf gives -1 for a scene that has no slide, for example a locked one; the show then
        // begins at page 0.
        int first = Math.Max(0, itemToSnap == null ? 0 : _itemsDict.IndexOf(itemToSnap.Name));
        LoadNear(first);
        var slide = _itemsDict.GetAt(first).Value;
        await Wait.Frame;
        double latest = Host.Current.Time + LongestWait;
        // Ends as soon as the first picture is settled, a newer call has taken over, or the
        // longest wait is over. The conditions that forbid showing are checked again afterwards,
        // since the wait doesn't tell which one ended it.
        await Wait.Until(() => slide.IsSettled || cover != _cover || Host.Current.Time > latest);
        if (cover != _cover || !Alive(this) || behind != NavigationService.Instance.CurrentUI)
            return;
        // The pages are arranged and the overlays filled while the cover is still there, so that
        // the reader doesn't see the show jump to its first picture.
        _horizontalScrollSnap.StartPage = first;
        _horizontalScrollSnap.Arrange();
        OnSelectionPageChangedEventHandler(first);       // the snapper doesn't report the first page as a change
        Show();
    }

    public override void Show()
    {
        // Read before base.Show, so that calling Show on an open slide show isn't counted as
        // another visit.
        if (!IsShown && !ConfigSettings.Settings.aioBuild)
            TrackNavigationEvent("Album", "Secret Scene Diaporama", "");
        base.Show();
        DisplayWidgetBasedOnOrientation();
    }

    public override void Hide()
    {
        // A second call must not start DoHide again.
        if (!IsShown)
            return;
        base.Hide();
        _portraitUI.Hide();
        _landscapeUI.Hide();
        // A rotation that is still under way would otherwise go on while DoHide restores the old
        // orientation.
        StopRoutine(nameof(ToggleOrientationRoutine));
        StartRoutine(nameof(DoHide), DoHide());
    }

    public void GoPrevious() => _horizontalScrollSnap.GoTo(_horizontalScrollSnap.Page - 1);

    public void GoNext() => _horizontalScrollSnap.GoTo(_horizontalScrollSnap.Page + 1);

    public void ToggleFullScreen() => ToggleOrientation();

    public void ToggleOrientation() => StartRoutine(nameof(ToggleOrientationRoutine), ToggleOrientationRoutine());

    public void ShareCurrentSecretScene()
    {
        // Does nothing until the picture of the current slide has its sprite.
        if (GetCurrentSecretSceneWidgetDisplayed() is { Image: { Sprite: not null } picture })
            Owner.Get<Screenshot>()?.ShareImage(picture);
    }

    public AlbumItemWidget? GetCurrentSecretSceneWidgetDisplayed() => _horizontalScrollSnap.PageObject?.Get<AlbumItemWidget>();

    public SecretScene? GetCurrentSecretSceneDisplayed() => GetCurrentSecretSceneWidgetDisplayed()?.Data;

    /// <summary>Number of the current picture in the list, beginning with 1.</summary>
    public int GetCurrentSecretSceneIndex() => GetCurrentSecretSceneDisplayed() is { } scene ? 1 + _listScenes.TakeWhile(other => other != scene).Count() : 1;

    /// <summary>
    /// Fills both overlays, also the hidden one, so that a rotation needs no update. For the third
    /// of twelve scenes the count is "3/12". Without a current slide the old title stays.
    /// </summary>
    public void UpdateUITexts()
    {
        string count = _listScenes.Count == 0 ? "" : $"{GetCurrentSecretSceneIndex()}/{_listScenes.Count}";
        string? title = GetCurrentSecretSceneDisplayed()?.Chapter.Season is { } season
            ? $"<uppercase><font=ROBOTOCONDENSED-BOLD SDF>{season.Game.DisplayName}</font></uppercase>\n<size=60%><font=ROBOTO-LIGHT SDF>{season.DisplaySubtitleWithSeasonIndex}</font></size>"
            : null;
        foreach (var overlay in new[] { _portraitUI, _landscapeUI })
        {
            overlay.SetPageCount(count);
            if (title != null)
                overlay.SetTitle(title);
        }
    }

    public void OnSelectionPageChangedEventHandler(int index)
    {
        // There is nothing to number or load before the first list has arrived.
        if (_listScenes.Count == 0)
            return;
        foreach (var overlay in new[] { _portraitUI, _landscapeUI })
        {
            overlay.SetPreviousArrowStatus(index != 0);
            // With five pages the last index is 4, and there the next arrow is switched off; with
            // a single page both arrows are.
            overlay.SetNextArrowStatus(index != _horizontalScrollSnap.PageCount - 1);
        }
        UpdateUITexts();
        LoadNear(index);
        if (index < _itemsDict.Count)
            _itemsDict.GetAt(index).Value.Data!.Play();
    }

    public void DisplayWidgetBasedOnOrientation()
    {
        // Exactly one overlay is shown. The touch zone is pointed at the same one, because Wake
        // reaches the visible controls through it.
        var (shown, hidden) = SafeArea.IsLandscape ? (_landscapeUI, _portraitUI) : (_portraitUI, _landscapeUI);
        hidden.Hide();
        shown.Show();
        _touch._autoHideWidget = shown;
    }

    /// <summary>
    /// Destroys the slide objects before the dictionary forgets them; afterwards nothing here would
    /// lead to them.
    /// </summary>
    public void Clear()
    {
        foreach (var slide in _itemsDict.Values)
            slide.Owner.DestroyNow();
        _itemsDict.Clear();
    }

    public AlbumItemWidget CreateWidget(SecretScene scene)
    {
        var slide = _itemTemplate.MakeIn<AlbumItemWidget>(_parentContainer);
        // With the continue button, the foot is the gap below the button, its height and a gap
        // above it, so that the button doesn't cover the slide's lower part.
        slide.Foot = _continue.Active ? Theme.SectionGap + Theme.ButtonHeight + Theme.CardGap : Theme.SectionGap;
        slide.SetSecretScene(scene);
        return slide;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _horizontalScrollSnap.PageChanged = OnSelectionPageChangedEventHandler;
        _portraitUI.SetDiaporama(this);
        _landscapeUI.SetDiaporama(this);
    }

    protected override void OnFrame()
    {
        // While a picture is zoomed, the arrow keys must not turn the pages behind it.
        if (!IsShown || UI_ZoomImage.Instance is { IsShown: true })
            return;
        Wake();
        if (Input.WasPressed(Key.Left))
            TurnByKey(GoPrevious);
        else if (Input.WasPressed(Key.Right))
            TurnByKey(GoNext);
    }

    protected override void OnLocalizeEventHandler() => UpdateUITexts();

    /// <summary>Also called when the window changes between portrait and landscape.</summary>
    protected override void OnAccessibilityChangeEventHandler()
    {
        // The event can also come while the slide show is closed, and must not bring its controls
        // up then.
        if (IsShown)
            DisplayWidgetBasedOnOrientation();
    }

    private void GoOn()
    {
        // Hide only starts the cleanup, so the story goes on without waiting for the window to be
        // restored.
        Hide();
        _goOn?.Invoke();
    }

    private void UpdateUI(IReadOnlyList<SecretScene> list)
    {
        Clear();
        _listScenes = list;
        // Names are the keys, and Add would throw on a repeated one; of scenes with the same name
        // the first is kept.
        foreach (var scene in list.Where(static scene => scene.Unlocked).DistinctBy(static scene => scene.Name))
            _itemsDict.Add(scene.Name, CreateWidget(scene));
    }

    /// <summary>
    /// Marks the page and its direct neighbours, and unmarks all others: for page 4 these are 3, 4
    /// and 5. A turn by one page thus leads to a slide that was already marked.
    /// </summary>
    private void LoadNear(int page)
    {
        for (int i = 0; i < _itemsDict.Count; i++)
            _itemsDict.GetAt(i).Value.IsNear = Math.Abs(i - page) <= 1;
    }

    /// <summary>Shows the controls again when the mouse is moved or a key is pressed, because the reader is probably looking for them.</summary>
    private void Wake()
    {
        bool isTouched = Input.PointerPosition != _pointer || Input.IsInUse;
        _pointer = Input.PointerPosition;
        if (!isTouched || Host.Current.Time < _nextWake)
            return;
        // Constant mouse movement restarts the timer of the controls at most once in this
        // interval, not in every frame.
        _nextWake = Host.Current.Time + BetweenWakes;
        _touch._autoHideWidget?.LaunchAutoHide();
    }

    /// <summary>The arrow keys turn the pages here, and don't lead from button to button.</summary>
    private void TurnByKey(Action turn)
    {
        Selection.Current = null;
        turn();
    }

    private async Coroutine ToggleOrientationRoutine()
    {
        if (SafeArea.MainSafeArea is not { } area)
            return;
        // Only the first rotation is recorded. After several, DoHide still returns to the state
        // before the first.
        _bakedOrientation ??= (Host.Current.ScreenSize, area.SimulatedOrientation);
        try
        {
            UI_BlackScreen.ShowStatic();
            _canvasGroup.Alpha = 0;
            area.SimulatedOrientation = SafeArea.IsLandscape ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft;
            await Wait.Seconds(SecondsToTurn);
        }
        finally
        {
            // In a finally block, so that a failure during the turn leaves neither the black
            // screen nor an invisible page behind.
            UI_BlackScreen.HideStatic();
            _canvasGroup.Alpha = 1;
        }
        Glide.Play(this, nameof(_canvasGroup), SecondsToFadeIn, alpha => _canvasGroup.Alpha = alpha);
    }

    /// <summary>Restores the orientation that the window had before, and frees the memory of the pictures.</summary>
    private async Coroutine DoHide()
    {
        var before = _bakedOrientation;
        // Forgotten at once, so that a rotation after reopening records the window afresh.
        _bakedOrientation = null;
        try
        {
            if (before is not var (size, orientation))
            {
                // Nothing was rotated, so only the closing animation is waited for; the slides are
                // removed after it, in the finally block.
                await Wait.Seconds(Theme.ArriveTime);
                return;
            }
            UI_BlackScreen.ShowStatic();
            SafeArea.MainSafeArea?.SimulatedOrientation = orientation;
            Host.Current.SetScreenSize((int)size.X, (int)size.Y);
            await Wait.Seconds(SecondsToTurn);
        }
        finally
        {
            // The black screen was only shown if there was an orientation to restore.
            if (before != null)
                UI_BlackScreen.HideStatic();
            Clear();
        }
    }
}
