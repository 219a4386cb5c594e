using Corvelle.Engine;

namespace Corvelle;

/// <summary>The settings of the single-story app, on three tabs. If another save was activated, the scene is reloaded when they are closed.</summary>
internal sealed partial class UI_Settings : VantorUI, ISingleton<UI_Settings>
{
    private readonly Dictionary<TabButton, (UI_SelectionWindow Window, string Key)> _settingsMap = [];
    private string _reader = "";
    private bool _bDoReloadOnClose;

    public static UI_Settings? Instance => Services.Find<UI_Settings>();

    public SceneObject CloseButton => _closeButton;

    public override void Show()
    {
        if (IsShown)                             // the settings were open all the time, and only a popup over them has closed
            return;
        TrackNavigationEvent("Settings", "Settings", null);
        _optionsPage.Select();
        base.Show();
    }

    /// <summary>Opens the settings with the tab of the accounts.</summary>
    public void ShowAccount()
    {
        _accountPages.Select();
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        DoCheckBeforeClosing();
    }

    public void ForceReload() => _bDoReloadOnClose = true;

    public void CopyLongIDToClipboard() => _copy.Copy(SavesManager.Instance._currentSaveId);

    protected override void OnFirstFrame()
    {
        InitPages();
        OptionSwitches.InitSound(_soundWidget);
        OptionSwitches.InitVibration(_vibrationWidget);
        OptionSwitches.InitEffects(_fxWidget);
        _reader = SavesManager.Instance._currentSaveId;
    }

    protected override void OnLocalizeEventHandler()
    {
        foreach (var (tab, (_, key)) in _settingsMap)
            tab.Text = i18n.Translate(key);
    }

    /// <summary>Reloads the scene for another save. This is also called if the save is still the same, or if a new reader gets her first one.</summary>
    protected override void OnCurrentActiveProfileChangeEventHandler()
    {
        string reader = SavesManager.Instance._currentSaveId;
        if (_reader != "" && reader != _reader)
        {
            Progression.SetCurrentStory(0, reload: false);       // a bonus story that is open may be missing in the other save
            ForceReload();
            if (!IsShown)                        // the response has arrived after the settings were closed
                DoCheckBeforeClosing();
        }
        _reader = reader;
    }

    private static void DoReload()
    {
        if (SceneService.GetCurrentSceneType() == SceneType.HOME || SavesManager.Instance._currentSaveId == "")
        {
            SceneService.Instance.LoadSceneIfNotAlreadyOnIt(SceneType.HOME, null);
            return;
        }
        Progression.Instance.CurrentBook?.Reset();
        SceneService.Instance.LoadScene(SceneType.GAME, null);
    }

    private void InitPages()
    {
        AddTab(_optionsPage, "TAB_SETTINGS");
        AddTab(_accountPages, "PROFILE");
        AddTab(_legalPages, "TAB_PRIVACY");
        OnLocalizeEventHandler();
    }

    private void AddTab(UI_SelectionWindow window, string key)
    {
        var button = _tabTemplate.Make();
        button.Name = key;
        var tab = button.Get<TabButton>()!;
        tab.SetWindowToDisplay(window);
        window.SetTabButton(tab);
        _tabParent.Children.Add(button);
        _settingsMap.Add(tab, (window, key));
    }

    private void DoCheckBeforeClosing()
    {
        if (!_bDoReloadOnClose)
            return;
        _bDoReloadOnClose = false;
        if (UI_TransitionPanel.Instance is { } panel)
            panel.FadeIn(DoReload);
        else
            DoReload();
    }
}
