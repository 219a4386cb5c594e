using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the cards of the menu over a story: one strip that can be scrolled, or two rows in portrait.</summary>
internal static class PauseCards
{
    public const float Height = 900;

    private const string Overlay = "Overlay";

    /// <param name="cards">The parent of the cards.</param>
    /// <param name="tallWidth">The width of the upper row in portrait.</param>
    public static SceneObject Strip(out SceneObject cards, Func<float> tallWidth)
    {
        var size = new LayoutElement();
        var group = new LayoutGroup { Spacing = Theme.CardGap, LineSpacing = Theme.CardGap };
        var inside = cards = new SceneObject("Cards") { Components = { group, size } };
        inside.Rect.Pivot = new(0, 1);
        var row = Theme.Row("Row", 0, inside).Arranged(alignment: new(0, 1));
        var strip = AIOHorizontalScrollRect.Template("Strip", row);
        return strip.With(new OrientationLayout(isTall =>
        {
            float part = Fit(strip, PauseHead.HeightIn(isTall), isTall ? 2 * Height + Theme.CardGap : Height);
            row.Arranged(padding: new((isTall ? Theme.MarginTall : Theme.Margin) / part, 0));
            group.Flow = isTall ? Flow.Wrap : Flow.Row;
            size.PreferredWidth = isTall ? tallWidth() : null;
        }));
    }

    /// <summary>Fits the strip into the page below the head. If the cards are too high, the whole strip is scaled down.</summary>
    /// <returns>The scale; 1 if there is enough room.</returns>
    private static float Fit(SceneObject strip, float top, float cards)
    {
        var rect = strip.Rect;
        float part = Math.Min(1, (strip.Parent!.Rect.Height - top - Theme.CardGap) / cards);
        rect.AnchorMin = new(0, 1 - 1 / part);
        rect.AnchorMax = new(1 / part, 1);
        rect.Pivot = new(0, 1);
        rect.Scale = new(part);
        rect.SizeDelta = new(0, -top / part);
        rect.AnchoredPosition = new(0, -top);
        return part;
    }

    /// <summary>Creates a section of the menu's main page: a single card or, if the width is null, as wide as its <see cref="CardColumns"/>.</summary>
    public static SceneObject Section(AIOAbstractSection section, float? width, SceneObject content)
    {
        section._deactivateObjectByDefaultOnHide = false;
        var made = new SceneObject(section.GetType().Name) { Components = { new Canvas(), section }, Children = { content } }.Sized(width, Height);
        if (width == null)
            made.Components.Add(new LayoutGroup());
        return made;
    }

    /// <summary>Creates a card. Its upper part is a picture that fades into the card's background.</summary>
    /// <param name="side">Which part is kept of a picture that is too wide: 0 the left, 1 the right.</param>
    public static SceneObject Card(Picture picture, float pictureHeight, float side, params SceneObject[] content)
    {
        var art = Theme.PictureWithPlaceholder(picture);
        picture.Owner.Components.Add(new CropToFit(picture) { Side = side });
        art.Children.Add(new SceneObject(Overlay)
        {
            Active = false,
            Components = { new Picture { Color = Theme.Palette.Paper.WithAlpha(0.6f), CatchesPointer = false } },
        }.Filling());
        var foot = new SceneObject("Foot") { Components = { new Shade { From = FillSide.Bottom, Deepest = 1, Color = Theme.Palette.Paper } } }
            .Filling(bottom: -2);      // otherwise the picture's last pixels are visible
        foot.Rect.AnchorMax = new(1, 0.5f);
        art.Children.Add(foot);
        (art.Rect.AnchorMin, art.Rect.Pivot) = (new(0, 1), new(0.5f, 1));
        (art.Rect.SizeDelta, art.Rect.AnchoredPosition) = (new(0, pictureHeight), default);
        var card = new SceneObject("Card")
        {
            Components = { new Mask { Corner = Theme.CardCorner }, Theme.Background(Theme.CardCorner, Theme.Palette.Paper) },
            Children = { art },
        }.Filling();
        card.Children.AddRange(content);
        return card;
    }

    /// <summary>A vertical line between the secret scenes and the bonus stories.</summary>
    public static SceneObject Separator(float? height = null) =>
        new SceneObject(nameof(Separator)) { Components = { new Picture { Color = Theme.Ink.WithAlpha(0.2f), CatchesPointer = false } } }.Sized(2, height);

    /// <summary>Shows a picture in grey and darker while its pool of energy is empty.</summary>
    public static void SetEmpty(Picture picture, bool isEmpty)
    {
        picture.IsGrey = isEmpty;
        picture.Owner.Parent!.Find(Overlay)!.Active = isEmpty;
    }
}
