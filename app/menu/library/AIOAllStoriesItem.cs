/*
 * Builds the card of a season in one of two shapes and adapts it to its size. Cover and Row set
 * the layout fields first, because Build reads them to place the words. UpdateUISeason then gives
 * the card the accent of the season's universe. UpdateSize sets the dimensions, and for covers it
 * also lets ChoosePicture switch between the upright and the wide look.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A season in a list of stories: a cover with its name, or a row as wide as the page.</summary>
internal sealed class AIOAllStoriesItem : AIOAbstractLibrarySectionItem
{
    private const float RowHeight = 320;

    private readonly Icon _reading = new() { Name = IconName.Reading, Size = 34 };
    /// <summary>
    /// Set by Row before Build runs. It decides where the words are placed, and UpdateSize uses it
    /// to keep the fixed row height and to skip the choice of a picture.
    /// </summary>
    private bool _isRow;

    /// <summary>Width divided by height, when the picture was last cropped.</summary>
    private float _proportions;

    /// <summary>The size of a cover, unless the section's parameters contain another one.</summary>
    public static Vector2 Size => SafeArea.IsLandscape ? new(352, 464) : new(320, 420);

    public static SceneObject Cover() =>
        new AIOAllStoriesItem { _layoutStyle = AIOSectionsLinkerAsset.LayoutStyle.VerticalList }.Build(Theme.CardTitle, FillSide.Bottom);

    public static SceneObject Row() =>
        new AIOAllStoriesItem { _layoutStyle = AIOSectionsLinkerAsset.LayoutStyle.HorizontalList, _isRow = true }.Build(Theme.PageTitle, FillSide.Left);

    public override void UpdateUISeason(Season season)
    {
        base.UpdateUISeason(season);
        _progressBar.Light = _reading.Color = Theme.Of(season.Game.Universe.MachineName).Accent;
    }

    public override void UpdateSize()
    {
        if (_isRow)
            SetHeight(RowHeight);
        else
        {
            SetWidth(Size.X);
            SetHeight(Size.Y);
        }
        base.UpdateSize();
        // A cover in a CoverStrip takes its size from the strip. Elsewhere the preferred size
        // counts, read after base.UpdateSize so that changes made there are included; 1 stands in
        // for a missing value.
        if (!_isRow)
            ChoosePicture(Owner.GetAbove<CoverStrip>()?.Place(Owner, Season!) ?? new(_layoutElement.PreferredWidth ?? 1, _layoutElement.PreferredHeight ?? 1));
        // Comes after ChoosePicture, which may have changed the style of the title.
        UpdateWords();
    }

    /// <summary>Uses the wide picture of the season if the cover is wide.</summary>
    private void ChoosePicture(Vector2 size)
    {
        float proportions = size.X / size.Y;
        // Skips the reload for tiny changes. The two default covers have proportions of about
        // 0.759 (352 by 464) and 0.762 (320 by 420), so going from one to the other keeps the
        // picture.
        if (MathF.Abs(proportions - _proportions) < 0.01f)
            return;
        _proportions = proportions;
        // The limit itself still counts as upright: 500 by 400 gives exactly 1.25 and keeps the
        // vertical style.
        bool isWide = proportions > 1.25f;
        _layoutStyle = isWide ? AIOSectionsLinkerAsset.LayoutStyle.HorizontalList : AIOSectionsLinkerAsset.LayoutStyle.VerticalList;
        _titleLabel.Style = isWide ? Theme.SectionTitle : Theme.CardTitle;
        // Has to follow the change of _layoutStyle, so that the picture is loaded for the new
        // shape.
        ReloadThumbnail();
    }

    private SceneObject Build(TextStyle title, FillSide wordsFrom)
    {
        _titleLabel = new Label { Style = title };
        _seasonLabel = new Label { Style = Theme.Small.InLines(1) with { Wrap = false } };
        _backgroundImage = new Picture();
        _imageObject = Theme.PictureWithPlaceholder(_backgroundImage);
        _imageLoader = _imageObject.GetBelow<PicturePlaceholder>().First();
        _borderObject = new SceneObject("Shade")
        {
            Components = { new Shade { From = wordsFrom, Color = Color.Lerp(Theme.Palette.Background, Color.Black, 0.5f) } },
        }.Filling();
        _progressionCorner = Corner();
        _loadingState = new SceneObject("Opening")
        {
            Active = false,
            Components = { new Picture { Color = Theme.Saltlight.Background.WithAlpha(0.6f), CatchesPointer = false } },
            Children = { Theme.Image(IconName.Lamp, 72, Theme.Saltlight.Accent).Filling() },
        }.Filling();
        var bar = AIOProgressBar.Template();
        _progressBar = bar.Get<AIOProgressBar>()!;
        // Keeps the space of the bar when that is hidden.
        var progress = new SceneObject("Progress") { Children = { bar.Filling() } }.Sized(height: bar.Get<LayoutElement>()!.PreferredHeight);
        var words = Theme.Column("Words", Theme.SmallGap,
            Theme.Column("Names", 0, Theme.Text(_titleLabel, "Title"), Theme.Text(_seasonLabel, "Season")), progress);
        words.Filling(Theme.CardGap, Theme.CardGap, Theme.CardGap, Theme.CardGap);
        words.Arranged(alignment: new(0, _isRow ? 0.5f : 0));
        // Keeps the words of a row within the left 52 percent of its width, so the rest of the
        // picture stays free of text.
        if (_isRow)
            words.Rect.AnchorMax = new(0.52f, 1);
        var card = Theme.Card("Season", OnClickOnItem, Color.Black, _imageObject, _borderObject, words, _progressionCorner, _loadingState);
        // The glow is looked up in the finished card, so this can't move above Theme.Card.
        _light = card.GetBelow<CardGlow>().First();
        _deactivateObjectByDefaultOnHide = false;
        return card.With(new Canvas(), _layoutElement, this);
    }

    private SceneObject Corner()
    {
        // Half of this is the corner radius, 28 for a side of 56, which makes the ground behind
        // the icon round.
        const float size = 56;
        return new SceneObject("Corner")
        {
            Components = { Theme.Background(size / 2, Theme.Saltlight.Background.WithAlpha(0.72f)) },
            Children = { new SceneObject("Icon") { Components = { _reading } }.Filling() },
        }.FromPoint(new(1), new(size), new(-Theme.SmallGap));
    }
}
