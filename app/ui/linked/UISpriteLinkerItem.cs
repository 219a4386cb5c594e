using Corvelle.Engine;

namespace Corvelle;

/// <summary>The picture that stands behind one name now.</summary>
internal sealed class UISpriteLinkerItem
{
    internal required UISprite itemID;
    internal SpriteShape type = SpriteShape.Sliced;

    /// <summary>How fine it is drawn.</summary>
    internal float unitsPerPixel = 1;

    /// <summary>Draws the picture at its first use, unless another one has come before.</summary>
    internal Func<Sprite>? draw;

    private Sprite? _sprite;

    public event Action? OnSpriteChangeEvent;

    /// <summary>The picture, for those who tell of its change themselves.</summary>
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
