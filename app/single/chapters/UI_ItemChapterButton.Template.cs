/*
 * Builds the card of a chapter: a picture with a row at the bottom for the state, the name and the
 * count of secret scenes. Build stores the parts that the rest of the class changes later, such as
 * the button, the face and the glow. The icons of a state are all created at once and lie on top
 * of each other, so a change of state only switches which one is active.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemChapterButton
{
    /// <summary>Height divided by width.</summary>
    public const float Ratio = 440f / 656;

    private const float SignSize = 48, KeySize = 36, LineWidth = 96, FootHeight = 56, Side = 32;

    internal readonly Label _textLabel = new() { Style = Theme.SectionTitle with { MaxLines = 1 } };

    /// <summary>The background, visible until the picture is loaded.</summary>
    internal readonly ImageExtended _containerImage = new() { _spriteID = UISprite.Button_Off, CatchesPointer = false };
    internal readonly Picture _thumbnail = new();

    /// <summary>Two icons: the first one while secret scenes are missing, the second one if all were found.</summary>
    internal readonly SceneObject _secretScenesIcons = Signs(KeySize, (IconName.Key, Theme.SecondaryTextColor), (IconName.Key, Theme.Palette.Accent));
    internal readonly Label _secretScenesLabel = new() { Style = Theme.Note with { Color = Theme.Ink, Wrap = false } };

    /// <summary>One icon for each state of the chapter, from locked to being read again.</summary>
    internal readonly SceneObject _statusIcons = Signs(SignSize, (IconName.Locked, Theme.HintColor), (IconName.Open, Theme.Palette.Accent),
        (IconName.Reading, Theme.Palette.Accent), (IconName.Done, Theme.Palette.Accent),
        (IconName.DoneWithAll, Theme.Palette.Accent), (IconName.Reading, Theme.Palette.Accent));

    /// <summary>
    /// Set by Build, like the button, the glow and the face; null before that.
    /// </summary>
    internal SceneObject _secretScenesContainer = null!;
    internal Button _button = null!;

    /// <summary>Marks the chapter that is being read.</summary>
    private readonly SceneObject _line = Theme.LineUnder(Theme.Palette);
    private CardGlow _light = null!;
    private CardFace _face = null!;

    public static SceneObject Template() => new UI_ItemChapterButton().Build();

    /// <summary>Creates several icons in one place. The caller activates one of them.</summary>
    internal static SceneObject Signs(float size, params (IconName Icon, Color Color)[] signs)
    {
        var place = new SceneObject("Signs").Sized(size, size);
        // Each icon fills the same square, so they overlap until all but one are inactive. Their
        // order is the index that callers pass to SetActiveChildOnly.
        place.Children.AddRange(signs.Select(sign => Theme.Image(sign.Icon, size, sign.Color).Filling()));
        return place;
    }

    private SceneObject Build()
    {
        var night = Theme.Palette.Background;
        var overlay = new Picture { CatchesPointer = false };
        _secretScenesContainer = Theme.Row("Secrets", 12, _secretScenesIcons, Theme.Text(_secretScenesLabel));
        // Keeps the counter at its own width, so the name, which grows, gets the space that is
        // left. The layout element is expected to be there after Sized().
        _secretScenesContainer.Sized().Get<LayoutElement>()!.FlexibleWidth = 0;
        var name = Theme.Text(_textLabel, "Name").Growing();
        var foot = Theme.Row("Foot", Theme.CardGap, _statusIcons, name, _secretScenesContainer)
            .Arranged(widths: ChildSize.Fit).AtEdge(Edge.Bottom, new(-2 * Side, FootHeight), new(0, Theme.CardGap));
        // 96 wide and 6 high, starting 32 from the left, where the row above it starts too.
        _line.FromPoint(new(0), new(LineWidth, 6), new(Side, 0));

        var art = Theme.PictureWithPlaceholder(_thumbnail);
        _thumbnail.Owner.Components.Add(new CropToFit(_thumbnail) { Height = 0.5f });
        // From back to front: the background, the picture that covers it once loaded, the overlay,
        // the shade and the row. The overlay lies below the row, so it tints the picture but not
        // the words.
        var card = Theme.Card("Chapter", Click, Color.Black,
            new SceneObject("Container") { Components = { _containerImage } }.Filling(), art,
            new SceneObject("Overlay") { Components = { overlay } }.Filling(),
            new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), foot);
        _button = card.Get<Button>()!;
        _face = card.Get<CardFace>()!;
        _light = card.GetBelow<CardGlow>().First();
        card.Find("Face")!.Children.Add(_line);
        // The button colours the overlay instead of the card. At rest it's invisible, a press
        // darkens the picture by 0.2, and the disabled colour has an alpha of 0.5, which
        // SetLockedColors also uses for a locked chapter at rest.
        _button.Target = overlay;
        _button.Colors = new(
            Normal: night.WithAlpha(0),
            Pointer: night.WithAlpha(0),
            Pressed: night.WithAlpha(0.2f),
            Selected: night.WithAlpha(0.1f),
            Disabled: night.WithAlpha(0.5f));
        // The component is attached last, because OnCreate reads the button's colours and needs
        // _button to be set.
        return card.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this);
    }
}
