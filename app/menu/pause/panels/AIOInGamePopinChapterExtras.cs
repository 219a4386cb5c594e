/*
 * Shows the secret scenes and side stories of the current chapter in two collections. Template
 * creates the labels and containers first and gives each of them both to its collection, which
 * fills it, and to the layout, which displays it. Show refreshes through UpdateUI unless the panel
 * is already open. UpdateUI fills the collections first and then arranges them by the number of
 * scenes.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel with the secret scenes and the bonus stories of the current chapter.</summary>
internal sealed class AIOInGamePopinChapterExtras : AIOAbstractPage
{
    private const float ThumbnailWidth = 176;

    /// <summary>If a chapter has more secret scenes, its bonus stories are below them instead of beside them.</summary>
    private const int MostScenesBeside = 2;

    internal readonly Label _menuBarLabel = new() { Style = Theme.SectionTitle with { MaxLines = 1 } };
    internal required AIOGraphSecretSceneThumbnailCollection _secretScenesCollection;
    internal required AIOGraphSideStoryCollection _sideStoryCollection;
    internal readonly SceneObject _separator = PauseCards.Separator();
    internal required SceneObject _content;

    public static SceneObject Template()
    {
        var (scenesCount, storiesCount) = (Count(), Count());
        var (scenes, stories) = (Theme.Row("Scenes", Theme.SmallGap), Theme.Column("Stories", Theme.SmallGap));
        var content = Theme.Row("Extras", Theme.GroupGap).Arranged(widths: ChildSize.Fit, heights: ChildSize.Fit, alignment: new(0, 1));
        var popin = new AIOInGamePopinChapterExtras
        {
            _content = content,
            _secretScenesCollection = new()
            {
                _templateItem = new(static () => AIOGraphSecretSceneThumbnailItem.Template()
                    .Sized(ThumbnailWidth, ThumbnailWidth * AIOGraphSecretSceneThumbnailItem.Ratio)),
                _counterLabel = scenesCount,
                _content = scenes,
            },
            _sideStoryCollection = new() { _templateItem = new(Story), _counterLabel = storiesCount, _content = stories },
        };
        content.Children.AddRange(
        [
            Part(popin._secretScenesCollection, IconName.Key, scenesCount, scenes), popin._separator,
            Part(popin._sideStoryCollection, IconName.Diamond, storiesCount, stories),
        ]);
        // Keeps the scenes from taking spare width, which leaves it to the growing story items. It
        // has to follow the calls of Part, because those attach the collection to the column that
        // becomes its Owner.
        popin._secretScenesCollection.Owner.Components.Add(new LayoutElement { FlexibleWidth = 0 });
        return PausePanel.Template(popin, Theme.Text(popin._menuBarLabel, "Title"), content);
    }

    public override void Show()
    {
        // Without an open book and a current chapter the panel doesn't open at all.
        if (Progression.Instance is not { CurrentBook: not null, CurrentChapter: not null })
            return;
        if (!IsShown)
            UpdateUI();                          // not when only a popup over the panel has closed, because that would fold the open story
        base.Show();
    }

    public void UpdateUI()
    {
        if (Progression.Instance.CurrentChapter is not { } chapter)
            return;
        OnLocalizeEventHandler();
        _secretScenesCollection.Owner.Active = chapter.SecretScenes.Count > 0;
        // Clear hides the items but keeps them; SetChapter then turns on again as many as this
        // chapter needs.
        _secretScenesCollection.Clear();
        _secretScenesCollection.SetChapter(chapter);
        // Leaves out unreleased stories, just as the collection does when it fills itself, so a
        // visible part has at least one item.
        _sideStoryCollection.Owner.Active = chapter.GetSideStories(includeNonReleased: false).Count > 0;
        _sideStoryCollection.Clear();
        _sideStoryCollection.SetChapter(chapter);
        // With 2 scenes both parts share a row and the scenes stand in a line. With 3 the stories
        // move below, and the scenes may wrap over the whole width.
        bool areBeside = chapter.SecretScenes.Count <= MostScenesBeside;
        _content.Arranged(flow: areBeside ? Flow.Row : Flow.Column);
        _secretScenesCollection._content!.Arranged(flow: areBeside ? Flow.Row : Flow.Wrap);
        // The line divides two neighbours, so it needs both parts visible and side by side. It
        // reads the Active states set above and must come after them.
        _separator.Active = areBeside && _secretScenesCollection.Owner.Active && _sideStoryCollection.Owner.Active;
        TriggerProcessScripts();
    }

    protected override void OnLocalizeEventHandler() => _menuBarLabel.Text = Progression.Instance.CurrentChapter?.DisplayName ?? "";

    private static SceneObject Story() => AIOGraphSideStoryItem.Template().Growing();

    private static Label Count() => new() { Style = Theme.CardTitle };

    /// <summary>
    /// Builds a column with an icon and the counter above the items, and attaches the collection to
    /// it. Hiding the collection's Owner therefore hides the heading too.
    /// </summary>
    private static SceneObject Part(VantorUI collection, IconName icon, Label count, SceneObject items) =>
        Theme.Column(collection.GetType().Name, Theme.SmallGap,
            Theme.Row("Head", Theme.SmallGap, Theme.Image(icon, 32, Theme.Palette.Accent), Theme.Text(count, "Count")),
            items)
                .With(collection);
}
