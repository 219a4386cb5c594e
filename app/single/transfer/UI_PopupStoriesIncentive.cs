using Corvelle.Engine;

namespace Corvelle;

/// <summary>Invites the reader of one game to the app with all of them: once a day at most, and only when the game server wants it.</summary>
internal sealed class UI_PopupStoriesIncentive : VantorUI, IOnly<UI_PopupStoriesIncentive>
{
    private const float Width = 960;

    internal readonly Label _titleLabel = new() { Style = Look.SectionTitle };
    internal readonly Label _descr1Label = new() { Style = Look.Body };
    internal readonly Label _descr2Label = new() { Style = Look.Body with { Color = Look.Soft } };

    public static UI_PopupStoriesIncentive? Instance => Services.Find<UI_PopupStoriesIncentive>();

    private static string Today => $"{Clock.LocalNow:yyyy_M_d}";

    public static SceneObject Template()
    {
        var popup = new UI_PopupStoriesIncentive
        {
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _soundOnShow = InterfaceSounds.Open,
            _soundOnHide = InterfaceSounds.Close,
        };
        var panel = Look.Panel(
            Look.Words(popup._titleLabel, "Title"), Look.Words(popup._descr1Label), Look.Words(popup._descr2Label),
            Look.Buttons(
                Look.Button("Later", popup.UI_Close).Saying("LATER"),
                Look.Button("Stories", popup.UI_DownloadApp, ButtonKind.Lit).Saying("STD_STORIES_BUTTON_PLAY"))).Sized(width: Width);
        panel.Components.Add(new PanelLight());
        return Popup.Stage(popup, panel, Order.Popups);
    }

    public override void Show()
    {
        if (IsShown || ConfigSettings.Settings.incentiveStoriesPopupID <= 0 || !CheckPrefs())
            return;
        UpdateTexts();
        base.Show();
        TrackNavigationEvent("SaveTransfer", $"Incentive Popup:Show:{SaveTransferService.StandaloneSynchronizationStatus}", null);
        MyPrefs.SetString(VantorPrefs.STD_POPUP_STORIES_LAST_VIEWED, Today);
    }

    /// <summary>It wasn't shown yet on this day of the reader's calendar.</summary>
    public static bool CheckPrefs() => MyPrefs.GetString(VantorPrefs.STD_POPUP_STORIES_LAST_VIEWED) != Today;

    public void UI_DownloadApp()
    {
        UrlOpener.Instance.Open(SaveTransferService.AIO_STORE_URL);
        Hide();
    }

    public void UI_Close()
    {
        TrackNavigationEvent("SaveTransfer", "Incentive Popup:Close", null);
        Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (IsShown)
            UpdateTexts();
    }

    /// <summary>The server chooses the words; they speak differently to who has a save.</summary>
    private void UpdateTexts()
    {
        int reader = (int)SaveTransferService.StandaloneSynchronizationStatus + 1;
        string text = i18n.GetInstance().getTranslation($"STD_STORIES_{ConfigSettings.Settings.incentiveStoriesPopupID}_{reader}");
        string[] parts = text.CorvelleSplit() ?? [];
        _titleLabel.Text = parts.ElementAtOrDefault(0) ?? "";
        _descr1Label.Text = parts.ElementAtOrDefault(1) ?? "";
        _descr2Label.Text = parts.ElementAtOrDefault(2) ?? "";
    }
}
