namespace Corvelle.Engine;

/// <summary>Loads scenes by name and finds objects in the loaded ones.</summary>
public sealed class Scenes
{
    private readonly Dictionary<string, Func<IEnumerable<SceneObject>>> _builders = [];
    private Scene? _active;
    private SceneLoad? _pending;

    /// <summary>Raised with the old and the new scene after a load, also if the same scene was loaded again. The first scene has no old one.</summary>
    public event Action<Scene?, Scene>? ActiveChanged;

    public static Scenes Instance => Services.Get<Scenes>();

    public static Scene Active => Instance._active ?? throw new InvalidOperationException("No scene is loaded yet.");

    /// <summary>Null before the first scene.</summary>
    public static string? ActiveName => Instance._active?.Name;

    /// <summary>True if a requested scene will replace the active one at the start of the next frame.</summary>
    public static bool IsChanging => Instance._pending != null;

    /// <summary>Objects that outlive every scene.</summary>
    public Scene Survivors { get; } = new("Survivors");

    /// <summary>Registers a function that builds the root objects of a scene.</summary>
    public static void Define(string name, Func<IEnumerable<SceneObject>> build) => Instance._builders[name] = build;

    /// <summary>Asks for a scene. It replaces the active one at the start of the next frame; a newer request replaces this one.</summary>
    public static SceneLoad Load(string name)
    {
        if (!Instance._builders.ContainsKey(name))
            throw new ArgumentException($"There is no scene \"{name}\". Define it first.");
        var load = new SceneLoad(name);
        Instance._pending?.Finish();
        Instance._pending = load;
        return load;
    }

    /// <summary>The first object at this path ("Sounds/Sound_ui") in the loaded scenes, or null. A name without a slash is found at any depth.</summary>
    public static SceneObject? Find(string path)
    {
        var (name, rest) = path.Split('/', 2) is [var first, var more] ? (first, more) : (path, null);
        foreach (var root in Roots())
        {
            if (root.Name == name && (rest == null ? root : root.Find(rest)) is { } found)
                return found;
            if (rest == null && FindBelow(root, name) is { } below)
                return below;
        }
        return null;
    }

    /// <summary>The first component of this type on an active object in the loaded scenes, or null. It may be disabled.</summary>
    public static T? First<T>() where T : class => Roots().SelectMany(root => root.GetBelow<T>()).FirstOrDefault();

    internal static IEnumerable<SceneObject> Roots() =>
        Instance._active == null ? Instance.Survivors.Roots : Instance.Survivors.Roots.Concat(Instance._active.Roots);

    internal void Switch()
    {
        if (_pending is not { } load)
            return;
        _pending = null;
        var old = _active;
        old?.End();
        _active = new Scene(load.Name);
        var roots = new List<SceneObject>();
        PlatformLog.Guard($"Scene \"{load.Name}\"", () => roots.AddRange(_builders[load.Name]()));
        _active.Add(roots);
        load.Finish();
        PlatformLog.Guard(nameof(ActiveChanged), () => ActiveChanged?.Invoke(old, _active));
    }

    private static SceneObject? FindBelow(SceneObject above, string name)
    {
        foreach (var child in above.Children)
        {
            if (child.Name == name)
                return child;
            if (FindBelow(child, name) is { } found)
                return found;
        }
        return null;
    }
}
