/*
 * Loads the universes with SetStaticGraphJson, merges the server's books into them with
 * SetServerGraphJson, and then takes the reader's progress from CallbackProgressFromConnectRequest
 * or, for games with their own server, RetrieveAllProgression. The order matters, as the later
 * steps look up games and books that the earlier ones made known. Two dictionaries are shared by
 * the steps: _bookDict finds a book by its id, and _hostBookDict collects the books that the
 * server's data or the progress refers to. ClassicGames picks from the latter the games whose
 * progress is requested or cleared.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the library in three steps: from the app's own data, from the server's data, and from the reader's progress.</summary>
internal sealed partial class Progression
{
    private readonly NotificationsHandler _notificationsHandler = new(nameof(Progression));
    private readonly Dictionary<int, AbstractBook> _bookDict = [];
    /// <summary>
    /// Keeps the order of first registration, which ClassicGames passes on to the requests.
    /// </summary>
    private readonly OrderedDictionary<int, AbstractBook> _hostBookDict = [];
    private readonly List<EventStories> _eventStories = [];
    /// <summary>
    /// Null means that loading has not begun, which GetProgressionStatus reports as an error. An
    /// empty list means that no universe has been added yet.
    /// </summary>
    private List<Universe>? _universes;
    /// <summary>
    /// Kept because CreateEventStories needs it after the server's data has been merged.
    /// </summary>
    private Json _staticJson = Json.None;

    /// <summary>
    /// To be called once per instance, as a second call would subscribe the handlers twice.
    /// </summary>
    public void Start()
    {
        i18n.GetInstance().OnLanguageChangeEvent += OnLocalize;
        Scenes.Instance.ActiveChanged += OnActiveSceneChanged;
    }

    /// <summary>Creates the universes with their games. Without data there is only the app's own game.</summary>
    public async Coroutine SetStaticGraphJson(Json json, Action? callback = null)
    {
        _staticJson = json;
        var settings = ConfigSettings.Settings;
        var universes = json["universes"];
        bool isOwn = universes.Kind == JsonKind.None;
        if (isOwn)
            universes = OwnUniverse();
        _universes = [];
        // A value that is present but no list ends the loading here, without calling back; a
        // missing one has been replaced by OwnUniverse above.
        if (universes.Kind != JsonKind.List)
        {
            Log.Error("The universes in the configuration are no list; the library stays empty.");
            return;
        }
        foreach (var item in universes.Items)
        {
            var universe = new Universe();
            _notificationsHandler.AddHandler(universe.NotificationsHandler);
            // Universes are loaded one after the other, and each can be found by GetGame only once
            // its data is complete and it is in the list.
            await Wait.For(VantorRoutineHost.Start(universe.SetData(item)));
            _universes.Add(universe);
        }
        if (isOwn || !settings.aioBuild)
            SetCurrentGame(settings.appName.ToLowerInvariant());
        // Must follow the loop, as SetBaseUrls finds the games by name in the loaded universes.
        if (!isOwn)
            SetBaseUrls(await ConfigFilesService.Instance.GetConfigJSON("games_url"));
        callback?.Invoke();
    }

    /// <summary>Reads what is released. The members are game numbers and "books".</summary>
    public void SetServerGraphJson(Json jsonResult)
    {
        foreach (var (key, value) in jsonResult.Members)
        {
            // A numeric member such as "12" is a game, and its value is a string that contains
            // JSON and has to be parsed itself. An unknown game or an unusable value is skipped,
            // and the other members are still read.
            if (ReadId(key) is { } gameId)
            {
                if (GetGame(gameId) is not { } game || Json.Parse(value.Text, $"The server's game {key}") is not { HasValue: true } node)
                    continue;
                game.SetServerGraphJson(node);
                game.IsHostBook = true;
                RegisterHostbook(game);
            }
            else if (key == "books")
            {
                foreach (var (id, node) in Json.Parse(value.Text, "The server's books").Members)
                {
                    if (ReadId(id) is { } bookId && node.HasValue)
                        SetServerBook(bookId, node);
                }
            }
        }
        Log.Debug("Graph updated");
        CreateEventStories();
    }

    /// <summary>Creates the events of the app's own data. Their stories are added when all books are known.</summary>
    public void CreateEventStories()
    {
        foreach (var item in _staticJson["event_stories"].Items)
        {
            var group = new EventStories(item);
            _eventStories.Add(group);
            _notificationsHandler.AddHandler(group.NotificationsHandler);
        }
    }

    /// <summary>Reads the reader's progress. The members are a letter and a book number; in the single-story app the JSON is that game's progress.</summary>
    public async Coroutine CallbackProgressFromConnectRequest(Json param)
    {
        // Progress can arrive before a library exists. Json.None then leads to the app's own
        // universe, so that there is something to merge into.
        if (_universes is not { Count: > 0 })
            await SetStaticGraphJson(Json.None);
        if (!ConfigSettings.Settings.aioBuild)
        {
            if (param.HasValue)
                GetGame(ConfigSettings.Settings.appName)?.SetConnectProgressionJson(param);
            return;
        }
        // The loop below touches just the books named in the answer. Without the reset, a book
        // that is absent from it would keep its former progress.
        foreach (var universe in _universes!)
            universe.Reset();
        foreach (var (key, node) in param.Members)
        {
            // Drops the first character and reads the rest as the id: "b42" is book 42. Names that
            // are too short, ids below 1, unknown books and members without a value are skipped
            // without a log entry.
            if (key.Length < 2 || !node.HasValue || ReadId(key[1..]) is not (>= 1 and var bookId) || GetBook(bookId) is not { } book)
                continue;
            book.IsHostBook = true;
            book.SetConnectProgressionJson(node);
            RegisterHostbook(book);
        }
    }

    /// <summary>Resets the progress in games that have their own server, from which it is requested again.</summary>
    public void ClearClassicProgress()
    {
        foreach (var game in ClassicGames())
            game.Reset();
    }

    /// <summary>Requests the progress from the servers of all games that have their own, in parallel. Returns false if a request failed.</summary>
    public async Coroutine<bool> RetrieveAllProgression()
    {
        bool hasFailed = false;
        async Coroutine Retrieve(Game game)
        {
            if (!await game.RetrieveProgression())
                hasFailed = true;
        }
        // ConvertAll starts all requests before the first wait. The loop then waits for each, even
        // after a failure: if the second of three fails, the third is still completed, and the
        // progress already received is kept.
        foreach (var request in ClassicGames().ConvertAll(game => VantorRoutineHost.Start(Retrieve(game))))
            await Wait.For(request);
        // One failure is enough to leave the event groups without Init, so they are set up only by
        // a call in which all requests succeed. Without classic games there is nothing to fail,
        // and the groups are set up at once.
        if (hasFailed)
            return false;
        foreach (var group in _eventStories)     // possible only now that all books are known
            group.Init();
        return true;
    }

    /// <summary>A later book replaces an earlier one with the same id.</summary>
    public void RegisterBook(AbstractBook item) => _bookDict[item.ID] = item;

    /// <summary>An earlier book with the same id is kept.</summary>
    public void RegisterHostbook(AbstractBook item) => _hostBookDict.TryAdd(item.ID, item);

    /// <summary>Calls back only if the library is loaded.</summary>
    public void GetProgressionStatus(Action<Progression>? callback)
    {
        if (_universes == null)
        {
            Log.Error("Seasons and chapters infos not found, error on connect response !");
            return;
        }
        if (ConfigSettings.Settings.testBuild)
            Log.Debug("Chapters Graph", ToString());
        callback?.Invoke(this);
    }

    /// <summary>
    /// Returns null for text that is no whole number or doesn't fit an int. Zero and negative
    /// numbers are returned, so a caller that needs an id from 1 has to check that itself.
    /// </summary>
    private static int? ReadId(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int id) ? id : null;

    /// <summary>
    /// Has the same form as a configured list of universes, with a single entry, so the loop in
    /// SetStaticGraphJson can treat both alike.
    /// </summary>
    private static Json OwnUniverse()
    {
        string name = VantorComponent.GetUniverseName();
        return Json.List(new Json
        {
            ["m_name"] = name,
            ["d_name"] = name,
            ["games"] = Json.List(ConfigSettings.Settings.appName.ToLowerInvariant()),
        });
    }

    private void OnActiveSceneChanged(Scene? from, Scene to)
    {
        // Loops over a copy, as a handler may create or remove graph items, which would disturb a
        // loop over the collection itself.
        foreach (var item in AbstractGraphItem.AllGraphItems.ToArray())
            item.OnActiveSceneChanged();
    }

    private void OnLocalize()
    {
        foreach (var item in AbstractGraphItem.AllGraphItems)
            item.OnLocalize();
    }

    private void SetBaseUrls(Json document)
    {
        foreach (var item in document.GetValueOrDefaultForBuildVersion("games").Items)
        {
            // An entry for an unknown game is skipped. Games that the document doesn't name keep
            // their BaseURL, but a named one without "baseUrl" gets null.
            if (item["m_name"].Text is { Length: > 0 } name && GetGame(name) is { } game)
                game.BaseURL = item["baseUrl"].Text;
        }
    }

    /// <summary>
    /// A known id is merged. For an unknown one, "bk" names the parent book of a side story and
    /// "cc" marks a season; a node with neither is ignored.
    /// </summary>
    private void SetServerBook(int bookId, Json node)
    {
        if (GetBook(bookId) is { } known)
        {
            Merge(known, node);
            return;
        }
        if (node["bk"].Text is { Length: > 0 } parent)
            SetUnknownSideStory(bookId, parent, node);
        if (node["cc"].HasValue)
            SetUnknownSeason(bookId, node);
    }

    private void SetUnknownSideStory(int bookId, string parentId, Json node)
    {
        Log.Error($"found : vly {bookId}");
        if (ReadId(parentId) is not { } id)
        {
            Log.Error($"Server Graph : A SideStory (BookId: {bookId}) has been found but there is no link to a Game Id. "
                + "Therefore, the SideStory cannot be created because it is linked to no Game");
            return;
        }
        if (GetBook(id) is not { } parent)
            return;
        // A missing index becomes -1 and is thus refused together with 0 and negative ones.
        int index = node["index"].Int ?? -1;
        if (index < 1)
            Log.Error($"Server Graph : A SideStory (BookId: {bookId}) has an index inferior to 1 ({index})");
        else if (parent.BookGame.GetSideStory(index) is { } known)
            Merge(known, node);
        else
        {
            // A missing "x2" is null, and null > 0 is false, so the story is then a permanent one.
            var story = SideStory.Create(parent, bookId, index, node["x2"].Long > 0);
            Merge(story, node);
            if (parent is Season season)
                season.AddSideStory(story);
        }
    }

    private void SetUnknownSeason(int bookId, Json node)
    {
        if (!node["game_id"].HasValue)
        {
            Log.Error($"Server Graph : A Season Book (ID: {bookId}) has been found but Static Graph never registered it. "
                + "Therefore, the season cannot be created because it is linked to no Game");
        }
        else if (node["game_id"].Int is { } gameId && GetGame(gameId) is { } game)
            Merge(game.AddNewSeason(bookId), node);
    }

    /// <summary>
    /// Can be repeated for the same book: the data is merged again, while RegisterHostbook keeps
    /// the first entry.
    /// </summary>
    private void Merge(AbstractBook book, Json node)
    {
        book.IsHostBook = true;
        book.SetServerGraphJson(node);
        RegisterHostbook(book);
    }

    /// <summary>
    /// Returns a new list, so books that are registered while requests run don't disturb a loop
    /// over it.
    /// </summary>
    private List<Game> ClassicGames() => [.. _hostBookDict.Values.OfType<Game>().Where(game => !game.IsAIOBook)];
}
