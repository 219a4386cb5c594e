using Corvelle.Engine;

namespace Corvelle;

/// <summary>Sets the width of the items in a wrapping list so that a given number of them fills a line. Portrait has a number of its own.</summary>
internal sealed class Columns(int wide, int tall) : Component
{
    private (float Width, SceneObject? Last) _arranged;

    /// <summary>Height of an item divided by its width; null for items that have a height of their own.</summary>
    public float? Ratio { get; init; }

    protected override void OnAfterFrame()
    {
        var now = (Rect.Width, Owner.Children.LastOrDefault());
        if (now == _arranged)
            return;
        _arranged = now;
        int columns = SafeArea.IsLandscape ? wide : tall;
        float width = MathF.Floor((now.Width - (columns - 1) * Theme.CardGap) / columns);
        foreach (var item in Owner.Children)
            item.Sized(width, width * Ratio);
    }
}
