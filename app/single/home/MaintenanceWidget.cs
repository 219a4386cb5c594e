/*
 * Turns the maintenance times in the settings into a status, and the status into notices and
 * access to the play and profile buttons. CheckMaintenanceDate runs when ConfigSettings reports
 * that it is initialized; it stores Status and calls UpdateDisplay, which starts Follow. Follow
 * waits until the status should have changed and then initializes the settings again, which closes
 * the circle. It runs on VantorRoutineHost, so the widget has to stop it itself.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows on the home screen that the game server is in maintenance, or will be soon. During a maintenance the story can't be opened.</summary>
internal sealed class MaintenanceWidget : VantorUI
{
    // Special values of the start and end time that the server sends
    private const long Unknown = -1, OpenEnd = 0;

    // Seconds
    private const double AfterChange = 5, BetweenLooks = 60;

    private const float RoomForMenu = 176, TextWidth = 780;

    /// <summary>The notice about the beginning of a maintenance.</summary>
    internal required VantorUI _startMaintenanceUI;
    internal required Label _startMaintenanceLabel;

    /// <summary>The notice about the end of a maintenance.</summary>
    internal required VantorUI _endMaintenanceUI;
    internal required Label _endMaintenanceLabel;

    internal required VantorUI _playButton;

    /// <summary>The canvas with the profile button. It is disabled instead of the button, which is shown and hidden independently.</summary>
    internal required Canvas _profileButton;

    /// <summary>
    /// The Follow routine started last. UpdateDisplay replaces it and OnDestroy stops it, as it
    /// doesn't run on this widget.
    /// </summary>
    private Routine? _lastRoutine;

    public enum MaintenanceStatus { None, Planned, In_Progress, In_Progress_Dated }

    public static MaintenanceWidget? Instance => Services.Find<MaintenanceWidget>();

    /// <summary>
    /// None until the settings have been evaluated. Accueil reads it to decide whether to show the
    /// play button at the start.
    /// </summary>
    public MaintenanceStatus Status { get; private set; }

    public static SceneObject Template(VantorUI playButton, Canvas profileButton)
    {
        Label start = new(), end = new();
        var (startPanel, startScreen) = Notice("Soon", start);
        var (endPanel, endScreen) = Notice("Now", end);
        var widget = new MaintenanceWidget
        {
            _startMaintenanceUI = startScreen,
            _startMaintenanceLabel = start,
            _endMaintenanceUI = endScreen,
            _endMaintenanceLabel = end,
            _playButton = playButton,
            _profileButton = profileButton,
        };
        var place = new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit };
        return new SceneObject(nameof(MaintenanceWidget))
        {
            Components =
            {
                widget, place,
                new OrientationLayout(isTall => place.Padding = new(isTall ? Theme.MarginTall : Theme.Margin, RoomForMenu, Theme.GroupGap, 0)),
            },
            Children = { startPanel, endPanel },
        }.Filling();
    }

    public void CheckMaintenanceDate()
    {
        var settings = ConfigSettings.Settings;
        // StatusOf tests the cases in order, so an end that has passed wins over everything else.
        // With a current time of 1000, an end of 900 gives None, start 1500 with end 2000 gives
        // Planned, start 500 with end 2000 gives In_Progress_Dated, and start 500 with end 0 gives
        // In_Progress. Two values of -1 give None.
        Status = StatusOf(settings.maintenanceStartTimeStamp, settings.maintenanceEndTimeStamp, DateParser.UnixTimestampFromCurrentTime());
        UpdateDisplay();
    }

    /// <param name="start">Unix time in seconds, like the other parameters.</param>
    internal static MaintenanceStatus StatusOf(long start, long end, long now) => end switch
    {
        > OpenEnd when end <= now => MaintenanceStatus.None,
        Unknown when start == Unknown => MaintenanceStatus.None,
        _ when start > now => MaintenanceStatus.Planned,
        > OpenEnd => MaintenanceStatus.In_Progress_Dated,
        _ => MaintenanceStatus.In_Progress,
    };

    /// <summary>Returns the message that is shown during a maintenance.</summary>
    internal static string GetRestText(long end) => Text(end > OpenEnd ? "MAINTENANCE_STOPTIME" : "MAINTENANCE_NOTIME", end);

    protected override void OnFirstFrame()
    {
        Services.Set(this);
        ConfigSettings.OnInitEvent += CheckMaintenanceDate;
        // The settings may have been initialized before this widget subscribed, so that case is
        // handled directly.
        if (ConfigSettings.Instance.IsInit)
            CheckMaintenanceDate();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // OnInitEvent is static and would otherwise keep calling the destroyed widget.
        ConfigSettings.OnInitEvent -= CheckMaintenanceDate;
        VantorRoutineHost.Stop(_lastRoutine);
    }

    /// <summary>
    /// The messages contain translated text and a date in the format of the culture, so they are
    /// built again. This also restarts the wait in Follow.
    /// </summary>
    protected override void OnLocalizeEventHandler() => UpdateDisplay();

    private static (SceneObject, VantorUI) Notice(string name, Label label)
    {
        label.Style = Theme.Body;
        var screen = new VantorUI();
        var panel = Theme.Row(name, Theme.CardGap, Theme.Image(IconName.Timer, 40, Theme.Saltlight.Accent), Theme.Text(label).AtMost(TextWidth))
            .Arranged(padding: new(Theme.GroupGap, Theme.CardGap), widths: ChildSize.Fit)
            .With(
                Theme.PanelBackground(corner: Theme.CardCorner),
                new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                new LayoutElement { MinWidth = 0, FlexibleWidth = 0 },
                screen);
        // The panel takes no room in the column until its screen is shown.
        panel.Active = false;
        return (panel, screen);
    }

    private static void Set(VantorUI notice, bool isShown)
    {
        if (isShown)
            notice.Show();
        else
            notice.Hide();
    }

    private static string Text(string key, long time) => i18n.Translate(key)
        .Replace("$date", $"<b>{DateParser.GetDisplayedDateUsingCulture(DateParser.DateTimeFromUnixTimestamp(time))}</b>");

    /// <summary>
    /// Brings labels, notices and buttons in line with Status. It can be called repeatedly, since
    /// it derives everything from Status and the settings.
    /// </summary>
    private void UpdateDisplay()
    {
        var settings = ConfigSettings.Settings;
        // A planned maintenance still counts as open: its notice appears, but the reader can play.
        bool isClosed = Status is MaintenanceStatus.In_Progress or MaintenanceStatus.In_Progress_Dated;
        if (Status == MaintenanceStatus.Planned)
            _startMaintenanceLabel.Text = Text("MAINTENANCE_STARTTIME", settings.maintenanceStartTimeStamp);
        else if (isClosed)
            _endMaintenanceLabel.Text = GetRestText(settings.maintenanceEndTimeStamp);
        Set(_startMaintenanceUI, Status == MaintenanceStatus.Planned);
        Set(_endMaintenanceUI, isClosed);
        _profileButton.Enabled = !isClosed;
        // Only the closed case is handled here. Showing the button is left to Follow, because it
        // may have to wait for the platform.
        if (isClosed)
        {
            _playButton.Hide();
            _playButton.Owner.Active = false;    // closes the gap in the row of buttons
        }
        // Without this, an older Follow that began while the server was open could still show the
        // play button during a maintenance, and several waits would run side by side.
        VantorRoutineHost.Stop(_lastRoutine);
        _lastRoutine = VantorRoutineHost.Start(Follow(isClosed));
    }

    /// <summary>Shows the play button if the server is open, and requests the settings again when the status should have changed.</summary>
    private async Coroutine Follow(bool isClosed)
    {
        if (!isClosed)
        {
            // Accueil.LaunchGame returns without doing anything before the platform is ready, so
            // the button isn't shown earlier.
            await Wait.Until(static () => VantorPlatformMain.Instance is { IsInit: true });
            _playButton.Show();
        }
        // With no maintenance known there is no change to wait for, and the settings aren't
        // requested again from here.
        if (Status == MaintenanceStatus.None)
            return;
        // A maintenance without a known end gets the largest value, which the limit below turns
        // into a check after 60 seconds.
        long change = Status switch
        {
            MaintenanceStatus.Planned => ConfigSettings.Settings.maintenanceStartTimeStamp,
            MaintenanceStatus.In_Progress_Dated => ConfigSettings.Settings.maintenanceEndTimeStamp,
            _ => long.MaxValue,
        };
        // Waits until 5 seconds after the change, but at most 60: a change in 20 seconds gives 25,
        // and one in ten minutes gives 60, so times that the server has moved are noticed early.
        // The lower limit of 0 covers a change that is already past.
        await Wait.RealSeconds(Math.Clamp(change - DateParser.UnixTimestampFromCurrentTime() + AfterChange, 0, BetweenLooks));
        ConfigSettings.Instance.Init();
    }
}
