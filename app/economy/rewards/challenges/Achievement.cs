using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A challenge that the reader completes by reading. It has several levels; the reward of each can be claimed once.</summary>
internal sealed partial class Achievement : VantorObject
{
    public const string NOTIFICATION_CLAIMABLE_NAME = "achievement_claim";

    private readonly List<Level> _levelsList = [];
    private readonly NotificationsPrefsKeyBuilder _prefsKeyBuilder = new();
    private string _saveId = SavesManager.Instance._currentSaveId;
    private int _lastLevelClaimed = -1;
    private Level? _currentLevel;
    private Artwork? _icon;
    private bool _isClaiming;

    /// <summary>Raised when the reader's progress was received, or a claim has ended.</summary>
    public event Action<Achievement>? OnChangeEvent;

    /// <summary>Identifies the challenge on the server.</summary>
    public int Id { get; private set; }

    /// <summary>The prefix of its text keys.</summary>
    public string MachineName { get; private set; } = "";

    /// <summary>Selects its picture.</summary>
    public string Type { get; private set; } = "Unknown";

    public NotificationsHandler NotificationsHandler { get; } = new();

    public IReadOnlyList<Level> Levels => _levelsList;

    public int LevelsCount => _levelsList.Count;

    /// <summary>The level to reach or to claim next. When all are claimed, the last one.</summary>
    public Level? CurrentLevel => _currentLevel ?? _levelsList.FirstOrDefault();

    public int LevelID => CurrentLevel?.LevelID ?? 0;

    public int UserProgression => CurrentLevel?.UserProgression ?? 0;

    public int Goal => CurrentLevel?.Goal ?? 0;

    public Reward? Reward => CurrentLevel?.Reward;

    public string DisplayTitle => Translate("_TITLE") is { Length: > 0 } title ? title : MachineName;

    public string DisplayDescription => Translate("_DESC");

    public bool IsCompleted => CurrentLevel is { IsReached: true } && _lastLevelClaimed >= LevelsCount;

    public bool IsClaimable => CurrentLevel is { IsReached: true } && !IsCompleted;

    /// <returns>False when no level can be read.</returns>
    public bool DeserializeConfigJSON(Json json)
    {
        if (!json.HasValue)
            return Refuse("the Config JSON node is null");
        Id = json["id"].Int ?? 0;
        MachineName = json["m_name"].AsText();
        Type = json["type"].Text ?? Type;
        foreach (var (index, node) in json["levels"].Items.Index())
        {
            var level = new Level(index + 1);
            if (level.DeserializeJSON(node))
                _levelsList.Add(level);
        }
        if (LevelsCount == 0)
            return Refuse("there is no Level set on this Achievement");
        _prefsKeyBuilder.Append(VantorPrefs.ACHIEVEMENT).Append(Id);
        RegisterOnCurrentActiveProfileChangeEvent();
        return true;
    }

    /// <summary>Updates the reader's progress.</summary>
    public void DeserializeUserProgressionJSON(Json json)
    {
        if (!json.HasValue)
        {
            Refuse("the User Progression JSON node is null");
            return;
        }
        int progress = Math.Max(0, json["pg"].Int ?? 0);
        foreach (var level in _levelsList)
        {
            if (level.SetUserProgression(progress))
                GameNetworkManager.Instance.UpdateAchievementProgress($"{MachineName}{level.LevelID}", level.UserProgression * 100.0 / level.Goal);
        }
        if (json["lvl"].Int is >= 0 and var claimed)
            _lastLevelClaimed = claimed;
        _currentLevel = _levelsList[Math.Clamp(_lastLevelClaimed, 0, LevelsCount - 1)];
        OnChangeEvent?.Invoke(this);
        TrackProgress(progress);
        if (!IsClaimable)
            return;
        NotificationsHandler.AddNotification(new Notification(NOTIFICATION_CLAIMABLE_NAME));
        Announce();
    }

    /// <summary>Shows a message that a reward can be claimed. Each reader sees it once for the whole challenge, not for each level.</summary>
    public void Announce()
    {
        if (IsClaimable && _prefsKeyBuilder.GetNotificationPrefsKey is { } key && MyPrefs.GetInt(key) != 1)
            AIOChallengesToastList.Instance?.AddCompletedAchievement(this);
    }

    /// <summary>Call when the message of <see cref="Announce"/> is shown, so that it isn't shown again.</summary>
    public void RememberAnnounced()
    {
        if (_prefsKeyBuilder.GetNotificationPrefsKey is { } key)
            MyPrefs.SetInt(key, 1);
    }

    public async Coroutine AsyncClaimServerSide()
    {
        if (!IsClaimable)
        {
            Log.Error($"the achievement is not claimable but the action to claim has been launched. This will be ignored. AchievementID : {Id}");
            return;
        }
        if (_isClaiming)
            return;
        _isClaiming = true;
        var answer = await GetWWWCrypt.Ask(ConfigSettings.URL.ACHIEVEMENTS_CHALLENGES_CLAIM, new()
        {
            ["id"] = SavesManager.Instance._currentSaveId,
            ["achievement_id"] = Id.ToString(CultureInfo.InvariantCulture),
            ["tid"] = $"{MachineName}.{LevelID}",                // so that the reward isn't given twice if the request is repeated
        });
        _isClaiming = false;
        if (Read(answer) is { } reward)
            RewardsManager.ConsumeReward(reward, false);
        else
            UI_Alert.StaticDisplay(null, ServerKeeper.Explain());
        OnChangeEvent?.Invoke(this);
    }

    /// <summary>Call when the reader has seen the challenge.</summary>
    public void ReadAllNotifications() => NotificationsHandler.ClearNotifications(notifyListeners: true);

    /// <summary>Clears the progress until that of the current reader is received.</summary>
    public void Reset()
    {
        foreach (var level in _levelsList)
            level.SetUserProgression(0);
        (_lastLevelClaimed, _currentLevel) = (-1, null);
        ReadAllNotifications();
    }

    public void DisplayAsyncSpriteTypeIcon(Picture? image)
    {
        _icon ??= new Artwork(AssetsFilesService.Instance.GetAssetFilePathFormat("achievements_icon", Type));
        _icon.Get(sprite => image.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime));
    }

    /// <summary>The event is also raised when the reader stays the same. The progress must be kept then, because the server doesn't send it again.</summary>
    protected override void OnCurrentActiveProfileChangeEventHandler()
    {
        string saveId = SavesManager.Instance._currentSaveId;
        if (saveId == _saveId)
            return;
        _saveId = saveId;
        Reset();
    }

    private static Reward? Read(Json? answer)
    {
        var reward = new Reward();
        var node = Json.Parse(answer?["reward"].Text, "The reward of a challenge");
        string? fault = answer == null ? "Achievement_Claim could not be retrieved"
            : !node.HasValue ? "Reward node on Claim Request is null"
            : !reward.DeserializeFromJSONNode(node) ? "Could not deserialize Reward JSON"
            : null;
        if (fault == null)
            return reward;
        Log.Error(fault);
        return null;
    }

    private static bool Refuse(string reason)
    {
        Log.Error($"Could not deserialize an Achievement  : {reason}");
        return false;
    }

    private string Translate(string ending) =>
        i18n.Translate(MachineName.ToUpperInvariant() + ending).Replace("{X}", Goal.ToString(CultureInfo.InvariantCulture));

    private void TrackProgress(int progress)
    {
        var reached = _levelsList.FindLast(static level => level.IsReached) ?? _levelsList[0];
        TrackingSpooler.Instance.TrackCustomEvent(TrackingEvents.ACHIEVEMENT_PROGRESS, new()
        {
            ["achievementName"] = MachineName,
            ["achievementType"] = "Challenges",
            ["achievementProgress"] = progress * 100 / reached.Goal,
            ["achievementLevel"] = reached.LevelID,
            ["achievementLevelToClaim"] = LevelID,
        });
    }
}
