/*
 * Keeps the menu's energy texts and notification pins up to date while the menu exists.
 * OnFirstFrame connects it to the menu button and to the energy source, then starts a routine that
 * waits for the game connection before it attaches the notification handlers. From then on, events
 * drive the refreshes, and each subscription is paired with a removal on destruction. On the home
 * screen the labels and pins are null, so the same code runs there without writing to them.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The menu of the single-story app, on the home screen and over the story. Over the story it also shows how much energy is left.</summary>
internal sealed partial class UI_Menu : VantorUI, ISingleton<UI_Menu>
{
    /// <summary>Hidden if the game has no secret scenes.</summary>
    internal SceneObject? _albumButton;
    internal Label? _energyLabel;
    internal Label? _energyBonusLabel;
    internal NotificationWidget? _chaptersNotifications;
    internal NotificationWidget? _albumNotifications;
    internal NotificationWidget? _shopNotifications;
    internal string _energyLocalizationKey = "ENERGIE";

    private SceneObject? _firstRow;
    private Energie? _energyScript;

    public static UI_Menu? Instance => Services.Find<UI_Menu>();

    /// <summary>
    /// Can run before OnFirstFrame has set _energyScript, through a change of language; then just
    /// the caption is written and the amounts wait for the next call.
    /// </summary>
    public void RefreshEnergyLabels()
    {
        Log.Debug("Refreshing energy labels", $"{_energyScript?.TotalEnergy}");
        _energyLabel?.Text = i18n.Translate(_energyLocalizationKey).ToUpperInvariant();
        if (_energyScript is { } energy)
        {
            // With 3 of 5 energy and a bonus of 2 the label reads "3/5 +2", the last part in
            // colour. With a bonus of 0 it reads "3/5".
            string more = energy.GameBonusEnergy > 0 ? $" <color={Theme.FlameInText}>+{energy.GameBonusEnergy}</color>" : "";
            _energyBonusLabel?.Text = $"{energy.GameEnergy}/{energy.MaxEnergy}{more}";
        }
    }

    public void UpdateNotificationsWidgets()
    {
        _chaptersNotifications?.ManualUpdate();
        _albumNotifications?.ManualUpdate();
        _shopNotifications?.ManualUpdate();
    }

    protected override void OnLocalizeEventHandler() => RefreshEnergyLabels();

    protected override void OnFirstFrame()
    {
        UI_MenuButton.Instance?._navigationNextOpen = _firstRow;
        _energyScript = Energie.GetInstance();
        if (_energyScript is { } energy)
        {
            energy.OnEnergyValuesChangedEvent += RefreshEnergyLabels;
            // The lambda holds the same object that was subscribed to, so the removal doesn't
            // depend on what GetInstance would return at that time.
            WhenDestroyed(() => energy.OnEnergyValuesChangedEvent -= RefreshEnergyLabels);
        }
        RefreshEnergyLabels();
        StartRoutine(WaitForPlayerConnectRoutine());
    }

    private async Coroutine WaitForPlayerConnectRoutine()
    {
        var progression = Progression.Instance;
        await Wait.Until(() => progression.CurrentGame is { IsGameConnected: true });
        // Called once by hand, because the event reports later changes of book and not the one
        // already open.
        FollowBook();
        progression.OnBookChangedEvent += FollowBook;
        WhenDestroyed(() => progression.OnBookChangedEvent -= FollowBook);
        _shopNotifications?.AddNotificationsHandler(Bank.Instance.NotificationsHandler);
        _albumNotifications?.AddNotificationsHandler(progression.NotificationsHandler);
        progression.GetProgressionStatus(_ =>
        {
            // A null list and an empty one both hide the album row.
            _albumButton?.Active = progression.GetAllSecretScenes() is { Count: > 0 };
            UpdateNotificationsWidgets();
        });
    }

    /// <summary>
    /// Reads the handler from Progression at each call, so a change of book picks up the one that
    /// is current then.
    /// </summary>
    private void FollowBook() => _chaptersNotifications?.AddNotificationsHandler(Progression.Instance.NotificationsHandler);
}
