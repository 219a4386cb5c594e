using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds the card of a pack on sale: its picture, its content, and a button with the price.</summary>
internal static class PackCard
{
    /// <summary>The sizes of a card in the shop, of a pack in a story's menu (price below the content), and of an offer there (price beside it).</summary>
    public static readonly Form Shop = new(486, 376, 256),
        Narrow = new(324, 438, 274, IsInGame: true, PriceIsBelow: true),
        Offer = new(720, 438, 296, IsInGame: true);

    /// <param name="content">Left of the price, or above it.</param>
    /// <param name="belowPrice">A line below the price. It is only shown if the price is beside the content.</param>
    public static SceneObject Template(
        Form form, string name, Picture picture, SceneObject content, Label price, Action buy,
        SceneObject? belowPrice = null, params SceneObject[] onPicture)
    {
        var button = Theme.Button("Price", buy, words: price).Sized(height: Theme.SmallHeight);
        button.Find("Face")!.Arranged(padding: new(30, 0));
        var pay = belowPrice == null
            ? button
            : Theme.Column("Pay", 0, button, belowPrice).Arranged(alignment: new(0.5f)).With(new LayoutElement { FlexibleWidth = 0 });
        var foot = form.PriceIsBelow ? Theme.Column("Foot", 0, content, button) : Theme.Row("Foot", Theme.SmallGap, content, pay);
        foot.Arranged(widths: ChildSize.Fit, padding: form.PriceIsBelow ? new(Theme.CardGap, Theme.CardGap, Theme.TinyGap, 0) : new(Theme.CardGap));
        var room = content.Sized().Get<LayoutElement>()!;
        (room.FlexibleWidth, room.PreferredWidth) = (1, form.IsInGame ? 0 : null);        // the content gets the width that the price leaves
        button.Get<LayoutElement>()!.FlexibleWidth = form.PriceIsBelow ? 1 : 0;
        var art = Theme.Framed("Art", picture, corner: 0).Filling(bottom: form.Height - form.PictureHeight);
        picture.Owner.With(new KeepHeight(picture), new CropToFit(picture));
        art.Children.AddRange(onPicture);
        return new SceneObject(name)
        {
            Components = { new CardGlow { Color = Theme.Palette.Accent.WithAlpha(CardGlow.AtRest), Enabled = !form.IsInGame } },
            Children =
            {
                new SceneObject("Inside")
                {
                    Components = { new Mask { Corner = Theme.CardCorner }, Theme.Background(Theme.CardCorner, Theme.Palette.Paper) },
                    Children = { art, foot.Filling(top: form.PictureHeight) },
                }.Filling(),
            },
        }.Sized(form.Width, form.Height);
    }

    /// <summary>A grid of packs with four columns, or two in a portrait window.</summary>
    public static SceneObject List(string name, params SceneObject[] cards) => List(name, wide: 4, cards);

    /// <param name="wide">Number of columns in a landscape window.</param>
    public static SceneObject List(string name, int wide, params SceneObject[] cards)
    {
        var list = new SceneObject(name)
        {
            Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Theme.CardGap, LineSpacing = Theme.GroupGap }, new Columns(wide, tall: 2) },
        };
        list.Children.AddRange(cards);
        return list;
    }

    internal sealed record Form(float Width, float Height, float PictureHeight, bool IsInGame = false, bool PriceIsBelow = false);
}
