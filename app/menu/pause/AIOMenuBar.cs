using Corvelle.Engine;

namespace Corvelle;

/// <summary>The menu that opens over a story, with its pages and small panels. It exists only in the game scene.</summary>
internal sealed class AIOMenuBar : AIOMenuBarSubPage, ISingleton<AIOMenuBar>
{
    private const string Frame = "AIO_InGame_Pause";

    /// <summary>The page that is shown first.</summary>
    internal required AIOMenuBarSubPage _mainPage;
    internal required AIOInGamePopinGameSettings _settingsPopin;
    internal required AIOInGamePopinAvatar _settingsAvatarPopin;
    internal required AIOInGamePopinChapterExtras _extrasPopin;
    internal required AIOInGamePopinSupport _supportPopin;

    /// <summary>The buttons at the top of the main page. They are shown at once, while the page is still being built.</summary>
    private SceneObject _head = null!;
    private SceneObject _readOn = null!;

    public static AIOMenuBar? Instance => Services.Find<AIOMenuBar>();

    public AIOInGamePopinGameSettings SettingsPopin => _settingsPopin;

    public AIOInGamePopinAvatar SettingsAvatarPopin => _settingsAvatarPopin;

    public AIOInGamePopinChapterExtras ExtrasPopin => _extrasPopin;

    public static SceneObject Template()
    {
        var overview = AIOMenuOverviewPage.Template();
        var energy = AIOMenuDisplayEnergy.Template();
        var shop = AIOMenuShop.Template();
        var settings = AIOInGamePopinGameSettings.Template();
        var avatar = AIOInGamePopinAvatar.Template();
        var extras = AIOInGamePopinChapterExtras.Template();
        var support = AIOInGamePopinSupport.Template();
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
        UI_Dialogue.Instance?.ContinueTyping();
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

    /// <summary>Makes a page the current one. If the menu isn't open yet, because the page was opened from elsewhere, opens the menu, too.</summary>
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

    /// <summary>Whether a page is the current one, even if it is still being built.</summary>
    public bool IsOn(AIOMenuBarSubPage page) => _currentPage == page;

    /// <summary>Returns to the library, after asking whether to leave the story.</summary>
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
