/*
 * Shows the name, picture and purchase mark of one story on a card, once SetVelamy has supplied
 * the story; before that, UpdateUI and the localization handler do nothing.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One of the stories in a pack.</summary>
internal sealed class AIOUnlockVelamyVLYPackItem : VantorUI
{
    internal Label? _titleLabel;
    internal Picture? _thumbnailImage;
    internal SceneObject? _thumbnailLoader;

    /// <summary>Shown if the story was already bought.</summary>
    internal SceneObject? _purchasedContainer;
    private SideStory? _vly;

    public void SetVelamy(SideStory sideStory)
    {
        _vly = sideStory;
        Owner.Name = sideStory.MachineName;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_vly is not { } story)
            return;
        OnLocalizeEventHandler();
        // Requests the picture only while no sprite is set, so later updates refresh just the name
        // and the purchase mark. The loader stays active until the callback has handed over the
        // sprite.
        if (_thumbnailImage is { Sprite: null } image && _thumbnailLoader is { } loader)
        {
            loader.Active = true;
            image.Expect(story.GetAsyncThumbnail, sprite =>
            {
                image.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
                loader.Active = false;
            });
        }
        _purchasedContainer?.Active = story.IsPurchased;
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_vly is { } story)
            _titleLabel?.Text = story.DisplayName;
    }
}
