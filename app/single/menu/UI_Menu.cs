using Corvelle.Engine;

namespace Corvelle;

/// <summary>Leads from the home and from the text to the other screens of the app with one game. Over the text it also says how much energy is left.</summary>
internal sealed partial class UI_Menu : VantorUI, IOnly<UI_Menu>
{
    internal Label? _energyLabel;
    internal Label? _energyBonusLabel;
    internal NotificationWidget? _shopNotifications;
    internal string _energyLocalizationKey = "ENERGIE";

    private Energie? _energyScript;

    public static UI_Menu? Instance => Services.Find<UI_Menu>();

    public void RefreshEnergyLabels()
    {
        LogManager.Instance.Log(nameof(UI_Menu), LogLevel.DEBUG, "Refreshing energy labels", $"{_energyScript?.TotalEnergy}");
        _energyLabel?.Text = i18n.GetInstance().getTranslation(_energyLocalizationKey).ToUpperInvariant();
        if (_energyScript is { } energy)
            _energyBonusLabel?.Text = $"{energy.GameEnergy}/{energy.MaxEnergy} <color={Look.BonusInMenu}>+{energy.GameBonusEnergy}</color>";
    }

    public void UpdateNotificationsWidgets()
    {
        _shopNotifications?.ManualUpdate();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler() => RefreshEnergyLabels();

    protected override void OnFirstFrame()
    {
        _energyScript = Energie.GetInstance();
        if (_energyScript is { } energy)
        {
            energy.OnEnergyValuesChangedEvent += RefreshEnergyLabels;
            WhenGone(() => energy.OnEnergyValuesChangedEvent -= RefreshEnergyLabels);
        }
        RefreshEnergyLabels();
        StartRoutine(WaitForPlayerConnectRoutine());
    }

    private async Steps WaitForPlayerConnectRoutine()
    {
        await Wait.Until(static () => Progression.Instance.CurrentGame is { IsGameConnected: true });
        _shopNotifications?.AddNotificationsHandler(Bank.Instance.NotificationsHandler);
        UpdateNotificationsWidgets();
    }
}
