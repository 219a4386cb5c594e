using Corvelle.Engine;

namespace Corvelle;

/// <summary>Does something when its object is tapped outside of what can be pressed there. Without an action it only keeps the tap from what lies behind.</summary>
internal sealed class Tappable(Action? tapped) : Component, IPointerClick
{
    /// <summary>The pointer shows that it can be pressed, as it doesn't over a whole page.</summary>
    public bool IsCard { get; init; }

    PointerShape IPointerClick.Shape => IsCard && tapped != null ? PointerShape.Hand : PointerShape.Arrow;

    public void OnPointerClick(PointerEvent e) => tapped?.Invoke();
}
