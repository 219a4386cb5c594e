using Corvelle.Engine;

namespace Corvelle;

/// <summary>Signs the reader in to the system's game service, if she wants that, and reports her achievements to it.</summary>
internal sealed class GameNetworkManager : IStartable, IDisposable
{
    private readonly GameServices _services = GameServices.Instance;

    public static GameNetworkManager Instance => Services.Get<GameNetworkManager>();

    public bool IsInitializationCompleted { get; private set; }

    /// <summary>Whether the service has reported if the reader is signed in.</summary>
    public bool IsSignInCompleted { get; private set; }

    public bool IsLoggedIn => _services.IsSignedIn;

    public void Start()
    {
        Log.Debug("Instantiation");
        _services.Initialized += OnInitialized;
        _services.SignedInChanged += OnSignedInChanged;
        _services.Initialize(signsIn: MyPrefs.GetInt(VantorPrefs.GAMENETWORK_LOGIN, 1) == 1);
    }

    public void Dispose()
    {
        _services.Initialized -= OnInitialized;
        _services.SignedInChanged -= OnSignedInChanged;
    }

    public void SignIn() => _services.SignIn();

    public void SignOut() => _services.SignOut();

    public void ShowAchievements() => AchievementsPanel.Open();

    /// <param name="progress">In percent. Lower values than before are ignored, and so is everything until the reader is signed in.</param>
    public void UpdateAchievementProgress(string achievementId, double progress)
    {
        if (!IsInitializationCompleted || !IsSignInCompleted || !IsLoggedIn)
            Log.Warning("Not initialized or not signed in", achievementId);
        else if (_services.Achievements.FirstOrDefault(achievement => achievement.Id == achievementId) is not { Id: not null } known)
            Log.Debug($"Warning achievement not found : {achievementId}");     // usual for the levels of challenges, which have no achievement
        else if (known.Progress < progress && !_services.Raise(achievementId, progress))
            Log.Error($"Error updating achievement progress : {achievementId}");
    }

    private void OnInitialized()
    {
        Log.Debug("Initialized");
        IsInitializationCompleted = true;
    }

    private void OnSignedInChanged(bool isSignedIn)
    {
        Log.Debug($"Signed In : {isSignedIn}");
        IsSignInCompleted = true;
        MyPrefs.SetInt(VantorPrefs.GAMENETWORK_LOGIN, isSignedIn ? 1 : 0);
    }
}
