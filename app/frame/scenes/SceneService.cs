using Corvelle.Engine;

namespace Corvelle;

internal enum SceneType { HOME, GAME }

/// <summary>Moves between the home and the game scene of the app's flavour.</summary>
internal sealed class SceneService : VantorComponent
{
    public static SceneService Instance => Lasting<SceneService>();

    public static string GetSceneName(SceneType sceneType) => (ConfigSettings.Settings.aioBuild, sceneType) switch
    {
        (true, SceneType.HOME) => "AIO_0_Home",
        (true, _) => "AIO_1_Game",
        (false, SceneType.HOME) => "STD_1_Home",
        (false, _) => "STD_2_Game",
    };

    /// <summary>Home also in the splash, which is neither.</summary>
    public static SceneType GetCurrentSceneType() =>
        Scenes.ActiveName == GetSceneName(SceneType.GAME) ? SceneType.GAME : SceneType.HOME;

    public void LoadScene(SceneType sceneType, Callback? callback)
    {
        LoadingManager.Instance.ClearLoading();
        Scenes.Load(GetSceneName(sceneType));
        callback?.Invoke();
    }
}
