using Corvelle.Engine;

namespace Corvelle;

/// <summary>Updates the achievements for chapters read and pictures shared.</summary>
internal sealed class MyGPGS
{
    private const int ChapterAchievements = 11, PercentPerShare = 10;

    private readonly GameNetworkManager _manager = GameNetworkManager.Instance;

    public delegate void CallbackEventHandler();

    public static MyGPGS Instance => Services.Get<MyGPGS>();

    public bool IsAuth => _manager.IsLoggedIn;

    /// <param name="chapter">The chapter that was opened. All earlier ones count as read.</param>
    public void UnlockChapter(int chapter)
    {
        for (int read = 1; read < chapter && read <= ChapterAchievements; read++)
            _manager.UpdateAchievementProgress($"chapter{read}", 100);
    }

    /// <summary>Call when a picture is shared. After ten of them the achievement is complete.</summary>
    public void ProgressScreenshot()
    {
        int count = MyPrefs.GetInt(VantorPrefs.PLAYER_NB_SCREENSHOTS) + 1;
        _manager.UpdateAchievementProgress("friendship", count * PercentPerShare);
        MyPrefs.SetInt(VantorPrefs.PLAYER_NB_SCREENSHOTS, count);
    }

    /// <param name="callback">Called immediately, not when the sign-in is complete.</param>
    public void SignIn(CallbackEventHandler? callback)
    {
        _manager.SignIn();
        callback?.Invoke();
    }

    public void SignOut() => _manager.SignOut();

    public void ShowAchievements() => _manager.ShowAchievements();
}
