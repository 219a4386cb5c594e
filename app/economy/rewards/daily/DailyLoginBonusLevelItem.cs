/*
 * Holds one configured level of the daily gift and works out on demand how it stands to the
 * reader's current level. DailyLoginBonusController creates the item with its index, then calls
 * DeserializeJSON; an item that returns false is left out of its list, so the next one gets the
 * same index. The state isn't stored but derived from that controller's levels at each reading.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One level of the daily gift: its reward and its picture.</summary>
/// <param name="level">Counted from 0.</param>
internal sealed class DailyLoginBonusLevelItem(int level)
{
    private Artwork? _icon;

    /// <summary>The state of a level, seen from the reader's current one.</summary>
    public enum State { Unknown, CurrentLevel_ClaimAvailable, CurrentLevel_AlreadyClaimed, PreviousLevel, LevelNotAlreadyPassed, LevelAlreadyPassed }

    public int LevelID => level;

    public string DisplayLevel => i18n.Translate("DAILYLOGINBONUS_LEVEL_TITLE").Replace("{X}", (level + 1).ToString(CultureInfo.InvariantCulture));

    public Reward Reward { get; } = new();

    public State CurrentState
    {
        get
        {
            var bonus = RewardsManager.DailyLoginBonusController;
            // With current level 2 and previous level 1, level 1 is PreviousLevel, 0 is
            // LevelAlreadyPassed and 3 is LevelNotAlreadyPassed. A previous level above the
            // current one isn't singled out.
            return level.CompareTo(bonus.CurrentLevel) switch
            {
                0 => bonus.IsAvailable ? State.CurrentLevel_ClaimAvailable : State.CurrentLevel_AlreadyClaimed,
                > 0 => State.LevelNotAlreadyPassed,
                _ => level == bonus.PreviousLevel ? State.PreviousLevel : State.LevelAlreadyPassed,
            };
        }
    }

    /// <returns>False if it has no reward.</returns>
    public bool DeserializeJSON(Json node)
    {
        if (!node["reward"].HasValue)
            return false;
        if (node["icon"].Text is { } path)
            _icon = new Artwork(path);
        Reward.DeserializeFromJSONNode(node["reward"]);
        return true;
    }

    public void DisplayAsyncSprite(Picture? image)
    {
        if (_icon == null)
            Log.Error("there is no icon path set in config json", $"Item level :{level}", source: "DailyLoginDayItem");
        else
            _icon.Get(sprite => image.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime));
    }
}
