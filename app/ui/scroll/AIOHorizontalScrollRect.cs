using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A horizontal list. Inside a scrolling page it decides for each drag whether the list or the page moves.</summary>
internal sealed class AIOHorizontalScrollRect() : AIOScrollRect(axis: 0)
{
    /// <summary>A sideways step of more canvas units than this takes the drag away from the page.</summary>
    private const float SidewaysStep = 35;

    private AIOVerticalScrollRect? _parentScrollRect;
    private ParentDragginMode _parentDraggingMode;
    private bool _acceptDragging = true;

    /// <summary>Whether the current drag is forwarded to the page.</summary>
    public enum ParentDragginMode { None, Accept, Reject }

    public DragHorizontalDirection DraggingHorizontalDirection => _dragHorizontalDirection;

    /// <summary>1 at the start, 0 at the end and when there is nothing to scroll.</summary>
    public float horizontalNormalizedPosition => NormalizedPosition;

    /// <summary>The page around this list; also null while the page scrolls by itself.</summary>
    private AIOVerticalScrollRect? Page => _parentScrollRect is { IsRunning: true } page ? page : null;

    /// <summary>A horizontal list that fills its parent. Items that have a canvas are drawn only while they are near the viewport.</summary>
    public static SceneObject Template(string name, SceneObject items)
    {
        items.Rect.AnchorMin = new(0, 0);
        items.Rect.AnchorMax = items.Rect.Pivot = new(0, 1);
        items.Components.Add(new UISizeLayout { _matchWidth = true, _useAnchoredPosition = false });
        var row = new SceneObject(name);
        var view = new AIOHorizontalScrollRect { viewport = row.Rect, content = items.Rect };
        var culling = new ScrollViewHorizontalOptiProcessScript { _scrollRect = view };
        view._processScripts = [culling];
        row.With(new HitArea(), culling, view);
        row.Children.Add(items);
        return row.Filling();
    }

    public void SetHorizontalPosition(float x) => SetPosition(x);

    /// <summary>Scrolls smoothly until an item is at the left edge or in the middle, or to the start if the item is null.</summary>
    public void AutoScrollToX(ScreenRect? item, bool center, float speedFactor, bool resetPositionBeforeScroll, float leftOffset)
    {
        float place = item == null ? 0
            : center ? item.LocalPosition.X - Rect.Width / 2 + item.Width * (0.5f - item.Pivot.X)
            : item.LocalPosition.X - item.Width * item.Pivot.X;
        AutoScroll(-place - leftOffset, speedFactor, resetPositionBeforeScroll);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        Page?.OnPointerDown(e);
        base.OnPointerDown(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        var step = TakeSample(e);
        if (Page is { } page)
            Share(page, e, step);
        _acceptDragging = Page is null or { DraggingVerticalDirection: DragVerticalDirection.None };
        if (_acceptDragging)
            StepBy(step);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (_parentDraggingMode == ParentDragginMode.Accept)
            Page?.OnEndDrag(e);
        _parentDraggingMode = ParentDragginMode.None;
        if (_acceptDragging)
            base.OnEndDrag(e);
        else
            LetGo();
    }

    public override void OnWheel(PointerEvent e)
    {
        bool isSideways = Math.Abs(e.Wheel.X) > Math.Abs(e.Wheel.Y);
        if (!isSideways && Page is { } page)
            page.OnWheel(e);
        else
            base.OnWheel(e);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _parentScrollRect = Owner.GetAbove<AIOVerticalScrollRect>();
    }

    private void Share(AIOVerticalScrollRect page, PointerEvent e, Vector2 step)
    {
        if (_parentDraggingMode == ParentDragginMode.None)
            _parentDraggingMode = ParentDragginMode.Accept;
        if (_parentDraggingMode != ParentDragginMode.Accept)
            return;
        // Both conditions are needed, because a quick vertical swipe also moves sideways a little.
        if (Math.Abs(step.X) > SidewaysStep && Math.Abs(step.X) > Math.Abs(step.Y))
        {
            _parentDraggingMode = ParentDragginMode.Reject;
            page.LetGo();
        }
        else
            page.OnDrag(e);
    }
}
