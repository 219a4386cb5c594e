using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of the interface that can change, by name. Each flavour of the app has its own.</summary>
internal sealed class UISpriteLinkerAsset
{
    public const string AioPath = "StaticExtras/UI Sprite Linker Settings AIO";
    public const string StdPath = "StaticExtras/UI Sprite Linker Settings STD";

    internal UISpriteLinkerItem[] _sprites = InterfaceSprites.All();

    public UISpriteLinkerItem? GetSprite(UISprite itemID) => Array.Find(_sprites, item => item.itemID == itemID);

    public UISpriteLinkerItem? GetSprite(string spriteName) => Array.Find(_sprites, item => item.sprite?.Name == spriteName);

    /// <summary>Sets a sprite without raising an event. Call <see cref="SetDirtyManual"/> afterwards to update the pictures that show it.</summary>
    public void SetSprite(UISprite itemID, Sprite? sprite) => GetSprite(itemID)?.sprite = sprite;

    public void SetDirtyManual()
    {
        foreach (var item in _sprites)
            item.SetDirty();
    }
}
