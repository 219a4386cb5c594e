using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>
    /// One save: where its reader is in each game, and the names that she typed. The server has it all; this copy is for the screens.
    /// Game 0 is the app itself, and in the app with one game everything is game 0.
    /// </summary>
    internal sealed class Profile
    {
        private const int App = 0;

        private readonly OrderedDictionary<int, GameSave> _gameSaves = [];
        private readonly Dictionary<int, Dictionary<string, string>> _gameTokens = [];

        public Profile(string saveId)
        {
            int count = MyPrefs.GetInt(saveId + VantorPrefs.PLAYER_GAMECOUNT);
            for (int slot = 0; slot < count; slot++)
            {
                string key = $"{saveId}{VantorPrefs.PLAYER_GAMEIDX}{slot}";
                int id = MyPrefs.GetInt(key + VantorPrefs.PLAYER_GAME_ID, -1);
                if (id > 0)
                    _gameSaves[id] = new GameSave { id = id, jid = MyPrefs.GetString(key + VantorPrefs.PLAYER_GAME_JID) };
            }
            _gameSaves[App] = new GameSave { id = App, jid = saveId };
        }

        /// <summary>The group in which new things are tried out; none when there is none.</summary>
        public string? abGroup { get; set; }

        public string Id => _gameSaves[App].jid;

        public GameSave? GetGameInfos(int gameId) => _gameSaves.GetValueOrDefault(Effective(gameId));

        public GameSave? GetGameInfos(AbstractBook book) => GetGameInfos(GameOf(book));

        /// <summary>The same, but asks the server for the reader's name there where it isn't known.</summary>
        public async Steps<GameSave?> FetchGameInfos(AbstractBook book)
        {
            if (GetGameInfos(book) is not { jid: not "" })
                await Instance.GetJidForGame(Id, Effective(GameOf(book)));
            return GetGameInfos(book);
        }

        /// <summary>Notes the reader's name on the server of a game. That of the app itself is the save's id and stays.</summary>
        public void SetGameInfos(int gameId, string jid)
        {
            gameId = Effective(gameId);
            if (gameId == App)
                return;
            if (_gameSaves.TryGetValue(gameId, out var known))
                known.jid = jid;
            else
                _gameSaves[gameId] = Read(gameId, jid);
            SaveGames();
        }

        public void SetGameInfos(AbstractBook book, string jid) => SetGameInfos(GameOf(book), jid);

        /// <summary>Replaces the list of games by the server's.</summary>
        public void LoadGamesFromJSON(Json json, bool sendChangeEvent)
        {
            var app = _gameSaves[App];
            _gameSaves.Clear();
            _gameSaves[App] = app;
            foreach (var (key, jid) in json.Members)
            {
                if (int.TryParse(key, CultureInfo.InvariantCulture, out int gameId) && gameId != App)
                    _gameSaves[gameId] = Read(gameId, jid.Text ?? "");
            }
            SaveGames();
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        public void SetChapterAndSeason(int gameId, int chapter, int season, int seasonChapter, bool sendChangeEvent)
        {
            if (GetGameInfos(gameId) is not { } save)
                return;
            (save.chapter, save.season, save.season_chapter) = (chapter, season, seasonChapter);
            string key = KeyOf(save.id);
            MyPrefs.SetInt(key + VantorPrefs.CHAPTER, chapter);
            MyPrefs.SetInt(key + VantorPrefs.SEASON, season);
            MyPrefs.SetInt(key + VantorPrefs.SEASON_CHAPTER, seasonChapter);
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        public void SetGameEnergies(int gameId, int energy, int bonusEnergy)
        {
            if (GetGameInfos(gameId) is not { } save)
                return;
            (save.energy, save.bonus_energy) = (energy, bonusEnergy);
            string key = KeyOf(save.id);
            MyPrefs.SetInt(key + VantorPrefs.ENERGY, energy);
            MyPrefs.SetInt(key + VantorPrefs.BONUS_ENERGY, bonusEnergy);
        }

        /// <summary>The names that the reader typed in a game, without "$".</summary>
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

        /// <summary>Adds names from the server. An empty one takes nothing away.</summary>
        public void LoadTokensFromJSON(int gameId, Json json, bool sendChangeEvent)
        {
            var tokens = GetTokens(gameId);
            foreach (var (name, value) in json.Members)
            {
                if (value.Text is { Length: > 0 } text)
                    tokens[name] = text;
            }
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        private static int Effective(int gameId) => ConfigSettings.Settings.aioBuild ? gameId : App;

        private static int GameOf(AbstractBook book) => book.IsAIOBook ? App : book.BookGame.ID;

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

        private string KeyOf(int gameId) => gameId < 1 ? Id : $"{Id}#{gameId}#";

        private GameSave Read(int gameId, string jid)
        {
            string key = KeyOf(gameId);
            return new GameSave
            {
                id = gameId,
                jid = jid,
                chapter = MyPrefs.GetInt(key + VantorPrefs.CHAPTER),
                season = MyPrefs.GetInt(key + VantorPrefs.SEASON),
                season_chapter = MyPrefs.GetInt(key + VantorPrefs.SEASON_CHAPTER),
                energy = MyPrefs.GetInt(key + VantorPrefs.ENERGY),
                bonus_energy = MyPrefs.GetInt(key + VantorPrefs.BONUS_ENERGY),
            };
        }

        private void SaveGames()
        {
            int slot = 0;
            foreach (var save in _gameSaves.Values.Where(save => save.id != App))
            {
                string key = $"{Id}{VantorPrefs.PLAYER_GAMEIDX}{slot++}";
                MyPrefs.SetInt(key + VantorPrefs.PLAYER_GAME_ID, save.id);
                MyPrefs.SetString(key + VantorPrefs.PLAYER_GAME_JID, save.jid);
            }
            MyPrefs.SetInt(Id + VantorPrefs.PLAYER_GAMECOUNT, _gameSaves.Count);
        }

        /// <summary>Where the reader is in one game.</summary>
        internal sealed class GameSave
        {
            public int id;

            /// <summary>The reader's name on the game's server; empty when it isn't known yet.</summary>
            public string jid = "";

            /// <summary>Across the game; 0 when nothing was read.</summary>
            public int chapter;
            public int season;
            public int season_chapter;
            public int energy;
            public int bonus_energy;
        }
    }
}
