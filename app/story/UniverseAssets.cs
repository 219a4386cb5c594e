/*
 * Builds picture paths from a key and the universe's name, and keeps the loaded sprites by path.
 * The methods for single logos and frames go through SetAsyncSprite, which hides the image, asks
 * GetAsyncSprite for the picture and then shows it. SetAssetsToSpriteLinker fills the slots of the
 * reading screen from the same cache. With a cached sprite the callbacks run before the method
 * returns, so callers must be ready for that.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Loads the logos and frames of a universe, and caches them.</summary>
internal sealed class UniverseAssets(string parentUniverse)
{
    private const float FadeTime = 0.2f;

    private static readonly (UISprite Slot, string Key)[] _slots =
    [
        (UISprite.AiO_Universe_Jewel_Choice, "universe_jewel_choice"),
        (UISprite.AiO_Universe_Jewel_Choice_Border, "universe_jewel_border"),
        (UISprite.AiO_Universe_Jewel_Name, "universe_jewel_name"),
        (UISprite.AiO_Universe_Jewel_Name_border, "universe_jewel_name_border"),
    ];

    /// <summary>
    /// Keyed by the full path. A null value means that loading gave no sprite, and GetAsyncSprite
    /// treats it like an absent entry.
    /// </summary>
    private readonly Dictionary<string, Sprite?> _dictSprites = [];

    public void SetSprite(Sprite? sprite, string spritePath) => _dictSprites[spritePath] = sprite;

    /// <summary>Calls back with a picture, immediately if it is cached. A missing picture is requested again at each call.</summary>
    public void GetAsyncSprite(string? spritePath, Action<Sprite?> callback)
    {
        // Only finished loads are found here: two calls for the same path in quick succession both
        // go to Artwork.Load, and the later answer overwrites the earlier.
        if (spritePath != null && _dictSprites.GetValueOrDefault(spritePath) is { } known)
        {
            callback(known);
            return;
        }
        Artwork.Load(spritePath, sprite =>
        {
            // A dictionary accepts no null key, so the answer to a null path is passed on but not
            // stored.
            if (spritePath != null)
                SetSprite(sprite, spritePath);
            callback(sprite);
        });
    }

    /// <summary>Fades a picture in when it is loaded. Until then, and if it is missing, the image is invisible.</summary>
    public void SetAsyncSprite(Picture? image, string? spritePath, Action? callback)
    {
        // The callback runs even without an image, so a caller that counts answers does not wait
        // forever.
        if (image == null)
        {
            callback?.Invoke();
            return;
        }
        // The target alpha is taken before the image is hidden. An image at 0, perhaps hidden by
        // an earlier call that is still loading, gets 1, as it would otherwise fade in to nothing;
        // one at 0.5 returns to 0.5.
        var color = image.Color.A == 0 ? image.Color.WithAlpha(1) : image.Color;
        image.Color = color.WithAlpha(0);
        GetAsyncSprite(spritePath, sprite =>
        {
            // If the image already holds this sprite, its colour comes back at once, without a
            // fade.
            if (sprite != null && image.Sprite == sprite)
                image.Color = color;
            else
                image.DisplayAsyncSprite(sprite, null, color.A, FadeTime);
            // Runs right after the display is requested, also for a missing picture; it does not
            // mark the end of the fade.
            callback?.Invoke();
        });
    }

    public void SetAsyncSpriteTextImage(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_logo_full"), callback);

    public void SetAsyncSpriteTextImageShort(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_logo_short"), callback);

    public void SetAsyncSpriteTextImageColored(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_logo_colored"), callback);

    public void SetAsyncSpriteJewel(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_jewel"), callback);

    public void SetAsyncSpriteJewelChoice(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_jewel_choice"), callback);

    public void SetAsyncSpriteJewelBorder(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_jewel_border"), callback);

    public void SetAsyncSpriteJewelName(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_jewel_name"), callback);

    public void SetAsyncSpriteJewelNameBorder(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_jewel_name_border"), callback);

    public void SetAsyncSpriteChoiceBackground(Picture? image, Action? callback) => SetAsyncSprite(image, PathOf("universe_choice_background"), callback);

    /// <summary>Sets the universe's frames on the reading screen, and ends when they are loaded. Does nothing in the single-story app.</summary>
    public async Coroutine SetAssetsToSpriteLinker()
    {
        if (!ConfigSettings.Settings.aioBuild)
            return;
        // Counts answers, not pictures: a missing picture also calls back, with null, and must
        // count or the wait below would not end.
        int answers = 0;
        foreach (var (slot, key) in _slots)
        {
            GetAsyncSprite(PathOf(key), sprite =>
            {
                ConfigSettings.Settings.uiSpriteLinker.SetSprite(slot, sprite);
                // Raised after the slot is set, so all slots are filled when the wait ends.
                answers++;
            });
        }
        await Wait.Until(() => answers == _slots.Length);
    }

    private string? PathOf(string key) => AssetsFilesService.Instance.GetAssetFilePathFormat(key, parentUniverse);
}
