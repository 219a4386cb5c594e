/*
 * Keeps a picture in step with the linker item of its sprite name: the first frame and each set of
 * SpriteID look up the item if the name differs, subscribe to it, and copy its sprite, shape and
 * scale, which its event later repeats.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture that shows the sprite for a <see cref="UISprite"/>, and changes when another sprite is set for that name.</summary>
internal sealed class ImageExtended : Picture
{
    internal UISprite _spriteID;
    private UISpriteLinkerItem? _spriteLinkerItem;

    public UISprite SpriteID
    {
        get => _spriteID;
        set
        {
            _spriteID = value;
            UpdateSpriteFromSpriteLinker();
        }
    }

    protected override void OnFirstFrame() => UpdateSpriteFromSpriteLinker();

    protected override void OnDestroy() => _spriteLinkerItem?.OnSpriteChangeEvent -= OnSpriteLinkerChangeEvent;

    private void UpdateSpriteFromSpriteLinker()
    {
        // A null item never equals a name, so a failed lookup is tried again on the next call.
        if (_spriteLinkerItem?.itemID != _spriteID)
        {
            // Without this, the old item would go on calling this picture, and OnDestroy, which
            // knows just the current item, couldn't undo it.
            _spriteLinkerItem?.OnSpriteChangeEvent -= OnSpriteLinkerChangeEvent;
            _spriteLinkerItem = ConfigSettings.Settings.uiSpriteLinker.GetSprite(_spriteID);
            _spriteLinkerItem?.OnSpriteChangeEvent += OnSpriteLinkerChangeEvent;
        }
        OnSpriteLinkerChangeEvent();
    }

    private void OnSpriteLinkerChangeEvent()
    {
        if (_spriteLinkerItem == null)
        {
            Log.Error($"no sprite linker found : {_spriteID} : {Owner.Name}");
            return;
        }
        Sprite = _spriteLinkerItem.Sprite;
        Shape = _spriteLinkerItem.type;
        UnitsPerPixel = _spriteLinkerItem.unitsPerPixel;
    }
}
