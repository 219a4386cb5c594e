using Corvelle.Engine;

namespace Corvelle;

internal enum SceneType { HOME, GAME }

/// <summary>Moves between the home and the game scene of the app's flavour.</summary>
internal sealed class SceneService : VantorComponent
{
    public const string STANDALONE_HOME_SCENE_NAME = "STD_1_Home";
    public const string STANDALONE_GAME_SCENE_NAME = "STD_2_Game";
    public const string AIO_HOME_SCENE_NAME = "AIO_0_Home";
    public const string AIO_GAME_SCENE_NAME = "AIO_1_Game";

    /// <summary>Seconds of darkness before and after a change.</summary>
    private const float DarkTime = 0.5f;

    private SceneType _sceneType;
    private bool _isGoingDark;

    public static SceneService Instance => GetOrCreate<SceneService>();

    /// <summary>The present scene is on its way out: nobody would read what opens in it now.</summary>
    public bool IsLeaving => _isGoingDark || Scenes.IsChanging;

    public static string GetSceneName(SceneType sceneType) => (ConfigSettings.Settings.aioBuild, sceneType) switch
    {
        (true, SceneType.HOME) => AIO_HOME_SCENE_NAME,
        (true, _) => AIO_GAME_SCENE_NAME,
        (false, SceneType.HOME) => STANDALONE_HOME_SCENE_NAME,
        (false, _) => STANDALONE_GAME_SCENE_NAME,
    };

    /// <summary>Home also in the splash, which is neither.</summary>
    public static SceneType GetCurrentSceneType() =>
        Scenes.ActiveName == GetSceneName(SceneType.GAME) ? SceneType.GAME : SceneType.HOME;

    /// <summary>A later call takes over, and the callback of this one never comes.</summary>
    /// <param name="callback">In the multi-story app it comes when the new scene is seen, else before that scene exists.</param>
    public void LoadScene(SceneType sceneType, Callback? callback)
    {
        _sceneType = sceneType;
        string name = GetSceneName(sceneType);
        StartRoutine(nameof(LoadScene), ConfigSettings.Settings.aioBuild ? LoadInTheDark(name, callback) : LoadAtOnce(name, callback));
    }

    public void ReloadScene(Callback? callback) => LoadScene(_sceneType, callback);

    public void LoadSceneIfNotAlreadyOnIt(SceneType sceneType, Callback? callback)
    {
        if (Scenes.ActiveName == GetSceneName(sceneType))
            callback?.Invoke();
        else
            LoadScene(sceneType, callback);
    }

    protected override void OnCreate()
    {
        if (KeepOnlyFirst(this) && Owner.Scene != Scenes.Instance.Survivors)
            Owner.SurviveLoads();
    }

    private static async Coroutine LoadAtOnce(string name, Callback? callback)
    {
        LoadingManager.Instance.ClearLoading();
        NavigationService.Instance.Reset();
        Scenes.Load(name);
        callback?.Invoke();
    }

    private async Coroutine LoadInTheDark(string name, Callback? callback)
    {
        Log.Debug($"Launching Scene : {_sceneType}");
        UI_BlackScreen.ShowStatic();
        _isGoingDark = true;
        try
        {
            await Wait.Seconds(DarkTime);
            LoadingManager.Instance.ClearLoading();      // no earlier, or the old scene would be seen once more
            NavigationService.Instance.Reset();
            TextureContentHandler.TexturePoolManager.Instance.Clear();
            Scenes.Load(name);
        }
        finally
        {
            _isGoingDark = false;
        }
        UI_BlackScreen.ShowStatic();
        await Wait.Frame;
        Texture.FreeUnused();                    // nobody sees how long that takes
        UI_BlackScreen.ShowStatic();             // the new scene has its own
        await Wait.Seconds(DarkTime);
        UI_BlackScreen.HideStatic();
        callback?.Invoke();
    }
}
