/*
 * Gives a season its four pictures, at paths named in its JSON or else built from the season
 * number, and hands them out through callbacks. SetArtwork fills the fields that all other methods
 * here use, so it must run before them. It reads SeasonIndex, which both ways of creating a season
 * therefore set first.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of a season. If one is missing, that of the first season is used.</summary>
internal sealed partial class Season
{
    private Artwork _verticalListThumbnail = null!;
    private Artwork _horizontalListThumbnail = null!;
    private Artwork _header = null!;
    private Artwork _logo = null!;

    public void GetAsyncThumbnailSprite(AIOSectionsLinkerAsset.LayoutStyle layoutStyle, Action<Sprite?> callback)
    {
        // With any other layout style, the callback isn't called.
        if (layoutStyle == AIOSectionsLinkerAsset.LayoutStyle.HorizontalList)
            GetAsyncThumbnailHorizontalListSprite(callback);
        else if (layoutStyle == AIOSectionsLinkerAsset.LayoutStyle.VerticalList)
            GetAsyncThumbnailVerticalListSprite(callback);
    }

    public void GetAsyncThumbnailVerticalListSprite(Action<Sprite?> callback) => _verticalListThumbnail.Get(callback);

    /// <summary>
    /// Falls back to the upright thumbnail when no wide one is found, so the callback gets null
    /// only if that fails, too.
    /// </summary>
    public void GetAsyncThumbnailHorizontalListSprite(Action<Sprite?> callback) => _horizontalListThumbnail.Get(sprite =>
    {
        if (sprite != null)
            callback(sprite);
        else
            GetAsyncThumbnailVerticalListSprite(callback);
    });

    public void GetAsyncHeaderSprite(Action<Sprite?> callback) => _header.Get(callback);

    public void GetAsyncCollectionLogoSprite(Action<Sprite?> callback) => _logo.Get(callback);

    public override int GetAssetsInMemoryCount(bool includeChildren)
    {
        // Leaves out the wide thumbnail, which UnloadAssets keeps; otherwise the count would stay
        // above zero after unloading.
        Artwork[] temporary = [_header, _logo, _verticalListThumbnail];
        return temporary.Count(picture => picture.IsLoaded)
            + (includeChildren ? _chapters.Sum(chapter => chapter.GetAssetsInMemoryCount(true)) : 0);
    }

    /// <summary>Keeps the wide thumbnail, as the library needs it as soon as it opens.</summary>
    public override void UnloadAssets()
    {
        base.UnloadAssets();
        _header.Unload();
        _logo.Unload();
        _verticalListThumbnail.Unload();
    }

    /// <param name="json">May contain paths of the season's own pictures.</param>
    private void SetArtwork(Json json)
    {
        string? PathOf(string key, int season) =>
            AssetsFilesService.Instance.GetAssetFilePathFormat(key, Game.Universe.MachineName, Game.MachineName, season);
        // A path in the JSON wins. Without one, season 3 gets the path for 3, and the path for
        // season 1 is built only when the fallback is invoked.
        Artwork Make(string name, string key) => new(json[name].Text ?? PathOf(key, SeasonIndex), () => PathOf(key, 1));

        _verticalListThumbnail = Make("thumbnail", "book_librarythumbnail_v");
        _horizontalListThumbnail = Make("thumbnailH", "book_librarythumbnail_h");
        _header = Make("header", "book_header");
        _logo = Make("logo", "book_collection_icon");
    }
}
