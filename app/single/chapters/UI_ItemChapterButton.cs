/*
 * Shows the state of a chapter and starts it on a tap. Setting Data requests the picture of a new
 * chapter and refreshes the rest at once; the picture follows through ShowPicture. The button
 * refreshes itself again whenever the player reports a new scene, because that can change the
 * current chapter and the counts.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The button of a chapter. Shows how far it was read, and how many of its secret scenes were found.</summary>
internal sealed partial class UI_ItemChapterButton : VantorUI
{
    private const float LockedAlpha = 0.3f;

    /// <summary>
    /// The colours given by Build, kept so that unlocking can restore them after SetLockedColors.
    /// </summary>
    private ControlColors _defaultColors = null!;
    private Chapter? _data;

    public Chapter? Data
    {
        get => _data;
        set
        {
            // The same chapter doesn't load its picture again, but its state is still refreshed
            // below.
            if (value != null && value != _data)
                _thumbnail.Expect(value.GetAsyncThumbnailSprite, ShowPicture);
            _data = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
        if (_data is not { } chapter)
            return;
        UpdateTexts(chapter);
        UpdateButtonContainer(chapter);
        UpdateStatusIcon(chapter);
        UpdateSecretScenesInfos(chapter);
    }

    public void Click() => _data?.ConfirmPlayChapter();

    public void SetLockedColors()
    {
        // Only the look changes: the button isn't disabled, so a tap on a locked chapter still
        // reaches ConfirmPlayChapter.
        _button.Colors = _defaultColors with { Normal = _defaultColors.Disabled, Pointer = _defaultColors.Disabled };
        _textLabel.Color = _textLabel.Color.WithAlpha(LockedAlpha);
    }

    public void SetUnlockedColors()
    {
        _button.Colors = _defaultColors;
        _textLabel.Color = _textLabel.Color.WithAlpha(1);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _defaultColors = _button.Colors!;
        // Without a player there is nothing to subscribe to. The variable is captured, so the same
        // player is unsubscribed later even if GetInstance returns another one by then.
        if (HistoireGoogleFU.GetInstance() is { } player)
        {
            player.OnNewSceneEvent += UpdateUI;
            WhenDestroyed(() => player.OnNewSceneEvent -= UpdateUI);
        }
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_data is { } chapter)
            UpdateTexts(chapter);
    }

    private void UpdateTexts(Chapter chapter)
    {
        _textLabel.Text = chapter.DisplayName;
        // Two found of five gives "2/5".
        _secretScenesLabel.Text = $"{chapter.SecretScenesUnlockedCount}/{chapter.SecretScenesToUnlockCount}";
    }

    private void UpdateButtonContainer(Chapter chapter)
    {
        // A matching id isn't enough: the chapter must be unlocked, and GetCurrentStory() must
        // return 0.
        bool isBeingRead = chapter.IsUnlocked
            && Progression.GetCurrentStory() == 0
            && chapter.AbsoluteConfigId == Progression.Instance.CurrentChapterAbsoluteId;
        _face.IsGrey = !chapter.IsUnlocked;
        _line.Active = isBeingRead;
        if (chapter.IsUnlocked)
        {
            SetUnlockedColors();
            _containerImage.SpriteID = isBeingRead ? UISprite.Button_On : UISprite.Button_Off;
        }
        else
            SetLockedColors();
    }

    /// <summary>Shows the icon for the state of the chapter. One that isn't released yet has the icon of a locked one.</summary>
    private void UpdateStatusIcon(Chapter chapter) => _statusIcons.SetActiveChildOnly(Math.Max(0, chapter.ProgressionStatus - Chapter.ProgressionType.LOCKED));

    private void UpdateSecretScenesInfos(Chapter chapter)
    {
        // A chapter without secret scenes has no counter, instead of showing "0/0".
        _secretScenesContainer.Active = chapter.IsUnlocked && chapter.SecretScenesToUnlockCount > 0;
        _secretScenesIcons.SetActiveChildOnly(chapter.SecretScenesCompleted ? 1 : 0);
    }

    private void ShowPicture(Sprite? sprite)
    {
        // The picture arrives later, when the button may be destroyed already.
        if (sprite == null || !Alive(this))
            return;
        _thumbnail.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        _light.ShineLike(sprite);
    }
}
