using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// A node of the scene tree: a name, a rectangle, components that define its behaviour, and children. Trees are built with
/// object initialisers; their components start working when the root is added to a scene.
/// </summary>
public sealed class SceneObject
{
    private List<Routine>? _routines;
    private bool _active = true;

    public SceneObject(string name = "")
    {
        Name = name;
        Rect = new ScreenRect(this);
        Children = new ChildList(this);
        Components = new ComponentList(this);
    }

    public string Name { get; set; }

    public ScreenRect Rect { get; }

    /// <summary>The children in drawing order. A loop runs over a snapshot, so children may be added and removed inside it.</summary>
    public ChildList Children { get; }

    public ComponentList Components { get; }

    public SceneObject? Parent { get; internal set; }

    /// <summary>The scene that contains the object; null until it has been added to one.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>Switches the object on or off. It is only effectively active if all its ancestors are, too: see <see cref="ActiveInTree"/>.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            Layout.Changed(this);
            Refresh();
        }
    }

    public bool ActiveInTree { get; private set; }

    internal bool IsDestroyed { get; private set; }

    /// <summary>The <see cref="Painter.Epoch"/> in which this object or a descendant last changed its appearance.</summary>
    internal long TouchedAt { get; private set; }

    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    /// <summary>The nearest component of this type, on this object or an ancestor.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
        {
            if (at.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>True if the object is active, and neither its own canvas nor one above it is disabled.</summary>
    public bool IsDrawn
    {
        get
        {
            for (var at = this; at != null; at = at.Parent)
            {
                if (at.Get<Canvas>() is { Enabled: false })
                    return false;
            }
            return ActiveInTree;
        }
    }

    /// <summary>All components of this type on this object and its descendants, depth first.</summary>
    /// <param name="inactive">Includes those of inactive objects.</param>
    public IEnumerable<T> GetBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !_active)
            yield break;
        foreach (var component in Components)
        {
            if (component is T found)
                yield return found;
        }
        foreach (var child in Children)
        {
            foreach (var found in child.GetBelow<T>(inactive))
                yield return found;
        }
    }

    /// <summary>The object at a path of names below this one ("Panel/Title"), or null.</summary>
    public SceneObject? Find(string path)
    {
        var (name, rest) = path.Split('/', 2) is [var first, var more] ? (first, more) : (path, null);
        foreach (var child in Children)
        {
            if (child.Name == name && (rest == null ? child : child.Find(rest)) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Moves the object below another one, as its last child. If <paramref name="parent"/> is null, it becomes a root of its scene.</summary>
    /// <param name="keepPlace">Keeps position, scale, rotation and size on the screen or stage.</param>
    public void MoveTo(SceneObject? parent, bool keepPlace = false)
    {
        var (position, scale, rotation, size) = keepPlace ? (Rect.WorldPosition, Rect.WorldScale, Rect.WorldRotation, Rect.Size) : default;
        var scene = parent == null ? Scene : parent.Scene;
        Detach();
        if (parent != null)
            parent.Children.Add(this);
        else
            scene?.Add(this);
        if (!keepPlace)
            return;
        var above = Parent?.Rect.WorldScale ?? Vector2.One;
        Rect.Scale = new(above.X == 0 ? 0 : scale.X / above.X, above.Y == 0 ? 0 : scale.Y / above.Y);
        Rect.Rotation = rotation - (Parent?.Rect.WorldRotation ?? 0);
        Rect.Size = size;
        Rect.WorldPosition = position;
        Layout.Changed(this);                    // a layout group above may still override this
    }

    /// <summary>Keeps the object when its scene ends.</summary>
    public void SurviveLoads()
    {
        if (Parent != null)
            throw new InvalidOperationException($"\"{Name}\" is a child of \"{Parent.Name}\": only a root can outlive its scene.");
        var scenes = Services.Get<Scenes>();
        Scene?.Remove(this);
        scenes.Survivors.Add(this);
    }

    /// <summary>
    /// Destroys the object and its descendants. From now on they get no frames, aren't drawn, and their routines have
    /// stopped. <c>OnDestroy</c> is called at the end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        MarkDestroyed();
        Host.Current.Removals.Add(this);
    }

    /// <summary>Like <see cref="Destroy"/>, but <c>OnDestroy</c> is called immediately.</summary>
    public void DestroyNow()
    {
        if (!IsDestroyed)
            MarkDestroyed();
        Finish();
    }

    /// <inheritdoc cref="Component.StartRoutine(IEnumerator{Wait})"/>
    /// <param name="source">The name that the log shows if the routine throws.</param>
    public Routine? StartRoutine(IEnumerator<Wait> routine, string source = "")
    {
        if (!ActiveInTree || IsDestroyed || Host.Current.IsQuitting)
            return null;
        var started = new Routine(routine, source == "" ? $"\"{Name}\"" : $"{source} on \"{Name}\"");
        _routines ??= [];
        _routines.RemoveAll(static routine => !routine.IsRunning);
        _routines.Add(started);
        Host.Current.Routines.Start(started);
        return started;
    }

    /// <summary>Marks the object as changed in appearance, so that it is redrawn. On a disabled canvas this requests no redraw.</summary>
    internal void Touch()
    {
        if (Scene == null)
            return;
        var painter = Host.Current.Painter;
        for (var at = this; at != null; at = at.Parent)
        {
            if (painter.IsTouched && at.TouchedAt == Painter.Epoch)
                return;
            at.TouchedAt = Painter.Epoch;
            if (at.Get<Canvas>() is { Enabled: false })
                return;
        }
        painter.IsTouched = true;
    }

    /// <summary>Updates <see cref="ActiveInTree"/> here and below, and activates or deactivates the components accordingly.</summary>
    internal void Refresh()
    {
        bool active = _active && !IsDestroyed && Scene != null && (Parent == null || Parent.ActiveInTree);
        if (active != ActiveInTree)
        {
            ActiveInTree = active;
            Touch();
            if (!active)
                StopRoutines();
            foreach (var component in Components)
            {
                if (ActiveInTree != active)
                    break;                       // a handler has switched this object again, and that call has updated the rest
                if (active)
                    component.Wake();
                else
                    component.Sleep();
            }
        }
        foreach (var child in Children)
            child.Refresh();
    }

    internal void Enter(Scene? scene)
    {
        Scene = scene;
        foreach (var child in Children)
            child.Enter(scene);
    }

    internal void Finish()
    {
        ActiveInTree = false;
        foreach (var component in Components)
            component.Finish();
        foreach (var child in Children)
            child.Finish();
    }

    internal void Tell(Action<Component> what)
    {
        foreach (var component in Components)
            what(component);
        foreach (var child in Children)
            child.Tell(what);
    }

    private void MarkDestroyed()
    {
        var parent = Parent;
        Detach();
        Parent = parent;                         // OnDestroy may still access the ancestors
        MarkTree();
    }

    private void MarkTree()
    {
        IsDestroyed = true;
        StopRoutines();
        foreach (var component in Components)
            component.IsDestroyed = true;
        foreach (var child in Children)
            child.MarkTree();
    }

    private void StopRoutines()
    {
        if (_routines is not { Count: > 0 })
            return;
        foreach (var routine in _routines.ToArray())
            routine.Stop();
        _routines.Clear();
    }

    private void Detach()
    {
        Touch();
        Layout.Changed(this);
        if (Parent != null)
            Parent.Children.Take(this);
        else
            Scene?.Remove(this);
        Parent = null;
    }
}
