/*
 * Builds a page of bonus or event stories. Both kinds get the same objects: a banner for the pack,
 * a banner for events and a text for an empty list, placed with the list of stories. Build keeps
 * them in fields so that the rest of the class can reach them, and creates the button for more
 * information separately, because UI_Chapters adds it to the head of the screen.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_SideStoriesWindow
{
    private const float BannerHeight = 320;

    internal readonly Picture _bannerImage = new();
    internal readonly Label _bannerLabel = new() { Style = Theme.PageTitle with { MaxLines = 1 } };
    internal readonly Label _bannerPriceLabel = new();
    internal readonly Picture _eventStoryBannerImage = new();
    /// <summary>
    /// Null until Build has run, like _moreInfos.
    /// </summary>
    internal SceneObject _banner = null!, _eventStoryBanner = null!, _eventStoryNoItem = null!;

    /// <summary>The button that opens an explanation of these stories.</summary>
    internal SceneObject _moreInfos = null!;

    public static SceneObject Template() => new UI_SideStoriesWindow().Build();

    /// <summary>
    /// Shared by both banners. With null for the action a tap has nothing to call.
    /// </summary>
    private static SceneObject Banner(string name, Picture picture, Action? tapped, params SceneObject[] content)
    {
        var art = Theme.PictureWithPlaceholder(picture);
        picture.Owner.Components.Add(new CropToFit(picture) { Height = 0.4f });
        // The picture starts at 44% of the width and takes the remaining 56%.
        art.Rect.AnchorMin = new(0.44f, 0);
        // The words cover the whole width at first. On a tall screen they end at 64%, so they
        // overlap the picture only between 44% and 64%.
        var words = Theme.Column("Words", Theme.SmallGap, content).Filling(Theme.SectionGap, Theme.SectionGap).Arranged(alignment: new(0, 0.5f));
        // Leaves the bright part of the picture visible.
        words.Components.Add(new OrientationLayout(isTall => words.Rect.AnchorMax = new(isTall ? 0.64f : 1, 1)));
        var overlay = new SceneObject("Overlay") { Components = { new Shade { Deepest = 1, Color = Theme.Palette.Lift } } }.Filling();
        // Takes over the picture's left edge, so the shade starts exactly where the picture does.
        // Move both together.
        overlay.Rect.AnchorMin = art.Rect.AnchorMin;
        return new SceneObject(name)
        {
            Components =
            {
                new CardGlow { Color = Theme.Palette.Accent.WithAlpha(CardGlow.AtRest / 2) }, new HitArea(), new Tappable(tapped) { IsCard = true },
            },
            Children =
            {
                new SceneObject("Inside")
                {
                    // The mask has the same corner as the background, so the picture is cut to the
                    // rounded shape.
                    Components = { Theme.Background(Theme.CardCorner, Theme.Palette.Lift), new Mask { Corner = Theme.CardCorner } },
                    Children = { art, overlay, words },
                }.Filling(),
            },
        }.Sized(height: BannerHeight);
    }

    private SceneObject Build()
    {
        // Not passed to the base Build below, since it belongs to the head and not to the page.
        _moreInfos = Theme.Button("MoreInfos", UI_ClickOnMoreInfos).Localized("MORE_INFOS").Sized(height: Theme.SmallHeight);
        // The banner and the button in it call the same method, so a tap anywhere on the banner
        // works like the button.
        _banner = Banner("PackBanner", _bannerImage, UI_ClickOnBanner,
            Theme.Text(_bannerLabel), Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized("SIDESTORY_BANNER_DESC"),
            Theme.Row("Pay", 0, Theme.Button("BuyPack", UI_ClickOnBanner, ButtonKind.Primary, words: _bannerPriceLabel)));
        // Has no action and no button; it only shows a title.
        _eventStoryBanner = Banner("EventBanner", _eventStoryBannerImage, null, Theme.Text("", Theme.PageTitle).Localized("EVENTSTORY_BANNER"));
        _eventStoryNoItem = Theme.Empty("EVENTSTORY_BANNER_NOITEM");
        // The fields have to be set before this call, which takes them as the extra content of the
        // page.
        return Build(UI_ItemSideStoryButton.Template, new Columns(wide: 2, tall: 1), _banner, _eventStoryBanner, _eventStoryNoItem);
    }
}
