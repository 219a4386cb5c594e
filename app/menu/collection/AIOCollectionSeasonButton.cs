/*
 * Presents one season as a card: its picture, game, name and score. Template builds the card
 * without a season, and SetSeason stores one and fills it in. UpdateUI can be called again when
 * progress changes, while a change of language only rewrites the names.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A season in the collection, with the number of its pictures that were won. If all were, the card has a coloured edge.</summary>
internal sealed class AIOCollectionSeasonButton : CollectionCard
{
    private const float Height = 760, Edge = 4;

    internal readonly Label _gameNameLabel = new() { Style = Theme.SectionTitle };
    internal readonly Label _seasonLabel = new() { Style = Theme.Note with { MaxLines = 1 } };
    internal readonly Picture _thumbnail = new();
    internal readonly Icon _scoreImage = new() { Size = 44 };
    internal readonly Label _scoreLabel = new() { Style = Theme.CardTitle with { MaxLines = 1, Wrap = false } };
    /// <summary>
    /// The edge covers the whole card, so it must not catch the pointer, or it would take the
    /// clicks meant for the card.
    /// </summary>
    internal readonly Picture _completedBorder = new()
    {
        Sprite = Shapes.Edge(Theme.CardCorner, Edge),
        Shape = SpriteShape.Sliced,
        UnitsPerPixel = Shapes.UnitsPerPixel,
        CatchesPointer = false,
    };

    private Season? _season;

    public Season? Season => _season;

    public static SceneObject Template() => new AIOCollectionSeasonButton().Build();

    public void SetSeason(Season season)
    {
        _season = season;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_season is not { } season)
            return;
        OnLocalizeEventHandler();
        Fill(_thumbnail, season.GetAsyncCollectionLogoSprite);
        var accent = Theme.Of(season.Game.Universe.MachineName).Accent;
        int found = season.SecretScenesUnlockedCount;
        // Completion comes from the season, not from comparing the two numbers of the score.
        bool isCompleted = season.SecretScenesCompleted;
        _scoreImage.Name = isCompleted ? IconName.DoneWithAll : IconName.Key;
        // With 0 found, sign and number have the secondary colour. From the first picture on, for
        // example at "3/12", the sign takes the universe's accent and the number the ink colour.
        _scoreImage.Color = found > 0 ? accent : Theme.SecondaryTextColor;
        _scoreLabel.Text = $"{found}/{season.SecretScenesToUnlockCount}";
        _scoreLabel.Color = found > 0 ? Theme.Ink : Theme.SecondaryTextColor;
        _completedBorder.Owner.Active = isCompleted;
        _completedBorder.Color = accent;
        // Passes all scenes of the season, not only those counted in the score.
        ShowNews(season.GetAllSecretScenes());
    }

    protected override void OnLocalizeEventHandler()
    {
        // The event may arrive before SetSeason was called.
        if (_season is not { } season)
            return;
        Owner.Name = season.MachineName;
        _gameNameLabel.Text = season.Game.DisplayName;
        _seasonLabel.Text = season.DisplayName;
    }

    private SceneObject Build()
    {
        // Anchored to the card by margins on the left, right and bottom, with none at the top.
        var words = Theme.Column("Words", Theme.TinyGap, Theme.Text(_gameNameLabel, "Game"), Theme.Text(_seasonLabel, "Season"),
            Theme.Row("Score", Theme.SmallGap, new SceneObject("Sign") { Components = { _scoreImage } }, Theme.Text(_scoreLabel, "Number")))
                .Filling(Theme.GroupGap, Theme.GroupGap, 0, Theme.GroupGap).Arranged(alignment: new(0));
        return Build(Height, 0.9f, _thumbnail, words, new SceneObject("Edge") { Components = { _completedBorder } }.Filling());
    }
}
