using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fades its content in or out while a header folds or a list is scrolled, for example the title that appears in the folded header.</summary>
internal sealed class AiOCanvasGroup : VantorUI
{
    /// <summary>Below this alpha, nothing in the group can be pressed.</summary>
    private const float Faintest = 0.01f;

    internal bool _inverseBehaviour;
    internal AiOAbstractAutoDrag? _header;
    internal AIOVerticalScrollRect? _verticalScrollRect;
    internal AIOAbstractPage? _page;

    /// <summary>How far a list is scrolled when the change is complete.</summary>
    internal float _scrollRectUnitThreshold = 100;

    internal float _lerpValue = 0.2f;

    private CanvasGroup _canvasGroup = null!;
    private AIOVerticalScrollRect? _pageVerticalScrollRect;

    /// <summary>The alpha that the group fades to. If that is 0, nothing in the group can be pressed or selected from the beginning of the fade.</summary>
    private float TargetAlpha
    {
        get;
        set
        {
            field = value;
            _canvasGroup.Interactable = _canvasGroup.CatchesPointer = value >= Faintest;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _canvasGroup = Owner.Get<CanvasGroup>()!;
        TargetAlpha = _canvasGroup.Alpha;
        _header ??= Owner.GetAbove<AiOAbstractAutoDrag>();
        if (_verticalScrollRect != null)
            _verticalScrollRect.onValueChanged += OnScrollRectValueChanged;
        else
            _header?.AddDragListener(AimAt);
        if (_page == null)
            return;
        _page.OnCurrentSubPageChanged += OnCurrentSubPageChanged;
        OnCurrentSubPageChanged();
    }

    protected override void OnFrame()
    {
        float target = Math.Clamp(TargetAlpha, 0, 1), alpha = _canvasGroup.Alpha;
        if (alpha == target)
            return;
        alpha = float.Lerp(alpha, target, _lerpValue);
        _canvasGroup.Alpha = MathF.Abs(target - alpha) < 0.05f ? target : alpha;
    }

    protected override void OnDestroy()
    {
        _header?.RemoveDragListener(AimAt);
        _verticalScrollRect?.onValueChanged -= OnScrollRectValueChanged;
        _pageVerticalScrollRect?.onValueChanged -= OnPageScrollRectValueChanged;
        _page?.OnCurrentSubPageChanged -= OnCurrentSubPageChanged;
    }

    private void OnScrollRectValueChanged() => Follow(_verticalScrollRect!);

    private void OnPageScrollRectValueChanged() => Follow(_pageVerticalScrollRect!);

    private void OnCurrentSubPageChanged()
    {
        if (_page!.CurrentScrollRect is not { } list)
            return;
        _pageVerticalScrollRect?.onValueChanged -= OnPageScrollRectValueChanged;
        _pageVerticalScrollRect = list;
        list.onValueChanged += OnPageScrollRectValueChanged;
        Follow(list);
    }

    private void Follow(AIOVerticalScrollRect list) => AimAt(list.verticalUnitPosition / _scrollRectUnitThreshold);

    private void AimAt(float value) => TargetAlpha = _inverseBehaviour ? 1 - value : value;
}
