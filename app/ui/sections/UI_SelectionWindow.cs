namespace Corvelle;

/// <summary>A page that belongs to a tab.</summary>
internal class UI_SelectionWindow : VantorUI
{
    internal AIOVerticalScrollRect? _verticalScrollRect;

    public virtual AIOVerticalScrollRect? CurrentScrollRect => _verticalScrollRect;
}
