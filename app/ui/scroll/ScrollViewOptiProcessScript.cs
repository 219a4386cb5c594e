using Corvelle.Engine;

namespace Corvelle;

/// <summary>Draws only those children of a list that are near its view. A child needs a canvas of its own for that; others are always drawn.</summary>
internal abstract class ScrollViewOptiProcessScript(int axis) : UIProcessScript
{
    /// <summary>Children looked at in one frame.</summary>
    private const int Batch = 3;

    /// <summary>How far from the viewport children are still drawn, on a canvas of <see cref="UsualHeight"/>.</summary>
    private const float Margin = 500, UsualHeight = 2208;

    internal required AIOScrollRect _scrollRect;

    /// <summary>The object whose children are switched on and off, if that isn't the content itself but a part of it.</summary>
    internal ScreenRect? _parentTr;

    private List<ScrollViewChildReferences> _childrenCanvases = [];
    private Routine? _scan;
    private (float View, float Content) _measuredFor;
    private float _viewportSize;
    private float _threshold;

    /// <summary>The children were collected, or are being collected.</summary>
    public bool Launched { get; private set; }

    private (float View, float Content) Sizes => (_scrollRect.viewport.Size[axis], _scrollRect.content.Size[axis]);

    public override void LaunchProcess()
    {
        if (Launched)
        {
            Refresh();
            return;
        }
        Launched = true;
        _scan?.Stop();
        _scan = VantorRoutineHost.Start(Scan());
    }

    /// <summary>Lets the next launch collect the children again.</summary>
    public void Reset() => Launched = false;

    /// <summary>Measures the viewport and all children again.</summary>
    public void Refresh()
    {
        UpdateViewportSize();
        UpdateThresholdValueBasedOnAccessibility();
        RefreshCalculateVisibility();
        RefreshCanvases();
    }

    /// <summary>Shows the children near the viewport, and hides all others.</summary>
    public void RefreshCanvases()
    {
        if (_childrenCanvases.Count == 0)
            return;
        if (_measuredFor != Sizes)
        {
            _measuredFor = Sizes;
            Refresh();
            return;
        }
        float scrolled = _scrollRect.Scrolled;
        foreach (var child in _childrenCanvases)
        {
            var (start, size) = child.posSize;
            if (Alive(child.rectTr.Owner))
                child.Show(start < scrolled + _viewportSize + _threshold && start + size > scrolled - _threshold);
        }
    }

    public void RefreshCalculateVisibility()
    {
        float before = _parentTr is { } parent && parent != _scrollRect.content ? ScrollViewChildReferences.StartOf(parent, axis) : 0;
        foreach (var child in _childrenCanvases)
            child.Measure(axis, before);
    }

    public void UpdateViewportSize() => _viewportSize = _scrollRect.viewport.Size[axis];

    public void UpdateThresholdValueBasedOnAccessibility() =>
        _threshold = (VantorUIRoot.Instance?.CanvasScaler?.Reference.Y ?? UsualHeight) / UsualHeight * Margin;

    protected override void OnCreate()
    {
        _scrollRect.onValueChanged += RefreshCanvases;
        WhenDestroyed(() => _scrollRect.onValueChanged -= RefreshCanvases);
    }

    protected override void OnDestroy() => _scan?.Stop();

    protected override void OnAccessibilityChangeEventHandler() => _measuredFor = default;

    private async Coroutine Scan()
    {
        await Wait.Seconds(0.01);
        var parent = (_parentTr ?? _scrollRect.content).Owner;
        var found = new List<ScrollViewChildReferences>();
        for (int i = 0; i < parent.Children.Count; i++)
        {
            found.Add(new ScrollViewChildReferences(parent.Children[i]));
            if (found.Count % Batch == 0)
                await Wait.Frame;
        }
        _childrenCanvases = found;
        Refresh();
    }
}

/// <summary>For the sections of a page.</summary>
internal sealed class ScrollViewVerticalOptiProcessScript() : ScrollViewOptiProcessScript(axis: 1);

/// <summary>For the items of a row.</summary>
internal sealed class ScrollViewHorizontalOptiProcessScript() : ScrollViewOptiProcessScript(axis: 0);
