/*
 * Shows one chapter and asks whether to play it when tapped. SetChapter stores the chapter and
 * calls UpdateUI, which writes the texts through OnLocalizeEventHandler, then sets colors, signs
 * and counters, and finally requests the picture. The picture arrives later, in ShowPicture. The
 * objects come from Template, and some methods here depend on how they are nested there.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A chapter in the list of its season: how far it was read, or why it can't be read yet, and what is hidden in it.</summary>
internal sealed partial class AIOGraphChapterItem : AIOVerticalScrollRectButtonItem
{
    internal required Label _titleLabel;
    internal required ImageExtended _progressionStatus;
    internal required Label _secretScenesCounterLabel;
    internal required Label _secretScenesTitleLabel;
    internal required Icon _secretScenesIcon;
    internal required Label _velamyCounterLabel;
    internal required Label _velamyTitleLabel;
    internal required Icon _velamyIcon;
    internal required Label _needToUnlockedLabel;
    internal required Label _notReleasedYetLabel;
    internal required SceneObject _loader;
    internal required Picture _backgroundImage;
    internal required RowFace _face;

    /// <summary>The light at the left edge, shown while the chapter is being read.</summary>
    internal required SceneObject _edge;

    internal Color _normalColor = Theme.Ink;
    internal Color _lockedColor = Theme.SecondaryTextColor;

    /// <summary>
    /// Null until SetChapter is called with a chapter. Until then, updates and taps do nothing.
    /// </summary>
    private Chapter? _chapter;

    public void SetChapter(Chapter? chapter)
    {
        // The item may have shown another chapter before, so its selection is dropped first.
        UnSelect();
        _chapter = chapter;
        Owner.Name = chapter?.DisplayName ?? "chapter unavailable";
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    /// <summary>
    /// Can be called again at any time to show the current state. This class attaches no handler to
    /// the chapter, so a change in it appears with the next call.
    /// </summary>
    public void UpdateUI()
    {
        if (_chapter is not { } chapter)
            return;
        OnLocalizeEventHandler();
        var colors = Theme.Of(chapter.Season.Game.Universe.MachineName);
        var words = chapter.IsUnlocked ? _normalColor : _lockedColor;
        // Having been played last isn't enough: once the chapter is completed, the light goes out,
        // although it is still LastChapterPlayed.
        bool isBeingRead = chapter == chapter.Season.LastChapterPlayed && chapter is { HasAlreadyBeenPlayed: true, IsCompleted: false };
        _titleLabel.Color = words;
        _progressionStatus.SpriteID = SignOf(chapter.ProgressionStatus);
        _progressionStatus.Color = chapter.IsUnlocked ? colors.Accent : Theme.HintColor;
        _face.SetColors(colors, isBeingRead);
        _edge.Active = isBeingRead;
        _edge.Get<Picture>()!.Color = _edge.Get<OuterEffect>()!.Color = colors.Accent;
        Display(chapter.ProgressionStatus == Chapter.ProgressionType.LOCKED, words, _needToUnlockedLabel);
        Display(!chapter.IsReleased, _lockedColor, _notReleasedYetLabel);

        // Finding two of five scenes gives "2/5". A chapter without any hides the whole counter
        // instead of showing "0/0".
        var scenes = chapter.SecretScenesDisplayable;
        _secretScenesCounterLabel.Text = $"{chapter.SecretScenesUnlockedCount}/{scenes.Count}";
        DisplayGroup(scenes.Count > 0, words, _secretScenesIcon, _secretScenesTitleLabel, _secretScenesCounterLabel);
        // The stories are taken from the whole game and narrowed to this chapter. One counts only
        // if it is both unlocked and purchased: of three stories, two unlocked and one of these
        // purchased, the label says "1/3".
        var stories = chapter.Season.Game.VelamyStories.Where(story => story.Chapter == chapter).ToList();
        _velamyCounterLabel.Text = $"{stories.Count(static story => story is { IsUnlocked: true, IsPurchased: true })}/{stories.Count}";
        DisplayGroup(stories.Count > 0, words, _velamyIcon, _velamyTitleLabel, _velamyCounterLabel);

        // The loader stands in for the picture until ShowPicture runs. The overlay is off
        // meanwhile, and comes back only with a sprite.
        _loader.Active = true;
        _face.Overlay.Enabled = false;
        _backgroundImage.Expect(chapter.GetAsyncThumbnailSprite, sprite => ShowPicture(chapter, sprite));
    }

    /// <summary>Asks whether to play the chapter, each time that the item is tapped. The item doesn't stay selected.</summary>
    public override void Select() => UIClick_ContinueChapter();

    public void UIClick_ContinueChapter() => _chapter?.ConfirmPlayChapter();

    protected override void OnLocalizeEventHandler()
    {
        if (_chapter is not { } chapter)
            return;
        _titleLabel.Text = chapter.DisplayName;
        // Finds the chapter just before this one: in a season of A, B and C, C gives B. The first
        // chapter has none before it, so its name is left empty.
        var before = chapter.Season.Chapters.TakeWhile(other => other != chapter).LastOrDefault();
        _needToUnlockedLabel.Text = i18n.Translate("CHAPTER_LOCKED_SHORT").ReplaceAll("{X}", before?.DisplayName ?? "");
    }

    /// <summary>
    /// LOCKED and any status that isn't listed get the locked sign. A replay in progress looks the
    /// same as a first reading.
    /// </summary>
    private static UISprite SignOf(Chapter.ProgressionType status) => status switch
    {
        Chapter.ProgressionType.AVAILABLE => UISprite.AiO_Chapter_Progression_Unlocked,
        Chapter.ProgressionType.IN_PROGRESS or Chapter.ProgressionType.REPLAY_IN_PROGRESS => UISprite.AiO_Chapter_Progression_In_Progress,
        Chapter.ProgressionType.COMPLETED => UISprite.AiO_Chapter_Progression_Completed,
        Chapter.ProgressionType.COMPLETED_WITH_COLLECTABLES => UISprite.AiO_Chapter_Progression_Completed_With_Collectibles,
        _ => UISprite.AiO_Chapter_Progression_Locked,
    };

    private static void Display(bool isShown, Color color, Label label) => (label.Owner.Active, label.Color) = (isShown, color);

    /// <summary>Shows or hides an icon and its labels, which have a parent of their own.</summary>
    private static void DisplayGroup(bool isShown, Color color, params ReadOnlySpan<Graphic> graphics)
    {
        // Hides the parent of the first graphic, which is the row made by Counter. The icon
        // therefore has to come first or at least share that parent, and the list can't be empty.
        graphics[0].Owner.Parent!.Active = isShown;
        foreach (var graphic in graphics)
            graphic.Color = color;
    }

    private void ShowPicture(Chapter chapter, Sprite? sprite)
    {
        // The loader is stopped even if no sprite came, so that it doesn't run forever. The
        // overlay then stays off.
        _loader.Active = false;
        if (sprite != null)
        {
            _face.Overlay.Enabled = true;
            // A null material clears the disabled look that a locked chapter may have left on a
            // reused item.
            Material.Apply(chapter.IsUnlocked ? null : GetDisabledMaterial(), _backgroundImage);
            _backgroundImage.DisplayAsyncSprite(sprite, null, chapter.IsUnlocked ? 0.6f : 0.3f, Theme.ArriveTime);
        }
    }
}
