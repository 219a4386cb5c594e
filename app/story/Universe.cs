/*
 * Builds one universe from its JSON entry and looks up its games, books and characters. SetData
 * fills the names, colours and artworks, then loads the games one at a time into _gamesList, from
 * which release state, progress and page sections are worked out at each call. As that list grows
 * while SetData is still running, the results are complete only once the coroutine has ended.
 * Translation keys and asset paths are made from MachineName, so they also depend on SetData.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A world in which several games take place, with its characters and pictures.</summary>
internal sealed class Universe : AbstractGraphItem
{
    private readonly List<Game> _gamesList = [];
    private readonly List<Character> _charactersList = [];
    private Artwork? _libraryLogo;
    private Artwork? _collectionLogo;
    private Artwork? _collectionHeader;
    private string? _displayTag;
    /// <summary>
    /// Written only by ReloadLocalization, and null until a list of tags has been translated.
    /// </summary>
    private string? _displayTagComma;

    public Universe() => RegisterEvents();

    public string ShortName { get; private set; } = "";

    public Color MainColor { get; private set; } = Color.Clear;

    public Color TextColor { get; private set; } = Color.Clear;

    /// <summary>Its entry in the list of universes.</summary>
    public Json Json { get; private set; } = Json.None;

    /// <summary>Null before <see cref="SetData"/>.</summary>
    public UniverseAssets? Assets { get; private set; }

    public IReadOnlyList<Character> CharactersList => _charactersList;

    public string[] Tags { get; private set; } = [];

    public string? DisplayTags
    {
        get
        {
            ReloadTexts();
            return _displayTag;
        }
    }

    public string? DisplayTagsWithComma
    {
        get
        {
            ReloadTexts();
            return _displayTagComma;
        }
    }

    /// <summary>The description in normal letters, not in capitals.</summary>
    public string PlainDescription => i18n.Translate($"{MachineName}_DESC");

    /// <summary>
    /// One released game is enough; without games it is false.
    /// </summary>
    public override bool IsReleased => _gamesList.Exists(game => game.IsReleased);

    /// <summary>
    /// The empty list is handled apart because Average throws on it.
    /// </summary>
    public override float ProgressionPercent =>
        _gamesList.Count == 0 ? 0 : _gamesList.Average(game => game.ProgressionPercent).DecimalCeilTruncate();

    /// <summary>Reads the data of the universe, and creates its games one after another.</summary>
    public async Coroutine SetData(Json node)
    {
        // Checked before anything is assigned, so a missing entry leaves the universe as it was.
        if (!node.HasValue)
            throw new ArgumentException("JSONNode is null. Cannot create Universe object properly");
        Json = node;
        // Assigned first, because the names below fall back to it and the default paths and assets
        // are built from it.
        _machineName = node["m_name"].Text ?? "no_name";
        ShortName = node["short_name"].Text ?? _machineName;
        _displayName = node["d_name"].Text ?? _machineName;
        // A "logo" in the entry serves both the library and the collection; only without one do
        // the two paths differ.
        _libraryLogo = new(node["logo"].Text ?? PathOf("universe_library"));
        _collectionLogo = new(node["logo"].Text ?? PathOf("universe_collection"));
        _collectionHeader = new(node["collection_header"].Text ?? PathOf("universe_collection_header"));
        MainColor = ReadColor(node["color"], Color.Clear);
        // Read after MainColor, which replaces a text colour that is missing or unreadable.
        TextColor = ReadColor(node["text_color"], MainColor);
        NotificationsHandler.Name = _machineName;
        Assets = new(_machineName);
        // Each game is awaited before the next is requested, so _gamesList keeps the order of the
        // names, and with it the order of the page sections.
        foreach (var name in node.GetValueOrDefaultForBuildVersion("games").Items)
            await LoadGame(name.Text ?? "");
    }

    /// <summary>
    /// Only creates the game. LoadGame is what puts it into _gamesList, so a game made by another
    /// caller is not found by the lookups here.
    /// </summary>
    public Game CreateGame(Json json) => new(json, this);

    public void AddCharacter(Json json)
    {
        // Logs and skips instead of throwing, so a caller can go on with the next character.
        if (string.IsNullOrEmpty(json["name"].Text))
            Log.Warning("A character without a name is left out.", MachineName);
        else
            _charactersList.Add(new(json, this));
    }

    /// <summary>Ignores the case of letters.</summary>
    public Character? GetCharacter(string machineName) =>
        _charactersList.Find(character => character.MachineName.Equals(machineName, StringComparison.OrdinalIgnoreCase));

    public IReadOnlyList<Game> GetAllGames() => _gamesList;

    /// <summary>
    /// Only the argument is put in lower case, so a game matches when its own machine name is in
    /// lower case.
    /// </summary>
    public Game? FindGame(string gameName) => _gamesList.Find(game => game.MachineName == gameName.ToLowerInvariant());

    public Game? FindGame(int id) => _gamesList.Find(game => game.ID == id);

    /// <summary>
    /// Select is lazy: the games are asked in turn, and the search stops at the first that returns
    /// a book.
    /// </summary>
    public AbstractBook? FindBook(int bookId) => _gamesList.Select(game => game.GetBook(bookId)).FirstOrDefault(book => book != null);

    public List<AbstractBook> GetAllBooks() => [.. _gamesList.SelectMany(game => game.GetAllBooks())];

    /// <summary>The sections on the universe's page: the stories read last, then one section for each game.</summary>
    public Json GetJSONNodeUniverseBooksSections()
    {
        var sections = Json.List($"all_stories_auto-history${MachineName}");
        // What follows "all_stories-" is the key used in GetJSONNodeUniverseBooksDefinition: a
        // game "abc" gives "all_stories-abc_stories" here and "abc_stories" there. Change both
        // together.
        foreach (var game in _gamesList)
            sections.Add($"all_stories-{game.MachineName}_stories");
        return new Json { ["sections"] = sections };
    }

    /// <summary>The layout and stories of each game's section.</summary>
    public Json GetJSONNodeUniverseBooksDefinition()
    {
        var definitions = new Json();
        foreach (var game in _gamesList)
        {
            // The default filter names one entry per season: game "abc" with seasons 1 and 2 gives
            // "abc_1" and "abc_2".
            definitions[$"{game.MachineName}_stories"] = new Json
            {
                ["layout"] = "horizontal",
                ["filters"] = Json.List("default"),
                ["filter_default"] = Json.List([.. game.Seasons.Select(season => (Json)$"{game.MachineName}_{season.SeasonIndex}")]),
            };
        }
        return definitions;
    }

    public void GetAsyncLibraryLogoSprite(Action<Sprite?> callback) => Get(_libraryLogo, callback);

    public void GetAsyncCollectionLogoSprite(Action<Sprite?> callback) => Get(_collectionLogo, callback);

    public void GetAsyncCollectionHeaderSprite(Action<Sprite?> callback) => Get(_collectionHeader, callback);

    /// <param name="id">From 1.</param>
    public void GetAsyncOverviewSprite(int id, Action<Sprite?> callback) =>
        Artwork.Load(id > 0 ? AssetsFilesService.Instance.GetAssetFilePathFormat("universe_overview", MachineName, id) : null, callback);

    public override int GetAssetsInMemoryCount(bool includeChildren)
    {
        // The library logo is not counted, in line with UnloadAssets, which does not unload it.
        Artwork?[] temporary = [_collectionLogo, _collectionHeader];
        return temporary.Count(picture => picture is { IsLoaded: true })
            + (includeChildren ? _gamesList.Sum(game => game.GetAssetsInMemoryCount(true)) : 0);
    }

    /// <summary>Keeps the logo, as the library needs it as soon as it opens.</summary>
    public override void UnloadAssets()
    {
        base.UnloadAssets();
        _collectionLogo?.Unload();
        _collectionHeader?.Unload();
    }

    public override void Reset()
    {
        // Only the games are reset; the characters, texts and artworks stay.
        foreach (var game in _gamesList)
            game.Reset();
    }

    public override void ReloadLocalization()
    {
        _displayDescription = i18n.Translate($"{MachineName}_DESC").ToUpperInvariant();
        _displayTag = i18n.Translate($"{MachineName}_TAGS").ToUpperInvariant();
        string tags = i18n.Translate($"{MachineName.ToUpperInvariant()}_TAGSLIST");
        // Without a translated list, Tags and _displayTagComma keep their earlier values, at first
        // an empty array and null.
        if (tags == "")
            return;
        // Tags keeps the spaces around each entry, while the joined text is trimmed: "a , b" gives
        // the tags "a " and " b", but the text "a, b".
        Tags = tags.Split(',');
        _displayTagComma = string.Join(", ", Tags.Select(tag => tag.Trim()));
    }

    /// <summary>
    /// The artworks are null until SetData has run; the callback then gets null at once, so the
    /// caller still has its answer.
    /// </summary>
    private static void Get(Artwork? picture, Action<Sprite?> callback)
    {
        if (picture == null)
            callback(null);
        else
            picture.Get(callback);
    }

    /// <summary>
    /// A missing colour is normal and gives the fallback silently; a text that cannot be read gives
    /// it too, but with a warning.
    /// </summary>
    private Color ReadColor(Json node, Color otherwise)
    {
        if (!node.HasValue)
            return otherwise;
        if (Color.TryHex(node.Text, out var color))
            return color;
        Log.Warning($"\"{node.Text}\" is no colour. Write it as #rrggbb.", MachineName);
        return otherwise;
    }

    private string? PathOf(string key) => AssetsFilesService.Instance.GetAssetFilePathFormat(key, MachineName);

    private async Coroutine LoadGame(string name)
    {
        var tags = new Dictionary<string, string> { [ConfigFilesService.TAG_GAME] = name.ToLowerInvariant() };
        var document = await ConfigFilesService.Instance.GetConfigJSON("games", doCDNLoad: true, tags);
        // A game without a document is skipped without a message, so _gamesList can be shorter
        // than the list of names in the entry.
        if (!document.HasValue)
            return;
        var game = CreateGame(document);
        NotificationsHandler.AddHandler(game.NotificationsHandler);
        _gamesList.Add(game);
    }
}
