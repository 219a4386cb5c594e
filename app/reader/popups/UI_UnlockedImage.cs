/*
 * Presents a won picture in three steps: the card grows in, the words follow, then the button
 * fades in. SetSprite has to come before Show, which starts ShowDelayedRoutine; that routine plays
 * the motions and finally sets _hasArrived. From then on a tap on the picture opens it larger, in
 * the album or in UI_ZoomImage. Both get Hide as their callback, so this popup stays open beneath
 * them until they call it.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Shows a picture that the reader has just won. The story is paused until it is closed.</summary>
internal sealed class UI_UnlockedImage : VantorUI, ISingleton<UI_UnlockedImage>
{
    internal Picture _image = null!;
    internal MotionPlayer _animationText = null!;
    internal MotionPlayer _animationCard = null!;
    internal required TweenUIBase _closeBtnTweener;
    /// <summary>
    /// Needed to find the picture in the album. While it is null, a tap uses the plain zoom.
    /// </summary>
    private SecretScene? _secretScene;

    /// <summary>Set when the picture is fully shown. Until then taps are ignored, as they are meant for the story.</summary>
    private bool _hasArrived;

    public static UI_UnlockedImage? Instance => Services.Find<UI_UnlockedImage>();

    public static SceneObject Template()
    {
        var image = new Picture();
        var close = new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime };
        // The card grows from 0.82 to full size in 0.6 seconds and is opaque after 0.3. The words
        // stay invisible for 0.5 seconds and are complete at 0.9, so they appear as the card comes
        // to rest.
        var popup = new UI_UnlockedImage
        {
            _image = image,
            _animationCard = new MotionPlayer { Clip = new("card", 0.6f) { Scale = { { 0, 0.82f }, { 0.6f, 1 } }, Alpha = { { 0, 0 }, { 0.3f, 1 } } } },
            _animationText = new MotionPlayer { Clip = new("text", 0.9f) { Alpha = { { 0, 0 }, { 0.5f, 0 }, { 0.9f, 1 } } } },
            _closeBtnTweener = close,
            _soundOnShow = InterfaceSounds.Reveal,
        };
        var ring = OuterEffect.Ring(Theme.CardCorner);
        var button = new Button { Clicked = popup.UI_ClickOnImage };
        // The ring marks the picture only when it was selected by keys, not when it was selected
        // by pointer.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        var card = new SceneObject("Card")
        {
            Components =
            {
                OuterEffect.Glow(Theme.Palette.Accent.WithAlpha(0.5f), Theme.CardCorner, 120),
                ring,
                new Mask { Corner = Theme.CardCorner },
                new CanvasGroup(),
                popup._animationCard,
            },
            Children = { new SceneObject("Picture") { Components = { image, button } }.Filling() },
        };
        var words = Theme.Column("Words", Theme.TinyGap,
            Theme.Text("", Theme.PageTitle with { Alignment = Theme.Centered }).Localized("IMAGE_WON_TITLE"),
            Theme.Text("", Theme.Question with { Color = Theme.SecondaryTextColor })
                .Localized(ConfigSettings.Settings.aioBuild ? "IMAGE_WON_TEXT" : "IMAGE_WON_IN_ALBUM"))
                .With(new CanvasGroup(), popup._animationText);
        var goOn = Theme.Button("CloseImage", popup.Hide, ButtonKind.Primary).Localized("CHAPTER_CONTINUE").Sized(width: 400).With(new ContinueKeys());
        // Starts at alpha 0; the tween named close brings it in once the card has arrived.
        var done = new SceneObject("Close")
        {
            Components = { new CanvasGroup { Alpha = 0 }, close, new LayoutGroup { Alignment = new(0.5f) } },
            Children = { goOn },
        };
        return Cover.Build(popup, ZOrder.ChapterTitle, Theme.Palette.Background, isOpen: false, card, words, done).With(new OrientationLayout(isTall =>
        {
            // The card keeps a ratio of 4 to 3: a width of 1000 gives a height of 750. On a tall
            // screen the width is the smaller of the line and the page, so the card fits both.
            float width = isTall ? Math.Min(PageMargins.TallLine, PageMargins.Width) : 1000;
            (card.Rect.SizeDelta, card.Rect.AnchoredPosition) = (new(width, width * 0.75f), new(0, isTall ? 120 : 140));
            (words.Rect.SizeDelta, words.Rect.AnchoredPosition) = (new(1100, 140), new(0, isTall ? -430 : -350));
            (done.Rect.SizeDelta, done.Rect.AnchoredPosition) = (new(400, 88), new(0, isTall ? -640 : -510));
        }));
    }

    public void SetSprite(SecretScene secretScene, Sprite sprite)
    {
        _secretScene = secretScene;
        _image.Sprite = sprite;
    }

    public override void Show()
    {
        base.Show();
        // Reset at each showing; otherwise the value from the last picture would let taps through
        // during the motion.
        _hasArrived = false;
        StartRoutine(nameof(ShowDelayedRoutine), ShowDelayedRoutine());
    }

    public override void Hide()
    {
        base.Hide();
        // Plays the button's fade backwards, so that the next showing can bring it in again.
        _closeBtnTweener.PlayReverse();
    }

    /// <summary>Enlarges the picture. The multi-story app opens it in the slide show of all won pictures.</summary>
    public void UI_ClickOnImage()
    {
        if (!_hasArrived)
            return;
        // All three are needed for the album: the multi-story app, an album page and a known
        // scene. If one is missing, the bare sprite is enlarged instead.
        if (ConfigSettings.Settings.aioBuild && UI_AlbumSecretScenesDiaporama.Instance is { } album && _secretScene is { } scene)
        {
            album.Open(scene, goOn: Hide);
            return;
        }
        UI_ZoomImage.Instance?.Open(_image.Sprite, tapped: Hide);
    }

    public void DebugShowVelamy()
    {
        // Takes the first secret scene of the current season. Nothing happens without a chapter or
        // when the season has none.
        if (Progression.Instance.CurrentChapter?.Season.GetAllSecretScenes().FirstOrDefault() is { } scene)
            StartRoutine(ShowScene(scene));
    }

    private async Coroutine ShowScene(SecretScene scene)
    {
        // The popup opens only after the sprite is loaded; if there is none, it stays closed.
        if (await scene.GetSprite() is not { } sprite)
            return;
        SetSprite(scene, sprite);
        Show();
    }

    private async Coroutine ShowDelayedRoutine()
    {
        foreach (var player in new[] { _animationCard, _animationText })
        {
            // A motion that is still running is left to go on and isn't started again.
            if (player is { IsPlaying: false })
                player.Play();
        }
        // Waits for the card alone. With 0.6 seconds of motion and 0.2 of pause, taps count after
        // about 0.8 seconds, slightly before the words are complete at 0.9.
        await Wait.Until(() => _animationCard is not { IsPlaying: true });
        await Wait.Seconds(0.2);
        _closeBtnTweener.PlayForward();
        _hasArrived = true;
    }
}
