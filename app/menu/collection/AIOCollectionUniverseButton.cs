/*
 * Makes the card of one universe: its collection logo as the picture and, in a foot at the bottom,
 * its name logo beside a key with a number. Template builds the empty card through the base's
 * Build. SetUniverse then stores the universe and calls UpdateUI, which fills the parts, using the
 * base's Fill for the picture and ShowNews for the pin. UpdateUI can be called again to renew the
 * number and the pin.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A universe in the collection, with the number of its pictures that were won.</summary>
internal sealed class AIOCollectionUniverseButton : CollectionCard
{
    /// <summary>
    /// LogoHeight is 112 * 0.74 = 82.88, so the foot is as tall as the scaled logo.
    /// </summary>
    private const float Height = 832, LogoScale = 0.74f, LogoHeight = 112 * LogoScale;

    internal readonly AIOUniverseLogo _universeLogo = AIOUniverseLogo.Template(AIOUniverseLogo.LogoType.Colored, LogoScale).Get<AIOUniverseLogo>()!;
    internal readonly Picture _logo = new();
    internal readonly Label _secretScenesCounter = new() { Style = Theme.SectionTitle with { MaxLines = 1, Wrap = false } };

    private readonly Icon _key = new() { Name = IconName.Key, Size = 44 };
    private Universe? _universe;

    public Universe? Universe => _universe;

    public static SceneObject Template() => new AIOCollectionUniverseButton().Build();

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        Owner.Name = universe.MachineName;
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Before SetUniverse there is nothing to show, so the call has no effect.
        if (_universe is not { } universe)
            return;
        _universeLogo.SetUniverse(universe);
        _key.Color = Theme.Of(universe.MachineName).Accent;
        Fill(_logo, universe.GetAsyncCollectionLogoSprite);
        var games = universe.GetAllGames();
        // Adds up the won scenes of the games: 3 and 2 give "5", no games give "0".
        _secretScenesCounter.Text = $"{games.Sum(static game => game.CountUnlockedSecretScenes())}";
        ShowNews(games.SelectMany(static game => game.GetAllSecretScenes()));
    }

    private SceneObject Build()
    {
        var counter = Theme.Row("Counter", Theme.SmallGap, new SceneObject("Key") { Components = { _key } }, Theme.Text(_secretScenesCounter, "Number"))
            .Arranged(alignment: new(1, 0.5f));
        var foot = new SceneObject("Foot") { Children = { _universeLogo.Owner.Filling(), counter.Filling() } }
            .AtEdge(Edge.Bottom, new(-2 * Theme.SectionGap, LogoHeight), new(0, Theme.GroupGap));
        return Build(Height, 0.5f, _logo, foot);
    }
}
