using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the width of the items in a wrapping list, so that two fit in a line, or one in portrait. Offers get a whole line.</summary>
internal sealed class ListColumns : Component
{
    private (float Width, int Items) _arranged;

    protected override void OnAfterFrame()
    {
        var now = (Rect.Width, Owner.Children.Count);
        if (now == _arranged)
            return;
        _arranged = now;
        float side = PageMargins.Side;
        int columns = SafeArea.IsLandscape ? 2 : 1;
        Owner.Arranged(padding: new(side, side, Theme.GroupGap, AIOTabbar.RoomBelow + Theme.SectionGap));
        float line = MathF.Floor(now.Width - 2 * side), width = MathF.Floor((line - (columns - 1) * Theme.CardGap) / columns);
        foreach (var item in Owner.Children)
            item.Get<LayoutElement>()!.PreferredWidth = item.Get<OfferBanner>() == null ? width : line;
    }
}
