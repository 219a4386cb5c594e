using Corvelle.Engine;

namespace Corvelle;

/// <summary>A child of a list, and where it stood when it was measured.</summary>
internal sealed class ScrollViewChildReferences(SceneObject child)
{
    private readonly VantorUI? _uiScript = child.Get<VantorUI>();
    private readonly Canvas? _canvas = child.Get<Canvas>();

    public ScreenRect rectTr => child.Rect;

    /// <summary>How far it begins from the start of the list, and how much room it takes.</summary>
    public (float Start, float Size) posSize { get; private set; }

    public static float StartOf(ScreenRect rect, int axis)
    {
        float place = rect.AnchoredPosition[axis], size = rect.Size[axis];
        return axis == 0 ? place - size * rect.Pivot.X : -place - size * (1 - rect.Pivot.Y);
    }

    /// <param name="before">Where its parent begins in the list.</param>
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
