namespace Corvelle.Engine;

/// <summary>A living tree of objects under a name.</summary>
public sealed class Scene(string name)
{
    private SceneObject[] _roots = [];

    public string Name => name;

    /// <summary>The topmost objects, first one drawn first.</summary>
    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Brings a tree to life. Creation happens inside this call.</summary>
    public void Add(SceneObject root)
    {
        Enter(root);
        root.Refresh();
    }

    /// <summary>Brings several trees to life; each can already find the others.</summary>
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
        root.Get<Canvas>()?.Fit();               // also when it is off: what is on it may be measured
        root.Touch();
        Layout.Changed(root);
    }
}
