/*
 * Moves a scroll view step by step until the child of its content that holds the current selection
 * is in view. In each frame OnFrame finds that child with ItemOf, and Follow covers part of the
 * way until _hasArrived is set. The subclasses set the axis and the depth of the search.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Added to an object with a <see cref="ScrollView"/>: scrolls until the selected item is in view.</summary>
internal abstract class ScrollToSelected(int axis) : Component
{
    internal float scrollSpeed = 10;

    private ScrollView? _scrollRect;
    private bool _hasArrived;

    public SceneObject? LastSelected { get; private set; }

    /// <summary>How many levels below the content the selected object may be.</summary>
    protected abstract int Depth { get; }

    protected override void OnCreate() => _scrollRect = Owner.Get<ScrollView>();

    protected override void OnFrame()
    {
        if (_scrollRect == null || ItemOf(Selection.Current, _scrollRect.Content) is not { } item)
        {
            // Once the item is forgotten, selecting it again later scrolls to it again.
            LastSelected = null;
            return;
        }
        if (item != LastSelected)
            _hasArrived = false;                 // scrolls to each item only once, so that the reader can scroll away from it
        LastSelected = item;
        if (!_hasArrived)
            Follow(_scrollRect, item.Rect);
    }

    /// <summary>
    /// Climbs to the direct child of the content, so that a button inside a row brings the whole
    /// row into view.
    /// </summary>
    private SceneObject? ItemOf(SceneObject? selected, SceneObject content)
    {
        for (int depth = 0; depth < Depth && selected != null; depth++, selected = selected.Parent)
        {
            if (selected.Parent == content)
                return selected;
        }
        return null;
    }

    private void Follow(ScrollView list, ScreenRect item)
    {
        var place = list.NormalizedPosition;
        float view = Rect.Size[axis], range = list.Content.Rect.Size[axis] - view;
        if (range <= 0)
            return;
        float low = list.Content.Rect.FromWorld(item.WorldCenter)[axis] - item.Size[axis] / 2;
        float now = place[axis] * range;
        // Moves no further than needed: with a view of 400, a range of 600 and an item from 700 to
        // 800, a place of 0 becomes 400. For an item longer than the view, Min keeps the limits in
        // order, and the goal is its low edge.
        float goal = Math.Clamp(now, Math.Min(low, low + item.Size[axis] - view), low) / range;
        goal = Math.Clamp(goal, 0, 1);
        _hasArrived = MathF.Abs(goal - place[axis]) * range < 0.5f;
        if (_hasArrived)
            return;
        place[axis] = float.Lerp(place[axis], goal, Math.Clamp(scrollSpeed * Host.FrameLength, 0, 1));
        list.NormalizedPosition = place;
    }
}

internal sealed class VerticalScrollToSelected() : ScrollToSelected(axis: 1)
{
    protected override int Depth => 2;
}

internal sealed class HorizontalScrollToSelected() : ScrollToSelected(axis: 0)
{
    protected override int Depth => 3;
}
