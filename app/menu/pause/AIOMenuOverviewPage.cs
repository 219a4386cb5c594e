/*
 * Loads the sections of the menu's first page from a layout, then shows, updates and scrolls them.
 * The first Show finds the state Empty and starts Load, which ends in OnCreateAllSectionsDone;
 * this sets Loaded and calls Show again, which now displays the page. Later calls go straight
 * through. A change in the shop's items updates the sections through OnShopItemAvailabilityUpdate
 * even while the page is hidden, but shows them and the message only if it is visible.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The first page of the menu over a story: energy, heroine and offers. Its sections are defined by the layout "ui_ingamepause".</summary>
internal sealed class AIOMenuOverviewPage : AIOMenuBarSubPage, IShopItemAvailabilityUpdateListener
{
    private const int SectionsInFrame = 1;

    /// <summary>The width of the upper row in portrait, which contains energy, heroine and offers.</summary>
    private const float UpperRow = 480 + 480 + 720 + 2 * Theme.CardGap;

    internal required SceneObject _content;
    internal required AIOHorizontalScrollRect _scrollRect;
    internal float _autoScrollSpeedRatio = 1;

    private List<AIOAbstractSection> _sectionList = [];
    private State _state;
    private AIOAbstractSection? _energyPacksSection, _diamondsPacksSection;
    private ShopRefreshMessageHandler? _shopRefreshMessageHandler;

    private enum State { Empty, Loading, Loaded }

    public static SceneObject Template()
    {
        var strip = PauseCards.Strip(out var cards, static () => UpperRow);
        return Build(
            new AIOMenuOverviewPage
            {
                _id = "overviewpage",
                _content = cards,
                _scrollRect = strip.Get<AIOHorizontalScrollRect>()!,
                _addNavigationHistory = false,
            },
            strip, ShopRefreshMessageHandler.Template());
    }

    /// <summary>Shows the page as soon as its sections are built. If the parameters contain a currency as "anchor", scrolls to its packs.</summary>
    public override void Show()
    {
        // While the state is Loading, a further call only opens the menu bar, so a second build
        // isn't started. _uiParameters is left alone here, so a requested anchor is still there
        // for the Show that follows loading.
        if (_state != State.Loaded)
        {
            _menuBar?.OpenWith(this);
            if (_state == State.Empty)
                CreateAllSections(OnCreateAllSectionsDone);
            return;
        }
        if (_needReload)
        {
            _needReload = false;
            UpdateAllSections();
        }
        // Only a page that was hidden starts at the left; calling Show on a visible page keeps the
        // reader's place.
        if (!IsShown)
            _scrollRect.SetHorizontalPosition(0);
        base.Show();
        ShowAllSections();
        var anchor = _uiParameters?.GetData<Currencies.CurrencyTypeEnum>("anchor");
        // Used up here, or the next Show could scroll to the same packs again.
        _uiParameters = null;
        if (anchor == Currencies.CurrencyTypeEnum.Diamond)
            ScrollRectToDiamondPacks();
        else if (anchor == Currencies.CurrencyTypeEnum.Energy)
            ScrollRectToEnergyPacks();
    }

    public override void Hide()
    {
        base.Hide();
        // The sections wait for the fade, otherwise they would vanish while the page is still
        // visible.
        WhenFaded(() => _sectionList.ForEach(static section => section.Hide()));
    }

    public void CreateAllSections(Action callback) => StartRoutine(nameof(CreateAllSections), Load(callback));

    public void UpdateAllSections() => _sectionList.ForEach(static section => section.UpdateUI());

    public void ScrollRectToEnergyPacks() => AutoScrollToSection(_energyPacksSection);

    public void ScrollRectToDiamondPacks() => AutoScrollToSection(_diamondsPacksSection);

    public void ScrollRectToDefaultPosition() =>
        _scrollRect.AutoScrollToX(null, center: false, _autoScrollSpeedRatio, resetPositionBeforeScroll: true, leftOffset: 0);

    public void AutoScrollToSection(AIOAbstractSection? section)
    {
        // The section is null if the layout has no such packs or isn't loaded yet; the strip then
        // stays where it is.
        if (section != null)
            _scrollRect.AutoScrollToX(section.Rect, center: false, _autoScrollSpeedRatio, resetPositionBeforeScroll: false, leftOffset: 0);
    }

    public void OnShopItemAvailabilityUpdate()
    {
        UpdateAllSections();
        if (!IsShown)
            return;
        _shopRefreshMessageHandler?.ShowRefreshingShopMessage();
        ShowAllSections();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Bank.RegisterToShopItemAvailabilityUpdateEvent(this);
        WhenDestroyed(() => Bank.UnRegisterToShopItemAvailabilityUpdateEvent(this));
        _shopRefreshMessageHandler = Owner.GetBelow<ShopRefreshMessageHandler>(inactive: true).FirstOrDefault();
    }

    private async Coroutine Load(Action callback)
    {
        (_state, _needReload) = (State.Loading, false);
        var layout = await ConfigFilesService.Instance.GetConfigJSON("ui_ingamepause");
        if (layout["sections"].Kind != JsonKind.List)
        {
            Log.Error("\"ui_ingamepause\" has no list of sections: the menu stays empty until it is opened again", layout.ToString());
            // Back to Empty, as Loading would make later calls of Show wait for a build that has
            // ended.
            _state = State.Empty;
            return;
        }
        await AIOToolsSections.AsyncInstantiateSectionsHierarchy("sections", layout, _content, null, SectionsInFrame, null, sections =>
        {
            // Stored before the callback, which searches this list for the packs.
            _sectionList = sections;
            callback();
        });
    }

    private void OnCreateAllSectionsDone()
    {
        AIOAbstractSection? Find(string name) => _sectionList.Find(section => section.Owner.Name.Contains(name));
        (_energyPacksSection, _diamondsPacksSection) = (Find("ingameenergypacks"), Find("ingamediamondpacks"));
        // Has to be set before the call of Show below, which would otherwise take the loading
        // branch again.
        _state = State.Loaded;
        CheckChildrenComponentsReferences();
        // The reader may have closed the menu or changed the page during loading; then nothing is
        // shown until the next Show.
        if (_menuBar is { IsShown: true } bar && bar.IsOn(this))
            Show();
    }

    private void ShowAllSections()
    {
        foreach (var section in _sectionList.Where(static section => section.IsDisplayable))
            section.Show();
    }
}
