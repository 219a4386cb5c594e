/*
 * Builds the announcement's object tree in code and connects it to an AIOUnlockVelamy. Make
 * creates most labels and pictures first and stores them in the dialog's fields; the page builders
 * then place these same objects in panels, so that what the dialog writes to them appears on the
 * page. The builders also store further parts in the dialog, such as the buttons and the pack's
 * card, so it is complete only after they have run. Head, Offer, Cropped, Sheet and Stage are
 * reused pieces of the pages, and Item is the template for one story in the pack's list.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the announcement of a bonus story. First it fills the window; then panels describe the story and show what it costs.</summary>
internal static class BonusStoryTemplate
{
    private const float StoryWidth = 1200, StoryPicture = 548, WideWidth = 1600, OfferWidth = 724, OfferPicture = 330, ItemHeight = 160;

    /// <summary>The maximal number of stories whose pictures are shown for a pack.</summary>
    private const int PackPictures = 3;

    /// <summary>Colours for a plain button on a card, which would otherwise have the same colour as the card.</summary>
    private static Palette OnCard => Theme.Palette with
    {
        Key = Theme.Palette.KeyUnderPointer,
        KeyUnderPointer = Color.Lerp(Theme.Palette.KeyUnderPointer, Color.White, 0.1f),
    };

    public static SceneObject Make()
    {
        var (intro, main, offer, details) = (Page(), Page(), Page(), Page());
        intro._addNavigationHistory = false;     // going back from the first page closes the announcement
        Picture found = new(), thumbnail = new(), unitPicture = new();
        // ToArray runs the query once. A lazy query would make new pictures on every enumeration,
        // and those held by the dialog would not be those on the card.
        var packPictures = Enumerable.Range(0, PackPictures).Select(static _ => new Picture()).ToArray();
        // Needed in two places: the dialog holds it as the parent for the pack's stories, and
        // DetailsPage lays it out and puts it in the scrolling list.
        var stories = Theme.Column("Stories", Theme.CardGap);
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
            _mainSideStoryDesc = new Label { Style = Theme.Body with { Color = Theme.SecondaryTextColor } },
            _packPresentationSideStoryTitle = Title(),
            _packPresentationThumbnail = unitPicture,
            _packPresentationSideStoryDesc = new Label { Style = Theme.Body with { Color = Theme.SecondaryTextColor, MaxLines = 1 } },
            _packPresentationPayUnitLabel = new Label(),
            _packPresentationPayPackLabel = new Label(),
            _packPresentationRewardsLabel = new Label { Style = Theme.SectionTitle },
            _inStockLabel = new Label
            {
                Style = Theme.Body with { Color = Theme.SecondaryTextColor, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) },
            },
            _packThumbnails = packPictures,
            _packDetailsSideStoryItemTemplate = new(Item),
            _packDetailsContentTransform = stories,
            _soundOnShow = InterfaceSounds.Reveal,
            _deactivateObjectByDefaultOnHide = false,
        };
        var sign = Announcement.Sign(new Icon { Name = IconName.Story }, new Picture());
        var place = Theme.PictureWithPlaceholder(found, mark: 160);
        // The out argument writes straight into a field of the dialog, so the dialog has to exist
        // before the announcement is built.
        var announcement = Announcement.Template(intro, dialog.UIClick_GoToMainPage, place, 0.5f, out dialog._introWords,
            sign, Announcement.Kind(new Label()).Localized("BONUS_STORY"), Announcement.Name(dialog._introSideStoryTitle),
            Announcement.Text(dialog._introNotes));
        // MainPage and OfferPage run while these arguments are evaluated, and assign dialog fields
        // that the initializer above leaves out.
        return Cover.Build(dialog, ZOrder.ChapterTitle, Theme.Palette.Background, isOpen: false, StageBehind.Template(dialog),
            MainPage(dialog, main), OfferPage(dialog, offer), DetailsPage(dialog, details, stories), announcement);
    }

    /// <summary>
    /// The pages get the same setting as the dialog itself: hiding one doesn't deactivate its
    /// object by default.
    /// </summary>
    private static AIOUnlockVelamySubPage Page() => new() { _deactivateObjectByDefaultOnHide = false };

    private static Label Title() => new() { Style = Theme.PageTitle with { MaxLines = 1 } };

    private static SceneObject MainPage(AIOUnlockVelamy dialog, VantorUI page)
    {
        // Both buttons are stored in the dialog before the row of buttons is built, because that
        // row reads them from there. The Enter key is tied to the play button only.
        dialog._playButton = Theme.Button("PlayStory", dialog.UIClick_MainPagePlayVLY, ButtonKind.Primary, IconName.Play).Localized("JOUER")
            .With(new PressedBy(Key.Enter));
        dialog._payButton = Theme.Button("PayStory", dialog.UIClick_MainPagePayVLY, ButtonKind.Primary, IconName.Unlock).Localized("VELAMY_UNLOCK");
        // The constants are floats, so 548 / 960 gives about 0.57, a little more Paper than Lift;
        // with integers it would be 0. Changing the picture's height therefore also changes this
        // colour.
        var foot = new Shade { From = FillSide.Bottom, Deepest = 1, Color = Color.Lerp(Theme.Palette.Lift, Theme.Palette.Paper, StoryPicture / 960) };
        var shade = new SceneObject("Foot") { Components = { foot } }.Filling();
        // Filling stretches the shade over the whole picture; this then limits it to 0.6 of the
        // height, about 329 of 548.
        shade.Rect.AnchorMax = new(1, 0.6f);
        var art = Cropped(dialog._mainThumbnail!);
        // Lets the dialog switch the placeholder while the picture loads. The search includes
        // inactive objects, and First throws if the art has no placeholder.
        dialog._mainThumbnailLoader = art.GetBelow<PicturePlaceholder>(inactive: true).First().Owner;
        var picture = new SceneObject("Thumbnail") { Children = { art, shade } };
        // A function rather than a variable, because the row needs a separate object at each end.
        static SceneObject Jewel() => Theme.Image(IconName.Diamond, 22, Theme.Palette.Accent).Sized(22);
        var kind = Theme.Row("Kind", 12, Jewel(), Theme.Text("", Theme.Note with { Color = Theme.Palette.Accent }).Localized("VELAMY_KIND"), Jewel());
        var words = Theme.Column("Words", Theme.SectionGap,
            Theme.Column("About", Theme.TinyGap, kind, Theme.Text(dialog._mainSideStoryTitle!, "Title"), Theme.Text(dialog._mainSideStoryDesc!, "Description")),
            Theme.Buttons(Theme.Button("SkipStory", dialog.UIClick_SkipVLY).Localized("LATER"), dialog._playButton, dialog._payButton))
                .Arranged(padding: new(Theme.SectionGap, Theme.SectionGap, 0, Theme.SectionGap));
        return Stage("Main", page, Sheet(StoryWidth, 0, 0, picture.Sized(height: StoryPicture), words));
    }

    private static SceneObject OfferPage(AIOUnlockVelamy dialog, VantorUI page)
    {
        // The price button takes a label that the dialog owns, so the dialog can write the price
        // without knowing the button.
        var one = Offer("One", [dialog._packPresentationThumbnail!], Theme.Text("", Theme.SectionTitle).Localized("VELAMY_THIS_ONE"),
            Theme.Text(dialog._packPresentationSideStoryDesc!, "Description"),
            Theme.Button("PayOne", dialog.UIClick_PackPresentationPayVLY, ButtonKind.Primary, words: dialog._packPresentationPayUnitLabel));
        // The pack has no description, so null makes Offer leave that line out. This card is kept
        // in the dialog, unlike the one for the single story, so that the dialog can reach it as a
        // whole.
        dialog._packOffer = Offer("Pack", dialog._packThumbnails, Theme.Text(dialog._packPresentationRewardsLabel!, "Contents"), null,
            Theme.Button("PayPack", dialog.UIClick_PackPresentationPayPack, words: dialog._packPresentationPayPackLabel, palette: OnCard));
        // Two cards of 724 take 1448 plus the gap. Where the panel offers less width, the pack
        // wraps below the single story.
        var offers = Theme.Row("Offers", Theme.CardGap, one, dialog._packOffer).Arranged(flow: Flow.Wrap, alignment: new(0.5f, 1));
        dialog._packInfos = Theme.Button("PackInfos", dialog.UIClick_PackPresentationMoreInfos).Localized("VELAMY_PACK_CONTENTS")
            .Sized(height: Theme.SmallHeight);
        // Without flexible width the button doesn't grow, and the spare room of the row is left to
        // the stock text.
        dialog._packInfos.Get<LayoutElement>()!.FlexibleWidth = 0;
        var foot = Theme.Row("Foot", Theme.CardGap, Theme.Text(dialog._inStockLabel!, "InStock"), dialog._packInfos).Arranged(widths: ChildSize.Fit);
        return Stage("Offer", page, Sheet(WideWidth, Theme.SectionGap, Theme.SectionGap - Theme.TinyGap,
            Head(dialog, dialog._packPresentationSideStoryTitle!), offers, foot));
    }

    private static SceneObject DetailsPage(AIOUnlockVelamy dialog, VantorUI page, SceneObject stories)
    {
        // Two stories stand side by side on a wide screen and one on a tall screen.
        stories.Arranged(flow: Flow.Wrap, widths: ChildSize.Preferred).With(new Columns(wide: 2, tall: 1));
        var title = Title();
        var panel = Sheet(WideWidth, Theme.SectionGap, Theme.GroupGap, Head(dialog, title), Popup.Scrolling("List", stories));
        // The title gets its translation key only now, since Head has to put the label into an
        // object first. Comparing references finds exactly this label, whatever other labels the
        // panel contains.
        panel.GetBelow<Label>(inactive: true).First(label => label == title).Owner.Localized("SEASON_BONUS_STORIES");
        return Popup.FitHeight(Stage("Details", page, panel), panel);
    }

    /// <summary>
    /// Shared by the offer and the details. Both back buttons call the same dialog method, so the
    /// dialog decides where they lead.
    /// </summary>
    private static SceneObject Head(AIOUnlockVelamy dialog, Label title) =>
        Theme.Row("Head", 32, Theme.IconButton("Back", IconName.Back, dialog.UIClick_NavigationGoBack), Theme.Text(title, "Title"))
            .Arranged(widths: ChildSize.Fit);

    /// <summary>Creates a card with the pictures and description of an offer, and the button with its price.</summary>
    private static SceneObject Offer(string name, Picture[] pictures, SceneObject title, SceneObject? text, SceneObject price)
    {
        // Works for one picture or several: a single one has the row to itself, while three with
        // two gaps of 2 leave 240 each if they share the 724 evenly.
        var row = Theme.Row("Pictures", 2,
            [.. pictures.Select(static picture => new SceneObject("Story") { Children = { Cropped(picture) } }.Sized(height: OfferPicture))])
                .Arranged(widths: ChildSize.Fit);
        // The fixed height keeps the price buttons of neighbouring cards level, although one card
        // has a description and the other only a title.
        var about = Theme.Column("About", 0, text == null ? [title] : [title, text]).Sized(height: 100);
        var words = Theme.Column("Words", Theme.SmallGap, about, price).Arranged(padding: new(Theme.GroupGap, Theme.GroupGap, Theme.SmallGap, Theme.GroupGap));
        return Theme.Column(name, 0, row, words).Sized(width: OfferWidth)
            .With(Theme.Background(Theme.CardCorner, Theme.Palette.Key), new Mask { Corner = Theme.CardCorner });
    }

    private static SceneObject Cropped(Picture picture)
    {
        // This must come first: it puts the picture into an object, and the next line adds the
        // cropping to that owner.
        var art = Theme.PictureWithPlaceholder(picture);
        picture.Owner.Components.Add(new CropToFit(picture));
        return art;
    }

    /// <summary>
    /// The mask cuts the content to the panel's rounded corners. This matters for the main page,
    /// which passes a padding of 0 so that its picture reaches the edges.
    /// </summary>
    private static SceneObject Sheet(float width, float padding, float spacing, params SceneObject[] content) =>
        Theme.Column("Panel", spacing, content).Sized(width: width).Arranged(padding: new(padding))
            .With(OuterEffect.Shadow(Theme.PanelCorner), Theme.PanelBackground(), new Mask { Corner = Theme.PanelCorner });

    /// <summary>
    /// Uses the same z-order as the cover in Make; the name only tells the stages apart in the
    /// object tree.
    /// </summary>
    private static SceneObject Stage(string name, VantorUI page, SceneObject panel)
    {
        var stage = Popup.Stage(page, panel, ZOrder.ChapterTitle);
        stage.Name = name;
        return stage;
    }

    /// <summary>
    /// Runs anew for each object made from the template, so every story has its own labels, picture
    /// and item component.
    /// </summary>
    private static SceneObject Item()
    {
        // Starts fully transparent, so the lamp behind it is visible until the item displays the
        // loaded sprite.
        var thumbnail = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false };
        var loader = Theme.Image(IconName.Lamp, 56, Theme.Palette.Paper).Filling();
        var bought = Theme.Image(IconName.Done, 48, Theme.Palette.Accent).Sized(48);
        var title = new Label { Style = Theme.CardTitle with { Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) } };
        var item = new AIOUnlockVelamyVLYPackItem { _titleLabel = title, _thumbnailImage = thumbnail, _thumbnailLoader = loader, _purchasedContainer = bought };
        var picture = new SceneObject("Picture") { Components = { thumbnail, new CropToFit(thumbnail) } }.Filling();
        // A picture of 16:9: 160 high gives a width of about 284.
        var art = new SceneObject("Thumbnail") { Children = { loader, picture } }.Sized(ItemHeight * 16 / 9, ItemHeight);
        // The item component sits on the row itself, so SetVelamy renames this row. Only the right
        // side is padded, which lets the picture touch the card's left edge.
        return Theme.Row("Story", Theme.CardGap, art, Theme.Text(title, "Title"), bought).Sized(height: ItemHeight)
            .Arranged(widths: ChildSize.Fit, padding: new(0, Theme.CardGap, 0, 0))
            .With(item, Theme.Background(Theme.CardCorner, Theme.Palette.Key), new Mask { Corner = Theme.CardCorner });
    }
}
