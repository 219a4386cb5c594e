using Corvelle.Engine;

namespace Corvelle;

/// <summary>A universe, with the number of its event stories that the reader has.</summary>
internal sealed class AIOExtraEventUniverseTabItem : AIOUniverseTabItemBase
{
    private int? _ownedStoriesCount;

    /// <summary>Counted only once, because the tabs are created again when the number has changed.</summary>
    public int OwnedStoriesCount => _ownedStoriesCount ??= Count();

    /// <summary>Whether the number is still correct.</summary>
    public bool IsCurrent => OwnedStoriesCount == Count();

    public static SceneObject Template()
    {
        var tab = new AIOExtraEventUniverseTabItem { _overlayLabel = new() { Style = Theme.Small with { MaxLines = 1, Wrap = false } } };
        return tab.Build(Theme.Text(tab._overlayLabel, "Count"));
    }

    public override int GetStoriesCount() => OwnedStoriesCount;

    private int Count() => _universe?.GetAllGames().Sum(static game => game.ExtraEventStories.Count(static story => story.IsPurchased)) ?? 0;
}
