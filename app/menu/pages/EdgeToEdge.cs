using Corvelle.Engine;

namespace Corvelle;

/// <summary>Extends a horizontal strip to both edges of the window, to show that it goes on. Its first card stays aligned with the page's margin.</summary>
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
