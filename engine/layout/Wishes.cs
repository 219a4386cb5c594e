/*
 * Answers size queries in two steps: the width first, then the height for a given width, since
 * wrapped content can depend on it. Both try a chain of sources, in which an aspect fitter ranks
 * between element and group, and raise the result to the element's minimum. Answers are stored
 * through a reference to the rectangle's Wish, so later calls skip the measuring until that is
 * reset.
 */
namespace Corvelle.Engine;

/// <summary>How large an object wants to be: what its element says, else its group, else its text or picture, else the size the program gave it.</summary>
internal static class Wishes
{
    public static Extent Width(SceneObject of, ChildSize how)
    {
        var element = Element(of);
        var fitter = Fitter(of, LeadingSide.Height);
        var own = of.Rect.OwnSize;
        // Keep bypasses the cache and the element: only a fitter can override the program's own
        // size.
        if (how == ChildSize.Keep)
            return new() { Wanted = fitter?.Fit(own).X ?? own.X };
        ref var known = ref of.Rect.Wish;
        if (float.IsNaN(known.Width))
        {
            // Each source is asked only if those before it gave null, so a preferred width spares
            // measuring the group or content.
            float wanted = element?.PreferredWidth
                ?? fitter?.Fit(new(0, element?.PreferredHeight ?? own.Y)).X
                ?? Group(of)?.PreferredWidth()
                ?? Content(of, static (content, _) => content.PreferredWidth, 0)
                ?? own.X;
            known.Width = Math.Max(wanted, element?.MinWidth ?? 0);
        }
        // A fitted width is its own minimum, as shrinking it would break the ratio to the height.
        return fitter != null
            ? new() { Wanted = known.Width, Min = known.Width }
            : new() { Wanted = known.Width, Min = element?.MinWidth ?? 0, Flexible = element?.FlexibleWidth ?? 1 };
    }

    public static Extent Height(SceneObject of, float width, ChildSize how)
    {
        var element = Element(of);
        var fitter = Fitter(of, LeadingSide.Width);
        if (how == ChildSize.Keep)
            return new() { Wanted = fitter?.Fit(new(width, 0)).Y ?? of.Rect.OwnSize.Y };
        ref var known = ref of.Rect.Wish;
        // Only the latest width is remembered; asking for 200, 300 and 200 again measures three
        // times.
        if (known.ForWidth != width)
        {
            float wanted = element?.PreferredHeight
                ?? fitter?.Fit(new(width, 0)).Y
                ?? Group(of)?.PreferredHeight(width)
                ?? Content(of, static (content, width) => content.PreferredHeight(width), width)
                ?? of.Rect.OwnSize.Y;
            known.Height = Math.Max(wanted, element?.MinHeight ?? 0);
            known.ForWidth = width;
        }
        return fitter != null
            ? new() { Wanted = known.Height, Min = known.Height }
            : new() { Wanted = known.Height, Min = element?.MinHeight ?? 0, Flexible = element?.FlexibleHeight ?? 1 };
    }

    private static LayoutElement? Element(SceneObject of) => of.Get<LayoutElement>() is { Enabled: true } element ? element : null;

    private static LayoutGroup? Group(SceneObject of) => of.Get<LayoutGroup>() is { Enabled: true } group ? group : null;

    private static AspectFitter? Fitter(SceneObject of, LeadingSide leads) =>
        of.Get<AspectFitter>() is { IsUsable: true } fitter && fitter.Leads == leads ? fitter : null;

    /// <summary>
    /// The largest answer wins: 120 and 80 give 120. Null, unlike 0, lets the caller fall back to
    /// the own size.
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
                // A component that throws is left out, and the others still count.
                PlatformLog.Error($"{component.GetType().Name} on \"{of.Name}\"", exception);
            }
        }
        return most;
    }
}

/// <summary>What an object last answered, so that it is asked again only after a change.</summary>
internal struct Wish()
{
    /// <summary>
    /// NaN means not yet measured. It equals no width, so the first height query always measures;
    /// default(Wish) would instead pass for a known size of 0.
    /// </summary>
    public float Width = float.NaN, Height = float.NaN, ForWidth = float.NaN;
}
