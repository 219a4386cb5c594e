using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemSecretSceneButton
{
    /// <summary>Height for width.</summary>
    public const float Ratio = AIOGraphSecretSceneThumbnailItem.Ratio;

    private const float PinSize = 24;

    internal readonly Picture _thumbnail = new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    /// <summary>On a picture that was won.</summary>
    internal readonly Label _chapterIdLabel = new() { Style = Look.Note with { Color = Look.Ink } };
    internal readonly Label _lockedConditionLabel = new() { Style = Look.Note with { Color = Look.Ink, Alignment = Look.Centered } };
    internal readonly VantorUI _lockedConditionUI = new() { _deactivateObjectByDefaultOnHide = false };
    private readonly Picture _doorPicture = new();
    private readonly Label _doorWordLabel = new() { Style = Look.Note with { Alignment = Look.Centered } };
    private readonly Label _doorNumberLabel = new() { Style = Look.PageTitle };
    private readonly NotificationWidget _notificationWidget = NotificationWidget.Template(PinSize, names: [$"secretscene_{SecretScene.NotificationType.Unlocked}"]);
    private SceneObject _won = null!;
    private CastLight _light = null!;

    public static SceneObject Template() => new UI_ItemSecretSceneButton().Build();

    private SceneObject Build()
    {
        static SceneObject Jewel() => Look.Image(IconName.Diamond, 22, Look.Quiet).Sized(22);
        var number = Look.Row("Number", Look.Between, Jewel(), Look.Words(_doorNumberLabel), Jewel()).Arranged(alignment: new(0.5f));
        var plate = Look.Column("Plate", 0, Look.Words(_doorWordLabel), number).AtEdge(Edge.Top, new(0, 130), new(0, -36));
        var door = Look.Awaited(_doorPicture);
        _doorPicture.Owner.Components.Add(new CropToFit(_doorPicture) { Height = 0 });

        var hint = new SceneObject("Hint")
        {
            Components = { new Picture { Color = Look.Here.Night.WithAlpha(0.86f), CatchesPointer = false }, new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, _lockedConditionUI },
            Children = { Look.Words(_lockedConditionLabel).Filling(Look.Between, Look.Between) },
        }.Filling();

        var chapter = Look.Words(_chapterIdLabel, "Chapter").Filling(Look.Between, Look.Between, bottom: Look.Tight);
        (chapter.Rect.AnchorMax, chapter.Rect.Pivot) = (new(1, 0), new(0.5f, 0));
        (chapter.Rect.SizeDelta, chapter.Rect.AnchoredPosition) = (new(-2 * Look.Between, 40), new(0, Look.Tight));
        var foot = new SceneObject("Foot") { Components = { new Shade { From = FillSide.Bottom, Deepest = 0.7f } } }.Filling();
        foot.Rect.AnchorMax = new(1, 0.4f);
        _won = new SceneObject("Won")
        {
            Children = { new SceneObject("Picture") { Components = { _thumbnail, new CropToFit(_thumbnail) } }.Filling(), foot, chapter },
        }.Filling();

        var card = Look.Card("Scene", Click, Color.Black, door, plate, hint, _won);
        _light = card.GetBelow<CastLight>().First();
        var pin = _notificationWidget.Owner;
        (pin.Rect.Anchor, pin.Rect.AnchoredPosition) = (new(1), new(-Look.Groups));
        card.Find("Face")!.Children.Add(pin);
        return card.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, this);
    }
}
