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
        button.Find("Face")!.Get<LayoutGroup>()!.Padding = new(30, 0);
        var foot = Look.Row("Foot", Look.Tight, content, button);
        (foot.Get<LayoutGroup>()!.Widths, foot.Get<LayoutGroup>()!.Padding) = (ChildSize.Fit, new(Look.Between));
        content.Sized().Get<LayoutElement>()!.FlexibleWidth = 1;
        button.Get<LayoutElement>()!.FlexibleWidth = 0;
        var art = Look.Framed("Art", picture, corner: 0).Filling(bottom: Height - PictureHeight);
        picture.Owner.Components.Add(new CropToFit(picture) { Height = 0.4f });
        art.Children.AddRange(onPicture);
        return new SceneObject(name)
        {
            Components = { new CastLight { Color = Look.Here.Accent.WithAlpha(CastLight.AtRest) } },
            Children =
            {
                new SceneObject("Inside")
                {
                    Components = { new Mask { Corner = Look.CardCorner }, Look.Ground(Look.CardCorner, Look.Here.Paper) },
                    Children = { art, foot.Filling(top: PictureHeight) },
                }.Filling(),
            },
        }.Sized(Width, Height);
    }

    /// <summary>Packs side by side: four in a line, two in a tall window.</summary>
    public static SceneObject List(string name, params SceneObject[] cards)
    {
        var list = new SceneObject(name) { Components = { new LayoutGroup { Flow = Flow.Wrap, Spacing = Look.Between, LineSpacing = Look.Groups }, new Columns(wide: 4, tall: 2) } };
        list.Children.AddRange(cards);
        return list;
    }
}
