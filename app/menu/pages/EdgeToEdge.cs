using Corvelle.Engine;

namespace Corvelle;

/// <summary>A strip that runs out of the window on both sides of a page, so that one sees that there is more. Its first card stands at the page's margin.</summary>
internal sealed class EdgeToEdge(LayoutGroup cards) : VantorComponent
{
    protected override void OnCreate() => Arrange();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();

    private void Arrange()
    {
        Rect.Fill(-PageMargins.Side, -PageMargins.Side);
        cards.Padding = new(PageMargins.Side, 0);
    }
}
