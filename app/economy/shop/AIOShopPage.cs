/*
 * Builds its sections on the first Show() and afterwards only redraws, shows and hides them.
 * Load() fetches the layout, and OnSectionsBuilt registers the page with Bank, marks it Loaded and
 * shows the result. Changes that Bank reports while the page is hidden set _needRefresh, which the
 * next Show() works off. ShowAndAutoScrollToAnchor selects the page if needed, waits for the
 * loading and scrolls to the packs of a currency.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The shop page of the library. The configuration file "ui_shop" defines its sections and their order.</summary>
internal sealed class AIOShopPage : AIOAbstractPage, IShopModelUpdateListener, IShopItemAvailabilityUpdateListener, ISingleton<AIOShopPage>
{
    private const int SectionsInFrame = 3;

    internal required SceneObject _content;
    internal required AIOVerticalScrollRect _scrollRect;
    internal float _autoScrollSpeedRatio = 1;
    internal required SceneObject _loaderObject;

    /// <summary>The message that nothing is on sale.</summary>
    internal required SceneObject _emptyObject;
    internal int _firstLaunchFramesToWaitBeforeAutoScroll = 20;

    private List<AIOAbstractSection> _sectionList = [];
    private State _state;
    private bool _isInterstitialDisplayEnabled = true;
    /// <summary>
    /// Set when the sections may be out of date; UpdateUIAllSections() clears it.
    /// </summary>
    private bool _needRefresh;
    private ShopRefreshMessageHandler? _shopRefreshMessageHandler;
    private Routine? _delayedScrollToItemRoutineRef;

    /// <summary>
    /// Empty leads to Loading, and Loading to Loaded, or back to Empty if the layout has no list of
    /// sections. Once Loaded, the page stays so.
    /// </summary>
    private enum State { Empty, Loading, Loaded }

    public static AIOShopPage? Instance => Services.Find<AIOShopPage>();

    private AIOStarterPackSection? StarterPackSection => _sectionList.OfType<AIOStarterPackSection>().FirstOrDefault();

    public static SceneObject Template()
    {
        var sections = PageMargins.Column("Sections");
        var list = AIOVerticalScrollRect.Template("List", sections);
        var (loader, empty) = (Centered("Loading", Cover.Spinner()), Centered("Empty", Theme.Empty("SHOP_EMPTY")));
        loader.Active = empty.Active = false;
        var page = new AIOShopPage { _content = sections, _scrollRect = list.Get<AIOVerticalScrollRect>()!, _loaderObject = loader, _emptyObject = empty };
        return Build(page, "Shop", list, loader, empty, ShopRefreshMessageHandler.Template());
    }

    public override void Show()
    {
        if (AIOSettingsPage.Instance is { IsShown: true } settings)
            settings.Hide();
        NavigationService.Instance.SelectFrame(NavigationService.SHOP_FRAME, hidePrevious: false);
        _isInterstitialDisplayEnabled = true;
        base.Show();
        TrackNavigationEvent("Shop", "Shop Home", "");
        MyPrefs.SetInt(VantorPrefs.SHOP_TOTAL_VISITS, MyPrefs.GetInt(VantorPrefs.SHOP_TOTAL_VISITS) + 1);
        // While Loading, nothing is started here: a second Load() would build the sections again,
        // and OnSectionsBuilt shows them when they are ready.
        if (_state == State.Empty)
            StartRoutine(Load());
        else if (_state == State.Loaded)
        {
            if (_needRefresh)
                UpdateUIAllSections();
            ShowAllSections();
            TriggerProcessScripts();
        }
    }

    /// <summary>Shows an ad, if one is due, unless the reader has started a purchase or watched a video.</summary>
    public override void Hide()
    {
        // IsShown is asked before base.Hide(), while it still tells whether the reader is really
        // leaving; hiding a page that is already hidden brings no ad.
        if (IsShown && _isInterstitialDisplayEnabled)
            DisplayIV();
        base.Hide();
        WhenFaded(HideAllSections);
    }

    public void Close() => NavigationService.Instance.SelectPreviousFrame(clearCurrentFrame: true, hideCurrent: true);

    /// <summary>Suppresses the ad on leaving until the next <see cref="Show()"/>.</summary>
    public void DisableIntersitialDisplay() => _isInterstitialDisplayEnabled = false;

    /// <param name="currencyAnchor">The currency whose packs to scroll to.</param>
    public void ShowAndAutoScrollToAnchor(Currencies.CurrencyTypeEnum currencyAnchor)
    {
        if (currencyAnchor == Currencies.CurrencyTypeEnum.Undefined)
            return;
        // A scroll still waiting from an earlier call is dropped, so that two targets don't
        // compete for the list.
        VantorRoutineHost.Stop(_delayedScrollToItemRoutineRef);
        _delayedScrollToItemRoutineRef = StartRoutine(ScrollToItemRoutine(currencyAnchor));
    }

    /// <summary>New prices are shown by the next <see cref="Show()"/>, not while the shop is open. Only an empty shop is filled at once.</summary>
    public void OnShopModelUpdate()
    {
        _needRefresh = true;
        // The empty message is active only when no section is, so filling the page now changes no
        // price that the reader is looking at.
        if (_state != State.Loaded || !IsShown || !_emptyObject.Active)
            return;
        UpdateUIAllSections();
        ShowAllSections();
    }

    /// <summary>
    /// The starter pack is switched on or off at once, even while the page is hidden. The other
    /// sections are redrawn at once only on a loaded page that is shown; otherwise the next Show()
    /// does it.
    /// </summary>
    public void OnShopItemAvailabilityUpdate()
    {
        if (StarterPackSection is { } starter)
        {
            starter.Owner.Active = Bank.IsStarterPackAvailable();
            if (starter.Owner.Active)
            {
                starter.UpdateUI();
                starter.Show();
            }
        }
        if (_state != State.Loaded || !IsShown)
        {
            _needRefresh = true;
            return;
        }
        _shopRefreshMessageHandler?.ShowRefreshingShopMessage();
        UpdateUIAllSections();
        ShowAllSections();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _shopRefreshMessageHandler = Owner.GetBelow<ShopRefreshMessageHandler>(inactive: true).FirstOrDefault();
    }

    protected override void OnDestroy()
    {
        Bank.UnRegisterToShopUpdateEvent(this);
        Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this);
        base.OnDestroy();
    }

    private static SceneObject Centered(string name, SceneObject content) =>
        new SceneObject(name) { Components = { new LayoutGroup { Alignment = new(0.5f) } }, Children = { content } }.Filling();

    private static void DisplayIV() => TrackingSpooler.Instance.TrackIVAd("shopHome", nameof(AIOShopPage));

    private async Coroutine Load()
    {
        _state = State.Loading;
        _emptyObject.Active = false;
        _loaderObject.Active = true;
        var layout = await ConfigFilesService.Instance.GetConfigJSON("ui_shop");
        // Anything but a list counts as a failed load. No section has been touched by then, and
        // the page isn't registered with Bank yet.
        if (layout["sections"].Kind != JsonKind.List)
        {
            _state = State.Empty;                // the next Show() tries again
            _loaderObject.Active = false;
            _emptyObject.Active = true;
            return;
        }
        Clear();
        await AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", layout, _content, null, SectionsInFrame, null, OnSectionsBuilt);
    }

    private void OnSectionsBuilt(List<AIOAbstractSection> sections)
    {
        _sectionList = sections;
        // Registering calls OnShopModelUpdate() at once. The state is still Loading then, so the
        // call only sets _needRefresh, and the next Show() updates the sections.
        Bank.RegisterToShopUpdateEvent(this);
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        _state = State.Loaded;
        _loaderObject.Active = false;
        CheckChildrenComponentsReferences();
        ShowAllSections();
        TriggerProcessScripts();
    }

    private void Clear()
    {
        _sectionList = [];
        foreach (var child in _content.Children)
            child.Destroy();
    }

    private void UpdateUIAllSections()
    {
        _needRefresh = false;
        foreach (var section in _sectionList)
            section.UpdateUI();
    }

    private void ShowAllSections()
    {
        var shown = _sectionList.FindAll(static section => section.IsDisplayable);
        foreach (var section in shown)
            section.Show();
        // Judged by the active objects, not by the number of displayable sections: if the only one
        // is a starter pack whose object was switched off, the message appears although the list
        // has an entry.
        _emptyObject.Active = !shown.Exists(static section => section.Owner.Active);
    }

    private void HideAllSections()
    {
        foreach (var section in _sectionList.Where(static section => section.IsDisplayable))
            section.Hide();
    }

    private async Coroutine ScrollToItemRoutine(Currencies.CurrencyTypeEnum currency)
    {
        // A hidden page is selected first and given 20 frames by default before the list moves. On
        // a page that is already shown, the scroll starts without any wait.
        if (!IsShown)
        {
            Select();
            for (int i = 0; i < _firstLaunchFramesToWaitBeforeAutoScroll; i++)
                await Wait.Frame;
            // Ends on Empty as well as on Loaded, so a failed load doesn't leave the routine
            // waiting; without sections no target is found and nothing scrolls.
            await Wait.Until(() => _state != State.Loading);
        }
        // Every currency but Diamond leads to the energy packs. The target is the first section
        // whose object name contains this text.
        string name = currency == Currencies.CurrencyTypeEnum.Diamond ? "diamond_pack" : "energy_pack";
        if (_sectionList.Find(section => section.Owner.Name.Contains(name)) is { } target)
            _scrollRect.AutoScrollToY(target.Rect, _autoScrollSpeedRatio, resetPositionBeforeScroll: false,
                AIONavBar.Height - AIOAbstractLibrarySection.GapAbove + Theme.TinyGap);   // below the bar
    }
}
