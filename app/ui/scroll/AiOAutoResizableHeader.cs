using Corvelle.Engine;

namespace Corvelle;

/// <summary>Whether scrolling the list folds and unfolds its header.</summary>
internal enum ScrollRectInteraction
{
    Free,
    /// <summary>A drag towards the top of the list leads to <see cref="Free"/>, one away from it to <see cref="Locked"/>.</summary>
    Waiting,
    Locked,
}

/// <summary>
/// The tall header of a page. It folds to a low band when the list below is scrolled, and unfolds at the top of the list.
/// Drags and the mouse wheel on the header move that list.
/// </summary>
internal class AiOAutoResizableHeader : AiOAbstractAutoDrag, IPointerDown, IPointerUp, IDrag, IEndDrag, IWheel
{
    /// <summary>Canvas units from a height within which it counts as reached.</summary>
    private const float Tolerance = 5;

    internal (float Folded, float Unfolded) _targetHeight = (200, 500);

    /// <summary>How far the list is scrolled when the header is completely folded.</summary>
    internal float _threshold = 100;

    internal AIOVerticalScrollRect? _scrollRect;
    internal ScreenRect? _backgroundImageRect;

    /// <summary>How far the background picture is moved up.</summary>
    internal (float Folded, float Unfolded) _targetBackgroundPos = (70, 0);

    internal AspectFitter? _aspectRatioFitter;

    /// <summary>The part of the remaining distance that the header moves in each frame.</summary>
    internal float _lerpSpeed = 0.2f;

    internal CubicBezierCurve _curve = CubicBezierCurve.EaseInOut;
    protected LayoutElement? _layoutElement;
    protected float _targetHeightValue;

    private ScrollRectInteraction _scrollRectInteraction;
    private float _targetBackgroundPosValue;
    private float _dragValue;
    private float _lastPlace;

    /// <summary>The header is getting smaller, but isn't completely folded yet.</summary>
    public bool IsFolding => IsToFold && !IsFold();

    protected virtual float StartHeight => _targetHeight.Unfolded;

    /// <summary>The list that is visible below the header. Overridden where that isn't always the same one.</summary>
    protected virtual AIOVerticalScrollRect? SeenList => _scrollRect;

    /// <summary>The list that receives drags on the header; null while that list scrolls by itself.</summary>
    private AIOVerticalScrollRect? ListUnderHand => SeenList is { IsRunning: true } list ? list : null;

    private bool IsToFold => _targetHeightValue == _targetHeight.Folded;

    /// <summary>How far the list is scrolled: 0 at its top, and the height of the whole content at its end.</summary>
    private float Distance => _scrollRect is { ScrollRange: > 0 } list ? list.content.Height * (1 - list.verticalNormalizedPosition) : 0;

    public override bool IsFold() => IsNear(_targetHeight.Folded);

    public override bool IsUnfold() => IsNear(_targetHeight.Unfolded);

    /// <summary>Whether the list is long enough to fold the header for it.</summary>
    public bool CanFold() => _scrollRect != null && _scrollRect.content.Height >= 1.5f * _threshold;

    public void Fold()
    {
        if (CanFold())
            SetDragCurveValue(0);
    }

    public void Unfold() => SetDragCurveValue(1);

    public virtual void UpdateHeight(float value)
    {
        _dragValue = Math.Clamp(value, 0, 1);
        float open = Math.Clamp(_curve.GetPoint(_dragValue).Y, 0, 1);
        _targetHeightValue = float.Lerp(_targetHeight.Folded, _targetHeight.Unfolded, open);
        _targetBackgroundPosValue = float.Lerp(_targetBackgroundPos.Folded, _targetBackgroundPos.Unfolded, open);
        _layoutElement?.MinHeight = _targetHeight.Folded;
        if (_dragValue == 0)
            _scrollRectInteraction = ScrollRectInteraction.Locked;
    }

    public void OnScrollRectValueChangedHandler()
    {
        bool isNearingTop = _scrollRect!.Scrolled < _lastPlace;
        _lastPlace = _scrollRect.Scrolled;
        if (_threshold <= 0 || !CanFold())
            return;
        if (_scrollRectInteraction == ScrollRectInteraction.Waiting && IsToFold)
        {
            _scrollRectInteraction = _scrollRect.DraggingVerticalDirection switch
            {
                DragVerticalDirection.Up => ScrollRectInteraction.Free,
                DragVerticalDirection.Down => ScrollRectInteraction.Locked,
                _ => ScrollRectInteraction.Waiting,
            };
        }
        if (_scrollRectInteraction != ScrollRectInteraction.Free)
            return;
        float value = Math.Max(0, 1 - Distance / _threshold);
        // The header unfolds only while the list moves towards its top, not when the list has merely changed its size.
        if (value <= _dragValue || isNearingTop)
            SetDragCurveValue(value);
    }

    public void OnScrollRectPointerStateChangedHandler() => StartRoutine(nameof(FollowPointer), FollowPointer());

    public void OnPointerDown(PointerEvent e) => ListUnderHand?.OnPointerDown(e);

    public void OnPointerUp(PointerEvent e) => ListUnderHand?.OnPointerUp(e);

    public void OnDrag(PointerEvent e) => ListUnderHand?.OnDrag(e);

    public void OnEndDrag(PointerEvent e) => ListUnderHand?.OnEndDrag(e);

    public void OnWheel(PointerEvent e) => ListUnderHand?.OnWheel(e);

    protected override void OnCreate()
    {
        base.OnCreate();
        AddDragListener(UpdateHeight);
        _layoutElement = Owner.Get<LayoutElement>();
        if (_layoutElement != null)
        {
            _layoutElement.FlexibleHeight = 0;
            _layoutElement.PreferredHeight ??= StartHeight;
        }
        FitBackground();
        SetDragCurveValue(1);
        if (_scrollRect == null)
            return;
        _scrollRect._header = this;
        _scrollRect.onValueChanged += OnScrollRectValueChangedHandler;
        WhenDestroyed(() => _scrollRect.onValueChanged -= OnScrollRectValueChangedHandler);
        _scrollRect.onPointerStateChanged += OnScrollRectPointerStateChangedHandler;
        WhenDestroyed(() => _scrollRect.onPointerStateChanged -= OnScrollRectPointerStateChangedHandler);
    }

    protected override void OnFrame()
    {
        float height = _layoutElement?.PreferredHeight ?? 0;
        if (_layoutElement != null && height != _targetHeightValue)
            _layoutElement.PreferredHeight = Approach(height, _targetHeightValue);
        if (_backgroundImageRect is { } background && background.AnchoredPosition is var place && place.Y != _targetBackgroundPosValue)
            background.AnchoredPosition = place with { Y = Approach(place.Y, _targetBackgroundPosValue) };
    }

    protected override void OnAccessibilityChangeEventHandler() => FitBackground();

    /// <summary>Fades a background picture out when the header folds, because there is no room for it, and in when it unfolds. Takes half a second.</summary>
    protected async Coroutine FadeBackground(Picture background)
    {
        float from = background.Color.A, to = _targetHeightValue == _targetHeight.Folded ? 0 : 1;
        for (float time = 0; time < 1; time += 2 * Host.FrameLength)
        {
            if (background.Sprite == null)
                return;
            background.Color = Color.White.WithAlpha(float.Lerp(from, to, time));
            await Wait.Frame;
        }
        background.Color = Color.White.WithAlpha(to);
    }

    /// <summary>The next value of a movement that gets slower and slower. Near the end it jumps to the end, so that it does arrive.</summary>
    protected float Approach(float from, float to) => Math.Abs(to - from) < 0.2f ? to : float.Lerp(from, to, _lerpSpeed);

    private bool IsNear(float height) => _layoutElement != null && Math.Abs((_layoutElement.PreferredHeight ?? 0) - height) < Tolerance;

    private void FitBackground() => StartRoutine(nameof(FitToWidth), FitToWidth());

    /// <summary>Sets the height of the background once and anchors it to the top. From then on the header shows more or less of it.</summary>
    private async Coroutine FitToWidth()
    {
        if (_aspectRatioFitter == null || _backgroundImageRect is not { } background)
            return;
        _aspectRatioFitter.Enabled = true;
        await Wait.Frame;
        _aspectRatioFitter.Enabled = false;
        float height = background.Height;
        background.AnchorMin = background.AnchorMin with { Y = 1 };
        background.AnchorMax = background.AnchorMax with { Y = 1 };
        background.Height = height;
    }

    private async Coroutine FollowPointer()
    {
        if (!_scrollRect!.pointerState)
        {
            await Wait.Frame;
            _scrollRectInteraction = ScrollRectInteraction.Free;
        }
        else if (Distance > _threshold)
        {
            _scrollRectInteraction = ScrollRectInteraction.Locked;
        }
        else if (IsToFold)
            _scrollRectInteraction = ScrollRectInteraction.Waiting;
    }
}
