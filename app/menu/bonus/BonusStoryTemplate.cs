using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds what tells that a bonus story was found.</summary>
internal static class BonusStoryTemplate
{
    private const float Width = 1120;

    public static SceneObject Make()
    {
        var (intro, main, offer, details) = (new VantorUI(), Page(), Page(), Page());
        var (thumbnail, loader) = (Thumbnail(), Loader());
        Label unit = new(), pack = new();
        AIOUnlockVelamy dialog = null!;
        var play = Look.Button("PlayStory", () => dialog.UIClick_MainPagePlayVLY(), ButtonKind.Lit, IconName.Play).Saying("JOUER");
        var pay = Look.Button("PayStory", () => dialog.UIClick_MainPagePayVLY(), ButtonKind.Lit, IconName.Unlock).Saying("BUY");
        var contents = new Label { Style = Look.Question };
        var packOffer = Look.Column("Pack", Look.Between,
            Look.Words(contents, "Contents"),
            Look.Buttons(
                Look.Button("PackInfos", () => dialog.UIClick_PackPresentationMoreInfos()).Saying("SEE_STORY"),
                Look.Button("PayPack", () => dialog.UIClick_PackPresentationPayPack(), words: pack)));
        var stories = Look.Column("Stories", Look.Tight);
        dialog = new AIOUnlockVelamy
        {
            _introPage = intro,
            _mainPage = main,
            _packPresentationPage = offer,
            _packDetailsPage = details,
            _introSideStoryTitle = new Label { Style = Look.PageTitle with { Alignment = Look.Centered } },
            _mainThumbnail = thumbnail,
            _mainThumbnailLoader = loader,
            _mainSideStoryTitle = Title(),
            _mainSideStoryDesc = new Label { Style = Look.Question with { Size = 32, LineSpacing = 46, Color = Look.Soft } },
            _playButton = play,
            _payButton = pay,
            _packPresentationSideStoryTitle = Title(),
            _packPresentationPayUnitLabel = unit,
            _packPresentationPayPackLabel = pack,
            _packPresentationRewardsLabel = contents,
            _packOffer = packOffer,
            _packDetailsSideStoryItemTemplate = new(Item),
            _packDetailsContentTransform = stories,
            _soundOnShow = InterfaceSounds.Reveal,
            _deactivateObjectByDefaultOnHide = false,
        };
        return Cover.Build(dialog, Order.ChapterTitle, Look.Saltlight.Night.WithAlpha(0.95f), isOpen: false,
            Intro(dialog, intro),
            Sheet("Main", main,
                Framed(thumbnail, loader, 420),
                Look.Words(dialog._mainSideStoryTitle), Look.Words(dialog._mainSideStoryDesc),
                Look.Buttons(Look.Button("SkipStory", dialog.UIClick_SkipVLY).Saying("LATER"), play, pay)),
            Sheet("Offer", offer,
                Look.Words(dialog._packPresentationSideStoryTitle),
                Look.Button("PayOne", dialog.UIClick_PackPresentationPayVLY, ButtonKind.Lit, IconName.Unlock, unit),
                packOffer,
                Look.Buttons(Back(dialog), Look.Button("SkipOffer", dialog.UIClick_SkipVLY, ButtonKind.Words).Saying("LATER"))),
            Sheet("Details", details, stories, Look.Buttons(Back(dialog))));
    }

    private static AIOUnlockVelamySubPage Page() => new() { _deactivateObjectByDefaultOnHide = false };

    private static Label Title() => new() { Style = Look.SectionTitle with { Alignment = Look.Centered } };

    private static Picture Thumbnail() => new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    private static SceneObject Loader() => new("Loading") { Children = { Look.Image(IconName.Lamp, 64, Look.Off) } };

    private static SceneObject Back(AIOUnlockVelamy dialog) => Look.Button("Back", dialog.UIClick_NavigationGoBack).Saying("BACK");

    private static SceneObject Framed(Picture thumbnail, SceneObject loader, float height) => new SceneObject("Thumbnail")
    {
        Components = { new Mask { Corner = Look.CardCorner }, new Picture { Color = Look.Saltlight.Lift, CatchesPointer = false } },
        Children = { loader, new SceneObject("Picture") { Components = { thumbnail } }.Filling() },
    }.Sized(height: height);

    private static SceneObject Intro(AIOUnlockVelamy dialog, VantorUI page)
    {
        var light = new SceneObject("Light") { Components = { new SunRays(), new TweenUIRotate { _speed = 0.02f } } };
        var sign = Look.Image(IconName.Story, 160, Look.Saltlight.Accent);
        (light.Rect.SizeDelta, light.Rect.AnchoredPosition) = (new(1900, 1900), new(0, 150));
        (sign.Rect.SizeDelta, sign.Rect.AnchoredPosition) = (new(160, 160), new(0, 150));
        var words = Look.Column("Words", Look.Between,
            Look.Text("", Look.Question with { Color = Look.Soft }).Saying("BONUS_STORY"),
            Look.Words(dialog._introSideStoryTitle!, "Title"),
            Look.Text("", Look.Question).Saying("VELAMY_UNLOCK_NOTES"));
        (words.Rect.SizeDelta, words.Rect.AnchoredPosition) = (new(1100, 300), new(0, -140));
        return new SceneObject("Intro")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), page, new HitArea(), new TapArea(dialog.UIClick_GoToMainPage) },
            Children = { light, sign, words },
        }.Filling();
    }

    private static SceneObject Sheet(string name, VantorUI page, params SceneObject[] content)
    {
        var panel = Look.Panel(content).Sized(width: Width);
        panel.Components.Add(new PanelLight());
        return new SceneObject(name)
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, page, new LayoutGroup { Alignment = new(0.5f) } },
            Children = { panel },
        }.Filling();
    }

    private static SceneObject Item()
    {
        var (thumbnail, loader, bought) = (Thumbnail(), Loader(), Look.Image(IconName.Done, 48, Look.Saltlight.Accent));
        var title = new Label { Style = Look.CardTitle };
        var item = new AIOUnlockVelamyVLYPackItem { _titleLabel = title, _thumbnailImage = thumbnail, _thumbnailLoader = loader, _purchasedContainer = bought };
        var row = Look.Row("Story", Look.Between, Framed(thumbnail, loader, 120).Sized(width: 213, height: 120), Look.Words(title, "Title"), bought);
        row.Components.Add(item);
        return row;
    }
}
