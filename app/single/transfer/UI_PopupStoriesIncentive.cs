/*
 * Shows a text picked by popup id and transfer status, and offers the step that fits this status.
 * Show is the gate: it checks the conditions, lets UpdateUI load the texts and start the picture,
 * and opens the popup only if a title came out. The status also chooses the words on the button
 * and, in UI_OnClickOnButton, whether a click opens the other app or its store page, opens the
 * transfer screen, or hands over the save.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Advertises the multi-story app in the single-story app: at most once a day, and only if the game server has enabled it.</summary>
internal sealed class UI_PopupStoriesIncentive : VantorUI, ISingleton<UI_PopupStoriesIncentive>
{
    private const string Picture = "corvelle_standalone_img_crosspromo";
    private const float PictureRatio = 1280f / 430;

    internal readonly Label _titleLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _descr1Label = new() { Style = Theme.Body };
    internal readonly Label _descr2Label = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    internal readonly Label _buttonLabel = new();
    internal readonly Picture _backgroundImage = new();

    public static UI_PopupStoriesIncentive? Instance => Services.Find<UI_PopupStoriesIncentive>();

    /// <summary>
    /// Read afresh on each use, so a click acts on the status at that moment.
    /// </summary>
    private static SaveTransferService.StandaloneSyncStatus Status => SaveTransferService.StandaloneSynchronizationStatus;

    public static SceneObject Template() => new UI_PopupStoriesIncentive
    {
        _displayInterfaceBackground = true,
        _registerBackButtonOnShowHide = true,
        PlaysSounds = true,
    }.Build();

    public override void Show()
    {
        // An id of 0 or less means that no popup is wanted, so nothing is loaded or tracked.
        if (IsShown || ConfigSettings.Settings.incentiveStoriesPopupID <= 0 || !CheckPrefs())
            return;
        // The texts must be set before the check below, which reads the title.
        UpdateUI();
        if (_titleLabel.Text == "")              // the server has chosen a text that this version of the app doesn't contain
            return;
        base.Show();
        TrackNavigationEvent("SaveTransfer", $"Incentive Popup:Show:{Status}", null);
        // The day is stored only once the popup is really open, so an attempt that stopped above
        // doesn't use it up.
        MyPrefs.SetString(VantorPrefs.STD_POPUP_STORIES_LAST_VIEWED, DateParser.Today);
    }

    /// <summary>Whether the popup wasn't shown yet today.</summary>
    public static bool CheckPrefs() => MyPrefs.GetString(VantorPrefs.STD_POPUP_STORIES_LAST_VIEWED) != DateParser.Today;

    public void UpdateUI()
    {
        // The picture loads in a routine of its own, so the texts don't wait for it.
        StartRoutine(nameof(LoadPicture), LoadPicture());
        // With popup id 2 and a status whose number is 0, the key is STD_STORIES_2_1.
        UpdateTexts(GetLocalizedText());
        TriggerProcessScripts();
    }

    /// <summary>Returns the text that the server has chosen. There is one version for each <see cref="SaveTransferService.StandaloneSyncStatus"/>.</summary>
    public static string[]? GetLocalizedText() =>
        i18n.Translate($"STD_STORIES_{ConfigSettings.Settings.incentiveStoriesPopupID}_{(int)Status + 1}").CorvelleSplit();

    /// <param name="parts">A title, and up to two paragraphs below it.</param>
    public void UpdateTexts(string[]? parts)
    {
        // Null and an empty array both fail this pattern, and the labels keep their texts. A title
        // alone matches with an empty rest, so both paragraphs become empty; parts after the third
        // are ignored.
        if (parts is not [var title, .. var rest])
        {
            Log.Error("The input text cannot be parsed.");
            return;
        }
        _titleLabel.Text = title;
        _descr1Label.Text = rest.ElementAtOrDefault(0) ?? "";
        _descr2Label.Text = rest.ElementAtOrDefault(1) ?? "";
        _buttonLabel.Text = i18n.Translate(
            Status == SaveTransferService.StandaloneSyncStatus.No_Player_Id_Found ? "STD_STORIES_BUTTON_PLAY" : "STD_STORIES_BUTTON_CONTINUE");
    }

    public void UI_OnClickOnButton()
    {
        switch (Status)
        {
            case SaveTransferService.StandaloneSyncStatus.No_Player_Id_Found:
                UI_LaunchStoriesOrStore();
                break;
            case SaveTransferService.StandaloneSyncStatus.Player_Id_Not_Synced:
                UI_LaunchSaveTransferScreen();
                break;
            case SaveTransferService.StandaloneSyncStatus.Player_Id_Synced:
                UI_TransferSaveToStories();
                break;
        }
    }

    public static void UI_LaunchStoriesOrStore() =>
        SaveTransferService.OpenURLWithFallback(DeepLinkingService.AIOBaseSaveURL, SaveTransferService.AIO_STORE_URL, null);

    public static void UI_LaunchSaveTransferScreen() => UI_SaveTransferStories.Instance?.Show();

    public static void UI_TransferSaveToStories() => SaveTransferService.HandOver();

    public static void UI_DownloadApp() => UrlOpener.Instance.Open(SaveTransferService.AIO_STORE_URL);

    public void UI_Close()
    {
        TrackNavigationEvent("SaveTransfer", "Incentive Popup:Close", null);
        Hide();
    }

    protected override void OnLocalizeEventHandler()
    {
        // A hidden popup needs no update here, because Show loads the texts anew.
        if (IsShown)
            UpdateTexts(GetLocalizedText());
    }

    private async Coroutine LoadPicture()
    {
        // If no sprite arrives, the picture is left as it is and the popup works without it.
        if (await TextureContentHandler.GetResource(Picture) is { } sprite)
            _backgroundImage.DisplayAsyncSprite(sprite, TriggerProcessScripts, 1, Theme.ArriveTime);
    }

    private SceneObject Build()
    {
        var picture = new SceneObject("Art")
        {
            Components = { new AspectFitter { Ratio = PictureRatio } },
            Children = { Theme.PictureWithPlaceholder(_backgroundImage) },
        };
        // The Later button calls UI_Close and not Hide, so that this way of closing is tracked.
        var words = Theme.Column("Words", Theme.GroupGap,
            Theme.Column("Text", Theme.SmallGap, Theme.Text(_titleLabel, "Title"), Theme.Text(_descr1Label), Theme.Text(_descr2Label)),
            Theme.Buttons(Theme.Button("Later", UI_Close).Localized("LATER"),
                Theme.Button("Stories", UI_OnClickOnButton, ButtonKind.Primary, words: _buttonLabel)))
                .Arranged(padding: new(Theme.SectionGap, Theme.GroupGap));
        return Popup.Stage(this, Popup.PicturePanel(Popup.Width, picture, words), ZOrder.Popups);
    }
}
