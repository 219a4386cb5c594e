/*
 * Loads the title picture of a universe in one of three variants and, if a background is set,
 * paints that in the universe's main colour. SetUniverse stores the universe with its assets and
 * calls UpdateUI, which can also be called alone to show the same universe again. The picture
 * comes through a callback, so it may appear after these calls have returned.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The title of a universe as a picture, optionally on a background in its colour.</summary>
internal sealed class AIOUniverseLogo : VantorUI
{
    internal Picture? _textImage;
    internal Picture? _backgroundImage;
    internal LogoType _type = LogoType.Long;

    /// <summary>The title is shown in its original size.</summary>
    internal bool _autoNativeSize = true;

    private Universe? _universe;
    private UniverseAssets? _universeAssets;

    public enum LogoType { Long, Short, Colored }

    protected override bool IsPart => true;

    /// <param name="scale">Canvas units per pixel. The pictures are 112 pixels high.</param>
    public static SceneObject Template(LogoType type = LogoType.Long, float scale = 0.5f)
    {
        // Starts transparent, so nothing is drawn before a title has been loaded.
        var title = new Picture { UnitsPerPixel = scale, CatchesPointer = false, Color = Color.White.WithAlpha(0) };
        var place = new SceneObject("Title") { Components = { title } }.FromPoint(new(0, 0.5f));
        return new SceneObject(nameof(AIOUniverseLogo)) { Components = { new AIOUniverseLogo { _textImage = title, _type = type } }, Children = { place } }
            .Sized(height: 112 * scale);
    }

    public void SetUniverse(Universe? universe)
    {
        _universe = universe;
        // With null, the old assets remain but UpdateUI returns at once, so the former title stays
        // in view.
        if (universe != null)
            _universeAssets = universe.Assets;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_universe == null)
            return;
        if (_textImage != null && _universeAssets != null)
            ShowTitle(_textImage, _universeAssets);
        _backgroundImage?.Color = _universe.MainColor;
        TriggerProcessScripts();
    }

    public void SetAlignment(string alignment) => _textImage?.Rect.SetPivotAligment(alignment);

    private void ShowTitle(Picture image, UniverseAssets assets)
    {
        // Has to be read before the request below, which may set a sprite itself.
        bool isSeen = image.Sprite != null;      // then it need not fade in again
        Action<Picture?, Action?> show = _type switch
        {
            LogoType.Short => assets.SetAsyncSpriteTextImageShort,
            LogoType.Colored => assets.SetAsyncSpriteTextImageColored,
            _ => assets.SetAsyncSpriteTextImage,
        };
        show(image, () =>
        {
            // The picture may have been destroyed while the title was loading. The size can only
            // be taken here, once the sprite is there.
            if (Alive(image) && _autoNativeSize)
                image.UseNativeSize();
        });
        // Comes after the request, so that full opacity wins over a colour set during that call.
        if (isSeen)
            image.Color = Color.White;
    }
}
