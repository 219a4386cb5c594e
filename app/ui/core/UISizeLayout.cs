using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Makes its object as large as what the layout group in it has arranged.</summary>
internal sealed class UISizeLayout : Component
{
    internal LayoutGroup? _layout;
    internal bool _matchWidth;
    internal bool _matchHeight;

    /// <summary>Adds the room to the left of the layout and above it.</summary>
    internal bool _useAnchoredPosition = true;

    public LayoutGroup? Layout { get => _layout; set => _layout = value; }

    /// <summary>The layout's size when it was last applied, also on an axis that doesn't follow it.</summary>
    public Vector2 CurrentSize { get; private set; }

    public Vector2 TargetSize { get; private set; }

    /// <returns>Whether there was anything to do.</returns>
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
