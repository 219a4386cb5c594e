using Corvelle.Engine;

namespace Corvelle;

/// <summary>Builds what tells that a bonus story was found: it fills the window, then panels say what it is about and what it costs.</summary>
internal static class BonusStoryTemplate
{
    private const float StoryWidth = 1200, StoryPicture = 548, WideWidth = 1600, OfferWidth = 724, OfferPicture = 330, ItemHeight = 160;

    /// <summary>A pack shows at most so many of its stories.</summary>
    private const int PackPictures = 3;

    /// <summary>A plain button is as dark as the cards here.</summary>
    private static Palette OnCard => Look.Here with { Key = Look.Here.KeyUnderPointer, KeyUnderPointer = Color.Lerp(Look.Here.KeyUnderPointer, Color.White, 0.1f) };

    public static SceneObject Make()
    {
        var (intro, main, offer, details) = (Page(), Page(), Page(), Page());
        intro._addNavigationHistory = false;     // the way back from it leads out
        Picture found = new(), thumbnail = new(), unitPicture = new();
        var packPictures = Enumerable.Range(0, PackPictures).Select(static _ => new Picture()).ToArray();
        var stories = Look.Column("Stories", Look.Between);
        var dialog = new AIOUnlockVelamy
        {
            _introPage = intro,
            _mainPage = main,
            _packPresentationPage = offer,
            _packDetailsPage = details,
            _introThumbnail = found,
            _introSideStoryTitle = new Label(),
            _introNotes = new Label(),
            _mainThumbnail = thumbnail,
            _mainSideStoryTitle = Title(),
            _mainSideStoryDesc = new Label { Style = Look.Body with { Color = Look.Soft } },
            _packPresentationSideStoryTitle = Title(),
            _packPresentationThumbnail = unitPicture,
            _packPresentationSideStoryDesc = new Label { Style = Look.Body with { Color = Look.Soft, MaxLines = 1 } },
            _packPresentationPayUnitLabel = new Label(),
            _packPresentationPayPackLabel = new Label(),
            _packPresentationRewardsLabel = new Label { Style = Look.SectionTitle },
            _inStockLabel = new Label { Style = Look.Body with { Color = Look.Soft, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) } },
            _packThumbnails = packPictures,
            _packDetailsSideStoryItemTemplate = new(Item),
            _packDetailsContentTransform = stories,
            _soundOnShow = InterfaceSounds.Reveal,
            _deactivateObjectByDefaultOnHide = false,
        };
        var sign = Announcement.Sign(new Icon { Name = IconName.Story }, new Picture());
        var place = Look.Awaited(found, mark: 160);
        var announcement = Announcement.Template(intro, dialog.UIClick_GoToMainPage, place, 0.5f, out dialog._introWords,
            sign, Announcement.Kind(new Label()).Saying("BONUS_STORY"), Announcement.Name(dialog._introSideStoryTitle), Announcement.Text(dialog._introNotes));
        return Cover.Build(dialog, Order.ChapterTitle, Look.Here.Night, isOpen: false, StageBehind.Template(dialog),
            MainPage(dialog, main), OfferPage(dialog, offer), DetailsPage(dialog, details, stories), announcement);
    }

    private static AIOUnlockVelamySubPage Page() => new() { _deactivateObjectByDefaultOnHide = false };

    private static Label Title() => new() { Style = Look.PageTitle with { MaxLines = 1 } };

    private static SceneObject MainPage(AIOUnlockVelamy dialog, VantorUI page)
    {
        dialog._playButton = Look.Button("PlayStory", dialog.UIClick_MainPagePlayVLY, ButtonKind.Lit, IconName.Play).Saying("JOUER");
        dialog._payButton = Look.Button("PayStory", dialog.UIClick_MainPagePayVLY, ButtonKind.Lit, IconName.Unlock).Saying("VELAMY_UNLOCK");
        var foot = new Shade { From = FillSide.Bottom, Deepest = 1, Color = Color.Lerp(Look.Here.Lift, Look.Here.Paper, StoryPicture / 960) };
        var shade = new SceneObject("Foot") { Components = { foot } }.Filling();
        shade.Rect.AnchorMax = new(1, 0.6f);
        var art = Cropped(dialog._mainThumbnail!);
        dialog._mainThumbnailLoader = art.GetBelow<AwaitedPicture>(inactive: true).First().Owner;
        var picture = new SceneObject("Thumbnail") { Children = { art, shade } };
        static SceneObject Jewel() => Look.Image(IconName.Diamond, 22, Look.Here.Accent).Sized(22);
        var kind = Look.Row("Kind", 12, Jewel(), Look.Text("", Look.Note with { Color = Look.Here.Accent }).Saying("VELAMY_KIND"), Jewel());
        var words = Look.Column("Words", Look.Sections,
            Look.Column("About", Look.Hair, kind, Look.Words(dialog._mainSideStoryTitle!, "Title"), Look.Words(dialog._mainSideStoryDesc!, "Description")),
            Look.Buttons(Look.Button("SkipStory", dialog.UIClick_SkipVLY).Saying("LATER"), dialog._playButton, dialog._payButton))
                .Arranged(padding: new(Look.Sections, Look.Sections, 0, Look.Sections));
        return Stage("Main", page, Sheet(StoryWidth, 0, 0, picture.Sized(height: StoryPicture), words));
    }

    private static SceneObject OfferPage(AIOUnlockVelamy dialog, VantorUI page)
    {
        var one = Offer("One", [dialog._packPresentationThumbnail!], Look.Text("", Look.SectionTitle).Saying("VELAMY_THIS_ONE"),
            Look.Words(dialog._packPresentationSideStoryDesc!, "Description"),
            Look.Button("PayOne", dialog.UIClick_PackPresentationPayVLY, ButtonKind.Lit, words: dialog._packPresentationPayUnitLabel));
        dialog._packOffer = Offer("Pack", dialog._packThumbnails, Look.Words(dialog._packPresentationRewardsLabel!, "Contents"), null,
            Look.Button("PayPack", dialog.UIClick_PackPresentationPayPack, words: dialog._packPresentationPayPackLabel, palette: OnCard));
        var offers = Look.Row("Offers", Look.Between, one, dialog._packOffer).Arranged(flow: Flow.Wrap, alignment: new(0.5f, 1));
        dialog._packInfos = Look.Button("PackInfos", dialog.UIClick_PackPresentationMoreInfos).Saying("VELAMY_PACK_CONTENTS").Sized(height: Look.SmallHeight);
        dialog._packInfos.Get<LayoutElement>()!.FlexibleWidth = 0;
        var foot = Look.Row("Foot", Look.Between, Look.Words(dialog._inStockLabel!, "InStock"), dialog._packInfos).Arranged(widths: ChildSize.Fit);
        return Stage("Offer", page, Sheet(WideWidth, Look.Sections, Look.Sections - Look.Hair, Head(dialog, dialog._packPresentationSideStoryTitle!), offers, foot));
    }

    private static SceneObject DetailsPage(AIOUnlockVelamy dialog, VantorUI page, SceneObject stories)
    {
        stories.Arranged(flow: Flow.Wrap, widths: ChildSize.Preferred).With(new Columns(wide: 2, tall: 1));
        var title = Title();
        var panel = Sheet(WideWidth, Look.Sections, Look.Groups, Head(dialog, title), Popup.Scrolling("List", stories));
        panel.GetBelow<Label>(inactive: true).First(label => label == title).Owner.Saying("SEASON_BONUS_STORIES");
        return Popup.FitHeight(Stage("Details", page, panel), panel);
    }

    private static SceneObject Head(AIOUnlockVelamy dialog, Label title) =>
        Look.Row("Head", 32, Look.IconButton("Back", IconName.Back, dialog.UIClick_NavigationGoBack), Look.Words(title, "Title")).Arranged(widths: ChildSize.Fit);

    /// <summary>What one gets, seen and told, and what it costs.</summary>
    private static SceneObject Offer(string name, Picture[] pictures, SceneObject title, SceneObject? text, SceneObject price)
    {
        var row = Look.Row("Pictures", 2, [.. pictures.Select(static picture => new SceneObject("Story") { Children = { Cropped(picture) } }.Sized(height: OfferPicture))])
            .Arranged(widths: ChildSize.Fit);
        var about = Look.Column("About", 0, text == null ? [title] : [title, text]).Sized(height: 100);
        var words = Look.Column("Words", Look.Tight, about, price).Arranged(padding: new(Look.Groups, Look.Groups, Look.Tight, Look.Groups));
        return Look.Column(name, 0, row, words).Sized(width: OfferWidth).With(Look.Ground(Look.CardCorner, Look.Here.Key), new Mask { Corner = Look.CardCorner });
    }

    private static SceneObject Cropped(Picture picture)
    {
        var art = Look.Awaited(picture);
        picture.Owner.Components.Add(new CropToFit(picture));
        return art;
    }

    private static SceneObject Sheet(float width, float padding, float spacing, params SceneObject[] content) =>
        Look.Column("Panel", spacing, content).Sized(width: width).Arranged(padding: new(padding))
            .With(Surround.Shadow(Look.PanelCorner), Look.PanelGround(), new Mask { Corner = Look.PanelCorner });

    private static SceneObject Stage(string name, VantorUI page, SceneObject panel)
    {
        var stage = Popup.Stage(page, panel, Order.ChapterTitle);
        stage.Name = name;
        return stage;
    }

    private static SceneObject Item()
    {
        var thumbnail = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false };
        var (loader, bought) = (Look.Image(IconName.Lamp, 56, Look.Here.Paper).Filling(), Look.Image(IconName.Done, 48, Look.Here.Accent).Sized(48));
        var title = new Label { Style = Look.CardTitle with { Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) } };
        var item = new AIOUnlockVelamyVLYPackItem { _titleLabel = title, _thumbnailImage = thumbnail, _thumbnailLoader = loader, _purchasedContainer = bought };
        var art = new SceneObject("Thumbnail") { Children = { loader, new SceneObject("Picture") { Components = { thumbnail, new CropToFit(thumbnail) } }.Filling() } }
            .Sized(ItemHeight * 16 / 9, ItemHeight);
        return Look.Row("Story", Look.Between, art, Look.Words(title, "Title"), bought).Sized(height: ItemHeight)
            .Arranged(widths: ChildSize.Fit, padding: new(0, Look.Between, 0, 0))
            .With(item, Look.Ground(Look.CardCorner, Look.Here.Key), new Mask { Corner = Look.CardCorner });
    }
}
