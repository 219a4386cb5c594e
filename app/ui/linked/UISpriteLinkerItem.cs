using Corvelle.Engine;

namespace Corvelle;

/// <summary>The picture that stands behind one name now.</summary>
internal sealed class UISpriteLinkerItem
{
    internal required UISprite itemID;
    internal Sprite? sprite;
    internal SpriteShape type = SpriteShape.Sliced;

    public event Action? OnSpriteChangeEvent;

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
