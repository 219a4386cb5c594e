namespace Corvelle.Engine;

/// <summary>A named set of object trees that are part of the running program.</summary>
public sealed class Scene(string name)
{
    private SceneObject[] _roots = [];

    public string Name => name;

    /// <summary>The root objects, in drawing order unless their canvases set another one.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Adds a tree. The <c>OnCreate</c> of its active components is called within this call.</summary>
    public void Add(SceneObject root)
    {
        Enter(root);
        root.Refresh();
    }

    /// <summary>Adds several trees. All are in the scene before the first <c>OnCreate</c> is called, so that they can find each other.</summary>
    internal void Add(IReadOnlyList<SceneObject> roots)
    {
        foreach (var root in roots)
            Enter(root);
        foreach (var root in roots)
            root.Refresh();
    }

    internal void Remove(SceneObject root) => _roots = [.. _roots.Where(item => item != root)];

    internal void End()
    {
        foreach (var root in _roots)
            root.DestroyNow();
    }

    private void Enter(SceneObject root)
    {
        _roots = [.. _roots, root];
        root.Enter(this);
        root.Rect.Follow();
        root.Get<Canvas>()?.Fit();               // even if disabled, because objects on it may be measured
        root.Touch();
        Layout.Changed(root);
    }
}
