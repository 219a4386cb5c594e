/*
 * Turns words, indexes and numbers into direct changes of labels, rectangles and scene objects,
 * and calculates scroll positions and camera bounds without applying them. Words go through a
 * switch or a table whose fallback is the object's present value. Both kinds of restart take their
 * final state from StateFor, and both scroll methods share PositionOf and differ only in the push.
 * Nothing is remembered between calls, so they need no particular order.
 */
using System.Drawing;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Methods that change parts of the interface by keywords, which come from layouts and stories. An unknown keyword changes nothing.</summary>
internal static partial class ExtensionMethods
{
    /// <summary>
    /// Fractions of the whole scroll range, not distances: 0.1 moves the result by a tenth of the
    /// way from bottom to top.
    /// </summary>
    private const float PushForPlainLists = 0.1f, PushForPages = 0.2f;

    /// <summary>
    /// Keys match only in lower case. Words without a vertical part, such as "left", centre the
    /// text vertically.
    /// </summary>
    private static readonly Dictionary<string, TextAlignment> _alignments = new()
    {
        ["topleft"] = new(VerticalAlignment.Top, HorizontalAlignment.Left),
        ["top"] = new(VerticalAlignment.Top, HorizontalAlignment.Center),
        ["topright"] = new(VerticalAlignment.Top, HorizontalAlignment.Right),
        ["topflush"] = new(VerticalAlignment.Top, HorizontalAlignment.Flush),
        ["topgeo"] = new(VerticalAlignment.Top, HorizontalAlignment.Geometric),
        ["left"] = new(VerticalAlignment.Middle, HorizontalAlignment.Left),
        ["center"] = new(VerticalAlignment.Middle, HorizontalAlignment.Center),
        ["right"] = new(VerticalAlignment.Middle, HorizontalAlignment.Right),
        ["justified"] = new(VerticalAlignment.Middle, HorizontalAlignment.Justified),
        ["centergeo"] = new(VerticalAlignment.Middle, HorizontalAlignment.Geometric),
        ["bottomleft"] = new(VerticalAlignment.Bottom, HorizontalAlignment.Left),
        ["bottomright"] = new(VerticalAlignment.Bottom, HorizontalAlignment.Right),
        ["baseleft"] = new(VerticalAlignment.Baseline, HorizontalAlignment.Left),
        ["baseright"] = new(VerticalAlignment.Baseline, HorizontalAlignment.Right),
        ["midleft"] = new(VerticalAlignment.Midline, HorizontalAlignment.Left),
        ["midright"] = new(VerticalAlignment.Midline, HorizontalAlignment.Right),
    };

    /// <summary>Destroys the objects of all items, and clears the list.</summary>
    public static void DestroyAll<T>(this List<T> items) where T : Component
    {
        // The list is emptied only after the loop, because changing a List while it is enumerated
        // makes the next step throw.
        foreach (var item in items)
            item.Owner.Destroy();
        items.Clear();
    }

    public static void SetTextToLabels(this Label?[]? labels, string text)
    {
        // A missing array counts as an empty one, and empty slots are skipped, so callers can pass
        // optional labels unchecked.
        foreach (var label in labels ?? [])
            label?.Text = text;
    }

    public static void SetTextSizeToLabels(this Label?[]? labels, float fontSize)
    {
        foreach (var label in labels ?? [])
        {
            label?.Size = fontSize;
            // The upper limit follows the size, so that an earlier limit doesn't stay behind with
            // another value.
            label?.MaxSize = fontSize;
        }
    }

    /// <summary>
    /// An unknown word, null or a different case such as "Hide" ends in the last arm, which writes
    /// the present state back.
    /// </summary>
    public static void SetVisibility(this SceneObject item, string? word) => item.Active = word switch
    {
        "enabled" or "true" or "visible" or "show" or "shown" => true,
        "false" or "disabled" or "hide" or "invisible" or "hidden" => false,
        _ => item.Active,
    };

    /// <summary>
    /// Affects direct children only. An index that no child has, such as -1, deactivates all of
    /// them.
    /// </summary>
    public static void SetActiveChildOnly(this SceneObject parent, int childIndex)
    {
        for (int i = 0; i < parent.Children.Count; i++)
            parent.Children[i].Active = i == childIndex;
    }

    /// <summary>Disables and enables a component, to restart it.</summary>
    /// <param name="forceDisplayState">State afterwards: 1 enabled, -1 disabled, otherwise as before.</param>
    public static void ForceRefreshComponent(this Component? component, int forceDisplayState)
    {
        if (component == null)
            return;
        // Has to be read before the switching below, which would overwrite it.
        bool before = component.Enabled;
        // Off comes first so that the next line is a real change from disabled to enabled, even if
        // the component was enabled. With 0, a disabled component goes off, on and off again.
        component.Enabled = false;
        component.Enabled = true;
        component.Enabled = StateFor(forceDisplayState, before);
    }

    public static void ForceRefreshObject(this Component? component, int forceDisplayState) => component?.Owner.ForceRefreshObject(forceDisplayState);

    /// <summary>
    /// Restarts the whole object through its Active state, and so reaches more than the single
    /// component that ForceRefreshComponent switches.
    /// </summary>
    public static void ForceRefreshObject(this SceneObject? item, int forceDisplayState)
    {
        if (item == null)
            return;
        bool before = item.Active;
        item.Active = false;
        item.Active = true;
        item.Active = StateFor(forceDisplayState, before);
    }

    /// <summary>Moves the pivot to a side or corner; the rectangle stays where it is.</summary>
    public static void SetPivotAligment(this ScreenRect rect, string? word)
    {
        // A word for one side changes one coordinate and keeps the other: "top" turns (0.3, 0.2)
        // into (0.3, 1), whereas "topleft" sets both.
        var pivot = rect.Pivot;
        rect.MovePivot(word switch
        {
            "center" => new(0.5f),
            "topleft" => new(0, 1),
            "top" => pivot with { Y = 1 },
            "topright" => new(1, 1),
            "left" => pivot with { X = 0 },
            "right" => pivot with { X = 1 },
            "bottomleft" => new(0, 0),
            "bottom" => pivot with { Y = 0 },
            "bottomright" => new(1, 0),
            "center-horizontal" => pivot with { X = 0.5f },
            "center-vertical" => pivot with { Y = 0.5f },
            _ => pivot,
        });
    }

    /// <returns>The alignment of that name; the label's own for an unknown one.</returns>
    public static TextAlignment ToTextAlignment(this Label label, string? word) => _alignments.GetValueOrDefault(word ?? "", label.Alignment);

    public static void SetLeft(this ScreenRect rect, float value) => rect.Left = value;

    public static void SetRight(this ScreenRect rect, float value) => rect.Right = value;

    public static void SetTop(this ScreenRect rect, float value) => rect.Top = value;

    public static void SetBottom(this ScreenRect rect, float value) => rect.Bottom = value;

    /// <summary>How far a list has to be scrolled to show one of its children: 1 is its top.</summary>
    public static float GetVerticalNormalizedPositionToBringChildIntoView(this ScrollView scrollView, SceneObject child) =>
        PositionOf(child, scrollView.Owner, scrollView.Content, PushForPlainLists);

    public static float GetVerticalNormalizedPositionToBringChildIntoView(this AIOVerticalScrollRect scrollView, SceneObject child) =>
        PositionOf(child, scrollView.Owner, scrollView.content.Owner, PushForPages);

    /// <summary>What a camera sees of the stage.</summary>
    public static RectangleF OrthographicBounds(this Camera camera)
    {
        // HalfHeight is doubled to get the full height, and the ratio scales it to the width: 5
        // and a ratio of 0.5 give 5 by 10.
        var size = 2 * camera.HalfHeight * new Vector2(Camera.Ratio, 1);
        // The camera's position is the middle of the view, so half the size leads to the corner
        // with the smallest x and y. The Bottom of the returned rectangle is therefore its
        // greatest y.
        var corner = camera.Rect.WorldPosition - size / 2;
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    private static bool StateFor(int forceDisplayState, bool before) => forceDisplayState switch
    {
        1 => true,
        -1 => false,
        _ => before,
    };

    /// <param name="push">Additional scrolling away from the middle, so that the child isn't directly at the edge.</param>
    private static float PositionOf(SceneObject child, SceneObject view, SceneObject content, float push)
    {
        // Both points are converted to the view's coordinates before they are subtracted. The
        // distance is positive if the child lies below the content's position, which has to be at
        // the content's upper edge for 1 to mean the top.
        float distance = view.Rect.FromWorld(content.Rect.WorldPosition).Y - view.Rect.FromWorld(child.Rect.WorldPosition).Y;
        float position = 1 - distance / content.Rect.Height;
        // With a height of 1000 and a push of 0.1, a child 200 below gives 0.8 and then 0.9; one
        // 950 below gives 0.05, and the push to -0.05 is clamped to 0.
        return Math.Clamp(position + (position > 0.5f ? push : -push), 0, 1);
    }
}
