/*
 * Describes a character by a machine name, from which the text keys and picture paths are derived.
 * The constructor works out the paths and looks up the related books in Progression once, so books
 * added to the library later are not picked up. Texts are translated anew at each read, and
 * pictures are requested through Artwork at each call.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A character of a universe, as shown on the universe's page.</summary>
internal sealed class Character : AbstractGraphItem
{
    private readonly List<AbstractBook> _books = [];
    private readonly string? _backgroundSpritePath;
    private readonly string? _thumbnailSpritePath;
    private readonly string? _tabIconSpritePath;
    private readonly bool _forceDisplay;

    /// <param name="json">"name" identifies the texts and pictures. "game", "book", "games" and "books" refer to the library, which must be loaded.</param>
    public Character(Json json, Universe universe)
    {
        Universe = universe;
        // Must come before the PathOf calls, which read MachineName. DisplayName stays this
        // untranslated name, as ReloadLocalization isn't overridden.
        _machineName = _displayName = json["name"].Text!;
        _backgroundSpritePath = PathOf("character_background");
        _thumbnailSpritePath = PathOf("character_thumbnail");
        _tabIconSpritePath = PathOf("character_tabicon");
        _forceDisplay = json["forceDisplay"].Flag ?? false;

        var progression = Progression.Instance;
        AbstractBook? first = json["game"].Int is >= 1 and var game ? progression.GetGame(game) : null;
        // A "book" of 1 or more replaces the result of "game", even if the lookup finds nothing.
        if (json["book"].Int is >= 1 and var book)
            first = progression.GetBook(book);
        // Here a game contributes its seasons, whereas "game" above contributes the game itself.
        // An id that isn't a number is looked up as 0.
        var others = json["games"].Items.SelectMany(id => progression.GetGame(id.Int ?? 0)?.Seasons ?? [])
            .Concat(json["books"].Items.Select(id => progression.GetBook(id.Int ?? 0)));
        // OfType drops the nulls of failed lookups, and Distinct keeps a book named in both "book"
        // and "books" once. Ordinal order doesn't depend on the device's language, but puts "x 10"
        // before "x 2".
        _books = [.. others.Prepend(first).OfType<AbstractBook>().Distinct().OrderBy(item => item.MachineName, StringComparer.Ordinal)];
    }

    public Universe Universe { get; }

    public IReadOnlyList<AbstractBook> Books => _books;

    public string DisplayFirstname => TextOf("FIRSTNAME");

    public string DisplayLastname => TextOf("LASTNAME");

    public string DisplayHeader => TextOf("HEADER");

    /// <summary>
    /// Bypasses the cached text of the base class, so a new language shows without ReloadTexts.
    /// </summary>
    public override string DisplayDescription => TextOf("DESC");

    public string DisplayPersonality => TextOf("PERSONALITY");

    public string DisplayStarSign => TextOf("STARSIGN");

    /// <summary>A character is hidden until one of her books is released.</summary>
    public bool IsDisplayable => _forceDisplay || _books.Exists(book => book.IsReleased);

    public void GetAsyncBackgroundSprite(Action<Sprite?> callback) => Artwork.Load(_backgroundSpritePath, callback);

    public void GetAsyncThumbnailSprite(Action<Sprite?> callback) => Artwork.Load(_thumbnailSpritePath, callback);

    public void GetAsyncTabIconSprite(Action<Sprite?> callback) => Artwork.Load(_tabIconSpritePath, callback);

    /// <summary>
    /// For the name "mia", "FIRSTNAME" gives the key "MIA_FIRSTNAME". The invariant culture keeps
    /// the key the same on a Turkish device, where "i" has another capital.
    /// </summary>
    private string TextOf(string part) => i18n.Translate($"{MachineName.ToUpperInvariant()}_{part}");

    private string? PathOf(string key) => AssetsFilesService.Instance.GetAssetFilePathFormat(key, MachineName.ToLowerInvariant());
}
