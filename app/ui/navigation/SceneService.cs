using Corvelle.Engine;

namespace Corvelle;

internal enum SceneType { HOME, GAME }

/// <summary>Changes between the home scene and the game scene. The multi-story app and the single-story app have different ones.</summary>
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

    /// <summary>The current scene is about to be replaced: a popup that opens in it now would disappear unread.</summary>
    public bool IsLeaving => _isGoingDark || Scenes.IsChanging;

    public static string GetSceneName(SceneType sceneType) => (ConfigSettings.Settings.aioBuild, sceneType) switch
    {
        (true, SceneType.HOME) => AIO_HOME_SCENE_NAME,
        (true, _) => AIO_GAME_SCENE_NAME,
        (false, SceneType.HOME) => STANDALONE_HOME_SCENE_NAME,
        (false, _) => STANDALONE_GAME_SCENE_NAME,
    };

    /// <summary>Returns HOME also for the splash scene, which is neither of the two.</summary>
    public static SceneType GetCurrentSceneType() =>
        Scenes.ActiveName == GetSceneName(SceneType.GAME) ? SceneType.GAME : SceneType.HOME;

    /// <summary>Loads a scene. If this is called again before that is done, the first callback is never called.</summary>
    /// <param name="callback">Called when the new scene is visible; in the single-story app already before that scene exists.</param>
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
            LoadingManager.Instance.ClearLoading();      // not before the screen is dark, or the old scene would be visible again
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
        Texture.FreeUnused();                    // done here because the dark screen hides how long it takes
        UI_BlackScreen.ShowStatic();             // the new scene has its own dark screen
        await Wait.Seconds(DarkTime);
        UI_BlackScreen.HideStatic();
        callback?.Invoke();
    }
}
