namespace Corvelle.Engine;

/// <summary>
/// Keeps sizes and places in line with the layout groups above them: once a frame, or earlier when one is read.
/// What changed is marked together with the way to it from the root, so only that is visited.
/// </summary>
public static class Layout
{
    /// <summary>Brings everything on the screen up to date now. Costs nothing when nothing changed.</summary>
    public static void Settle()
    {
        var host = Host.Current;
        if (!host.IsLayoutDue)
            return;
        foreach (var root in Scenes.Roots())
        {
            if (root.Active)
                Run(root);
        }
        host.IsLayoutDue = false;
    }

    /// <summary>An object may want another size, or its group has to arrange it anew.</summary>
    public static void Changed(SceneObject where)
    {
        where.Rect.CachedSize = new();
        if (HasWork(where))
            Mark(where);
        else if (where.Rect.HasPendingLayout)
            MarkWay(where.Parent, where);        // a tree with work of its own has come here
        var at = where;
        while (at.Parent is { } parent && parent.Get<LayoutGroup>() is { Enabled: true })
        {
            parent.Rect.CachedSize = new();
            Mark(parent);
            at = parent;
        }
    }

    /// <summary>Brings the place of one object up to date, also when it is switched off or not in a scene yet.</summary>
    internal static void Settle(SceneObject target)
    {
        if (!target.ActiveInTree)
            SettleHidden(target);
        else if (Host.Current.IsLayoutDue)
            Settle();
    }

    /// <summary>An object has another size: what it arranges must follow.</summary>
    internal static void Resized(SceneObject where)
    {
        if (HasWork(where))
            Mark(where);
    }

    /// <summary>Before a component is switched on or off.</summary>
    internal static void Switching(Component component)
    {
        if (component is not (LayoutGroup or LayoutElement or AspectFitter or IContentSize) || component.Owner == null)
            return;
        // What is switched off leaves everything as it is: so it has to be right.
        if (component is LayoutGroup or AspectFitter && component.Enabled)
            Settle(component.Owner);
        Changed(component.Owner);
    }

    // A switched-off object takes no part in the layout above it. It is the root of a layout of its own.
    private static void SettleHidden(SceneObject at)
    {
        if (at.Parent != null)
            SettleHidden(at.Parent);
        if (at.Parent == null || !at.Active)
            Run(at);
    }

    private static void Run(SceneObject root)
    {
        if (!root.Rect.HasPendingLayout || root.Rect.IsSettling)
            return;
        root.Rect.IsSettling = true;
        Visit(root);
        root.Rect.IsSettling = false;
    }

    private static void Visit(SceneObject at)
    {
        if (at.Rect.IsDue)
        {
            bool isArranged = at.Active && at.Parent?.Get<LayoutGroup>() is { Enabled: true };
            if (!isArranged && at.Get<AspectFitter>() is { IsUsable: true } fitter)
                at.Rect.Fit(fitter);
            if (at.Get<LayoutGroup>() is { Enabled: true } group)
                group.Arrange();
            at.Rect.IsDue = false;
        }
        foreach (var child in at.Children)
        {
            if (child.Active && child.Rect.HasPendingLayout)
                Visit(child);
        }
        at.Rect.HasPendingLayout = false;                 // last: what is resized on the way marks no further up than here
    }

    private static bool HasWork(SceneObject at)
    {
        foreach (var component in at.Components)
        {
            if (component is LayoutGroup or AspectFitter)
                return true;
        }
        return false;
    }

    private static void Mark(SceneObject at)
    {
        at.Rect.IsDue = true;
        at.Rect.HasPendingLayout = true;
        MarkWay(at.Parent, at);
    }

    private static void MarkWay(SceneObject? above, SceneObject from)
    {
        for (; above is { Rect.HasPendingLayout: false }; above = above.Parent)
            above.Rect.HasPendingLayout = true;
        if ((from.Parent ?? from).Scene != null)
            Host.Current.IsLayoutDue = true;
    }
}
