/*
 * Tells an Arrangement how much room a child wants, one axis at a time. Width comes first, because
 * Height needs the width that the child was then given. Both let a usable fitter decide first,
 * then ChildSize.Keep, and only then look up or compute a preferred size. That result stays in the
 * object's CachedSize until Layout.Changed resets it.
 */
namespace Corvelle.Engine;

/// <summary>Preferred sizes: from the object's layout element, or else its layout group, its text or picture, or the size set by the program.</summary>
internal static class PreferredSizes
{
    public static Extent Width(SceneObject of, ChildSize how)
    {
        var element = Element(of);
        // Checked before Keep, so the ratio wins over a set width: with a ratio of 2 and a height
        // of 50, the width is 100. A fixed extent has no flexible share and no spare, so Fit
        // leaves it alone.
        if (Fitter(of) is { Leads: LeadingSide.Height } fitter)
            return Extent.Fixed(fitter.Fit(new(0, LeadingHeight(of, element))).X);
        if (how == ChildSize.Keep)
            return Extent.Fixed(of.Rect.OwnSize.X);
        ref var known = ref of.Rect.CachedSize;
        if (float.IsNaN(known.Width))
        {
            float wanted = element?.PreferredWidth
                ?? Group(of)?.PreferredWidth()
                ?? Content(of, static (content, _) => content.PreferredWidth, 0)
                ?? of.Rect.OwnSize.X;
            // Raised to the minimum, so Wanted is not below Min when Share subtracts them:
            // preferred 80 with minimum 100 gives 100.
            known.Width = Math.Max(wanted, element?.MinWidth ?? 0);
        }
        return new() { Wanted = known.Width, Min = element?.MinWidth ?? 0, Flexible = element?.FlexibleWidth ?? 1 };
    }

    public static Extent Height(SceneObject of, float width, ChildSize how)
    {
        var element = Element(of);
        if (Fitter(of) is { } fitter)
            return Extent.Fixed(fitter.Leads == LeadingSide.Width ? fitter.Fit(new(width, 0)).Y : LeadingHeight(of, element));
        if (how == ChildSize.Keep)
            return Extent.Fixed(of.Rect.OwnSize.Y);
        ref var known = ref of.Rect.CachedSize;
        // Holds the height for one width only. NaN differs from every number, so a reset cache is
        // computed too.
        if (known.ForWidth != width)
        {
            float wanted = element?.PreferredHeight
                ?? Group(of)?.PreferredHeight(width)
                ?? Content(of, static (content, width) => content.PreferredHeight(width), width)
                ?? of.Rect.OwnSize.Y;
            known.Height = Math.Max(wanted, element?.MinHeight ?? 0);
            known.ForWidth = width;
        }
        return new() { Wanted = known.Height, Min = element?.MinHeight ?? 0, Flexible = element?.FlexibleHeight ?? 1 };
    }

    // Widths are computed first, so a height that determines the width must not depend on it.
    private static float LeadingHeight(SceneObject of, LayoutElement? element) =>
        Math.Max(element?.PreferredHeight ?? of.Rect.OwnSize.Y, element?.MinHeight ?? 0);

    private static LayoutElement? Element(SceneObject of) => of.Get<LayoutElement>() is { Enabled: true } element ? element : null;

    private static LayoutGroup? Group(SceneObject of) => of.Get<LayoutGroup>() is { Enabled: true } group ? group : null;

    private static AspectFitter? Fitter(SceneObject of) => of.Get<AspectFitter>() is { IsUsable: true } fitter ? fitter : null;

    /// <summary>
    /// Takes the largest answer, at least 0. Null if no component answers, so that the caller falls
    /// back to OwnSize.
    /// </summary>
    private static float? Content(SceneObject of, Func<IContentSize, float, float> ask, float width)
    {
        float? most = null;
        foreach (var component in of.Components)
        {
            if (component is not IContentSize { HasContentSize: true } content || !component.Enabled)
                continue;
            try
            {
                most = Math.Max(most ?? 0, ask(content, width));
            }
            catch (Exception exception)
            {
                // A component that throws is skipped; the others still count.
                component.Report(exception);
            }
        }
        return most;
    }
}

/// <summary>The cached preferred size of an object, so that it is only computed again after a change.</summary>
internal struct CachedSize()
{
    /// <summary>
    /// NaN means not computed yet. Reset with new(), as default would skip these initializers and
    /// leave zeros that pass for known sizes.
    /// </summary>
    public float Width = float.NaN, Height = float.NaN, ForWidth = float.NaN;
}
