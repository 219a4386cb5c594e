/*
 * Builds the object tree of the dialog for a secret scene and connects it with its two pages. Make
 * asks Selection for the panel with the offer, lets Announcement build the introduction around the
 * door, and hands the parts of both to one AIOUnlockSecretScene. The parts depend on each other in
 * a circle, so the order in Make matters: the introduction needs a callback to the dialog, and the
 * dialog needs the words made for the introduction. Bind comes last and finds the buttons by name.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Creates the door to a secret scene. First it fills the window; then a panel with a bright background shows what the reader can do.</summary>
internal static class SecretSceneTemplate
{
    private const float Width = 1200, HeaderHeight = 480, IconSize = 48;

    /// <summary>The position of the door in its picture, relative to the picture's width.</summary>
    private const float DoorAt = 0.66f;

    public static SceneObject Make()
    {
        var selection = Selection(out var page);
        var (glow, shut, open) = (new Picture(), Door(), Door());
        var icon = new Icon();
        var (chapter, name, text) = (new Label(), new Label(), new Label());
        // The light is centred on the door: its anchors run from 0.66 - 0.4 = 0.26 to 0.66 + 0.4 =
        // 1.06 of the width, and reach 20 percent past the picture at top and bottom.
        var light = new SceneObject("Rays")
        {
            Components = { new Picture { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Theme.Palette.Accent.WithAlpha(0.05f), CatchesPointer = false } },
        };
        (light.Rect.AnchorMin, light.Rect.AnchorMax) = (new(DoorAt - 0.4f, -0.2f), new(DoorAt + 0.4f, 1.2f));
        light.Rect.SizeDelta = default;
        var fx = new SceneObject("FX") { Components = { open } }.Filling();
        var player = new MotionPlayer();
        // One CanvasGroup holds the open door and the light, so a clip fades both together over
        // the shut door. It starts at 0; _step0Clip keeps it there and _step1Clip raises it to 1.
        var opening = new SceneObject("Opening") { Components = { new CanvasGroup { Alpha = 0 }, player }, Children = { fx, light } }.Filling();
        var place = new SceneObject("Door") { Children = { new SceneObject("Shut") { Components = { shut } }.Filling(), opening } };
        var intro = new AIOUnlockSecretSceneIntroductionPage { _deactivateObjectByDefaultOnHide = false };
        // The lambda below captures this variable, not its value, so it finds the dialog that is
        // assigned later. A click before that assignment would hit null.
        AIOUnlockSecretScene dialog = null!;
        var introPage = Announcement.Template(intro, () => dialog.UI_UserHasClickedToContinueSequence(), place, DoorAt, out var words,
            Announcement.Sign(icon, glow), Announcement.Kind(chapter), Announcement.Name(name), Announcement.Text(text));
        dialog = new AIOUnlockSecretScene
        {
            _introPage = intro,
            _selectionPage = page,
            _FXObject = fx,
            _sunrays = light,
            _openDoor = open,
            _shutDoor = shut,
            _words = words,
            _titleLabel = chapter,
            _subtitleLabel = name,
            _messageLabel = text,
            _backgroundGlow = glow,
            _iconResult = icon,
            _animationComp = player,
            _step0Clip = new("shut", 0.1f) { Alpha = { { 0, 0 } } },
            _step1Clip = new("open", 1.4f) { Alpha = { { 0, 0 }, { 0.5f, 1 } } },
            _audioSource = new SoundSource(),
            _step0AudioClip = InterfaceSounds.Reveal,
            _step1SuccessAudioClip = InterfaceSounds.Success,
            _step1FailAudioClip = InterfaceSounds.Failure,
        };
        var cover = Cover.Build(dialog, ZOrder.ChapterTitle, Theme.Palette.Background, isOpen: false,
            StageBehind.Template(dialog), selection, introPage).With(dialog._audioSource);
        // Must follow the assignment of dialog: a method group takes its target when the delegate
        // is made, unlike the lambda above.
        Bind(selection, dialog);
        return cover;
    }

    private static Picture Door() => new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    private static void Bind(SceneObject selection, AIOUnlockSecretScene dialog)
    {
        // First throws if no button has the name, so these names have to match those given in
        // Selection. Inactive buttons are searched too.
        void On(string name, Action action) => selection.GetBelow<Button>(inactive: true).First(button => button.Owner.Name == name).Clicked += action;
        On("PlaySecret", dialog.UI_PlaySecretScene);
        On("PaySecret", dialog.UI_TryToPay);
        On("SkipSecret", dialog.UI_Skip);
        On("MoreInfos", dialog.UI_ClickOnMoreInfos);
    }

    private static SceneObject Selection(out AIOUnlockSecretSceneSelectionPage page)
    {
        // The order counts: the blocks are assigned to the page's fields by index, 0 for the
        // picture, 1 for exclusive and 2 for free reading.
        var features = new[]
        {
            Feature(IconName.Collection, "SECRETSCENE_PICTURE"),
            Feature(IconName.Key, "SECRETSCENE_EXCLUSIVE"),
            Feature(IconName.FreeReading, "SECRETSCENE_FREE"),
        };
        var row = Theme.Row("Features", Theme.CardGap, [.. features.Select(static feature => feature.Block)]).Arranged(flow: Flow.Wrap, lineSpacing: 0);
        var title = new Label { Style = Theme.PageTitle with { Color = Theme.SecretInk, MaxLines = 1 } };
        var stock = new Label { Style = Theme.Note with { Color = Theme.SecretInk, Wrap = false } };
        // Serves as the words of the pay button as well, so a text written to _currencyLabel
        // appears on that button.
        var price = new Label();
        var header = new Picture { CatchesPointer = false };
        page = new AIOUnlockSecretSceneSelectionPage
        {
            _iconIllustration = features[0].Block,
            _iconExclusive = features[1].Block,
            _iconFreeReading = features[2].Block,
            _imageHeader = header,
            _imageBackground = Theme.Background(Theme.PanelCorner, Color.White),
            _titleLabel = title,
            _currencyLabel = price,
            _inStockCounter = Theme.Text(stock, "Stock"),
            _inStockLabel = stock,
            _payButton = Button("PaySecret", ButtonKind.Main, price),
            _playButton = Button("PlaySecret", ButtonKind.Main).Localized("SECRETSCENE_PLAY").With(new PressedBy(Key.Enter)),
            _icons = [.. features.Select(static feature => feature.Sizes)],
            _mainLayout = row.Get<LayoutGroup>(),
            _deactivateObjectByDefaultOnHide = false,
        };
        var head = Theme.Row("Head", Theme.CardGap, Theme.Text(title, "Title"), page._inStockCounter).Arranged(widths: ChildSize.Fit);
        // With FlexibleWidth 0 the counter takes no share of the spare width in the row.
        page._inStockCounter.Components.Add(new LayoutElement { FlexibleWidth = 0 });
        var ways = Theme.Column("Ways", Theme.CardGap, page._payButton, page._playButton,
            Theme.Buttons(Small("MoreInfos").Localized("MORE_INFOS"), Small("SkipSecret").Localized("SECRETSCENE_SKIP")));
        var words = Theme.Column("Words", Theme.SectionGap, Theme.Column("About", Theme.SmallGap, head, row), ways)
            .Arranged(padding: new(Theme.SectionGap, Theme.SectionGap, Theme.GroupGap, Theme.SectionGap));
        var picture = new SceneObject("Header")
        {
            Children = { new SceneObject("Door") { Components = { header, new CropToFit(header) } }.Filling(-1, -1, -1) },
        };
        var paper = Theme.Column("Paper", 0, picture.Sized(height: HeaderHeight), words);
        // The sheet is slightly transparent: its colour depends on whether the reader has earned the scene.
        var sheet = new Picture
        {
            Sprite = ReadingArt.SecretSheet(),
            Shape = SpriteShape.Sliced,
            UnitsPerPixel = Shapes.UnitsPerPixel,
            Color = Color.White.WithAlpha(0.85f),
            CatchesPointer = false,
        };
        // The sheet has to come after _imageBackground, whose colour shows through the remaining
        // 15 percent. The mask cuts the header picture to the round corners.
        paper.With(OuterEffect.Glow(Theme.Palette.Accent.WithAlpha(0.6f), Theme.PanelCorner, 90), page._imageBackground, sheet,
            new Mask { Corner = Theme.PanelCorner });
        var stage = Popup.Stage(page, paper.Sized(width: Width), ZOrder.ChapterTitle);
        stage.Name = "Selection";
        return stage;
    }

    private static SceneObject Button(string name, ButtonKind kind, Label? words = null) => Theme.Button(name, null, kind, words: words, palette: Theme.Secret);

    private static SceneObject Small(string name) => Button(name, ButtonKind.Plain).Sized(height: Theme.SmallHeight);

    private static (SceneObject Block, AIOUnlockSecretSceneSelectionPage.Icons Sizes) Feature(IconName icon, string key)
    {
        var sign = Theme.Image(icon, IconSize, Theme.SecretInk);
        var words = Theme.Text("", Theme.Note with { Color = Theme.SecretInk, Wrap = false }).Localized(key);
        // Both start as a square of 48 at the left middle of their parent. The words do not wrap,
        // so the narrow box does not break them into lines.
        foreach (var part in new[] { sign, words })
            part.FromPoint(new(0, 0.5f), new(IconSize));
        // The page receives this element and both rects as Icons, so it can change the size of a
        // feature after it is built.
        var size = new LayoutElement { PreferredHeight = 72, FlexibleWidth = 0 };
        var block = new SceneObject(key)
        {
            Components = { size },
            Children = { sign, new SceneObject("Beside") { Children = { words } }.Filling(left: IconSize + Theme.SmallGap) },
        };
        return (block, new(size, sign.Rect, words.Rect));
    }
}
