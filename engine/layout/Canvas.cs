using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// A layer of the screen. While it is disabled, nothing on it is drawn or hit by the pointer, but it keeps its space in
/// layouts. A root canvas has the size of the window, in the units of its <see cref="CanvasScaler"/>.
/// </summary>
public sealed class Canvas : Component
{
    private int _order;
    private bool _overridesOrder;

    /// <summary>Z-order; canvases with higher values are in front. Only used by root canvases and with <see cref="OverridesOrder"/>.</summary>
    public int Order { get => _order; set => Set(ref _order, value); }

    /// <summary>Draws a nested canvas by its own <see cref="Order"/> instead of at its place in the tree.</summary>
    public bool OverridesOrder { get => _overridesOrder; set => Set(ref _overridesOrder, value); }

    /// <summary>A number that grows with each activation: of two nested canvases with the same order, the one enabled last is in front.</summary>
    internal int Turn { get; private set; }

    public bool IsRoot => Owner.Parent == null;

    /// <summary>Pixels per canvas unit.</summary>
    public float PixelsPerUnit => Rect.WorldScale.X;

    internal void Fit()
    {
        if (!IsRoot)
            return;
        var screen = Host.Current.ScreenSize;
        float scale = 1;
        if (Owner.Get<CanvasScaler>() is { Enabled: true } scaler)
            scale = Math.Min(screen.X / scaler.Reference.X, screen.Y / scaler.Reference.Y);
        Rect.Anchor = Vector2.Zero;
        Rect.Scale = new(scale);
        Rect.SizeDelta = screen / scale;
        Rect.AnchoredPosition = screen * Rect.Pivot;
    }

    protected override void OnCreate() => Fit();

    protected override void OnActivate()
    {
        Turn = Host.Current.Painter.NextTurn();
        Switched();
    }

    protected override void OnDeactivate() => Switched();

    /// <summary>Requests a redraw. Objects on a disabled canvas don't do it themselves: see <see cref="SceneObject.Touch"/>.</summary>
    private void Switched()
    {
        if (Owner.Parent is { } parent)
            parent.Touch();
        else
            Host.Current.Painter.IsTouched = true;
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        if (Owner != null)
            Owner.Touch();
    }
}
