/*
 * Announces a found side story with its picture, title and description. Setting SideStoryUnlocked
 * fills the popup through UpdateUI, but doesn't open it; Show does that. Whether UI_Chapters
 * exists decides if the button to the story is offered, and together with the payment status it
 * decides the last sentence.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>In the single-story app, announces a bonus story that was found.</summary>
internal sealed class UI_UnlockedSideStory : VantorUI, ISingleton<UI_UnlockedSideStory>
{
    internal Picture _thumbnail = null!;
    internal Label _sideStoryTitleLabel = null!;
    internal Label _sideStoryDescriptionLabel = null!;

    /// <summary>Tells whether the story has to be bought.</summary>
    internal Label _windowDescriptionLabel = null!;

    /// <summary>Leads to the story.</summary>
    internal SceneObject _goToButton = null!;
    /// <summary>
    /// Null until a story is set. UpdateUI, the texts and the notes then do nothing.
    /// </summary>
    private SideStory? _sideStoryUnlocked;

    public static UI_UnlockedSideStory? Instance => Services.Find<UI_UnlockedSideStory>();

    public SideStory? SideStoryUnlocked
    {
        get => _sideStoryUnlocked;
        set
        {
            // Setting the same story again loads nothing. If only its payment status has changed,
            // UpdateUI has to be called directly to renew the sentence.
            if (_sideStoryUnlocked == value)
                return;
            _sideStoryUnlocked = value;
            UpdateUI();
        }
    }

    /// <summary>Empty where there is no list of chapters to which it could refer.</summary>
    private string WindowDescription =>
        _sideStoryUnlocked?.ProgressionStatus == SideStory.ProgressionType.Available_not_paid ? i18n.Translate("VELAMY_UNLOCK_DESC_LOCKED")
        : UI_Chapters.Instance == null ? ""
        : i18n.Translate("VELAMY_UNLOCK_DESC_UNLOCKED");

    public static SceneObject Template()
    {
        var popup = new UI_UnlockedSideStory
        {
            _displayInterfaceBackground = true,
            _registerBackButtonOnShowHide = true,
            _useCurrentNavigationFrame = true,
            _soundOnShow = InterfaceSounds.Reveal,
            _thumbnail = new Picture { Color = Color.White.WithAlpha(0) },
            _sideStoryTitleLabel = new Label { Style = Theme.SectionTitle with { Alignment = Theme.Centered } },
            _sideStoryDescriptionLabel = new Label { Style = Theme.Question with { Size = 32, LineSpacing = 46, Color = Theme.SecondaryTextColor } },
            _windowDescriptionLabel = new Label { Style = Theme.Question },
        };
        // Set after the popup is created, because the button needs the popup's own method as its
        // action.
        popup._goToButton = Theme.Button("GoToStories", popup.GoToChaptersMenu, ButtonKind.Primary).Localized("SEE_STORY");
        var picture = new SceneObject("Thumbnail")
        {
            Components = { new Mask { Corner = Theme.CardCorner } },
            Children = { new SceneObject("Picture") { Components = { popup._thumbnail } }.Filling() },
        };
        var panel = Popup.Panel(null, picture.Sized(height: 420),
            Theme.Text(popup._sideStoryTitleLabel), Theme.Text(popup._sideStoryDescriptionLabel), Theme.Text(popup._windowDescriptionLabel),
            Theme.Buttons(Theme.Button("MoreInfos", popup.UIClick_MoreInfos).Localized("MORE_INFOS"), popup._goToButton),
            Theme.Buttons(Theme.Button("CloseStory", popup.Hide, ButtonKind.Words).Localized("CHAPTER_CONTINUE")));
        return Popup.Stage(popup, panel, ZOrder.Popups);
    }

    public void UpdateUI()
    {
        // Setting null leaves the texts and the picture of the previous story in place.
        if (_sideStoryUnlocked is not { } story)
            return;
        // A change of language repeats only this part. The picture doesn't depend on it and is
        // requested just here.
        OnLocalizeEventHandler();
        _thumbnail.Expect(story.GetAsyncThumbnail);
    }

    public void UIClick_MoreInfos()
    {
        // WindowDescription is worked out at the moment of the click, so it reflects the present
        // payment status. Where it is empty, only the notes are shown.
        if (_sideStoryUnlocked is { } story)
            UI_Alert.StaticDisplay(null, $"{story.FoundNotes}\n{WindowDescription}");
    }

    public void GoToChaptersMenu()
    {
        // This popup closes before the list opens. The list is shown first and then switched to
        // the side stories.
        Hide();
        UI_Chapters.Instance?.Show();
        UI_Chapters.Instance?.SelectTabSideStory();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_sideStoryUnlocked is not { } story)
            return;
        _sideStoryTitleLabel.Text = story.DisplayName;
        _sideStoryDescriptionLabel.Text = story.DisplayDescription;
        _windowDescriptionLabel.Text = WindowDescription;
        // An empty sentence switches off the whole object of the label, not just its text.
        _windowDescriptionLabel.Owner.Active = WindowDescription != "";
        // The button needs the list as its target. An unpaid story without a list therefore shows
        // the locked sentence but no button, while an available one shows neither.
        _goToButton.Active = UI_Chapters.Instance != null;
    }
}
