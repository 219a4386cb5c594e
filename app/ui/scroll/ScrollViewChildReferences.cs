using Corvelle.Engine;

namespace Corvelle;

/// <summary>A child of a list, and where it stood when it was measured.</summary>
internal sealed class ScrollViewChildReferences(SceneObject child)
{
    private readonly VantorUI? _uiScript = child.Get<VantorUI>();
    private readonly Canvas? _canvas = child.Get<Canvas>();

    public ScreenRect Rect => child.Rect;

    /// <summary>From the start of the list to that of the child.</summary>
    public float Start { get; private set; }

    public float Size { get; private set; }

    public void Measure(int axis)
    {
        Size = Rect.Size[axis];
        float place = Rect.AnchoredPosition[axis];
        Start = axis == 0 ? place - Size * Rect.Pivot.X : -place - Size * (1 - Rect.Pivot.Y);
    }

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
