/*
 * Builds the card of a secret scene and holds the parts that the rest of the class fills in. The
 * door, its number plate and the hint are made for each card, whether the scene was won or not.
 * The won picture is added after them and covers them, so switching _won is enough to change
 * between the two looks.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemSecretSceneButton
{
    /// <summary>Height divided by width.</summary>
    public const float Ratio = AIOGraphSecretSceneThumbnailItem.Ratio;

    private const float PinSize = 24;

    /// <summary>
    /// Transparent at first, so nothing blank is seen before ShowPicture provides a sprite.
    /// </summary>
    internal readonly Picture _thumbnail = new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    /// <summary>The chapter, shown on a picture that was won.</summary>
    internal readonly Label _chapterIdLabel = new() { Style = Theme.Note with { Color = Theme.Ink } };
    internal readonly Label _lockedConditionLabel = new() { Style = Theme.Note with { Color = Theme.Ink, Alignment = Theme.Centered } };
    /// <summary>
    /// Hiding the hint leaves its object active; the canvas group beside it, which starts at alpha
    /// 0, makes it invisible.
    /// </summary>
    internal readonly VantorUI _lockedConditionUI = new() { _deactivateObjectByDefaultOnHide = false };
    private readonly Picture _doorPicture = new();
    private readonly Label _doorWordLabel = new() { Style = Theme.Note with { Alignment = Theme.Centered } };
    private readonly Label _doorNumberLabel = new() { Style = Theme.PageTitle };
    /// <summary>
    /// The name is built from the enum member and gives "secretscene_Unlocked", so renaming the
    /// member changes what the widget listens to.
    /// </summary>
    private readonly NotificationWidget _notificationWidget =
        NotificationWidget.Template(PinSize, names: [$"secretscene_{SecretScene.NotificationType.Unlocked}"]);
    private SceneObject _won = null!;
    private CardGlow _light = null!;

    public static SceneObject Template() => new UI_ItemSecretSceneButton().Build();

    private SceneObject Build()
    {
        // A function, not a variable, because the row needs two separate objects, one on either
        // side of the number.
        static SceneObject Jewel() => Theme.Image(IconName.Diamond, 22, Theme.HintColor).Sized(22);
        var number = Theme.Row("Number", Theme.CardGap, Jewel(), Theme.Text(_doorNumberLabel), Jewel()).Arranged(alignment: new(0.5f));
        var plate = Theme.Column("Plate", 0, Theme.Text(_doorWordLabel), number).AtEdge(Edge.Top, new(0, 130), new(0, -36));
        var door = Theme.PictureWithPlaceholder(_doorPicture);
        _doorPicture.Owner.Components.Add(new CropToFit(_doorPicture) { Height = 0 });

        var hint = new SceneObject("Hint")
        {
            Components =
            {
                new Picture { Color = Theme.Palette.Background.WithAlpha(0.86f), CatchesPointer = false },
                new CanvasGroup { Alpha = 0 },
                new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime },
                _lockedConditionUI,
            },
            Children = { Theme.Text(_lockedConditionLabel).Filling(Theme.CardGap, Theme.CardGap) },
        }.Filling();

        // Fills the card at first, then is pinned to the bottom edge: 40 high, SmallGap above the
        // edge, and narrower than the card by CardGap on both sides.
        var chapter = Theme.Text(_chapterIdLabel, "Chapter").Filling(Theme.CardGap, Theme.CardGap, bottom: Theme.SmallGap);
        (chapter.Rect.AnchorMax, chapter.Rect.Pivot) = (new(1, 0), new(0.5f, 0));
        (chapter.Rect.SizeDelta, chapter.Rect.AnchoredPosition) = (new(-2 * Theme.CardGap, 40), new(0, Theme.SmallGap));
        var foot = new SceneObject("Foot") { Components = { new Shade { From = FillSide.Bottom, Deepest = 0.7f } } }.Filling();
        // Limits the shade to the lowest 40% of the card, behind the chapter label.
        foot.Rect.AnchorMax = new(1, 0.4f);
        _won = new SceneObject("Won")
        {
            Children = { new SceneObject("Picture") { Components = { _thumbnail, new CropToFit(_thumbnail) } }.Filling(), foot, chapter },
        }.Filling();

        // The order matters: _won comes last to lie over the door, and the hint comes after the
        // door to cover it when shown.
        var card = Theme.Card("Scene", Click, Color.Black, door, plate, hint, _won);
        // Can only be looked up once the card exists, because Theme.Card creates the glow.
        _light = card.GetBelow<CardGlow>().First();
        // Sits in the top right corner, moved inwards by GroupGap.
        var pin = _notificationWidget.Owner;
        (pin.Rect.Anchor, pin.Rect.AnchoredPosition) = (new(1), new(-Theme.GroupGap));
        card.Find("Face")!.Children.Add(pin);
        return card.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this);
    }
}
