using Corvelle.Engine;

namespace Corvelle;

/// <summary>Does something when its object is tapped outside of what can be pressed there. Without an action it only keeps the tap from what lies behind.</summary>
internal sealed class Tappable(Action? tapped) : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => tapped?.Invoke();
}
