/*
 * Builds the row of a bonus story: an icon on a plate at the left, the words in the middle, and
 * the price and expiry at the right. ListRow supplies the frame and the picture, and Build adds
 * the other parts to it. The widths of plate and offer are also the margins of the words, so these
 * have to be changed together.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class UI_ItemSideStoryButton
{
    private const float Height = 208, PlateSize = 96, SignSize = 48, PinSize = 24, OfferWidth = 320;

    internal readonly Label _titleLabel = new() { Style = Theme.CardTitle with { MaxLines = 1 } };
    internal readonly Label _textLabel = new() { Style = Theme.Small.InLines(2) };

    /// <summary>One icon for each <see cref="SideStory.ProgressionType"/>, except that the third and the fourth are in reverse order.</summary>
    internal readonly SceneObject _statusIcons = UI_ItemChapterButton.Signs(SignSize,
        (IconName.Locked, Theme.HintColor), (IconName.Locked, Theme.Palette.Accent), (IconName.Open, Theme.Palette.Accent),
        (IconName.Unlock, Theme.Palette.Accent), (IconName.Reading, Theme.Palette.Accent), (IconName.Done, Theme.Palette.Accent));

    /// <summary>The background of the icon, highlighted if the reader can play the story.</summary>
    internal readonly ImageExtended _paidStatusImage = new() { CatchesPointer = false, Color = Theme.SecondaryTextColor };
    internal readonly Label _paidStatusBannerLabel = new() { Style = Theme.SmallButtonWords };
    internal readonly Label _expireStatusBannerLabel = new() { Style = Theme.Small with { Color = Theme.WarningColor, Wrap = false } };

    /// <summary>Fades in the line below a story that was read to the end.</summary>
    internal readonly TweenUICanvasGroupAlpha _completedStatus = new() { Duration = Theme.ArriveTime };
    /// <summary>
    /// Listens to one name for each notification type, such as "sidestory_Completed". The prefix
    /// has to match the constant that is used to remove that notification.
    /// </summary>
    private readonly NotificationWidget _notificationWidget =
        NotificationWidget.Template(PinSize, names: Enum.GetNames<SideStory.NotificationType>().Select(static name => $"sidestory_{name}"));
    /// <summary>
    /// Created by ListRow, so it's null until Build has run.
    /// </summary>
    private Picture _thumbnail = null!;

    public static SceneObject Template() => new UI_ItemSideStoryButton().Build();

    private static SceneObject Chip(string name, Label label)
    {
        // The label's parent has to be this row, because UpdateStatus reaches it through
        // Owner.Parent to show or hide the whole chip.
        var chip = Theme.Row(name, 0, Theme.Text(label)).Sized(height: 56).Arranged(padding: new(20, 0))
            .With(Theme.Background(Theme.ChipCorner, Theme.Palette.Background.WithAlpha(0.72f)));
        // Lets a tap on the chip reach the row behind it.
        chip.Get<Picture>()!.CatchesPointer = false;
        return chip;
    }

    private SceneObject Build()
    {
        // The bar is full from the start but has an alpha of 0. Playing _completedStatus makes it
        // visible.
        var line = new SceneObject("Read") { Components = { new ProgressBar { Value = 1 }, new CanvasGroup { Alpha = 0 }, _completedStatus } }
            .AtEdge(Edge.Bottom, new(-2 * Theme.CardCorner, 6));
        var plate = new SceneObject("Plate") { Components = { _paidStatusImage, new LayoutGroup { Alignment = new(0.5f) } }, Children = { _statusIcons } };
        // Attached to the middle of the left edge, CardGap away from it.
        plate.FromPoint(new(0, 0.5f), new(PlateSize), new(Theme.CardGap, 0));

        var (row, art, _, loader) = ListRow.Build(line, plate, out var words);
        _thumbnail = art;
        // The row comes with a loading sign that isn't used here.
        loader.Active = false;
        words.Children.AddRange([Theme.Text(_titleLabel, "Title"), Theme.Text(_textLabel, "Text")]);
        // On the left the words leave room for the plate, 96 wide, with a gap on both sides; on
        // the right they leave 320 for the offer.
        words.Filling(PlateSize + 2 * Theme.CardGap, OfferWidth);
        // Aligned to the right, with each chip as wide as its text needs.
        var chips = Theme.Column("Offer", Theme.TinyGap, Chip("Price", _paidStatusBannerLabel), Chip("Expiry", _expireStatusBannerLabel))
            .Arranged(alignment: new(1, 0.5f), widths: ChildSize.Preferred).FromPoint(new(1, 0.5f), new(OfferWidth, Height), new(-Theme.GroupGap, 0));
        var pin = _notificationWidget.Owner.Rect;
        (pin.Anchor, pin.AnchoredPosition) = (new(1), new(-Theme.CardGap));
        // Added after ListRow has made the face, which must be found by that name.
        row.Find("Face")!.Children.AddRange([chips, pin.Owner]);
        row.Get<Button>()!.Clicked += Click;
        row.With(new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, this);
        return row.Sized(height: Height);
    }
}
