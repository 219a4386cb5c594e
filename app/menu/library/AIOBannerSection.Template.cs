using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOBannerSection
{
    private const float Height = 320;

    /// <summary>The button at the right, shown if the texts leave enough room for it.</summary>
    private SceneObject _sideButton = null!;
    private SceneObject _buttonBelow = null!;
    private SceneObject _words = null!;

    /// <summary>The banner uses the low layout with small texts, not the large one for pages of the slide show.</summary>
    private bool IsLine => _textContainer is { Children: [{ Active: true }, ..] };

    public static SceneObject Template() => new AIOBannerSection().Build();

    protected override void OnActivate()
    {
        base.OnActivate();
        if (Owner.GetAbove<AIOSlideShow>() == null)
            return;
        Owner.Arranged(padding: new(0));         // in a slide show the banner fills its page
        Owner.GetBelow<CardFace>().First().StaysInPlace = true;
        _words.Rect.Bottom = Theme.SectionGap;               // leaves room for the page points of the slide show
    }

    /// <summary>Shows the button below large texts or beside small ones. A portrait window has no room for it.</summary>
    private void PlaceButtons()
    {
        _sideButton.Active = IsLine && SafeArea.IsLandscape;
        _buttonBelow.Active = SafeArea.IsLandscape;
        // In portrait the left of the picture is cropped, which moves the figure closer to large texts: they get less width.
        _words.Rect.AnchorMax = new(IsLine ? 0.62f : SafeArea.IsLandscape ? 0.59f : 0.5f, 1);
    }

    private static SceneObject Spaced(SceneObject button) => Theme.Row("Below", 0, button).Arranged(padding: new(0, 0, Theme.CardGap, 0));

    private SceneObject Button() => Theme.Button("Open", UI_Click).Localized("AIO_LOOK_INSIDE");

    private SceneObject Build()
    {
        var art = Theme.PictureWithPlaceholder(_image);
        _loader = art.GetBelow<PicturePlaceholder>().First();
        _titleLabels = [new() { Style = Theme.PageTitle with { MaxLines = 1 } }, new() { Style = Theme.StoryName with { MaxLines = 1, MinSize = 44 } }];
        _subtitleLabels =
        [
            new() { Style = Theme.Body.InLines(2) with { Color = Theme.SecondaryTextColor } },
            new() { Style = Theme.Body.InLines(3) with { Color = Theme.SecondaryTextColor } },
        ];
        // The title may be wider than the subtitle, although it covers more of the picture.
        var text = Theme.Text(_subtitleLabels[1], "Subtitle").AtMost(620);
        _textContainer = Theme.Column("Texts", 0,
            Theme.Column("Line", Theme.TinyGap, Theme.Text(_titleLabels[0], "Title"), Theme.Text(_subtitleLabels[0], "Subtitle")),
            Theme.Column("Hero", Theme.SmallGap, Theme.Text(_titleLabels[1], "Title"), text, _buttonBelow = Spaced(Button())));
        _announceImage = Theme.Background(Theme.ChipCorner, Theme.Saltlight.Main);
        _announceContainer = Theme.Column("Announces", 0,
            Theme.Text(new Label { Style = Theme.Note with { Color = Theme.Saltlight.Accent } }, "Tag"),
            Theme.Row("Ribbon", 0, new SceneObject("Chip")
            {
                Components = { _announceImage, new LayoutGroup { Padding = new(Theme.SmallGap, Theme.TinyGap) } },
                Children = { Theme.Text(new Label { Style = Theme.Small with { Color = Theme.Ink } }) },
            }));
        _words = Theme.Column("Words", Theme.TinyGap, _announceContainer, _textContainer).Filling(Theme.SectionGap).Arranged(alignment: new(0, 0.5f));
        _sideButton = Button().FromPoint(new(1, 0.5f), offset: new(-Theme.SectionGap, 0));

        var card = Theme.Card("Card", UI_Click, Color.Black, art, new SceneObject("Shade") { Components = { new Shade { Deepest = 1 } } }.Filling(), _words,
            new SceneObject("Side")
            {
                Components = { new LayoutGroup { Alignment = new(1, 0.5f), Padding = new(0, Theme.SectionGap, 0, 0) } },
                Children = { _sideButton },
            }.Filling());
        _light = card.GetBelow<CardGlow>().First();
        var section = PageMargins.Section("Banner", this, null, card.Sized(height: Height)).Arranged(heights: ChildSize.Fit);
        card.Get<LayoutElement>()!.FlexibleHeight = 1;
        return section;
    }
}
