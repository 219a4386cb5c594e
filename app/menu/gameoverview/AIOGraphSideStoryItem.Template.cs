/*
 * Builds the objects of a bonus story in two layouts: a row that unfolds when selected, and a card
 * of fixed height. Begin makes what both share, which is the frame, the labels, the three buttons
 * and the item itself. Template and Card then arrange these parts and add them to the words. The
 * texts, and which button is visible, are decided later by the item.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOGraphSideStoryItem
{
    private const float Folded = 160, Unfolded = 384, CardHeight = 280;

    /// <summary>
    /// Set only by Card. The item reads them when it picks the words of the play button, the color
    /// of the description and the tint of the price.
    /// </summary>
    private bool _isCard, _isLit;

    public static SceneObject Template()
    {
        var (row, item, words) = Begin(Folded, Unfolded, ButtonKind.Main, keptHeight: 1);
        words.Arranged(padding: new(0, 0, 36, 0));
        // Fades in while the item unfolds. Until then it isn't interactable, so that the keyboard can't select hidden buttons.
        var more = Theme.Column("More", Theme.CardGap,
            Theme.Text(item._descriptionLabel, "Description"), Theme.Row("Buttons", 0, item._playButton, item._payButton, item._progressButton))
                .Arranged(padding: new(0, 0, Theme.TinyGap, 0))
                .With(new CanvasGroup { Alpha = 0, Interactable = false, CatchesPointer = false }, new AiOCanvasGroup());
        // The title and the condition stay outside of "More", so they can be read while the item
        // is folded.
        words.Children.AddRange([Theme.Text(item._titleLabel, "Title"), Theme.Text(item._unlockConditionsLabel, "Condition"), more]);
        words.Filling(Theme.GroupGap, Theme.CardGap);
        return row;
    }

    /// <summary>Creates a card that is always unfolded. Only its buttons can be pressed.</summary>
    /// <param name="isLit">Whether the card is what the reader should open next.</param>
    public static SceneObject Card(bool isLit)
    {
        // Both heights are the same, so selecting the card can't change its size. A lit card gets
        // the primary kind of button, the others a plain one.
        var (row, item, words) = Begin(CardHeight, CardHeight, isLit ? ButtonKind.Primary : ButtonKind.Plain, keptHeight: 0.5f, IconName.Play);
        item._isCard = true;
        item._isLit = isLit;
        item._descriptionLabel.Style = Theme.Note.InLines(2) with { Font = Theme.Regular };
        // Turns off the button of the row itself. The play, pay and progress buttons are separate
        // objects and still react.
        row.Get<Button>()!.Interactable = false;
        var buttons = Theme.Row("Buttons", 0, item._playButton, item._payButton, item._progressButton);
        // The three buttons get the same height, so the card keeps its layout when the state of
        // the story swaps one for another.
        foreach (var button in buttons.Children)
            button.Sized(height: Theme.SmallHeight);
        buttons.Arranged(padding: new(0, 0, Theme.SmallGap, 0));
        var text = Theme.Text(item._descriptionLabel, "Description");
        text.Components.Add(new LayoutElement { MinHeight = 2 * Theme.Note.LineSpacing });       // aligns the buttons of all cards
        words.Children.AddRange([Theme.Text(item._titleLabel, "Title"), Theme.Text(item._unlockConditionsLabel, "Condition"), text, buttons]);
        words.Filling(Theme.GroupGap, 0, Theme.GroupGap, 0);
        // Ends the words at 60% of the width, which is 300 on a card 500 wide, and leaves the rest
        // to the picture.
        words.Rect.AnchorMax = new(0.6f, 1);
        return row;
    }

    /// <summary>
    /// Returns the row with the item already attached, and the empty container for the words. The
    /// callers decide what goes into it and in which order.
    /// </summary>
    private static (SceneObject Row, AIOGraphSideStoryItem Item, SceneObject Words) Begin(
        float folded, float unfolded, ButtonKind kind, float keptHeight, IconName? playSign = null)
    {
        // Each label is shared: the button displays it, and the item writes the localized text or
        // the price into it.
        var (playLabel, payLabel) = (new Label(), new Label());
        var (row, art, face, loader) = ListRow.Build(new SceneObject("Edge"), Corner(out var corner), out var words, keptHeight);
        // The item is looked up at the time of the tap, because the buttons are made while the
        // item is still being constructed.
        SceneObject Button(string name, Label? label, ButtonKind kind, IconName? sign = null) =>
            Theme.Button(name, () => row.Get<AIOGraphSideStoryItem>()!.UIClick_ContinueChapter(), kind, sign, label);
        var item = new AIOGraphSideStoryItem
        {
            _targetHeight = (folded, unfolded),
            _titleLabel = new Label { Style = Theme.CardTitle with { Size = 38, MaxSize = 38, MaxLines = 1 } },
            _descriptionLabel = new Label { Style = Theme.Body.InLines(2) },
            _unlockConditionsLabel = new Label { Style = Theme.Small },
            _backgroundImage = art,
            _progressionCorner = corner,
            _playButton = Button("Play", playLabel, kind, playSign),
            _payButton = Button("Pay", payLabel, kind),
            _progressButton = Button("Progress", null, ButtonKind.Plain).Localized("VELAMY_READ_ON"),
            _loader = loader,
            _playButtonLabel = playLabel,
            _payButtonLabel = payLabel,
            _face = face,
        };
        words.Arranged(alignment: new(0, 1));
        // The handlers of the buttons find the item through the row, so it has to be attached
        // before anything can be tapped.
        row.Components.Add(item);
        return (row, item, words);
    }

    /// <summary>
    /// Hands out the sign twice: the result is placed in the row, and the out parameter lets the
    /// item show it only while the story is in progress.
    /// </summary>
    private static SceneObject Corner(out SceneObject corner)
    {
        corner = new SceneObject("Reading")
        {
            Components = { Theme.Background(30, Theme.Saltlight.Background.WithAlpha(0.72f)) },
            Children = { Theme.Image(IconName.Reading, 36, Theme.Saltlight.Accent).Filling() },
        };
        // The negative offset moves the sign inward from the corner by the same gap on both axes.
        return corner.FromPoint(new(1), new(60), new(-Theme.SmallGap));
    }
}
