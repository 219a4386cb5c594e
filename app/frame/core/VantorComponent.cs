using System.Collections.Concurrent;
using System.Reflection;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>
/// Base class of all components of the app. It adds three methods that the owner of a component calls itself (ManualStart, ManualStop, ManualUpdate),
/// and three handlers for changes of profile, language and accessibility settings.
/// </summary>
internal abstract class VantorComponent : Component
{
    private static readonly ConcurrentDictionary<Type, (bool, bool, bool)> _overriddenHandlers = new();

    private static readonly Loaded<Json> _rootConfigNode = new(LoadRootConfig);

    /// <summary>Universe of a single-story app; empty if the app is unknown. The name is case-sensitive.</summary>
    public static string GetUniverseName(string? appName) =>
        appName is null or "Main" || !VantorStaticDatas.GetAllAppNames().Contains(appName) ? "" : VantorStaticDatas.GetUniverseName(appName);

    public static string GetUniverseName() => GetUniverseName(ConfigSettings.Settings.appName);

    public static List<string> GetAppNamesFromUniverse(string? universeName) => VantorStaticDatas.GetAppNamesFromUniverse(universeName);

    public static string GetConfigFilePath(string name) =>
        $"{name}_{(ConfigSettings.Settings.testBuild ? ConfigFilesService.BUILD_TEST : ConfigFilesService.BUILD_PROD)}";

    /// <summary>
    /// Returns the app's main configuration document, or <see cref="Json.None"/> until it is loaded.
    /// The callback runs as soon as it is loaded, and never if that fails.
    /// </summary>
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
    /// Returns the only component of this type. The first call creates it, on an object of its own that survives scene changes.
    /// While the program is quitting, this object isn't added to any scene, so that the component stays inactive.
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

    /// <summary>Returns the scene's only component of this type. The first call creates it, on a new object that is destroyed with the scene.</summary>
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

    /// <summary>
    /// Call this in OnCreate of a component of which there must be only one. It
    /// registers the first instance, and destroys the object of any later one.
    /// </summary>
    /// <returns>True if this instance is the registered one.</returns>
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

    // A component that overrides one of these handlers is registered for the event automatically when it is created.

    protected virtual void OnCurrentActiveProfileChangeEventHandler() { }

    protected virtual void OnLocalizeEventHandler() { }

    protected virtual void OnAccessibilityChangeEventHandler() { }

    protected sealed override void OnWake()
    {
        var (handlesProfile, handlesLanguage, handlesAccessibility) = _overriddenHandlers.GetOrAdd(GetType(), static type =>
            (Has(type, nameof(OnCurrentActiveProfileChangeEventHandler)),
                Has(type, nameof(OnLocalizeEventHandler)), Has(type, nameof(OnAccessibilityChangeEventHandler))));
        if (handlesProfile)
            RegisterOnCurrentActiveProfileChangeEvent();
        if (handlesLanguage)
            RegisterOnLocalizeEvent();
        if (handlesAccessibility)
            RegisterOnAccessibilityChangeEvent();
    }

    private static bool Has(Type type, string handler) =>
        type.GetMethod(handler, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(VantorComponent);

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
