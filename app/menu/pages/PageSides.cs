namespace Corvelle;

/// <summary>Gives the only child of its object the side margins that everything on a page has.</summary>
internal sealed class PageSides : VantorComponent
{
    protected override void OnCreate() => OnAccessibilityChangeEventHandler();

    protected override void OnAccessibilityChangeEventHandler() => Owner.Children[0].Rect.Fill(PageMargins.Side, PageMargins.Side);
}
