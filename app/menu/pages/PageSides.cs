namespace Corvelle;

/// <summary>Keeps the only child of its object away from the sides of the window, as far as everything else on a page.</summary>
internal sealed class PageSides : VantorComponent
{
    protected override void OnCreate() => OnAccessibilityChangeEventHandler();

    protected override void OnAccessibilityChangeEventHandler() => Owner.Children[0].Rect.Fill(PageMargins.Side, PageMargins.Side);
}
