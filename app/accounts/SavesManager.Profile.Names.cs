using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>The names that the reader typed in her stories, without "$".</summary>
    internal sealed partial class Profile
    {
        /// <summary>What the save itself is called: as in the book read last.</summary>
        private static readonly string[] _ownNames = [VantorPrefs.PLAYER_FIRSTNAME, VantorPrefs.PLAYER_NAME];

        private readonly Dictionary<int, Dictionary<string, string>> _gameTokens = [];

        /// <summary>Of the game being read, if its server has names of its own; else the save's.</summary>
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

        /// <summary>None when it wasn't typed.</summary>
        public string? GetToken(int gameId, string token) => GetTokens(gameId).GetValueOrDefault(token);

        /// <summary>Empty when it wasn't typed.</summary>
        public string GetToken(AbstractBook? book, string token) => GetTokens(book).GetValueOrDefault(token, "");

        /// <summary>As the open story says it. Empty when it wasn't typed.</summary>
        public string GetTypedName(string token) => Progression.Instance.CurrentBook is { } book ? GetToken(book.BookOfNames, token) : GetToken(App, token) ?? "";

        public string? GetFirstFirstname(int gameId) => GetToken(gameId, VantorPrefs.PLAYER_FIRSTNAME);

        public string? GetFirstLastname(int gameId) => GetToken(gameId, VantorPrefs.PLAYER_NAME);

        /// <summary>Keeps a typed name here and on the server. One that hasn't arrived there is sent again when the next names come.</summary>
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

        /// <summary>Takes over the server's names, and sends it those that it has missed.</summary>
        public void SetTokens(AbstractBook? book, Json json)
        {
            int id = TokensOf(book);
            LoadTokensFromJSON(id, json, sendChangeEvent: false);
            string key = KeyOf(Effective(id));
            foreach (string token in GetUnsent(key))
                SetToken(book, token, MyPrefs.GetString(key + token));
        }

        /// <summary>Another save goes on in this book, and has names of its own.</summary>
        public async Coroutine FetchTokens(AbstractBook book)
        {
            using var cover = LoadingManager.Instance.Cover();
            if (await ConnectAnswer.Ask(GetGameInfos(book)?.jid, book) is { } answer)
                LoadTokensFromJSON(TokensOf(book.BookOfNames), answer.Names, sendChangeEvent: false);
        }

        /// <summary>Adds names from the server. An empty one takes nothing away.</summary>
        public void LoadTokensFromJSON(int gameId, Json json, bool sendChangeEvent)
        {
            var names = json.Members.Where(static member => member.Value.Text is { Length: > 0 }).ToDictionary(static member => member.Key, static member => member.Value.Text!);
            var tokens = GetTokens(gameId);
            foreach (var (name, value) in names)
                tokens[name] = value;
            if (tokens == GetTokens(App))
                KeepOwnNames(names);
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        /// <summary>A season or bonus story with a place of its own has its own names, else they are the game's.</summary>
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

        /// <summary>Calls the save as its reader is called in this book.</summary>
        /// <returns>Whether it was called something else.</returns>
        private bool TakeOwnNames(Dictionary<string, string> names)
        {
            var own = GetTokens(App);
            var news = names.Where(name => _ownNames.Contains(name.Key) && own.GetValueOrDefault(name.Key) != name.Value).ToList();
            foreach (var (token, name) in news)
                own[token] = name;
            KeepOwnNames(names);
            return news.Count > 0;
        }

        /// <summary>A name that the server hasn't got yet is newer than what it says.</summary>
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
