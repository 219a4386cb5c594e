/*
 * Builds the consent panel in two variants, with switches or with text only. Each Template call
 * makes a new ConsentPanel, whose Build creates the words and adds the instance to the panel as a
 * component. What depends on the window's shape is set in OnAccessibilityChangeEventHandler, which
 * OnCreate calls for the first arrangement. That method reads _words and the panel's
 * LayoutElement, so Build has to come first.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The panel of all consent screens: a picture beside the text or, in a portrait window, above it.</summary>
internal sealed class ConsentPanel : VantorComponent
{
    private const float Width = 1600, Height = 816, PictureWidth = 720, TallPictureHeight = 480, RowHeight = 104;

    private readonly FadingPicture _picture = new() { CatchesPointer = false };
    private readonly SceneObject _art;
    private SceneObject _words = null!;

    private ConsentPanel() => _art = new("Art")
    {
        Components = { new Mask { Corner = Theme.PanelCorner }, new LayoutElement() },
        Children = { new SceneObject("Picture") { Components = { _picture, new CropToFit(_picture) } } },
    };

    /// <summary>The panel with the question and both switches.</summary>
    /// <param name="details">Shown below the two switches.</param>
    public static SceneObject Template(Toggle tracking, Toggle marketing, SceneObject[] details, params SceneObject[] buttons) => new ConsentPanel().Build(
        [
            Heading("GDPR_TITLE", "GDPR_TEXT"),
            Theme.Column("Choices", Theme.SmallGap,
                [Choice("Tracking", "GDPR_TRACKING", tracking), Choice("Marketing", "GDPR_MARKETING", marketing), .. details]),
        ],
        buttons);

    /// <summary>The panel with the explanations.</summary>
    public static SceneObject Template(string title, string text, SceneObject button) => new ConsentPanel().Build([Heading(title, text)], [button]);

    /// <summary>
    /// Both parameters are translation keys, not the words to show.
    /// </summary>
    private static SceneObject Heading(string title, string text) => Theme.Column("Heading", Theme.SmallGap,
        Theme.Text("", Theme.PageTitle, "Title").Localized(title), Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized(text));

    /// <summary>A row with a text and a switch. The whole row can be pressed.</summary>
    private static SceneObject Choice(string name, string key, Toggle toggle)
    {
        var text = Theme.Text("",
                Theme.Body with { Font = Theme.Medium, LineSpacing = 40, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) })
            .Localized(key);
        // The switch has to stay a direct child of this row: ConsentPage hides the marketing
        // choice by deactivating the parent of the toggle's owner. With a wrapper between them,
        // the text would stay visible.
        return Theme.Row(name, Theme.CardGap, text, Theme.Toggle($"{name}Toggle", toggle))
            .Arranged(widths: ChildSize.Fit, padding: new(32, Theme.SmallGap))
            .With(
                Theme.Background(Theme.CardCorner, Theme.Palette.Key),
                new Tappable(() => toggle.IsOn = !toggle.IsOn) { IsCard = true },
                new LayoutElement { MinHeight = RowHeight });
    }

    protected override void OnCreate()
    {
        OnAccessibilityChangeEventHandler();
        _picture.Expect(static show => Artwork.Load("desk", show));
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        bool isWide = SafeArea.IsLandscape;
        Owner.Arranged(flow: isWide ? Flow.Row : Flow.Column);
        // The side towards the words: Art is the first child, so they follow to its right in a row
        // and below it in a column.
        _picture.To = isWide ? FillSide.Right : FillSide.Bottom;
        _words.Arranged(padding: new(isWide ? 0 : Theme.SectionGap, Theme.SectionGap, isWide ? Theme.SectionGap : Theme.CardGap, Theme.SectionGap));
        // Enlarged in the narrow space of a landscape window, so that the lamp fills it.
        _picture.Rect.Fill(isWide ? -60 : 0, isWide ? Theme.CardGap : 0, isWide ? -50 : 0, isWide ? -110 : 0);
        var size = _art.Get<LayoutElement>()!;
        // Null clears the value of the other orientation. In a row the picture prefers a width of
        // 720, which leaves 880 of the panel's 1600 for the words and their padding; in a column
        // it prefers a height of 480 and takes the spare width.
        size.PreferredWidth = isWide ? PictureWidth : null;
        size.PreferredHeight = isWide ? null : TallPictureHeight;
        (size.FlexibleWidth, size.FlexibleHeight) = isWide ? (0, 1) : (1, 0);
        Owner.Get<LayoutElement>()!.MinHeight = isWide ? Height : null;
    }

    private SceneObject Build(SceneObject[] text, SceneObject[] buttons)
    {
        // Only the text is in the scrolling part. The buttons are outside it, so they stay in view
        // when the text is long.
        _words = Theme.Column("Words", Theme.GroupGap,
            Popup.Scrolling("Question", Theme.Column("Column", Theme.GroupGap, text)),
            Theme.Buttons(buttons).Sized(height: Theme.ButtonHeight))
                .Arranged(heights: ChildSize.Fit);
        var ground = Theme.PanelBackground();
        ground.Color = Color.White;              // opaque, to hide the settings behind it
        // MinWidth 0 lets the panel become narrower than its preferred 1600 in a small window, and
        // FlexibleWidth 0 keeps it from claiming spare width in a large one.
        return new SceneObject("Panel")
        {
            Components =
            {
                OuterEffect.Shadow(Theme.PanelCorner), ground,
                new LayoutGroup { Widths = ChildSize.Fit, Heights = ChildSize.Fit },
                new LayoutElement { MinWidth = 0, PreferredWidth = Width, FlexibleWidth = 0, FlexibleHeight = 0 },
                this,
            },
            Children = { _art, _words },
        };
    }
}
