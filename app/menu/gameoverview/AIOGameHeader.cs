/*
 * Fills the header of a season's page and keeps its picture, shades and texts in step with
 * loading, folding and language. SetSeason is the entry: it stores the season, applies the
 * colours, requests the picture, hands the season to the pins and selectors, and sets the
 * counters. It ends with OnLocalizeEventHandler, which writes the remaining texts and can run
 * again on its own when the language changes. The picture arrives later through ShowArt, and each
 * change of height goes through UpdateHeight, which fades it.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The header of a season's page: picture, name, counters, and a button to continue. Folded, it shows name and button.</summary>
internal sealed partial class AIOGameHeader : AiOAutoResizableHeader
{
    internal required Picture _backgroundImage;
    internal required AIOUniverseLogo _universeLogoImage;
    internal required Label[] _gameTitle;
    internal required Label _subtitleLabel;
    internal required Label _descriptionLabel;
    internal Label[] _seasonLabel = [];
    internal Label[] _chapterLabel = [];
    internal required Label[] _storyCounterLabels;
    internal required Label[] _secretScenesCounterLabels;
    internal required Label[] _velamyCounterLabels;
    internal required Label _playButtonLabel;
    internal required AIOProgressBar _progressBar;
    internal required AIOEnergyPin[] _energyPins;
    internal required AIOBookSelector[] _bookSelectors;
    internal AIOBookSelectorInline[] _bookSelectorsInline = [];
    internal required SceneObject _tabBar;
    internal required TabButton _chaptersTabButton;
    internal required TabButton _vlyTabButton;
    internal required SceneObject _loader;
    internal required NotificationWidget _notificationsVLY;

    private Season? _season;

    /// <summary>
    /// Null is ignored, so the header keeps the season it had.
    /// </summary>
    public void SetSeason(Season? season)
    {
        if (season == null)
            return;
        _season = season;
        // Must run before the texts are written, because it also sets _playSign, which the text of
        // the play button contains.
        SetColors(Theme.Of(season.Game.Universe.MachineName));
        _loader.Active = true;
        // A fade still running would end by setting the shades itself, although they have to stay
        // hidden until the new picture is there.
        StopRoutine(nameof(UpdateBackgroundAlphaRoutine));
        ShowShades(false);
        _backgroundImage.Expect(season.GetAsyncHeaderSprite, ShowArt);
        _universeLogoImage.SetUniverse(season.Game.Universe);
        foreach (var pin in _energyPins)
            pin.SetBook(season);
        foreach (var selector in _bookSelectors)
            selector.SetBook(season);
        foreach (var selector in _bookSelectorsInline)
            selector.SetBook(season);

        var (chapters, stories) = (season.PlayableChapters, season.ListVelamyStories);
        Count(_storyCounterLabels, chapters.Count(static chapter => chapter.IsUnlocked), chapters.Count);
        Count(_secretScenesCounterLabels,
            chapters.Sum(static chapter => chapter.SecretScenesUnlockedCount),
            chapters.Sum(static chapter => chapter.SecretScenes.Count));
        Count(_velamyCounterLabels, stories.Count(static story => story.IsUnlocked), stories.Count);
        if (stories.Count > 0)
            _notificationsVLY.AddNotificationsHandler(season.Game.NotificationsHandler);
        _progressBar.SetProgress(season.ProgressionPercent);
        _vlyTabButton.Owner.Active = stories.Count > 0;
        _vlyTabButton.Unselect(hideWindow: false);
        OnLocalizeEventHandler();
    }

    /// <summary>
    /// The page places the tab bar next to the header, not inside it, so it has to be shown and
    /// hidden separately.
    /// </summary>
    public void OnParentShow() => _tabBar.Active = true;

    public void OnParentHide() => _tabBar.Active = false;

    public override void UpdateHeight(float value)
    {
        base.UpdateHeight(value);
        // Without a picture there is nothing to fade, and the routine would begin by showing the
        // shades over an empty area.
        if (_backgroundImage.Sprite != null)
            StartRoutine(nameof(UpdateBackgroundAlphaRoutine), UpdateBackgroundAlphaRoutine());
    }

    /// <summary>Continues the story without asking for confirmation.</summary>
    public void UIClick_StartChapter() => _season?.LastChapterPlayed?.Play();

    /// <summary>Clears the notifications of all bonus stories, because the reader sees them now.</summary>
    public void UIClick_TabVLY()
    {
        // Covers the stories of the whole game, not just those of this season. Without a season
        // the loop has nothing to do.
        foreach (var story in _season?.Game.VelamyStories ?? [])
            story.ClearNotifications();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_season is not { } season)
            return;
        _gameTitle.SetTextToLabels(season.Game.DisplayName);
        // While the button is hidden, OnFrame counts its width as zero and gives the room to the
        // counters.
        _play.Active = season.LastChapterPlayed != null;
        if (season.LastChapterPlayed is { } chapter)
        {
            // Completion is tested first, so a chapter that is both completed and played offers
            // CHAPTER_RESET, not AIO_CONTINUE_CHAPTER.
            string key = chapter.IsCompleted ? "CHAPTER_RESET" : chapter.HasAlreadyBeenPlayed ? "AIO_CONTINUE_CHAPTER" : "AIO_START_CHAPTER";
            _play.Children[0].Get<Button>()!.Interactable = chapter.IsReleased;
            _playButtonLabel.Text = chapter.IsReleased
                ? $"{chapter.DisplayName} >> {i18n.Translate(key)}".FormatIconsMarkup().ReplaceAll("<sprite index=1>", _playSign)
                : i18n.Translate("CHAPTER_NOT_OUT_SHORT");
            _chapterLabel.SetTextToLabels(chapter.DisplayName);
        }
        _subtitleLabel.Text = season.DisplaySubtitle ?? "";
        _subtitleLabel.Owner.Active = _subtitleLabel.Text != "";
        // Measures the subtitle, so it has to follow the change of its text.
        FitSubtitle();
        _seasonLabel.SetTextToLabels(season.DisplayName);
        _descriptionLabel.Text = season.DisplayDescription;
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        base.OnAccessibilityChangeEventHandler();
        // Also clears _placed, so that the next OnFrame places button and counters again.
        Arrange();
    }

    /// <summary>Updates a counter, and hides it if there is nothing to find.</summary>
    private static void Count(Label[] labels, int found, int all)
    {
        labels.SetTextToLabels($"{found}/{all}");
        // Two levels above the number is the column that Counter builds, with icon and caption. So
        // 0/3 stays visible, 0/0 disappears as a whole, and another nesting in Counter would hide
        // the wrong object.
        labels[0].Owner.Parent!.Parent!.Active = all > 0;
    }

    private void ShowArt(Sprite? sprite)
    {
        _loader.Active = false;
        ShowShades(sprite != null);
        _backgroundImage.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
    }

    /// <summary>Shows or hides the shades over the picture. They are hidden while there is no picture.</summary>
    private void ShowShades(bool on)
    {
        // Includes inactive shades, such as the side shade in portrait, so that they are in the
        // right state when the layout activates them.
        foreach (var shade in _art.GetBelow<Shade>(inactive: true))
            shade.Enabled = on;
    }

    private async Coroutine UpdateBackgroundAlphaRoutine()
    {
        // The shades stay on during the fade and remain afterwards only if the picture is still
        // visible, that is, if its alpha is above 0.
        ShowShades(true);
        await FadeBackground(_backgroundImage);
        ShowShades(_backgroundImage.Color.A > 0);
    }
}
