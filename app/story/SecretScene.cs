using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture that the reader can win in a story.</summary>
internal sealed class SecretScene : AbstractGraphItem
{
    private const int Unseen = 1;
    private const int Seen = 0;

    private SavesManager.Profile? _currentProfile;
    private string? _notificationPlayerPrefKey;

    /// <param name="notify">Whether to mark it as new.</param>
    public SecretScene(string name, bool unlocked, Chapter chapter, bool notify)
    {
        (Name, Chapter) = (name, chapter);
        _displayName = name;
        NotificationsHandler.Name = $"secretscene_{name}";
        SetUnlockState(unlocked, notify);
        Shared.Instance.All[name] = this;
    }

    public enum NotificationType { Locked, Unlocked }

    public event Action<SecretScene>? OnStateChange;

    /// <summary>Unique in the app, and the name of the picture's file.</summary>
    public string Name { get; }

    public Chapter Chapter { get; }

    public bool Unlocked { get; private set; }

    public bool DisplayableInCollection { get; set; } = true;

    public string HowToGetTitleText
    {
        get
        {
            string title = i18n.Translate(Unlocked ? "OBTENUE_CHAPITRE_X" : "CACHEE_CHAPITRE_X").Replace("{X}", ChapterNumber);
            return Chapter.Season.SeasonIndex < 2 ? title : $"{title} ({i18n.Translate("SAISON")} {Chapter.Season.SeasonIndex})";
        }
    }

    /// <summary>A hint where to find the picture; empty once it is won.</summary>
    public string HowToGetMainText => Unlocked ? "" : i18n.Translate("CACHEE_CHAPITRE_X_DESC").Replace("{X}", ChapterNumber);

    /// <summary>The number even if the chapter has a name, as the sentences already contain the word "chapter".</summary>
    private string ChapterNumber => Chapter.RelativeSeasonId.ToString(CultureInfo.InvariantCulture);

    /// <summary>Key under which each reader's "new" mark is stored; null until <see cref="Reset"/> has determined the reader.</summary>
    private string? NotificationKey
    {
        get
        {
            if (Shared.Instance.CheckCurrentProfile is not { } profile)
                return null;
            if (_currentProfile != profile)
            {
                _currentProfile = profile;
                _notificationPlayerPrefKey = $"notification_{profile.Id}_{Chapter.Season.Game.MachineName}_{Name}";
            }
            return _notificationPlayerPrefKey;
        }
    }

    public static void UnlockSecretScenes(IEnumerable<string>? names)
    {
        foreach (string name in names ?? [])
            UnlockSecretScene(name);
    }

    public static void UnlockSecretScene(string name)
    {
        if (Shared.Instance.All.GetValueOrDefault(name) is { } scene)
            scene.SetUnlockState(true, notify: false);
        else
            Log.Error($"Can't unlock scene : '{name}' => NOT FOUND IN PROGRESSION MAPPING !");
    }

    /// <param name="notify">Whether to raise <see cref="OnStateChange"/> and mark the picture as new, if it was just won or hasn't been looked at yet.</param>
    public void SetUnlockState(bool state, bool notify)
    {
        bool isNews = notify && (state && !Unlocked || NotificationKey is { } key && MyPrefs.GetInt(key) == Unseen);
        Unlocked = state;
        if (!isNews)
            return;
        OnStateChange?.Invoke(this);
        if (!state)
            return;
        NotificationsHandler.AddNotification(new($"secretscene_{NotificationType.Unlocked}"));
        Remember(Unseen);
    }

    /// <summary>Call when the reader looks at the picture: removes its "new" mark.</summary>
    public void Play()
    {
        NotificationsHandler.ClearNotifications(notifyListeners: true);
        Remember(Seen);
    }

    public override void Reset()
    {
        NotificationsHandler.ClearNotifications(notifyListeners: false);
        Shared.Instance.FollowProfile();
        SetUnlockState(false, notify: false);
    }

    /// <returns>Null while the picture isn't won. One that couldn't be loaded is not requested again.</returns>
    public async Coroutine<Sprite?> GetSprite() => SecretSceneSprite.Cut((await Load("gain"))?.Texture).mainSprite;

    /// <returns>A small version of the middle of the picture, as a collection shows many at once.</returns>
    public Coroutine<Sprite?> GetThumbnail() => Load("gain_small");

    /// <summary>The closed door that is shown instead of a picture that isn't won yet.</summary>
    public void GetAsyncDoorSprite(Action<Sprite?> callback)
    {
        var universe = Chapter.Season.Game.Universe;
        universe.Assets?.GetAsyncSprite(AssetsFilesService.Instance.GetAssetFilePathFormat("universe_door", universe.MachineName, "shut"), callback);
    }

    public override string ToString() =>
        $"SecretScene: {Name} Unlocked: {Unlocked} Chapter: {Chapter.AbsoluteConfigId}";

    /// <summary>The result isn't cached, as a picture may take 16 MB.</summary>
    private async Coroutine<Sprite?> Load(string folder)
    {
        string path = $"{folder}/{Name}";
        var missing = Shared.Instance.Missing;
        if (!Unlocked || missing.Contains(path))
            return null;
        var game = Chapter.Season.Game;
        var sprite = await TextureContentHandler.GetResource(path, game.MachineName, game.Universe.MachineName);
        if (sprite == null)
            missing.Add(path);
        return Unlocked ? sprite : null;         // the reader may have changed while it was being loaded
    }

    private void Remember(int value)
    {
        if (NotificationKey is { } key)
            MyPrefs.SetInt(key, value);
    }

    /// <summary>The two pictures in one texture: the large one and, below it on the left, the small one for "not found yet".</summary>
    public readonly record struct SecretSceneSprite(Sprite? mainSprite, Sprite? offSprite)
    {
        public static SecretSceneSprite Cut(Texture? texture)
        {
            if (texture == null)
                return default;
            int width = texture.Width, height = texture.Height;
            return new(
                new Sprite(texture, new(0, height / 4, width, 3 * height / 4)),
                new Sprite(texture, new(0, 0, width / 3, height / 4)));
        }
    }

    /// <summary>State that is shared by all secret scenes.</summary>
    private sealed class Shared
    {
        private bool _currentProfileChanged = true;

        public Shared() => SavesManager.Instance.onSwitchActiveProfile += () => _currentProfileChanged = true;

        public static Shared Instance => Services.Get<Shared>();

        public Dictionary<string, SecretScene> All { get; } = [];

        /// <summary>Paths of pictures that couldn't be loaded.</summary>
        public HashSet<string> Missing { get; } = [];

        /// <summary>The reader to whom the "new" marks belong.</summary>
        public SavesManager.Profile? CheckCurrentProfile { get; private set; }

        public void FollowProfile()
        {
            if (!_currentProfileChanged)
                return;
            CheckCurrentProfile = SavesManager.Instance.GetCurrentActiveProfile();
            _currentProfileChanged = false;
        }
    }
}
