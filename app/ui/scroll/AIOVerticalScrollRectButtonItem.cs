using Corvelle.Engine;

namespace Corvelle;

/// <summary>A list item that expands when it is selected. It uses the two heights of its base class, a header that folds.</summary>
internal class AIOVerticalScrollRectButtonItem : AiOAutoResizableHeader, IPointerClick
{
    protected bool _selected;

    public event Action<AIOVerticalScrollRectButtonItem>? OnClickEvent;

    /// <summary>If the item can't expand, the button on the same object determines the shape.</summary>
    PointerShape IPointerClick.Shape => _targetHeight.Folded == _targetHeight.Unfolded ? PointerShape.Arrow : PointerShape.Hand;

    protected override float StartHeight => _targetHeight.Folded;

    public virtual void Select()
    {
        _selected = true;
        _targetHeightValue = _targetHeight.Unfolded;
    }

    public void UnSelect()
    {
        _selected = false;
        _targetHeightValue = _targetHeight.Folded;
    }

    /// <summary>Does nothing: unlike that of a header, the height of an item depends only on whether it is selected.</summary>
    public override void UpdateHeight(float value) { }

    public void OnPointerClick(PointerEvent e)
    {
        if (!_selected)
            Select();
        OnClickEvent?.Invoke(this);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _scrollRect = Owner.GetAbove<AIOVerticalScrollRect>();
        _targetHeightValue = _targetHeight.Folded;
    }

    protected override void OnFrame()
    {
        var (low, high) = _targetHeight;
        if (_layoutElement is not { PreferredHeight: { } height } element || height == _targetHeightValue || low == high)
            return;
        element.PreferredHeight = height = Approach(height, _targetHeightValue);
        OnDragValueChangeInvoke((height - low) / (high - low));
    }
}
