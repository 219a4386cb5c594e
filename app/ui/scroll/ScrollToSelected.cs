using Corvelle.Engine;

namespace Corvelle;

/// <summary>Stands beside a plain scroll view and brings the item into view that the keys have reached.</summary>
internal abstract class ScrollToSelected(int axis) : Component
{
    internal float scrollSpeed = 10;

    private ScrollView? _scrollRect;
    private bool _hasArrived;

    public SceneObject? LastSelected { get; private set; }

    /// <summary>The child of the content that holds what is selected, up to so many levels below it.</summary>
    protected abstract int Depth { get; }

    protected override void OnCreate() => _scrollRect = Owner.Get<ScrollView>();

    protected override void OnFrame()
    {
        if (_scrollRect == null || ItemOf(Selection.Current, _scrollRect.Content) is not { } item)
        {
            LastSelected = null;
            return;
        }
        if (item != LastSelected)
            _hasArrived = false;                 // once it is in view, the reader may scroll away from it
        LastSelected = item;
        if (!_hasArrived)
            Follow(_scrollRect, item.Rect);
    }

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
