namespace Corvelle;

/// <summary>Something that a list folds and unfolds while it is dragged, such as a page's header: 0 is folded, 1 is unfolded.</summary>
internal abstract class AiOAbstractAutoDrag : VantorUI
{
    private event Action<float>? _onDragValueChange;

    protected override bool IsPart => true;

    public virtual bool IsFold() => false;

    public virtual bool IsUnfold() => true;

    public virtual void SetDragCurveValue(float value) => OnDragValueChangeInvoke(Math.Max(value, 0));

    public void AddDragListener(Action<float> listener) => _onDragValueChange += listener;

    public void RemoveDragListener(Action<float> listener) => _onDragValueChange -= listener;

    protected void OnDragValueChangeInvoke(float value) => _onDragValueChange?.Invoke(value);
}
