using Corvelle.Engine;

namespace Corvelle;

/// <summary>Turns what a reader does into achievements.</summary>
internal sealed class MyGPGS
{
    private const int ChapterAchievements = 11, PercentPerShare = 10;

    private readonly GameNetworkManager _manager = GameNetworkManager.Instance;

    public delegate void CallbackEventHandler();

    public static MyGPGS Instance => Services.Get<MyGPGS>();

    public bool IsAuth => _manager.IsLoggedIn;

    /// <param name="chapter">The one that is open now; those before it are read.</param>
    public void UnlockChapter(int chapter)
    {
        for (int read = 1; read < chapter && read <= ChapterAchievements; read++)
            _manager.UpdateAchievementProgress($"chapter{read}", 100);
    }

    /// <summary>A picture is shared. Ten of them make a friend.</summary>
    public void ProgressScreenshot()
    {
        int count = MyPrefs.GetInt(VantorPrefs.PLAYER_NB_SCREENSHOTS) + 1;
        _manager.UpdateAchievementProgress("friendship", count * PercentPerShare);
        MyPrefs.SetInt(VantorPrefs.PLAYER_NB_SCREENSHOTS, count);
    }

    /// <param name="callback">Comes at once, not with the answer.</param>
    public void SignIn(CallbackEventHandler? callback)
    {
        _manager.SignIn();
        callback?.Invoke();
    }

    public void SignOut() => _manager.SignOut();

    public void ShowAchievements() => _manager.ShowAchievements();
}
