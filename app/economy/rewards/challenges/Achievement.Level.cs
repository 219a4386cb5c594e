using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class Achievement
{
    /// <param name="levelID">Its place among the levels, counted from 1.</param>
    internal sealed class Level(int levelID)
    {
        public int LevelID => levelID;

        /// <summary>At least 1.</summary>
        public int Goal { get; private set; }

        /// <summary>Null if the JSON of the reward is invalid. The level can be reached all the same.</summary>
        public Reward? Reward { get; private set; }

        /// <summary>The reader's progress, limited to the goal.</summary>
        public int UserProgression { get; private set; }

        public bool IsReached => UserProgression >= Goal;

        /// <returns>False if the goal or the reward is missing.</returns>
        public bool DeserializeJSON(Json json)
        {
            if (!json.HasValue)
                return Refuse("the JSON CDN Config node is null");
            if (!json["reward"].HasValue)
                return Refuse("the reward is null");
            var reward = new Reward();
            if (reward.DeserializeFromJSONNode(json["reward"]))
                Reward = reward;
            Goal = json["goal"].Int ?? 0;
            return Goal > 0 || Refuse("the goal is not properly set");
        }

        /// <returns>Whether the progress has changed.</returns>
        public bool SetUserProgression(int progression)
        {
            int before = UserProgression;
            UserProgression = Math.Clamp(progression, 0, Goal);
            return UserProgression != before;
        }

        private static bool Refuse(string reason)
        {
            Log.Error($"Could not deserialize an Achievement Level : {reason}");
            return false;
        }
    }
}
