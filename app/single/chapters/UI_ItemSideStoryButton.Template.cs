using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemSideStoryButton
{
    private const float Height = 208, PlateSize = 96, SignSize = 48, PinSize = 24, OfferWidth = 320;

    internal readonly Label _titleLabel = new() { Style = Look.CardTitle with { MaxLines = 1 } };
    internal readonly Label _textLabel = new() { Style = Look.Small.InLines(2) };

    /// <summary>Read, bought and waiting, for sale: the last two stand in the other order than their states.</summary>
    internal readonly SceneObject _statusIcons = UI_ItemChapterButton.Signs(SignSize, (IconName.Locked, Look.Quiet), (IconName.Locked, Look.Here.Accent),
        (IconName.Open, Look.Here.Accent), (IconName.Unlock, Look.Here.Accent), (IconName.Reading, Look.Here.Accent), (IconName.Done, Look.Here.Accent));

    /// <summary>Behind the sign: lit when it is the reader's own.</summary>
    internal readonly ImageExtended _paidStatusImage = new() { CatchesPointer = false, Color = Look.Soft };
    internal readonly Label _paidStatusBannerLabel = new() { Style = Look.SmallButtonWords };
    internal readonly Label _expireStatusBannerLabel = new() { Style = Look.Small with { Color = Look.Ember, Wrap = false } };

    /// <summary>A story that was read has a full line.</summary>
    internal readonly TweenUICanvasGroupAlpha _completedStatus = new() { Duration = Look.ArriveTime };
    private readonly NotificationWidget _notificationWidget = NotificationWidget.Template(PinSize, names: Enum.GetNames<SideStory.NotificationType>().Select(static name => $"sidestory_{name}"));
    private Picture _thumbnail = null!;

    public static SceneObject Template() => new UI_ItemSideStoryButton().Build();

    private static SceneObject Chip(string name, Label label)
    {
        var chip = Look.Row(name, 0, Look.Words(label)).Sized(height: 56).Arranged(padding: new(20, 0)).With(Look.Ground(Look.ChipCorner, Look.Here.Night.WithAlpha(0.72f)));
        chip.Get<Picture>()!.CatchesPointer = false;
        return chip;
    }

    private SceneObject Build()
    {
        var line = new SceneObject("Read") { Components = { new LitLine { Value = 1 }, new CanvasGroup { Alpha = 0 }, _completedStatus } }.AtEdge(Edge.Bottom, new(-2 * Look.CardCorner, 6));
        var plate = new SceneObject("Plate") { Components = { _paidStatusImage, new LayoutGroup { Alignment = new(0.5f) } }, Children = { _statusIcons } };
        plate.FromPoint(new(0, 0.5f), new(PlateSize), new(Look.Between, 0));

        var (row, art, _, loader) = ListRow.Build(line, plate, out var words);
        (_thumbnail, loader.Active) = (art, false);
        words.Children.AddRange([Look.Words(_titleLabel, "Title"), Look.Words(_textLabel, "Text")]);
        words.Filling(PlateSize + 2 * Look.Between, OfferWidth);
        var chips = Look.Column("Offer", Look.Hair, Chip("Price", _paidStatusBannerLabel), Chip("Expiry", _expireStatusBannerLabel))
            .Arranged(alignment: new(1, 0.5f), widths: ChildSize.Preferred).FromPoint(new(1, 0.5f), new(OfferWidth, Height), new(-Look.Groups, 0));
        var pin = _notificationWidget.Owner.Rect;
        (pin.Anchor, pin.AnchoredPosition) = (new(1), new(-Look.Between));
        row.Find("Face")!.Children.AddRange([chips, pin.Owner]);
        row.Get<Button>()!.Clicked += Click;
        row.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Look.ArriveTime }, this);
        return row.Sized(height: Height);
    }
}
