using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Lies over pages that can be turned by dragging: a tap shows the widget with the controls, a drag keeps it visible.</summary>
internal sealed class AutoHideClickableZone : Component, IPointerClick, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IWheel
{
    private const float COLLECT_DATA_ON_CLICK_TIME = 0.2f;

    /// <summary>Pixels, squared.</summary>
    private const float INPUT_TO_DRAG_SQRMAGNITUDE_THRESHOLD = 10000;

    /// <summary>The scroll view of the pages, to which drags are forwarded.</summary>
    internal ScrollView? _scrollRect;

    internal AutoHideWidget? _autoHideWidget;

    /// <summary>Called by each tap, so that the page below can handle it as well.</summary>
    internal Action? _tapped;

    private Vector2 _deltaDrag;

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        e.IsUsed = true;
        _deltaDrag = Vector2.Zero;
        _tapped?.Invoke();
        FindWidget();
        StartRoutine(nameof(CheckClick), CheckClick());
    }

    void IPotentialDrag.OnPotentialDrag(PointerEvent e) => _scrollRect?.OnPotentialDrag(e);

    void IBeginDrag.OnBeginDrag(PointerEvent e)
    {
        e.IsUsed = true;
        _deltaDrag = e.Position;
        _scrollRect?.OnBeginDrag(e);
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        e.IsUsed = true;
        _scrollRect?.OnDrag(e);
        if (FindWidget() is { Visible: true } widget)
            widget.LaunchAutoHide();
    }

    void IEndDrag.OnEndDrag(PointerEvent e)
    {
        e.IsUsed = true;
        _deltaDrag -= e.Position;
        _scrollRect?.OnEndDrag(e);
    }

    void IWheel.OnWheel(PointerEvent e)
    {
        e.IsUsed = true;
        _scrollRect?.OnWheel(e);
    }

    private AutoHideWidget? FindWidget() => _autoHideWidget ??= Owner.GetAbove<AutoHideWidget>();

    private async Coroutine CheckClick()
    {
        await Wait.Seconds(COLLECT_DATA_ON_CLICK_TIME);
        if (_deltaDrag.LengthSquared() < INPUT_TO_DRAG_SQRMAGNITUDE_THRESHOLD)
            _autoHideWidget?.LaunchAutoHide();
    }
}
