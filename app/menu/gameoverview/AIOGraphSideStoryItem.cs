using Corvelle.Engine;

namespace Corvelle;

/// <summary>A bonus story in a list: where it is found, and whether it can be read. The selected one unfolds and shows its description.</summary>
internal sealed partial class AIOGraphSideStoryItem : AIOVerticalScrollRectButtonItem
{
    internal required Label _titleLabel;
    internal required Label _descriptionLabel;
    internal required Label _unlockConditionsLabel;
    internal required Picture _backgroundImage;

    /// <summary>Shown while the story is being read.</summary>
    internal required SceneObject _progressionCorner;

    internal required SceneObject _playButton;
    internal required SceneObject _payButton;

    /// <summary>Shown if the story is bought, but not found yet.</summary>
    internal required SceneObject _progressButton;

    internal required SceneObject _loader;
    internal required Label _playButtonLabel;
    internal required Label _payButtonLabel;
    internal required RowFace _face;
    internal Color _normalColor = Theme.Ink;
    internal Color _lockedColor = Theme.SecondaryTextColor;

    private SideStory? _sideStory;
    private ShopItem? _shopItem;
    private ShopItem? _packShopItem;

    /// <param name="packShopItem">The offer to buy all stories of the season; null if there is none.</param>
    public void SetStory(SideStory? sideStory, ShopItem? packShopItem)
    {
        UnSelect();
        _sideStory?.OnStateChange -= UpdateUI;
        _sideStory = sideStory;
        Owner.Name = sideStory?.DisplayName ?? "side story unavailable";
        sideStory?.OnStateChange += UpdateUI;
        _shopItem = sideStory is { IsPurchased: false } ? ShopModel.Instance.GetSideStoryShopItemForId(sideStory.ID) : null;
        _packShopItem = packShopItem;
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_sideStory is not { } story)
            return;
        var colors = Theme.Of(story.BookGame.Universe.MachineName);
        _face.SetColors(colors, isLifted: false);
        Theme.Repaint(Owner, colors);
        _titleLabel.Color = _descriptionLabel.Color = _unlockConditionsLabel.Color = story.IsUnlocked ? _normalColor : _lockedColor;
        if (_isCard)
            _descriptionLabel.Color = _lockedColor;

        _loader.Active = true;
        _face.Overlay.Enabled = false;
        _backgroundImage.Expect(story.GetAsyncThumbnail, sprite => ShowPicture(story, sprite));

        DisplayButton(story.ProgressionStatus switch
        {
            SideStory.ProgressionType.Locked or SideStory.ProgressionType.Available_not_paid => 0,
            SideStory.ProgressionType.Locked_paid => 1,
            _ => 2,
        });
        DisplayBackgroundLocked(!story.IsUnlocked);
        if (_shopItem != null)
            _payButtonLabel.Text = _isLit ? _shopItem.Cost.GetPriceText().TintIcons(colors.OnAccent) : _shopItem.Cost.GetPriceText();
        _unlockConditionsLabel.Owner.Active = story.Chapter != null;
        _progressionCorner.Active = story.ProgressionStatus == SideStory.ProgressionType.In_progress;
        OnLocalizeEventHandler();
    }

    /// <summary>Called by all three buttons. The state of the story decides what happens.</summary>
    public void UIClick_ContinueChapter() => _sideStory?.ConfirmPlay(_packShopItem, _shopItem);

    /// <param name="playState">0: the story has to be bought; 1: the reader has to read on until she finds it; 2: it can be read.</param>
    public void DisplayButton(int playState)
    {
        SceneObject[] buttons = [_payButton, _progressButton, _playButton];
        for (int i = 0; i < buttons.Length; i++)
            buttons[i].Active = i == playState;
    }

    public void DisplayBackgroundLocked(bool locked) => Material.Apply(locked ? GetDisabledMaterial() : null, _backgroundImage);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _sideStory?.OnStateChange -= UpdateUI;
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_sideStory is not { } story)
            return;
        _titleLabel.Text = story.DisplayName;
        _descriptionLabel.Text = story.DisplayDescription;
        string play = !_isCard ? "PLAY_VELAMY" : story.ProgressionStatus == SideStory.ProgressionType.In_progress ? "AIO_READ_ON" : "JOUER";
        _playButtonLabel.Text = Translate(play, story.DisplayName);
        if (story.Chapter is not { } chapter)
            return;
        string condition = Translate(story.IsUnlocked ? "VELAMY_UNLOCK_CONDITION_TRUE" : "VELAMY_UNLOCK_CONDITION_FALSE", Inside(chapter.DisplayName));
        _unlockConditionsLabel.Text = $"{(story.IsUnlocked ? "*" : "**")} <i>{condition}</i>".FormatIconsMarkup();
    }

    /// <summary>Returns a name as it is written within a sentence: in lower case, except in German, where nouns are capitalized.</summary>
    private static string Inside(string name) => i18n.GetInstance().GetCurrentAppLanguage() == "DE" ? name : name.ToLowerInvariant();

    private static string Translate(string key, string name) => i18n.Translate(key).ReplaceAll("{X}", name);

    private void ShowPicture(SideStory story, Sprite? sprite)
    {
        if (sprite == null)
            return;
        if (story.IsEventStory)
            sprite = new Sprite(sprite.Texture, new PixelRect(30, 0, Math.Min(420, sprite.Texture.Width - 30), sprite.Texture.Height)) { Pivot = new(0, 0.5f) };
        _backgroundImage.DisplayAsyncSprite(sprite, null, story.IsUnlocked ? 1 : 0.8f, Theme.ArriveTime);
        _face.Overlay.Enabled = true;
        _loader.Active = false;
    }
}
