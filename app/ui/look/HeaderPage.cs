using Corvelle.Engine;

namespace Corvelle;

/// <summary>A game's header picture as the background of a page. In portrait it ends above the bottom; otherwise the character would be cut in two.</summary>
internal static class HeaderPage
{
    private const float FootWhenTall = 0.3f;

    public static SceneObject Template(Picture picture)
    {
        var place = new SceneObject("Header") { Components = { picture, new CropToFit(picture) { Side = 0.9f } } }.Filling();
        return place.With(new OrientationLayout(isTall => place.Rect.AnchorMin = new(0, isTall ? FootWhenTall : 0)));
    }
}
