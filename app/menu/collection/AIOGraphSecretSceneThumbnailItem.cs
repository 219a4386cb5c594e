/*
 * Shows one secret scene as a card, either won with its thumbnail or not won with a door and
 * chapter number. SetSecretScene stores the scene and calls Draw, which picks the state once; call
 * it again to show a later change. Thumbnails arrive after a random delay through Load and end in
 * ShowPicture, which also lights the card and the room. OnAfterFrame fits the label to the card's
 * width, and UI_Click plays a won scene or explains how to get the other ones.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A secret scene: its picture or, if it wasn't won yet, a closed door with the number of the chapter in which it is.</summary>
internal sealed class AIOGraphSecretSceneThumbnailItem : VantorUI
{
    /// <summary>Height divided by width.</summary>
    public const float Ratio = 590f / 384;

    private const float PinSize = 24, ChapterTop = 36;

    /// <summary>The scale of the label on a card of the usual width. On smaller cards the label shrinks, but not below a readable size.</summary>
    private const float ChapterScale = 1.5f, UsualWidth = 384, SmallestPart = 0.65f;

    /// <summary>Limits of the random delay before a picture is loaded, in seconds, so that they don't all load at once.</summary>
    private const double ShortestDelay = 0.2, LongestDelay = 1.5;

    internal readonly Picture _image = new();

    /// <summary>The closed door, shown while the scene isn't won.</summary>
    internal readonly Picture _imageFrame = new() { CatchesPointer = false };
    /// <summary>
    /// The size is divided by ChapterScale because OnAfterFrame scales the label up again: 28 / 1.5
    /// is about 18.67, which appears as 28 on a card 384 wide.
    /// </summary>
    internal readonly Label _chapterLabel = new()
    {
        Style = Theme.CardTitle with
        {
            AutoSize = false,
            Size = 28 / ChapterScale,
            LineSpacing = 0,
            Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Center),
        },
    };
    internal readonly NotificationWidget _notificationWidget =
        NotificationWidget.Template(PinSize, names: [$"secretscene_{SecretScene.NotificationType.Unlocked}"]);
    /// <summary>
    /// Set by Build, as is _light, so Draw and ShowPicture need a built card.
    /// </summary>
    internal SceneObject _loading = null!;

    private CardGlow _light = null!;
    private SecretScene? _secretScene;
    /// <summary>
    /// The width for which the label was last placed. It starts at 0, so the first other width
    /// triggers the placing.
    /// </summary>
    private float _width;

    public static SceneObject Template() => new AIOGraphSecretSceneThumbnailItem { _deactivateObjectByDefaultOnHide = false }.Build();

    public void SetSecretScene(SecretScene secretScene)
    {
        _secretScene = secretScene;
        Owner.Name = secretScene.Name;
        _notificationWidget.ListenOnlyTo(secretScene.NotificationsHandler);
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        Draw(secretScene);
    }

    /// <summary>
    /// A won scene is played in either case. An existing album then opens it; without one, its
    /// picture is loaded and zoomed.
    /// </summary>
    public void UI_Click()
    {
        if (_secretScene is not { } scene)
            return;
        if (!scene.Unlocked)
        {
            UI_Alert.StaticDisplay(null, scene.HowToGetMainText);
            return;
        }
        scene.Play();
        if (UI_AlbumSecretScenesDiaporama.Instance is { } album)
            album.Open(scene);
        else
            VantorRoutineHost.Start(Zoom(scene));
    }

    protected override void OnLocalizeEventHandler()
    {
        // Does nothing without a scene or for a won one, because the label is then hidden.
        if (_secretScene is not { Unlocked: false, Chapter: var chapter })
            return;
        const string sign = $"<voffset=5><size=60%><sprite index=0 color={Theme.SignInText}></size></voffset>";
        _chapterLabel.Text = $"{i18n.Translate("CHAPTER")}\n<size=45>{sign}{chapter.RelativeSeasonId}{sign}</size>";
    }

    protected override void OnAfterFrame()
    {
        // Runs after every frame, so the label is placed again only when the width has changed.
        if (Rect.Width == _width)
            return;
        _width = Rect.Width;
        // At width 384 the part is 1: scale 1.5, offset -36. At 192 it would be 0.5 but is held at
        // 0.65: scale 0.975, offset about -15.2. The offset uses the square, so the label moves up
        // faster than it shrinks. Nothing limits wider cards: 768 gives scale 3.
        float part = Math.Max(SmallestPart, _width / UsualWidth);
        var chapter = _chapterLabel.Rect;
        (chapter.AnchoredPosition, chapter.Scale) = (new(0, -ChapterTop * part * part), new(ChapterScale * part));
    }

    private static async Coroutine Zoom(SecretScene scene)
    {
        // The sprite has to be awaited, hence the coroutine. If it is null, nothing opens.
        if (await scene.GetSprite() is { } sprite)
            UI_ZoomImage.Instance?.Open(sprite);
    }

    private static async Coroutine Load(SecretScene scene, Action<Sprite?> show)
    {
        // NextDouble is at least 0 and below 1, so the wait runs from 0.2 to just under 1.5
        // seconds; 0.5 gives 0.85.
        await Wait.Seconds(ShortestDelay + (LongestDelay - ShortestDelay) * Random.Shared.NextDouble());
        show(await scene.GetThumbnail());
    }

    private void Draw(SecretScene scene)
    {
        bool isWon = scene.Unlocked;
        // Door and label are shown exactly when the scene isn't won, the loading mark when it is.
        _chapterLabel.Owner.Active = _imageFrame.Owner.Active = !isWon;
        _loading.Active = isWon;
        _light.ShineLike(null);
        // For a scene that isn't won the request starts no load, so it doesn't lead to
        // ShowPicture.
        _image.Expect(show =>
        {
            if (isWon)
                VantorRoutineHost.Start(Load(scene, show));
        }, ShowPicture);
        if (isWon)
            return;
        // The handler did nothing while there was no scene, so the text has to be written here.
        OnLocalizeEventHandler();
        _imageFrame.Expect(scene.GetAsyncDoorSprite);
    }

    private void ShowPicture(Sprite? sprite)
    {
        // Without a sprite the loading mark stays and no light is set.
        if (sprite == null)
            return;
        _image.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        _loading.Active = false;
        _light.ShineLike(sprite);
        AIOAbstractPage.LightRoom(this, sprite);
        TriggerProcessScripts();
    }

    private SceneObject Build()
    {
        var art = Theme.PictureWithPlaceholder(_image);
        // The mark is looked up in the finished tree, like the glow below, so both lookups must
        // follow the calls that create them. First throws if there is none.
        _loading = art.GetBelow<PicturePlaceholder>().First().Owner;
        var chapter = Theme.Text(_chapterLabel, "Chapter").FromPoint(new(0.5f, 1), new(240, 100));
        var pin = _notificationWidget.Owner;
        (pin.Rect.Anchor, pin.Rect.AnchoredPosition) = (new(1), new(-Theme.GroupGap));
        var card = Theme.Card("Scene", UI_Click, Color.Black, new SceneObject("Door") { Components = { _imageFrame } }.Filling(), art, chapter, pin);
        _light = card.GetBelow<CardGlow>().First();
        return AddFadingTo(card);
    }
}
