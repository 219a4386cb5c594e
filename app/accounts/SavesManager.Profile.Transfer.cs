using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>A game's save on its way between the app with one game and the library.</summary>
    internal sealed partial class Profile
    {
        /// <summary>What the save has of a game; none without a name for the reader there, or for a game that nobody knows.</summary>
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

        /// <summary>Asks the server to show another save's reading of a game in the library.</summary>
        /// <param name="overwriteAccountSave">Also when this save has read it, too.</param>
        /// <returns>Whether it does so; if not, whether that is because both have read it.</returns>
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

        /// <summary>What one game's save takes along.</summary>
        internal sealed class GameSaveTransfer
        {
            public int id;
            public string jid = "";

            /// <summary>Across the game.</summary>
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
