using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The challenges. They are defined in a configuration file; the reader's progress comes from the server.</summary>
internal sealed class AchievementsChallengesController
{
    private readonly List<Achievement> _achievementsList = [];

    public event Callback? OnChangeEvent;

    public IReadOnlyList<Achievement> Achievements => _achievementsList;

    /// <summary>The parent of the challenges' own handlers.</summary>
    public NotificationsHandler NotificationsHandler { get; } = new();

    private Loaded<Json> Config => field ??= ConfigFilesService.Keep("achievements_challenges", DeserializeConfigJSON);

    /// <summary>Reads the progress from "chal" in a server answer, a string that contains JSON.</summary>
    public void DeserializeConnectJSON(Json answer)
    {
        if (!answer["chal"].HasValue)
        {
            Log.Error("There is no key 'chal' found");
            return;
        }
        AsyncLoadConfig(() =>
        {
            foreach (var (key, progress) in Json.Parse(answer["chal"].Text, "The progress of the challenges").Members)
            {
                if (!int.TryParse(key, CultureInfo.InvariantCulture, out int id)
                    || _achievementsList.Find(achievement => achievement.Id == id) is not { } achievement)
                    Log.Error($"could not deserialize achivement because the achievement has not been setup in CDN Config: {key}");
                else if (!progress.HasValue)
                    Log.Error($"could not deserialize achivement because JSON in request is wrong: {key}");
                else
                    achievement.DeserializeUserProgressionJSON(progress);
            }
            OnChangeEvent?.Invoke();
        });
    }

    /// <param name="callback">Called when the challenges are loaded, at once if they already are, and after a failure. The next call then tries again.</param>
    public void AsyncLoadConfig(Action callback) => Config.Tell(_ => callback());

    public void DeserializeConfigJSON(Json json)
    {
        Config.Value = json;
        _achievementsList.Clear();
        foreach (var item in json["items"].Items)
        {
            var achievement = new Achievement();
            if (!achievement.DeserializeConfigJSON(item))
            {
                Log.Error("could not deserialize the achievement item", item.ToString());
                continue;
            }
            achievement.OnChangeEvent += OnAchievementItemChangeEventHandler;
            _achievementsList.Add(achievement);
            NotificationsHandler.AddHandler(achievement.NotificationsHandler);
        }
    }

    public void OnAchievementItemChangeEventHandler(Achievement achievement) => OnChangeEvent?.Invoke();
}
