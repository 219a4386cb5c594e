/*
 * Builds the objects of a chapter's row and hands the changeable ones to the item, which fills
 * them in later. ListRow makes the common frame from the edge light and the status sign, and
 * returns the container for the words. The title goes into it first, then a line with the reasons
 * why a chapter can't be read and the two counters.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOGraphChapterItem
{
    private const float Height = 160, SignSize = 48, SignPlace = 42, WordsPlace = 124;

    public static SceneObject Template()
    {
        // Only a starting sprite: UpdateUI replaces it according to the progress of the chapter.
        var sign = new ImageExtended { _spriteID = UISprite.AiO_Chapter_Progression_Locked, CatchesPointer = false };
        var signPlace = new SceneObject("Status") { Components = { sign } }.FromPoint(new(0, 0.5f), new(SignSize), new(SignPlace, 0));
        var edge = Edge();
        var (secrets, bonus) = (new Icon { Name = IconName.Key, Size = 28 }, new Icon { Name = IconName.Diamond, Size = 24 });
        var (row, art, face, loader) = ListRow.Build(edge, signPlace, out var words);
        // Both target heights are the same, so unlike a bonus story, a chapter has no larger
        // height to unfold to.
        var item = new AIOGraphChapterItem
        {
            _targetHeight = (Height, Height),
            _titleLabel = new Label { Style = Theme.CardTitle with { Size = 38, MaxSize = 38, MaxLines = 1 } },
            _progressionStatus = sign,
            _secretScenesCounterLabel = Small(),
            _secretScenesTitleLabel = Small(),
            _secretScenesIcon = secrets,
            _velamyCounterLabel = Small(),
            _velamyTitleLabel = Small(),
            _velamyIcon = bonus,
            _needToUnlockedLabel = Small(),
            _notReleasedYetLabel = Small(),
            _loader = loader,
            _backgroundImage = art,
            _face = face,
            _edge = edge,
        };
        // The text for an unreleased chapter is fixed and localized here. The one for a locked
        // chapter names another chapter, so the item writes it itself.
        words.Children.AddRange(
        [
            Theme.Text(item._titleLabel, "Title"),
            Theme.Row("About", Theme.CardGap,
                Theme.Text(item._notReleasedYetLabel).Localized("CHAPTER_NOT_OUT_SHORT"), Theme.Text(item._needToUnlockedLabel),
                Counter(secrets, "CHAPTER_SECRETS", item._secretScenesTitleLabel, item._secretScenesCounterLabel),
                Counter(bonus, "CHAPTER_BONUS", item._velamyTitleLabel, item._velamyCounterLabel)),
        ]);
        words.Filling(WordsPlace, Theme.CardGap);
        return row.With(item);
    }

    /// <summary>
    /// The icon needs an object of its own directly below this row: the item hides the whole
    /// counter through the parent of the icon.
    /// </summary>
    private static SceneObject Counter(Icon icon, string key, Label title, Label counter) =>
        Theme.Row("Counter", Theme.TinyGap, new SceneObject("Icon") { Components = { icon } }, Theme.Text(title).Localized(key), Theme.Text(counter));

    private static Label Small() => new() { Style = Theme.Small with { Wrap = false } };

    /// <summary>The light at the left edge, which marks the chapter that is being read.</summary>
    private static SceneObject Edge()
    {
        // Starts hidden. UpdateUI looks up both the glow and the background here to recolor them,
        // so neither can be left out.
        var edge = new SceneObject("Edge")
        {
            Active = false,
            Components = { OuterEffect.Glow(Theme.Saltlight.Accent, 3, 24), Theme.Background(3, Theme.Saltlight.Accent) },
        };
        // The anchors span the middle 60% of the parent's height, which is 96 of 160. The height
        // in SizeDelta is 0, so nothing is added to that.
        edge.Rect.AnchorMin = new(0, 0.2f);
        edge.Rect.AnchorMax = new(0, 0.8f);
        edge.Rect.Pivot = new(0, 0.5f);
        edge.Rect.SizeDelta = new(6, 0);
        return edge;
    }
}
