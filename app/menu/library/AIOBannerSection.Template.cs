using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOBannerSection
{
    private const float Height = 320;

    /// <summary>Stands only beside texts that leave room for it.</summary>
    private SceneObject _sideButton = null!;
    private SceneObject _buttonBelow = null!;
    private SceneObject _words = null!;

    /// <summary>As high as a line of small words, not a page of the slide show.</summary>
    private bool IsLine => _textContainer is { Children: [{ Active: true }, ..] };

    public static SceneObject Template() => new AIOBannerSection().Build();

    protected override void OnActivate()
    {
        base.OnActivate();
        if (Owner.GetAbove<AIOSlideShow>() == null)
            return;
        Owner.Arranged(padding: new(0));         // it is a page there, and fills it
        Owner.GetBelow<CardFace>().First().StaysInPlace = true;
        _words.Rect.Bottom = Look.Sections;                  // the points of the show stand there
    }

    /// <summary>The button has its place below large words, and beside small ones. A tall window has room for neither.</summary>
    private void PlaceButtons()
    {
        _sideButton.Active = IsLine && SafeArea.IsLandscape;
        _buttonBelow.Active = SafeArea.IsLandscape;
        // A tall window cuts the left of a picture, so what is on it comes nearer to large words.
        _words.Rect.AnchorMax = new(IsLine ? 0.62f : SafeArea.IsLandscape ? 0.59f : 0.5f, 1);
    }

    private static SceneObject Spaced(SceneObject button) => Look.Row("Below", 0, button).Arranged(padding: new(0, 0, Look.Between, 0));

    private SceneObject Button() => Look.Button("Open", UI_Click).Saying("AIO_LOOK_INSIDE");

    private SceneObject Build()
    {
        var art = Look.Awaited(_image);
        _loader = art.GetBelow<AwaitedPicture>().First();
        _titleLabels = [new() { Style = Look.PageTitle with { MaxLines = 1 } }, new() { Style = Look.StoryName with { MaxLines = 1, MinSize = 44 } }];
        _subtitleLabels = [new() { Style = Look.Body.InLines(2) with { Color = Look.Soft } }, new() { Style = Look.Body.InLines(3) with { Color = Look.Soft } }];
        // The name may run over the picture further than a text does.
        var text = Look.Words(_subtitleLabels[1], "Subtitle").AtMost(620);
        _textContainer = Look.Column("Texts", 0,
            Look.Column("Line", Look.Hair, Look.Words(_titleLabels[0], "Title"), Look.Words(_subtitleLabels[0], "Subtitle")),
            Look.Column("Hero", Look.Tight, Look.Words(_titleLabels[1], "Title"), text, _buttonBelow = Spaced(Button())));
        _announceImage = Look.Ground(Look.ChipCorner, Look.Saltlight.Main);
        _announceContainer = Look.Column("Announces", 0,
            Look.Words(new Label { Style = Look.Note with { Color = Look.Saltlight.Accent } }, "Tag"),
            Look.Row("Ribbon", 0, new SceneObject("Chip")
            {
                Components = { _announceImage, new LayoutGroup { Padding = new(Look.Tight, Look.Hair) } },
                Children = { Look.Words(new Label { Style = Look.Small with { Color = Look.Ink } }) },
            }));
        _words = Look.Column("Words", Look.Hair, _announceContainer, _textContainer).Filling(Look.Sections).Arranged(alignment: new(0, 0.5f));
        _sideButton = Button().FromPoint(new(1, 0.5f), offset: new(-Look.Sections, 0));

        var card = Look.Card("Card", UI_Click, Color.Black, art, new SceneObject("Shade") { Components = { new Shade { Deepest = 1 } } }.Filling(), _words,
            new SceneObject("Side") { Components = { new LayoutGroup { Alignment = new(1, 0.5f), Padding = new(0, Look.Sections, 0, 0) } }, Children = { _sideButton } }
                .Filling());
        _light = card.GetBelow<CastLight>().First();
        var section = PageMargins.Section("Banner", this, null, card.Sized(height: Height)).Arranged(heights: ChildSize.Fit);
        card.Get<LayoutElement>()!.FlexibleHeight = 1;
        return section;
    }
}
