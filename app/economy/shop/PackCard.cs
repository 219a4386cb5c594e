using Corvelle.Engine;

namespace Corvelle;

/// <summary>How a pack on sale looks: its picture, what it holds, and a button with the price.</summary>
internal static class PackCard
{
    public const float Width = 486, Height = 376, PictureHeight = 256;

    /// <param name="content">Left of the price.</param>
    public static SceneObject Template(string name, Picture picture, SceneObject content, Label price, Action buy, params SceneObject[] onPicture)
    {
        var button = Look.Button("Price", buy, words: price).Sized(height: Look.SmallHeight);
        var foot = Look.Row("Foot", Look.Tight, content, button);
        (foot.Get<LayoutGroup>()!.Widths, foot.Get<LayoutGroup>()!.Padding) = (ChildSize.Fit, new(Look.Groups, Look.Between));
        content.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        button.Get<LayoutElement>()!.FlexibleWidth = 0;
        var art = Look.Framed("Art", picture, corner: 0).At(0, 0, Width, PictureHeight);
        art.Children.AddRange(onPicture);
        return new SceneObject(name)
        {
            Components = { new CastLight { Color = Look.Here.Accent.WithAlpha(CastLight.AtRest) } },
            Children =
            {
                new SceneObject("Inside")
                {
                    Components = { new Mask { Corner = Look.CardCorner }, new Picture { Color = Look.Here.Paper, CatchesPointer = false } },
                    Children = { art, foot.At(0, PictureHeight, Width, Height - PictureHeight) },
                }.Filling(),
            },
        }.Sized(Width, Height);
    }

    /// <summary>Packs side by side, as many in a line as fit.</summary>
    public static SceneObject List(string name, params SceneObject[] cards)
    {
        var list = new SceneObject(name) { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Look.Between, LineSpacing = Look.Groups } } };
        list.Children.AddRange(cards);
        return list;
    }
}
