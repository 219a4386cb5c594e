using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_SideStoriesWindow
{
    private const float BannerHeight = 320;

    internal readonly Picture _bannerImage = new();
    internal readonly Label _bannerLabel = new() { Style = Look.PageTitle with { MaxLines = 1 } };
    internal readonly Label _bannerPriceLabel = new();
    internal readonly Picture _eventStoryBannerImage = new();
    internal SceneObject _banner = null!, _eventStoryBanner = null!, _eventStoryNoItem = null!;

    /// <summary>Says what these stories are.</summary>
    internal SceneObject _moreInfos = null!;

    public static SceneObject Template() => new UI_SideStoriesWindow().Build();

    private static SceneObject Banner(string name, Picture picture, Action? tapped, params SceneObject[] content)
    {
        var art = Look.Awaited(picture);
        picture.Owner.Components.Add(new CropToFit(picture) { Height = 0.4f });
        art.Rect.AnchorMin = new(0.44f, 0);
        var words = Look.Column("Words", Look.Tight, content).Filling(Look.Sections, Look.Sections).Arranged(alignment: new(0, 0.5f));
        words.Components.Add(new WideOrTall(isTall => words.Rect.AnchorMax = new(isTall ? 0.64f : 1, 1)));      // what is lit in the picture stands beside them
        var veil = new SceneObject("Veil") { Components = { new Shade { Deepest = 1, Color = Look.Here.Lift } } }.Filling();
        veil.Rect.AnchorMin = art.Rect.AnchorMin;
        return new SceneObject(name)
        {
            Components = { new CastLight { Color = Look.Here.Accent.WithAlpha(CastLight.AtRest / 2) }, new HitArea(), new Tappable(tapped) { IsCard = true } },
            Children = { new SceneObject("Inside") { Components = { Look.Ground(Look.CardCorner, Look.Here.Lift), new Mask { Corner = Look.CardCorner } }, Children = { art, veil, words } }.Filling() },
        }.Sized(height: BannerHeight);
    }

    private SceneObject Build()
    {
        _moreInfos = Look.Button("MoreInfos", UI_ClickOnMoreInfos).Saying("MORE_INFOS").Sized(height: Look.SmallHeight);
        _banner = Banner("PackBanner", _bannerImage, UI_ClickOnBanner,
            Look.Words(_bannerLabel), Look.Text("", Look.Body with { Color = Look.Soft }).Saying("SIDESTORY_BANNER_DESC"),
            Look.Row("Pay", 0, Look.Button("BuyPack", UI_ClickOnBanner, ButtonKind.Lit, words: _bannerPriceLabel)));
        _eventStoryBanner = Banner("EventBanner", _eventStoryBannerImage, null, Look.Text("", Look.PageTitle).Saying("EVENTSTORY_BANNER"));
        _eventStoryNoItem = Look.Empty("EVENTSTORY_BANNER_NOITEM");
        return Build(UI_ItemSideStoryButton.Template, new Columns(wide: 2, tall: 1), _banner, _eventStoryBanner, _eventStoryNoItem);
    }
}
