using Corvelle.Engine;

namespace Corvelle;

/// <summary>The sprite that is currently shown for a <see cref="UISprite"/>.</summary>
internal sealed class UISpriteLinkerItem
{
    internal required UISprite itemID;
    internal SpriteShape type = SpriteShape.Sliced;

    /// <summary>Canvas units for each pixel of the sprite.</summary>
    internal float unitsPerPixel = 1;

    /// <summary>Draws the default sprite when it is first used. Null once there is a sprite.</summary>
    internal Func<Sprite>? draw;

    private Sprite? _sprite;

    public event Action? OnSpriteChangeEvent;

    /// <summary>The sprite. Unlike that of <see cref="Sprite"/>, this setter doesn't raise an event.</summary>
    internal Sprite? sprite
    {
        get
        {
            if (draw != null)
                sprite = draw();
            return _sprite;
        }
        set => (_sprite, draw) = (value, null);
    }

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;
            sprite = value;
            SetDirty();
        }
    }

    public void SetDirty() => OnSpriteChangeEvent?.Invoke();
}
