using Corvelle.Engine;

namespace Corvelle;

/// <summary>The menu over a story: its pages, and the small panels that open from them. There is none outside the game scene.</summary>
internal sealed class AIOMenuBar : AIOMenuBarSubPage, ISingleton<AIOMenuBar>
{
    private const string Frame = "AIO_InGame_Pause";

    /// <summary>Shown first.</summary>
    internal required AIOMenuBarSubPage _mainPage;
    internal required AIOInGamePopinGameSettings _settingsPopin;
    internal required AIOInGamePopinAvatar _settingsAvatarPopin;
    internal required AIOInGamePopinChapterExtras _extrasPopin;
    internal required AIOInGamePopinSupport _supportPopin;

    /// <summary>The buttons of the main page. They are there before it is.</summary>
    private SceneObject _head = null!;
    private SceneObject _readOn = null!;

    public static AIOMenuBar? Instance => Services.Find<AIOMenuBar>();

    public AIOInGamePopinGameSettings SettingsPopin => _settingsPopin;

    public AIOInGamePopinAvatar SettingsAvatarPopin => _settingsAvatarPopin;

    public AIOInGamePopinChapterExtras ExtrasPopin => _extrasPopin;

    public static SceneObject Template()
    {
        var (overview, energy, shop) = (AIOMenuOverviewPage.Template(), AIOMenuDisplayEnergy.Template(), AIOMenuShop.Template());
        var (settings, avatar, extras, support) = (AIOInGamePopinGameSettings.Template(), AIOInGamePopinAvatar.Template(), AIOInGamePopinChapterExtras.Template(), AIOInGamePopinSupport.Template());
        return new AIOMenuBar
        {
            _id = "menubar",
            _mainPage = overview.Get<AIOMenuOverviewPage>()!,
            _settingsPopin = settings.Get<AIOInGamePopinGameSettings>()!,
            _settingsAvatarPopin = avatar.Get<AIOInGamePopinAvatar>()!,
            _extrasPopin = extras.Get<AIOInGamePopinChapterExtras>()!,
            _supportPopin = support.Get<AIOInGamePopinSupport>()!,
            _deactivateObjectByDefaultOnHide = false,
        }.Build(overview, energy, shop, settings, avatar, extras, support);
    }

    public override void Show()
    {
        NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
        ShowDefaultPage();
        base.Show();
        if (Selection.IsByKeys)
            Selection.Current = _readOn;
    }

    public override void Hide()
    {
        foreach (var popin in new AIOAbstractPage[] { _settingsPopin, _settingsAvatarPopin, _extrasPopin, _supportPopin }.Where(static popin => popin.IsShown))
            popin.Hide();
        base.Hide();
        _currentPage?.Hide();
        NavigationService.Instance.LeaveFrame(Frame);
        if (UI_Dialogue.Instance?._inputUI is { IsShown: true, _inputPro: { } field })
            Selection.Current = field.Owner;     // a name was being typed
    }

    public void ShowDefaultPage()
    {
        if (_currentPage != _mainPage)
            _currentPage?.Hide();
        NavigationService.Instance.CurrentFrame?.ClearAllHistory(keepfirst: true);
        ShowFirst(_mainPage);
    }

    public void OpenMenuBar() => Show();

    public void HideMenuBar() => Hide();

    /// <summary>A page is there: the menu is, too, also when the page was asked for by itself.</summary>
    public void OpenWith(AIOMenuBarSubPage page)
    {
        SetCurrentPage(page);
        if (!IsShown)
        {
            NavigationService.Instance.SelectFrame(Frame, hidePrevious: true);
            NavigationService.Instance.AddHistory(this, Parameters);
        }
        ShowWithoutHistory();
    }

    public override void SetCurrentPage(AIOMenuBarSubPage page)
    {
        base.SetCurrentPage(page);
        _head.Active = page == _mainPage;
    }

    /// <summary>It is the page that belongs here now, also while it is still being built.</summary>
    public bool IsOn(AIOMenuBarSubPage page) => _currentPage == page;

    /// <summary>Asks, and goes home.</summary>
    public void GoBackToAiO() => NavigationService.Instance.ReturnToMain(DisplayIV);

    public static void DisplayIV() => TrackingSpooler.Instance.TrackIVAd("backMainMenu", nameof(AIOMenuBar));

    protected override void OnCreate()
    {
        base.OnCreate();
        _extrasPopin.OnShowEvent += HideMainPage;
        _extrasPopin.OnHideEvent += ShowMainPage;
    }

    private void HideMainPage(VantorUI popin) => _mainPage.Hide();

    private void ShowMainPage(VantorUI popin)
    {
        if (IsShown)
            _mainPage.Show();
    }

    private SceneObject Build(params SceneObject[] pages)
    {
        _readOn = Theme.Button("ReadOn", HideMenuBar, ButtonKind.Primary, IconName.Play).Localized("PAUSE_READ_ON");
        _head = PauseHead.Template(Theme.Row("Reading", Theme.CardGap, _readOn, AIOInGameEnergyButton.Template()),
            PauseHead.Small("SoundAndLanguage", IconName.Options, _settingsPopin.Show, "PAUSE_SOUND"),
            PauseHead.Small("Help", IconName.Help, _supportPopin.Show, "SETTINGS_SUPPORT"),
            PauseHead.Small("Leave", IconName.Leave, GoBackToAiO, "PAUSE_LEAVE"));
        return Cover.BuildScreen(this, ZOrder.Screens, Theme.Palette.Background, [StageBehind.Template(this), _head, .. pages]);
    }
}
