/*
 * Shows how a card reacts to the pointer and in which order its click events come, beside bars,
 * text buttons and a sort order. Build keeps the components that Play needs in fields, because the
 * templates return only scene objects. Play sets filters and progress after the screen was built,
 * then moves the pointer without a press, taps, and moves it away. The handlers of the card write
 * to one list, which the checks read right after the tap and again a little later.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Cards and text buttons, which move under the pointer and when pressed; progress bars; and the title of a list with its sort order.</summary>
internal sealed class ClickableSample : Sample
{
    private readonly AiOClickableObject _card = new();
    private AIOFilters _filters = null!;
    /// <summary>
    /// Holds the order of the click events: "at once" alone directly after the tap, then also
    /// "then" and "told" within 0.2 seconds.
    /// </summary>
    private readonly List<string> _events = [];
    private AIOProgressBar _bar = null!;
    private AIOStepProgressBar _steps = null!;

    public override SceneObject Build()
    {
        _card._onClickEventInstant = () => _events.Add("at once");
        _card._onClickEvent = () => _events.Add("then");
        _card.OnClick += _ => _events.Add("told");
        var picture = new SceneObject("Picture") { Components = { new Mask { Corner = Theme.CardCorner } } }.Filling();
        // The path starts at the program's own folder, so the picture is found whatever the
        // current directory is.
        var cover = new Sprite(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", "covers", "vesper.webp")));
        // The cover fills the card but doesn't catch the pointer, which has to reach the clickable
        // object around it.
        picture.Children.Add(new SceneObject("Cover") { Components = { new Picture { Sprite = cover, CatchesPointer = false } } }.Filling());
        var (bar, steps) = (AIOProgressBar.Template(), AIOStepProgressBar.Template());
        (_bar, _steps) = (bar.Get<AIOProgressBar>()!, steps.Get<AIOStepProgressBar>()!);
        var order = AIOFilters.Template();
        _filters = order.Get<AIOFilters>()!;
        var title = Theme.Text("", Theme.SectionTitle, "Title").Localized("TAB_LIBRARY");
        var head = Theme.Row("Head", Theme.CardGap, title, order);
        head.Get<LayoutGroup>()!.Widths = ChildSize.Fit;
        // Gives the sort order no share of spare width, so that it keeps its own size beside the
        // title.
        order.Components.Add(new LayoutElement { FlexibleWidth = 0 });
        var page = Theme.Column("Page", Theme.GroupGap,
            Theme.Row("Buttons", Theme.CardGap, AIOTextButton.Template("CHAPTER_CONTINUE"), AIOTextButton.Template("GDPR_MORE"),
                AiOHelpButton.Template("EXPLI_CONNECTION")),
            head, Theme.Row("Bars", Theme.GroupGap, bar.Sized(width: 600), steps));
        return Screens.Root(
            AiOClickableObject.Build("Card", _card, Theme.CardCorner, picture).At(Theme.Margin, Theme.Margin, 352, 464),
            page.At(560, Theme.Margin, 1552, 600), UI_InterfaceBackground.Template(), UI_Alert.Template());
    }

    public override async Coroutine Play()
    {
        NavigationService.Instance.SelectFrame(NavigationService.DEFAULT_FRAME, hidePrevious: true).AddHistory(null, null);
        _filters.SetFilters(["default", "a-z", "universes"]);
        // Five steps are set before the value 3, which is a count of steps; the bar below takes a
        // fraction, so 0.4 is 40 percent.
        _steps.SetStepsNumber(5);
        _steps.ProgressValue = 3;
        _bar.SetProgress(0.4f);
        await Wait.Frame;
        await Picture("rest");
        // A move without a press, so the growth comes from the pointer alone and no click is
        // recorded.
        Host.Current.Tell(new InputEvent.PointerMoved(_card.Rect.WorldCenter));
        await Wait.Seconds(0.3);
        Check(_card.Rect.Scale.X > 1, "the card grows while the pointer is over it");
        await Picture("pointer");
        await Tap("Card");
        Check(_events is ["at once"], "only the instant click event is raised at once");
        await Wait.Seconds(0.2);
        Check(_events is ["at once", "then", "told"], "the other click events are raised near the end of the press animation");
        Host.Current.Tell(new InputEvent.PointerMoved(Vector2.One));
        await Wait.Seconds(0.3);
        // Compared exactly: the animation has to end at 1 and not just close to it.
        Check(_card.Rect.Scale.X == 1, "the card returns to its size when the pointer has left it");
        await Tap("Order");
        await Wait.Seconds(0.6);
        await Picture("orders");
        await Tap("A to Z");
        await Wait.Seconds(0.6);
        // The option is tapped by its visible text "A to Z", but the filter reports the name given
        // to SetFilters, "a-z".
        Check(_filters.CurrentFilterName == "a-z", "the chosen order is the current filter");
        await Press(Key.Tab);
        await Press(Key.Enter);
        await Wait.Seconds(0.2);
        await Picture("keys");
        await Tap("Help");
        await Wait.Seconds(0.5);
        Check(UI_Alert.Instance!.IsShown, "the help button opens an alert");
        await Picture("help");
    }
}
