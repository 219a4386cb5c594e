using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>
    /// A save: the reader's position in each game, and the names she typed. It is a local copy of the server's data, for the interface.
    /// Game 0 is the app itself; in the single-story app all data belongs to game 0.
    /// </summary>
    internal sealed partial class Profile
    {
        public const int App = 0;

        private readonly OrderedDictionary<int, GameSave> _gameSaves = [];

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
            foreach (var save in _gameSaves.Values)
                ReadInfosFromPrefs(save);
            ReadOwnNames();
        }

        /// <summary>The reader's A/B test group; null if she has none.</summary>
        public string? abGroup { get; set; }

        public string Id => _gameSaves[App].jid;

        /// <summary>True if no game was begun with this save.</summary>
        public bool IsEmpty => _gameSaves.Count == 1;

        /// <summary>Data by game id, including the app itself.</summary>
        public IReadOnlyDictionary<int, GameSave> GetGamesInfos() => _gameSaves;

        public GameSave? GetGameInfos(int gameId) => _gameSaves.GetValueOrDefault(Effective(gameId));

        public GameSave? GetGameInfos(AbstractBook book) => GetGameInfos(GameOf(book));

        /// <summary>Like GetGameInfos, but if the reader's player id in the game is unknown, it is requested from the server.</summary>
        public async Coroutine<GameSave?> FetchGameInfos(int gameId)
        {
            if (GetGameInfos(gameId) is not { jid: not "" })
                await Instance.GetJidForGame(Id, Effective(gameId));
            return GetGameInfos(gameId);
        }

        public Coroutine<GameSave?> FetchGameInfos(AbstractBook book) => FetchGameInfos(GameOf(book));

        /// <summary>Stores the reader's player id in a game. The one for the app itself is the save's id and can't be changed.</summary>
        public void SetGameInfos(int gameId, string jid)
        {
            gameId = Effective(gameId);
            if (gameId == App || jid == "")
                return;
            if (_gameSaves.TryGetValue(gameId, out var known))
                known.jid = jid;
            else
                _gameSaves[gameId] = Read(gameId, jid);
            SaveGamesInfosToPrefs();
        }

        public void SetGameInfos(AbstractBook book, string jid) => SetGameInfos(GameOf(book), jid);

        /// <summary>Replaces the list of games by the server's. If this contains no player id for a game, the known one is kept.</summary>
        public void LoadGamesFromJSON(Json json, bool sendChangeEvent)
        {
            var before = _gameSaves.ToDictionary();
            _gameSaves.Clear();
            _gameSaves[App] = before[App];
            foreach (var (key, value) in json.Members)
            {
                if (int.TryParse(key, CultureInfo.InvariantCulture, out int gameId) && gameId != App)
                    _gameSaves[gameId] = Read(gameId, value.Text is { Length: > 0 } jid ? jid : before.GetValueOrDefault(gameId)?.jid ?? "");
            }
            SaveGamesInfosToPrefs();
            if (sendChangeEvent)
                Instance.TellProfilesChanged();
        }

        /// <summary>Removes a game, if the reader still has this player id in it.</summary>
        public void RemoveGameInfos(int gameId, string jid)
        {
            if (gameId == App || _gameSaves.GetValueOrDefault(gameId)?.jid != jid)
                return;
            _gameSaves.Remove(gameId);
            SaveGamesInfosToPrefs();
            Instance.TellProfilesChanged();
        }

        public int GetChapter(int gameId) => GetGameInfos(gameId)?.chapter ?? 0;

        public int GetSeason(int gameId) => GetGameInfos(gameId)?.season ?? 0;

        public int GetSeasonChapter(int gameId) => GetGameInfos(gameId)?.season_chapter ?? 0;

        public string GetChapterString(int gameId) => SavesManager.GetChapterString(GetChapter(gameId), GetSeason(gameId), GetSeasonChapter(gameId));

        /// <summary>Stores the reader's current chapter, for its game and as the position shown for the whole save.</summary>
        public void SetChapter(Chapter chapter)
        {
            var place = (Number: chapter.NumberInGame, Season: chapter.Season.SeasonIndex, chapter.RelativeSeasonId);
            bool isNews = TakeOwnNames(GetTokens(chapter.Season.BookOfNames));
            foreach (int gameId in new[] { chapter.Season.Game.ID, App })
            {
                if (place == (GetChapter(gameId), GetSeason(gameId), GetSeasonChapter(gameId)))
                    continue;
                SetChapterAndSeason(gameId, place.Number, place.Season, place.RelativeSeasonId, sendChangeEvent: false);
                isNews = true;
            }
            if (isNews)
                Instance.TellProfilesChanged();
        }

        /// <summary>Takes over what the server says about this save.</summary>
        public void Take(SaveAnswer answer)
        {
            if (answer.chap > 0)
                SetChapterAndSeason(App, answer.chap, answer.season, answer.seasonChap, sendChangeEvent: false);
            LoadTokensFromJSON(App, answer.tokens, sendChangeEvent: false);
            if (answer.games.Kind == JsonKind.Object)
                LoadGamesFromJSON(answer.games, sendChangeEvent: false);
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

        private static int Effective(int gameId) => ConfigSettings.Settings.aioBuild ? gameId : App;

        private static int GameOf(AbstractBook book) => book.IsAIOBook ? App : book.BookGame.ID;

        private string KeyOf(int gameId) => gameId < 1 ? Id : $"{Id}#{gameId}#";

        private GameSave Read(int gameId, string jid)
        {
            var save = new GameSave { id = gameId, jid = jid };
            ReadInfosFromPrefs(save);
            return save;
        }

        private void ReadInfosFromPrefs(GameSave save)
        {
            string key = KeyOf(save.id);
            save.chapter = MyPrefs.GetInt(key + VantorPrefs.CHAPTER);
            save.season = MyPrefs.GetInt(key + VantorPrefs.SEASON);
            save.season_chapter = MyPrefs.GetInt(key + VantorPrefs.SEASON_CHAPTER);
            save.energy = MyPrefs.GetInt(key + VantorPrefs.ENERGY);
            save.bonus_energy = MyPrefs.GetInt(key + VantorPrefs.BONUS_ENERGY);
        }

        private void SaveGamesInfosToPrefs()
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

            /// <summary>The reader's player id in this game; empty while it is unknown.</summary>
            public string jid = "";

            /// <summary>Number of the chapter, counted through all seasons; 0 if nothing was read.</summary>
            public int chapter;
            public int season;
            public int season_chapter;
            public int energy;
            public int bonus_energy;
        }
    }
}
