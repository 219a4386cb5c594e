using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the rows for chapters and bonus stories: a text on the left, and on the right a picture that fades into the background.</summary>
internal static class ListRow
{
    /// <summary>The left edge of the picture, relative to the width of the row.</summary>
    private const float PictureFrom = 0.54f;

    /// <param name="edge">Shown at the left edge.</param>
    /// <param name="sign">An icon over the picture or beside the text.</param>
    /// <param name="words">An empty column for the text; the caller fills and positions it. It is clipped at the edges of the row.</param>
    /// <param name="keptHeight">Which part is kept of a picture that is too high: 1 is the top.</param>
    public static (SceneObject Row, Picture Art, RowFace Face, SceneObject Loader) Build(
        SceneObject edge, SceneObject sign, out SceneObject words, float keptHeight = 1)
    {
        var art = new Picture { CatchesPointer = false, Color = Color.White.WithAlpha(0) };
        var overlay = new Shade { Deepest = 1, Color = Theme.Saltlight.Paper };
        var loader = Theme.Image(IconName.Lamp, 56, Theme.Saltlight.Key).Filling();
        var picture = new SceneObject("Art")
        {
            Children =
            {
                loader,
                new SceneObject("Picture") { Components = { art, new CropToFit(art) { Side = 1, Height = keptHeight } } }.Filling(),
                new SceneObject("Overlay") { Components = { overlay } }.Filling(),
            },
        }.Filling();
        picture.Rect.AnchorMin = new(PictureFrom, 0);
        words = Theme.Column("Words", Theme.TinyGap).Arranged(alignment: new(0, 0.5f));
        var (ground, ring) = (Theme.Background(Theme.CardCorner, Theme.Saltlight.Paper), OuterEffect.Ring(Theme.CardCorner));
        ground.CatchesPointer = false;
        var inside = new SceneObject("Inside") { Components = { new Mask { Corner = Theme.CardCorner } }, Children = { picture, words } }.Filling();
        var place = new SceneObject("Face") { Components = { ground, ring }, Children = { inside, edge, sign } }.Filling();
        var button = new Button { Clicked = static () => VantorUI.PlaySoundOneShot(InterfaceSounds.Press) };
        var face = new RowFace(button) { Face = place, Ground = ground, Overlay = overlay, Ring = ring };
        var row = new SceneObject
        {
            Components = { new LayoutElement { FlexibleWidth = 0 }, new Baked { Room = 26 }, new HitArea(), face, button },
            Children = { place },
        };
        return (row, art, face, loader);
    }
}
