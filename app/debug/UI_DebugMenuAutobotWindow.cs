/*
 * Shows the settings of Autobot as rows of options and a switch, and writes changes back to it.
 * Content ties each option to a setter, which stores one value in Autobot.Instance and calls
 * Refresh to select the matching tabs. The values live in Autobot and the tabs mirror them, so
 * Refresh also runs on the first frame and before each Show.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page with the settings of the automatic reader.</summary>
internal sealed class UI_DebugMenuAutobotWindow : UI_SelectionWindow
{
    /// <summary>
    /// These four fields are null until Content has run, hence the null checks in Refresh and
    /// ToggleAutoClosePopup.
    /// </summary>
    internal TabsWidget? _speedTabs;
    internal TabsWidget? _normalChoiceTabs;
    internal TabsWidget? _secretSceneChoiceTabs;
    internal TabButton? _autoClosePopupBtn;

    public SceneObject Content()
    {
        _speedTabs = new();
        _normalChoiceTabs = new();
        _secretSceneChoiceTabs = new();
        _autoClosePopupBtn = new();
        // The ids must equal the member names of the Autobot enums, because Refresh finds a tab by
        // the text of the value. A renamed member would leave its option without a match.
        return Theme.Column("Autobot", Theme.CardGap,
            DebugParts.Choice("Speed", _speedTabs,
                ("VERY_FAST", "Very fast", SetTimeIntervalVeryFast), ("FAST", "Fast", SetTimeIntervalFast), ("NORMAL", "Normal", SetTimeIntervalNormal),
                ("SLOW", "Slow", SetTimeIntervalSlow), ("VERY_SLOW", "Very slow", SetTimeIntervalVerySlow)),
            DebugParts.Choice("Answers", _normalChoiceTabs,
                ("RANDOM", "Random", SetNormalChoiceModeRandom), ("ALWAYS_1ST", "First", SetNormalChoiceModeAlwaysFirst),
                ("ALWAYS_2ND", "Second", SetNormalChoiceModeAlwaysSecond),
                ("BEST", "Best", SetNormalChoiceModeBest), ("WORST", "Worst", SetNormalChoiceModeWorst), ("NONE", "None", SetNormalChoiceModeNone)),
            DebugParts.Choice("Secret scenes", _secretSceneChoiceTabs,
                ("ALWAYS_UNLOCK", "Open", SetSecretSceneChoiceModeUnlock), ("ALWAYS_NON_UNLOCK", "Pass by", SetSecretSceneChoiceModeNormal),
                ("NONE", "Wait", SetSecretSceneChoiceModeNone)),
            DebugParts.Switch("Close popups", _autoClosePopupBtn, ToggleAutoClosePopup));
    }

    public override void Show()
    {
        // Comes before the base call, so that the page appears with values that were changed while
        // it was hidden.
        Refresh();
        base.Show();
    }

    public void ToggleAutoClosePopup()
    {
        if (_autoClosePopupBtn is not { } box)
            return;
        // DebugParts.Switch turns off the button's own click handling, so its state has to be
        // flipped here. The events of the button then move the visible toggle.
        if (box.IsSelected)
            box.Unselect(hideWindow: true);
        else
            box.Select(displayWindow: true);
        // Read after the flip: a box that was selected is now unselected, and false is stored.
        Autobot.Instance.IsAutoClosePopup = box.IsSelected;
    }

    /// <summary>
    /// The setters take no parameters so that Content can pass them as the Action of an option.
    /// </summary>
    public void SetTimeIntervalVeryFast() => SetSpeed(Autobot.SpeedMode.VERY_FAST);

    public void SetTimeIntervalFast() => SetSpeed(Autobot.SpeedMode.FAST);

    public void SetTimeIntervalNormal() => SetSpeed(Autobot.SpeedMode.NORMAL);

    public void SetTimeIntervalSlow() => SetSpeed(Autobot.SpeedMode.SLOW);

    public void SetTimeIntervalVerySlow() => SetSpeed(Autobot.SpeedMode.VERY_SLOW);

    public void SetNormalChoiceModeRandom() => SetChoice(Autobot.ChoiceType.RANDOM);

    public void SetNormalChoiceModeAlwaysFirst() => SetChoice(Autobot.ChoiceType.ALWAYS_1ST);

    public void SetNormalChoiceModeAlwaysSecond() => SetChoice(Autobot.ChoiceType.ALWAYS_2ND);

    public void SetNormalChoiceModeBest() => SetChoice(Autobot.ChoiceType.BEST);

    public void SetNormalChoiceModeWorst() => SetChoice(Autobot.ChoiceType.WORST);

    public void SetNormalChoiceModeNone() => SetChoice(Autobot.ChoiceType.NONE);

    public void SetSecretSceneChoiceModeUnlock() => SetSecretSceneChoice(Autobot.SecretSceneChoiceType.ALWAYS_UNLOCK);

    public void SetSecretSceneChoiceModeNormal() => SetSecretSceneChoice(Autobot.SecretSceneChoiceType.ALWAYS_NON_UNLOCK);

    public void SetSecretSceneChoiceModeNone() => SetSecretSceneChoice(Autobot.SecretSceneChoiceType.NONE);

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Refresh();
    }

    private void SetSpeed(Autobot.SpeedMode speed)
    {
        // Stored before Refresh, which reads the value back; the other way round, the old tab
        // would be selected again.
        Autobot.Instance.Speed = speed;
        Refresh();
    }

    private void SetChoice(Autobot.ChoiceType choice)
    {
        Autobot.Instance.ChoiceMode = choice;
        Refresh();
    }

    private void SetSecretSceneChoice(Autobot.SecretSceneChoiceType choice)
    {
        Autobot.Instance.SecretSceneChoiceMode = choice;
        Refresh();
    }

    private void Refresh()
    {
        // Checked before Autobot.Instance is used, so showing the page doesn't touch the reader
        // unless both settings are on.
        if (ConfigSettings.Settings is not { testBuild: true, debugToolsOnTest: true })
            return;
        var autobot = Autobot.Instance;
        if (autobot.IsAutoClosePopup)
            _autoClosePopupBtn?.Select(displayWindow: true);
        else
            _autoClosePopupBtn?.UnselectTab(hideWindow: true);
        // With Speed at SLOW this selects the tab whose id is "SLOW".
        _speedTabs?.SelectButton($"{autobot.Speed}");
        _normalChoiceTabs?.SelectButton($"{autobot.ChoiceMode}");
        _secretSceneChoiceTabs?.SelectButton($"{autobot.SecretSceneChoiceMode}");
    }
}
