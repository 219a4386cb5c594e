using System.Numerics;
using Corvelle.Engine;
using SkiaSharp;

namespace Corvelle;

/// <summary>Builds the door to a secret scene.</summary>
internal static class SecretSceneTemplate
{
    private const float Width = 1120;

    /// <summary>Where the sign stands, with the light behind it.</summary>
    private static readonly Vector2 _sign = new(0, 150);

    public static SceneObject Make()
    {
        var selection = Selection();
        var glow = new Picture { Sprite = SoftGlow, Color = Look.Saltlight.Accent.WithAlpha(0.6f), IsLight = true, CatchesPointer = false };
        var icon = new Icon { Name = IconName.Key, Size = 120, Color = Look.Ink };
        var title = new Label { Style = Look.Question with { Color = Look.Soft } };
        var subtitle = new Label { Style = Look.PageTitle with { Alignment = Look.Centered } };
        var message = new Label { Style = Look.Question };
        var rays = new SceneObject("Rays") { Components = { new SunRays(), new TweenUIRotate { _speed = 0.02f } } };
        (rays.Rect.SizeDelta, rays.Rect.AnchoredPosition) = (new(1900, 1900), _sign);
        var light = new SceneObject("Light") { Components = { glow } };
        (light.Rect.SizeDelta, light.Rect.AnchoredPosition) = (new(1100, 1100), _sign);
        var sign = new SceneObject("Sign") { Children = { new SceneObject("Icon") { Components = { icon } } } };
        sign.Rect.AnchoredPosition = _sign;
        var fx = new SceneObject("FX") { Components = { new MotionPlayer { Clip = new("breath", 4) { Loops = true, Alpha = { { 0, 0.7f }, { 2, 1 }, { 4, 0.7f } } } }, new CanvasGroup() }, Children = { light } };
        var words = Look.Column("Words", Look.Between, Look.Words(title, "Title"), Look.Words(subtitle, "Subtitle"), Look.Words(message, "Message"));
        (words.Rect.SizeDelta, words.Rect.AnchoredPosition) = (new(1000, 300), new(0, -140));
        var stage = new MotionPlayer();
        var intro = new VantorUI();
        AIOUnlockSecretScene dialog = null!;
        dialog = new AIOUnlockSecretScene
        {
            _introPage = intro,
            _selectionPage = selection.Get<AIOUnlockSecretSceneSelectionPage>()!,
            _FXObject = fx,
            _sunrays = rays,
            _titleLabel = title,
            _subtitleLabel = subtitle,
            _messageLabel = message,
            _backgroundGlow = glow,
            _iconResult = icon,
            _animationComp = stage,
            _step0Clip = new("introduction", 0.8f) { Alpha = { { 0, 0 }, { 0.8f, 1 } }, Scale = { { 0, 0.94f }, { 0.8f, 1 } } },
            _step1Clip = new("verdict", 1.4f) { Alpha = { { 0.5f, 0.15f }, { 1.1f, 0.15f }, { 1.4f, 1 } } },
            _audioSource = new SoundSource(),
            _step0AudioClip = InterfaceSounds.Reveal,
            _step1SuccessAudioClip = InterfaceSounds.Success,
            _step1FailAudioClip = InterfaceSounds.Failure,
            _deactivateObjectByDefaultOnHide = false,            // passing by is a wait after it has hidden
        };
        var introPage = new SceneObject("Intro")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), intro, new HitArea(), new TapArea(() => dialog.UI_UserHasClickedToContinueSequence()) },
            Children = { new SceneObject("Stage") { Components = { new CanvasGroup(), stage }, Children = { rays, fx, sign, words } } },
        }.Filling();
        var cover = Cover.Build(dialog, Order.ChapterTitle, Look.Saltlight.Night.WithAlpha(0.94f), isOpen: false, introPage, selection);
        cover.Components.Add(dialog._audioSource);
        Bind(selection, dialog);
        return cover;
    }

    private static Sprite SoftGlow => Shapes.Drawing("soft light", 128, 128, static (canvas, box) =>
    {
        using var paint = new SKPaint { Shader = SKShader.CreateRadialGradient(new(64, 64), 64, [SKColors.White, SKColors.White.WithAlpha(70), SKColors.White.WithAlpha(0)], [0, 0.4f, 1], SKShaderTileMode.Clamp) };
        canvas.DrawRect(box, paint);
    });

    private static void Bind(SceneObject selection, AIOUnlockSecretScene dialog)
    {
        void On(string name, Action action) => selection.GetBelow<Button>(inactive: true).First(button => button.Owner.Name == name).Clicked += action;
        On("PlaySecret", dialog.UI_PlaySecretScene);
        On("PaySecret", dialog.UI_TryToPay);
        On("SkipSecret", dialog.UI_Skip);
        On("MoreInfos", dialog.UI_ClickOnMoreInfos);
    }

    private static SceneObject Selection()
    {
        var ground = new Picture { Sprite = Shapes.Round(Look.PanelCorner), Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel };
        var header = new Picture { CatchesPointer = false };
        var (title, price, stock) = (new Label { Style = Look.SectionTitle with { Color = Look.SecretInk, Alignment = Look.Centered } }, new Label(), new Label { Style = Look.Note with { Color = Look.SecretInk, Alignment = Look.Centered } });
        var icons = new[] { Feature(IconName.Collection, "SECRETSCENE_PICTURE"), Feature(IconName.Key, "SECRETSCENE_EXCLUSIVE"), Feature(IconName.FreeReading, "SECRETSCENE_FREE") };
        var row = Look.Row("Features", Look.Groups, icons);
        row.Get<LayoutGroup>()!.Alignment = new(0.5f);
        var pay = Look.Button("PaySecret", null, ButtonKind.Lit, IconName.Unlock, price);
        var play = Look.Button("PlaySecret", null, ButtonKind.Lit, IconName.Key).Saying("SECRETSCENE_PLAY");
        var counter = Look.Words(stock, "Stock");
        var page = new AIOUnlockSecretSceneSelectionPage
        {
            _iconIllustration = icons[0],
            _iconExclusive = icons[1],
            _iconFreeReading = icons[2],
            _imageHeader = header,
            _headerSuccess = SecretDoor.Open,
            _headerFail = SecretDoor.Shut,
            _imageBackground = ground,
            _titleLabel = title,
            _currencyLabel = price,
            _inStockCounter = counter,
            _inStockLabel = stock,
            _payButton = pay,
            _playButton = play,
            _mainLayout = row.Get<LayoutGroup>(),
        };
        var content = Look.Column("Content", Look.Between,
            new SceneObject("Header") { Components = { new Mask { Corner = Look.CardCorner } }, Children = { new SceneObject("Door") { Components = { header } }.Filling() } }.Sized(height: 340),
            Look.Words(title, "Title"), row, counter, pay, play,
            Look.Buttons(Look.Button("MoreInfos", null).Saying("MORE_INFOS"), Look.Button("SkipSecret", null).Saying("SECRETSCENE_SKIP")));
        content.Get<LayoutGroup>()!.Padding = new(Look.Groups);
        content.Components.Add(Surround.Glow(Color.Hex("#FFDFA8").WithAlpha(0.6f), Look.PanelCorner, 90));
        content.Components.Add(ground);              // seen as the paper's rim
        content.Components.Add(new Picture { Sprite = ReadingArt.SecretSheet(), Shape = SpriteShape.Sliced, UnitsPerPixel = Shapes.UnitsPerPixel, CatchesPointer = false });
        return new SceneObject("Selection")
        {
            Components = { new Canvas { Enabled = false }, new HitTester(), new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, page, new LayoutGroup { Alignment = new(0.5f) } },
            Children = { content.Sized(width: Width) },
        }.Filling();
    }

    private static SceneObject Feature(IconName icon, string key)
    {
        var words = Look.Text("", Look.Note with { Color = Look.SecretInk }).Saying(key);
        return Look.Row(key, Look.Tight, Look.Image(icon, 48, Look.SecretInk), words);
    }
}
