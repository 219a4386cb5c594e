using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>Transfer of a game's save between the single-story app and the library.</summary>
    internal sealed partial class Profile
    {
        /// <summary>Returns the save's data for a game; null if the reader has no player id there, or if the game is unknown.</summary>
        public GameSaveTransfer? GetGameTransferInfo(int gameId)
        {
            gameId = Effective(gameId);
            if (GetGameInfos(gameId) is not { jid: not "" } save)
                return null;
            if (gameId != App)
                return Progression.Instance.GetGame(gameId) is { } game ? OfGame(save, game) : null;
            if (ConfigSettings.Settings.aioBuild)
                return new() { id = App, jid = save.jid, chapter = 1, season = 1, season_chapter = 1, bonus_energy = Energie.AiOBonusEnergy };
            var played = Progression.Instance.CurrentGame;
            return new()
            {
                id = App,
                jid = save.jid,
                chapter = save.chapter,
                season = save.season,
                season_chapter = save.season_chapter,
                energy = save.energy,
                bonus_energy = save.bonus_energy,
                secret_scenes = played?.CountUnlockedSecretScenes() ?? 0,
                vly = played == null ? 0 : Game.CountCompletedSide(played.VelamyStories),
                hashTokens = GetTokens(App),
            };
        }

        /// <summary>Asks the server to use another save's progress for a game in the library.</summary>
        /// <param name="overwriteAccountSave">True to do so even if this replaces progress of this save.</param>
        /// <returns>IsDone if the server has done so; IsConflict if it refused because both saves have progress in this game.</returns>
        public async Coroutine<(bool IsDone, bool IsConflict)> ForceGameInfos(int gameId, string gameJid, bool overwriteAccountSave)
        {
            using var cover = LoadingManager.Instance.Cover();
            Progression.Instance.SetCurrentBook(null);
            var form = new RequestForm { ["id"] = Id, ["gameid"] = gameId.ToString(CultureInfo.InvariantCulture), ["jid"] = gameJid };
            if (overwriteAccountSave)
                form["overwrite"] = "1";
            if (await GetWWWCrypt.Ask(ConfigSettings.URL.PLAYER_SET_JID, form) is not { } answer)
                return (false, false);
            bool isConflict = answer["oldMainPlayerId"].HasValue;
            if (isConflict || gameJid == "" || answer["id"].Text != gameJid)
                return (false, isConflict);
            Instance.GetCurrentActiveProfile()?.SetGameInfos(gameId, gameJid);
            return (true, false);
        }

        private GameSaveTransfer OfGame(GameSave save, Game game)
        {
            var season = game.GetLastPlayedSeason() ?? game.GetSeasonBySeasonIndex(1);
            var chapter = season?.LastChapterPlayed;
            return new()
            {
                id = save.id,
                jid = save.jid,
                chapter = chapter?.NumberInGame ?? 0,
                season = season?.SeasonIndex ?? 0,
                season_chapter = chapter?.RelativeSeasonId ?? 0,
                energy = game.Energy,
                bonus_energy = game.BonusEnergy,
                secret_scenes = game.CountUnlockedSecretScenes(),
                vly = Game.CountCompletedSide(game.VelamyStories),
                hashTokens = GetTokens(save.id),
            };
        }

        /// <summary>The data that is transferred for a game.</summary>
        internal sealed class GameSaveTransfer
        {
            public int id;
            public string jid = "";

            /// <summary>Number of the chapter, counted through all seasons.</summary>
            public int chapter;
            public int season;
            public int season_chapter;
            public int secret_scenes;

            /// <summary>Bonus stories read to their end.</summary>
            public int vly;
            public int energy;
            public int bonus_energy;
            public Dictionary<string, string> hashTokens = [];

            public override string ToString() =>
                $"""
                id={id}
                jid={jid}
                chapter={chapter}
                season={season}
                season_chapter={season_chapter}
                secret_scenes={secret_scenes}
                vly={vly}
                energy={energy}
                bonus_energy={bonus_energy}
                tokens={hashTokens.ToLogConsole()}
                """;
        }
    }
}
