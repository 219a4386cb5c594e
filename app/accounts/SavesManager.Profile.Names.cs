using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>The names that the reader typed in her stories, without "$".</summary>
    internal sealed partial class Profile
    {
        /// <summary>Names that are shown for the whole save. They are taken from the book read last.</summary>
        private static readonly string[] _ownNames = [VantorPrefs.PLAYER_FIRSTNAME, VantorPrefs.PLAYER_NAME];

        private readonly Dictionary<int, Dictionary<string, string>> _gameTokens = [];

        /// <summary>Id of the current game, if it is read as one book and so has its own names; otherwise that of the app itself.</summary>
        public static int GetCurrentGameIDForTokens() =>
            ConfigSettings.Settings.aioBuild && Progression.Instance.CurrentBook is { IsAIOBook: false } book ? book.BookGame.ID : App;

        public Dictionary<string, string> GetTokens(int gameId)
        {
            gameId = Math.Max(App, Effective(gameId));
            if (!_gameTokens.TryGetValue(gameId, out var tokens))
                _gameTokens[gameId] = tokens = [];
            return tokens;
        }

        public Dictionary<string, string> GetTokens(AbstractBook? book) => GetTokens(TokensOf(book));

        /// <summary>Null if the name wasn't typed.</summary>
        public string? GetToken(int gameId, string token) => GetTokens(gameId).GetValueOrDefault(token);

        /// <summary>Empty when it wasn't typed.</summary>
        public string GetToken(AbstractBook? book, string token) => GetTokens(book).GetValueOrDefault(token, "");

        /// <summary>The name that is used in the current story; empty if it wasn't typed.</summary>
        public string GetTypedName(string token) =>
            Progression.Instance.CurrentBook is { } book ? GetToken(book.BookOfNames, token) : GetToken(App, token) ?? "";

        public string? GetFirstFirstname(int gameId) => GetToken(gameId, VantorPrefs.PLAYER_FIRSTNAME);

        public string? GetFirstLastname(int gameId) => GetToken(gameId, VantorPrefs.PLAYER_NAME);

        /// <summary>
        /// Stores a typed name on this device and on the server. If the server doesn't
        /// receive it, it is sent again after the next names have come from there.
        /// </summary>
        public void SetToken(AbstractBook? book, string token, string value)
        {
            int id = TokensOf(book);
            string key = KeyOf(Effective(id));
            GetTokens(id)[token] = value;
            MyPrefs.SetString(key + token, value);
            SetUnsent(key, token, isUnsent: true);
            var form = new RequestForm
            {
                ["id"] = book == null ? Id : GetGameInfos(book)?.jid ?? Id,
                ["token_name"] = token,
                ["token_value"] = value,
            };
            if (book is { IsAIOBook: true } && ConfigSettings.Settings.aioBuild)
                form["bk"] = book.ID.ToString(CultureInfo.InvariantCulture);
            GetWWWCrypt.POST(ConfigSettings.GetURLFor(ConfigSettings.URL.TOKEN_SAVE), form, answer =>
            {
                if (answer["ok"].Text != "0" && MyPrefs.GetString(key + token) == value)
                    SetUnsent(key, token, isUnsent: false);
            });
            Instance.TellProfilesChanged();
        }

        /// <summary>Takes over the names from the server, and sends those that it hasn't received yet.</summary>
        public void SetTokens(AbstractBook? book, Json json)
        {
            int id = TokensOf(book);
            LoadTokensFromJSON(id, json, sendChangeEvent: false);
            string key = KeyOf(Effective(id));
            foreach (string token in GetUnsent(key))
                SetToken(book, token, MyPrefs.GetString(key + token));
        }

        /// <summary>Loads the names for a book from the server. This is needed when another save, with other names, is continued in the book.</summary>
        public async Coroutine FetchTokens(AbstractBook book)
        {
            using var cover = LoadingManager.Instance.Cover();
            if (await ConnectAnswer.Ask(GetGameInfos(book)?.jid, book) is { } answer)
                LoadTokensFromJSON(TokensOf(book.BookOfNames), answer.Names, sendChangeEvent: false);
        }

        /// <summary>Adds names from the server. Empty ones are ignored.</summary>
        public void LoadTokensFromJSON(int gameId, Json json, bool sendChangeEvent)
        {
            var names = json.Members
                .Where(static member => member.Value.Text is { Length: > 0 })
                .ToDictionary(static member => member.Key, static member => member.Value.Text!);
            var tokens = GetTokens(gameId);
            foreach (var (name, value) in names)
                tokens[name] = value;
            if (tokens == GetTokens(App))
                KeepOwnNames(names);
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        /// <summary>Id of the book whose names are used. In the library each season or bonus story has its own, otherwise they belong to the game.</summary>
        private static int TokensOf(AbstractBook? book) => book switch
        {
            null => App,
            { IsAIOBook: true } when ConfigSettings.Settings.aioBuild => book.ID,
            _ => book.HostBook.ID,
        };

        private static string[] GetUnsent(string key) =>
            MyPrefs.GetString(key + VantorPrefs.UNSENT_NAMES).Split(',', StringSplitOptions.RemoveEmptyEntries);

        private static void SetUnsent(string key, string token, bool isUnsent)
        {
            var others = GetUnsent(key).Where(other => other != token);
            MyPrefs.SetString(key + VantorPrefs.UNSENT_NAMES, string.Join(',', isUnsent ? others.Append(token) : others));
        }

        private void ReadOwnNames()
        {
            foreach (string token in _ownNames)
            {
                if (MyPrefs.GetString(KeyOf(App) + token) is { Length: > 0 } name)
                    GetTokens(App)[token] = name;
            }
        }

        /// <summary>Uses the names from a book for the whole save.</summary>
        /// <returns>True if a name has changed.</returns>
        private bool TakeOwnNames(Dictionary<string, string> names)
        {
            var own = GetTokens(App);
            var news = names.Where(name => _ownNames.Contains(name.Key) && own.GetValueOrDefault(name.Key) != name.Value).ToList();
            foreach (var (token, name) in news)
                own[token] = name;
            KeepOwnNames(names);
            return news.Count > 0;
        }

        /// <summary>
        /// Stores the names for the whole save. Names that the server hasn't received
        /// yet are skipped, because they are newer than those from the server.
        /// </summary>
        private void KeepOwnNames(Dictionary<string, string> names)
        {
            string key = KeyOf(App);
            foreach (string token in _ownNames.Except(GetUnsent(key)))
            {
                if (names.TryGetValue(token, out string? name))
                    MyPrefs.SetString(key + token, name);
            }
        }
    }
}
