using Corvelle.Engine;

namespace Corvelle;

/// <summary>Runs an action when its object is tapped, except on controls in it. Without an action it only blocks taps for what lies behind.</summary>
internal sealed class Tappable(Action? tapped) : Component, IPointerClick
{
    /// <summary>Shows the hand as mouse pointer, for a card but not for a whole page.</summary>
    public bool IsCard { get; init; }

    PointerShape IPointerClick.Shape => IsCard && tapped != null ? PointerShape.Hand : PointerShape.Arrow;

    public void OnPointerClick(PointerEvent e) => tapped?.Invoke();
}
