using Corvelle.Engine;

namespace Corvelle;

/// <summary>A child of a list, with the position and size that it had when it was measured.</summary>
internal sealed class ScrollViewChildReferences(SceneObject child)
{
    private readonly VantorUI? _uiScript = child.Get<VantorUI>();
    private readonly Canvas? _canvas = child.Get<Canvas>();

    public ScreenRect rectTr => child.Rect;

    /// <summary>Distance of the child from the start of the list, and its length on the scroll axis.</summary>
    public (float Start, float Size) posSize { get; private set; }

    public static float StartOf(ScreenRect rect, int axis)
    {
        float place = rect.AnchoredPosition[axis], size = rect.Size[axis];
        return axis == 0 ? place - size * rect.Pivot.X : -place - size * (1 - rect.Pivot.Y);
    }

    /// <param name="before">Distance of the child's parent from the start of the list.</param>
    public void Measure(int axis, float before) => posSize = (before + StartOf(rectTr, axis), rectTr.Size[axis]);

    public void Show(bool isNear)
    {
        if (_uiScript == null)
            _canvas?.Enabled = isNear;
        else if (isNear)
            _uiScript.OnEnterViewport();
        else
            _uiScript.OnExitViewport();
    }
}
