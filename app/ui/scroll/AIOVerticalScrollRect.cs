using Corvelle.Engine;

namespace Corvelle;

/// <summary>What a drag moves.</summary>
internal enum DragZone { None, ScrollView, Header }

/// <summary>The list of a page. Its header, if there is one, folds before the list moves, and opens when the list is pulled at its top.</summary>
internal sealed class AIOVerticalScrollRect() : AIOScrollRect(axis: 1)
{
    internal AiOAbstractAutoDrag? _header;
    internal DragZone _dragZone;

    public AiOAbstractAutoDrag? Header => _header;

    /// <summary>This spelling of the name is given and has to stay.</summary>
    public DragHorizontalDirection DraggingHoizontalDirection => _dragHorizontalDirection;

    /// <summary>1 at the top, 0 at the bottom and when there is nothing to scroll.</summary>
    public float verticalNormalizedPosition
    {
        get => NormalizedPosition;
        set
        {
            float place = (1 - Math.Clamp(value, 0, 1)) * ScrollRange;
            if (place != Position)
                SetPosition(place);
        }
    }

    public float verticalUnitPosition => Scrolled;

    /// <summary>Leaves out what the bars at the top and bottom of the window cover.</summary>
    protected override (float Low, float High) OpenPart
    {
        get
        {
            var (low, high) = base.OpenPart;
            foreach (var bar in _canvasRect.Owner.GetBelow<BarGround>().Where(static bar => bar is { Enabled: true, Owner.IsDrawn: true }))
            {
                var (middle, half) = (bar.Rect.WorldCenter, bar.Rect.WorldExtent / 2);
                if (bar.IsBelow)
                    low = Math.Max(low, viewport.FromWorld(middle + half).Y);
                else
                    high = Math.Min(high, viewport.FromWorld(middle - half).Y);
            }
            return (low, high);
        }
    }

    private bool IsAtTop => Position == 0;

    /// <summary>A list that fills its parent, with a column of sections. Sections that have a canvas are drawn only while they are near the viewport.</summary>
    public static SceneObject Template(string name, SceneObject column)
    {
        column.Rect.AnchorMin = column.Rect.Pivot = new(0, 1);
        column.Rect.AnchorMax = new(1, 1);
        column.Components.Add(new UISizeLayout { _matchHeight = true, _useAnchoredPosition = false });
        var list = new SceneObject(name);
        var view = new AIOVerticalScrollRect { viewport = list.Rect, content = column.Rect };
        var culling = new ScrollViewVerticalOptiProcessScript { _scrollRect = view };
        view._processScripts = [culling];
        list.With(new Mask(), new HitArea(), culling, view);
        list.Children.Add(column);
        return list.Filling();
    }

    public void SetVerticalPosition(float y) => SetPosition(y);

    /// <summary>Scrolls smoothly until the upper edge of an item is at the top, or to the start if the item is null.</summary>
    public void AutoScrollToY(ScreenRect? item, float speedFactor, bool resetPositionBeforeScroll, float topOffset)
    {
        float edge = item == null ? 0 : item.LocalPosition.Y + item.Height * (1 - item.Pivot.Y);
        AutoScroll(-edge - topOffset, speedFactor, resetPositionBeforeScroll);
    }

    /// <summary>Glides to a place: 1 is the top.</summary>
    public void AutoScrollTo(float normalizedPosition, float seconds) =>
        AutoScroll((1 - Math.Clamp(normalizedPosition, 0, 1)) * ScrollRange, 1 / seconds, resetPositionBeforeScroll: false);

    public override void OnPointerDown(PointerEvent e)
    {
        _dragZone = DragZone.None;
        base.OnPointerDown(e);
    }

    public override void OnPointerUp(PointerEvent e) => _dragZone = DragZone.None;

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        _dragZone = DragZone.None;
    }

    public override void OnWheel(PointerEvent e)
    {
        _dragZone = DragZone.None;
        base.OnWheel(e);
    }

    protected override bool MustWait(float step) => step > 0 && _header is AiOAutoResizableHeader { IsFolding: true };

    protected override void OffsetContent(float step)
    {
        if (step != 0 && _header != null && IsForHeader(_header, step))
            return;
        float before = Position;
        base.OffsetContent(step);
        if (Position != before)
            _dragZone = DragZone.ScrollView;
    }

    private bool IsForHeader(AiOAbstractAutoDrag header, float step)
    {
        bool isResizable = header is AiOAutoResizableHeader, isFolded = header.IsFold(), isOpen = header.IsUnfold();
        bool isBetween = isResizable && !isFolded && !isOpen;
        if (DraggingVerticalDirection == DragVerticalDirection.Up && (isFolded || isBetween) && IsAtTop && _dragZone != DragZone.ScrollView)
        {
            _dragZone = DragZone.Header;
            Turn(header, 1);
            return true;
        }
        if (DraggingVerticalDirection == DragVerticalDirection.Down && (isOpen || isBetween))
        {
            Turn(header, 0);
            return true;
        }
        // A header that isn't folded takes all steps except for those back to the top of the list, which must stay reachable.
        return isResizable && !isFolded && (step > 0 || IsAtTop);
    }

    private void Turn(AiOAbstractAutoDrag header, float value)
    {
        StandStill();
        header.SetDragCurveValue(value);
    }
}
