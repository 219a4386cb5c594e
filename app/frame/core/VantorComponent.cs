using System.Collections.Concurrent;
using System.Reflection;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// The base of every component of the app. Beside the engine's moments it has three that its owner calls by hand,
/// and three that tell of a change once they are registered for.
/// </summary>
internal abstract class VantorComponent : Component
{
    private static readonly ConcurrentDictionary<Type, (bool, bool, bool)> _overriddenHandlers = new();

    private static readonly Loaded<Json> _rootConfigNode = new(LoadRootConfig);

    /// <summary>The series that an app with one game belongs to; empty when it isn't known. Letter case counts.</summary>
    public static string GetUniverseName(string? appName) =>
        appName is null or "Main" || !VantorStaticDatas.GetAllAppNames().Contains(appName) ? "" : VantorStaticDatas.GetUniverseName(appName);

    public static string GetUniverseName() => GetUniverseName(ConfigSettings.Settings.appName);

    public static List<string> GetAppNamesFromUniverse(string? universeName) => VantorStaticDatas.GetAppNamesFromUniverse(universeName);

    public static string GetConfigFilePath(string name) =>
        $"{name}_{(ConfigSettings.Settings.testBuild ? ConfigFilesService.BUILD_TEST : ConfigFilesService.BUILD_PROD)}";

    /// <summary>The settings that all rooms share. They are read once; until then the callback has to wait, and it never comes when there are none.</summary>
    public static Json GetConfigRootJSONNode(Action<Json>? callback)
    {
        _rootConfigNode.Tell(root =>
        {
            if (root != null)
                callback?.Invoke(root);
        });
        return _rootConfigNode.Value ?? Json.None;
    }

    public virtual void ManualStart() { }

    public virtual void ManualStop() { }

    public virtual void ManualUpdate() { }

    /// <summary>
    /// The one component of this type. The first to ask makes it, on an object of its own that outlives scenes;
    /// while the program ends, that object stays without life.
    /// </summary>
    protected static T GetOrCreate<T>(string? name = null) where T : VantorComponent, new()
    {
        if (Services.Find<T>() is { } living)
            return living;
        var made = new T();
        Services.Set(made);
        var home = new SceneObject(name ?? typeof(T).Name) { Components = { made } };
        if (!Host.Current.IsQuitting)
            home.SurviveLoads();
        return made;
    }

    /// <summary>The one component of this type in the scene. The first to ask makes it, on an object of its own that ends with the scene.</summary>
    protected static T GetOrCreateInScene<T>() where T : VantorComponent, new()
    {
        if (Services.Find<T>() is { } living)
            return living;
        var made = new T();
        Services.Set(made);
        return AddToScene(made);
    }

    /// <summary>Gives a component an object of its own in the scene.</summary>
    protected static T AddToScene<T>(T component) where T : VantorComponent
    {
        var scene = Scenes.ActiveName == null ? Scenes.Instance.Survivors : Scenes.Active;
        scene.Add(new SceneObject(typeof(T).Name) { Components = { component } });
        return component;
    }

    /// <summary>For the creation of a component that there is one of: the first takes the place, a later one ends its object.</summary>
    /// <returns>Whether it has the place.</returns>
    protected static bool KeepOnlyFirst<T>(T component) where T : VantorComponent
    {
        if (Services.Find<T>() is { } first && first != component)
        {
            component.Owner.Destroy();
            return false;
        }
        Services.Set(component);
        return true;
    }

    // Who has one of these handlers is told from its creation on.

    protected virtual void OnCurrentActiveProfileChangeEventHandler() { }

    protected virtual void OnLocalizeEventHandler() { }

    protected virtual void OnAccessibilityChangeEventHandler() { }

    protected sealed override void OnWake()
    {
        var (handlesProfile, handlesLanguage, handlesAccessibility) = _overriddenHandlers.GetOrAdd(GetType(), static type =>
            (Has(type, nameof(OnCurrentActiveProfileChangeEventHandler)), Has(type, nameof(OnLocalizeEventHandler)), Has(type, nameof(OnAccessibilityChangeEventHandler))));
        if (handlesProfile)
            RegisterOnCurrentActiveProfileChangeEvent();
        if (handlesLanguage)
            RegisterOnLocalizeEvent();
        if (handlesAccessibility)
            RegisterOnAccessibilityChangeEvent();
    }

    private static bool Has(Type type, string handler) => type.GetMethod(handler, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(VantorComponent);

    protected void RegisterOnCurrentActiveProfileChangeEvent()
    {
        UnregisterOnCurrentActiveProfileChangeEvent();
        SavesManager.Instance.onSwitchActiveProfile += OnCurrentActiveProfileChangeEventHandler;
        WhenDestroyed(UnregisterOnCurrentActiveProfileChangeEvent);
    }

    protected void UnregisterOnCurrentActiveProfileChangeEvent() => SavesManager.Instance.onSwitchActiveProfile -= OnCurrentActiveProfileChangeEventHandler;

    protected void RegisterOnLocalizeEvent()
    {
        UnregisterOnLocalizeEvent();
        i18n.GetInstance().OnLanguageChangeEvent += OnLocalizeEventHandler;
        WhenDestroyed(UnregisterOnLocalizeEvent);
    }

    protected void UnregisterOnLocalizeEvent() => i18n.GetInstance().OnLanguageChangeEvent -= OnLocalizeEventHandler;

    protected void RegisterOnAccessibilityChangeEvent()
    {
        UnregisterOnAccessibilityChangeEvent();
        Accessibility.Instance.OnChangeEvent += OnAccessibilityChangeEventHandler;
        WhenDestroyed(UnregisterOnAccessibilityChangeEvent);
    }

    protected void UnregisterOnAccessibilityChangeEvent() => Accessibility.Instance.OnChangeEvent -= OnAccessibilityChangeEventHandler;

    private static async Coroutine<Json?> LoadRootConfig()
    {
        Log.Debug("Loading Corvelle Config file");
        using var cover = LoadingManager.Instance.Cover();
        var root = await ConfigFilesService.Instance.GetConfigJSON("default_config");
        if (!root.HasValue)
            return null;
        Log.Debug("corvelle config file loaded", root.ToString());
        return root;
    }
}
