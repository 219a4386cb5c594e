using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives its object the size that the content of a layout group at or below it needs.</summary>
internal sealed class UISizeLayout : Component
{
    internal LayoutGroup? _layout;
    internal bool _matchWidth;
    internal bool _matchHeight;

    /// <summary>Subtracts the layout group's anchored position from the size, which adds the space above the group.</summary>
    internal bool _useAnchoredPosition = true;

    public LayoutGroup? Layout { get => _layout; set => _layout = value; }

    /// <summary>The size that was last taken from the layout, including an axis that isn't matched.</summary>
    public Vector2 CurrentSize { get; private set; }

    public Vector2 TargetSize { get; private set; }

    /// <returns>Whether the size has changed.</returns>
    public bool UpdateSize()
    {
        if ((_layout ??= Owner.GetBelow<LayoutGroup>().FirstOrDefault()) is not { } layout)
            return false;
        var size = layout.BlockSize - (_useAnchoredPosition ? layout.Rect.AnchoredPosition : Vector2.Zero);
        if (size == TargetSize && CurrentSize != Vector2.Zero)
            return false;
        CurrentSize = TargetSize = size;
        var element = Owner.Get<LayoutElement>();
        if (_matchWidth)
        {
            Rect.Width = size.X;
            element?.PreferredWidth = size.X;
        }
        if (_matchHeight)
        {
            Rect.Height = size.Y;
            element?.PreferredHeight = size.Y;
        }
        return true;
    }

    protected override void OnAfterFrame() => UpdateSize();
}
