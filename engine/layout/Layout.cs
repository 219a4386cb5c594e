namespace Corvelle.Engine;

/// <summary>
/// Updates sizes and positions in layout groups: once a frame, or earlier if one of them is read. Changed objects are
/// marked together with their ancestors, so that a layout pass visits only these.
/// </summary>
public static class Layout
{
    /// <summary>Runs a layout pass now, if anything has changed.</summary>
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

    /// <summary>Call when the preferred size of an object may have changed, or when its group has to arrange it again.</summary>
    public static void Changed(SceneObject where)
    {
        where.Rect.CachedSize = new();
        if (HasWork(where))
            Mark(where);
        else if (where.Rect.HasPendingLayout)
            MarkWay(where.Parent, where);        // an object with pending layout below it was added here
        var at = where;
        while (at.Parent is { } parent && parent.Get<LayoutGroup>() is { Enabled: true })
        {
            parent.Rect.CachedSize = new();
            Mark(parent);
            at = parent;
        }
    }

    /// <summary>Updates the layout before the position or size of an object is read, even if it is inactive or not in a scene yet.</summary>
    internal static void Settle(SceneObject target)
    {
        if (!target.ActiveInTree)
            SettleHidden(target);
        else if (Host.Current.IsLayoutDue)
            Settle();
    }

    /// <summary>Call when an object has got another size, so that its own layout group arranges the children again.</summary>
    internal static void Resized(SceneObject where)
    {
        if (HasWork(where))
            Mark(where);
    }

    /// <summary>Call before a component is enabled or disabled.</summary>
    internal static void Switching(Component component)
    {
        if (component is not (LayoutGroup or LayoutElement or AspectFitter or IContentSize) || component.Owner == null)
            return;
        // A disabled group or fitter leaves its last result in place, so this has to be up to date.
        if (component is LayoutGroup or AspectFitter && component.Enabled)
            Settle(component.Owner);
        Changed(component.Owner);
    }

    // Layout groups ignore inactive children, so an inactive object is laid out separately, as a root.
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
        at.Rect.HasPendingLayout = false;                 // reset last, so that objects resized meanwhile mark ancestors only up to here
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
