using System.Numerics;

namespace Corvelle.Engine;

/// <summary>
/// A sheet of the screen. Switched off, nothing on it is drawn or hit, but it keeps its room in layouts.
/// As a root it takes the size of the window, in units of its <see cref="CanvasScaler"/>.
/// </summary>
public sealed class Canvas : Component
{
    private int _order;
    private bool _overridesOrder;

    /// <summary>Higher is nearer. Counts for roots, and below them only with <see cref="OverridesOrder"/>.</summary>
    public int Order { get => _order; set => Set(ref _order, value); }

    /// <summary>A canvas inside another one leaves its place in the tree and is drawn by its own order.</summary>
    public bool OverridesOrder { get => _overridesOrder; set => Set(ref _overridesOrder, value); }

    /// <summary>Of two with the same order the one switched on last is nearer.</summary>
    internal int Turn { get; private set; }

    public bool IsRoot => Owner.Parent == null;

    /// <summary>Pixels a canvas unit.</summary>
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

    /// <summary>What lies on a canvas that is off can't ask to be drawn: its switch does.</summary>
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
