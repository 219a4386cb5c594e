/*
 * Tests a long page in which a folding header, a vertical list and horizontal rows share the same
 * drags and wheel. Build makes the sections first, then the list around them, and the header last,
 * because the header needs the list. On the way it keeps references to the list, the first row,
 * the header and the canvas of each section, and Play reads its results from these. Play's steps
 * build on each other: each one starts from the scroll position and the fold that the step before
 * has left.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>A page of sixty sections under a tall header. Every third one is a row, and together they hold 300 cards.</summary>
internal sealed class PageSample : Sample
{
    private const int Sections = 60;
    private const int CardsInRow = 15;

    /// <summary>
    /// Runs parallel to _lights: a card takes its cover and its light by the same index, so both
    /// need the same length and order.
    /// </summary>
    private static readonly string[] _covers = ["lantern1", "vesper", "ninetides", "cometyear", "lantern2", "lantern3"];

    private static readonly Color[] _lights = [Theme.Saltlight.AccentDeep, Theme.FarOrbit.Main, Theme.Diamonds, Theme.Saltlight.Accent,
        Theme.Saltlight.AccentDeep, Theme.Diamonds];

    /// <summary>
    /// One canvas for each section, in the order from top to bottom, so that the first and the last
    /// index are the ends of the page.
    /// </summary>
    private readonly List<Canvas> _sections = [];
    private readonly Sprite[] _pictures =
        [.. _covers.Select(static name => new Sprite(Texture.Load(Path.Join(AppContext.BaseDirectory, "pictures", "covers", $"{name}.webp"))))];
    private readonly CanvasGroup _about = new();
    private AIOVerticalScrollRect _list = null!;
    private AIOHorizontalScrollRect _row = null!;
    private AiOAutoResizableHeader _header = null!;
    /// <summary>
    /// The number of the card or chapter pressed last, and 0 before any press. A press on number 0
    /// therefore can't be told from none.
    /// </summary>
    private int _pressed;

    /// <summary>
    /// Nothing in this class switches a canvas on or off, so the count shows what the scrolling
    /// page itself has done.
    /// </summary>
    private int DrawnSections => _sections.Count(static section => section.Enabled);

    /// <summary>Builds the page without the steps of the sample, for measuring its speed.</summary>
    public static SceneObject Whole(out AIOVerticalScrollRect list)
    {
        // Build sets _list, so it has to run before the list is handed out.
        var sample = new PageSample();
        var root = sample.Build();
        list = sample._list;
        return root;
    }

    public override SceneObject Build()
    {
        var column = Theme.Column("Sections", Theme.SectionGap);
        column.Get<LayoutGroup>()!.Padding = new(0, 0, Theme.GroupGap, Theme.SectionGap);
        // Sections 0, 3, 6 up to 57 are rows: 20 rows of 15 cards make the 300 cards, and the
        // other 40 sections are chapters.
        for (int i = 0; i < Sections; i++)
            column.Children.Add(i % 3 == 0 ? Row(i) : Chapter(i));
        var list = AIOVerticalScrollRect.Template("List", column);
        _list = list.Get<AIOVerticalScrollRect>()!;
        // The list reports a height of 0 to the page's column, not the height of all its sections.
        list.Components.Add(new LayoutElement { PreferredHeight = 0 });
        var page = new SceneObject("Page")
        {
            Components = { new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit, Heights = ChildSize.Fit } },
            Children = { Header(), list },
        }.Filling();
        _list._processScripts[0]!._launchOnEnabled = true;
        return Screens.Root(page);
    }

    public override async Coroutine Play()
    {
        await Wait.Seconds(1);
        Check(DrawnSections is > 2 and < 10, $"only the sections near the view are drawn, but these were {DrawnSections} of {Sections}");
        await Picture("top");

        // World coordinates grow upwards, so this point is near the lower edge of a 1280 by 720
        // screen, on the list and away from the header.
        var middle = new Vector2(640, 60);
        await Drag(middle, middle + new Vector2(0, 60));
        Check(_list.Scrolled == 0, "a drag folds the header before it scrolls the list");
        await Wait.Seconds(0.6);
        Check(_header.IsFold() && _about.Alpha == 0, "the header stays folded after the drag, and its text is invisible");
        await Drag(middle, middle + new Vector2(0, 200));
        Check(_list.Scrolled > 300, "a drag scrolls the list when the header is folded");
        await Wait.Seconds(2);
        await Picture("scrolled");

        _list.SetVerticalPosition(0);
        // Both places are measured only after the layout has settled, because folding the header
        // also moves the rows below it.
        var band = _header.Rect.WorldCenter;
        await Drag(band, band - new Vector2(0, 100));
        await Wait.Seconds(1);
        Check(_header.IsUnfold(), "a drag down on the header unfolds it when the list is at its top");

        var row = _row.Rect.WorldCenter;
        // Drags are in pixels and Scrolled is in units: 80 pixels give more than 100 units. Over
        // 40 frames that is 2 pixels a frame, against 50 in the quick drag below.
        await Drag(row, row - new Vector2(80, 0), frames: 40);
        float slow = _row.Scrolled;
        Check(slow > 100 && _list.Scrolled == 0 && _header.IsUnfold(), "a slow horizontal drag scrolls only the row");
        await Drag(row, row - new Vector2(200, 0), frames: 4);
        await Wait.Seconds(1);
        Check(_row.Scrolled > slow + 400, "the row glides on after a quick drag");
        await Picture("row");
        Check(_pressed == 0, "no drag pressed a card");
        // The row has scrolled by more than 500 units and a card is 352 wide, so card 0, whose
        // press would go unnoticed, is no longer under this point.
        await Tap(row);
        Check(_pressed > 0, "a tap presses a card");

        // The first notch is used up by the header, so the three notches after it go to the list
        // alone, about 172 units each.
        await Wheel(row, 1);
        Check(!_header.IsUnfold() && _list.Scrolled == 0, "the wheel folds the header before it scrolls the list, also when the pointer is over a row");
        await Wheel(row, 3);
        await Wait.Seconds(0.5);
        float scrolled = _list.Scrolled;
        Check(scrolled is > 500 and < 530, "three notches of the wheel scroll the list by about 515 units");

        for (int i = 0; i < 12; i++)
            await Press(Key.Tab);
        await Wait.Seconds(1);
        Check(Selection.Current is { } selected && IsSeen(selected.Rect), "the list scrolls to the object that was focused with the keys");
        await Picture("keys");

        Host.Current.SetScreenSize(1600, 900);
        await Wait.Seconds(1);
        await Picture("larger");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1);
        await Picture("tall");
        // Here 0 means the end of the list, while in SetVerticalPosition above 0 means its top.
        _list.verticalNormalizedPosition = 0;
        await Wait.Seconds(0.2);
        Check(_sections[^1].Enabled && !_sections[0].Enabled, "at the end of the list, only its last sections are drawn");
        await Picture("end");
    }

    /// <summary>
    /// Sends the events at once, when it is called, and returns only the wait. The pointer moves
    /// first, because the wheel acts on what is under it. Positive notches scroll towards the end.
    /// </summary>
    private static Wait Wheel(Vector2 place, int notches)
    {
        Host.Current.Tell(new InputEvent.PointerMoved(place));
        Host.Current.Tell(new InputEvent.Wheel(new(0, notches)));
        return Wait.Seconds(0.5);
    }

    /// <summary>
    /// Tests the height only, and the whole item has to fit: a card 464 high with its centre at 232
    /// just touches the edge of the view and counts as seen, but at 231 it doesn't.
    /// </summary>
    private bool IsSeen(ScreenRect item)
    {
        var view = _list.viewport;
        float place = view.FromWorld(item.WorldCenter).Y, half = item.Height / 2;
        return place - half >= 0 && place + half <= view.Height;
    }

    /// <summary>
    /// Must run after _list is set, because the header takes the list as its _scrollRect.
    /// </summary>
    private SceneObject Header()
    {
        var picture = new SceneObject("Background")
        {
            Components = { new Picture { Sprite = _pictures[0], Color = new(0.6f, 0.6f, 0.6f), CatchesPointer = false }, new AspectFitter { Ratio = 1.6f } },
        };
        picture.Rect.AnchorMin = new(0, 1);
        picture.Rect.AnchorMax = picture.Rect.Pivot = new(1, 1);
        picture.Rect.SizeDelta = new(0, 500);
        _header = new AiOAutoResizableHeader { _scrollRect = _list, _backgroundImageRect = picture.Rect, _aspectRatioFitter = picture.Get<AspectFitter>() };
        var title = Theme.Text("The Lantern Keeper", Theme.StoryName, "Title");
        title.Rect.AnchorMin = default;
        title.Rect.AnchorMax = title.Rect.Pivot = new(1, 0);
        // The text stretches with the header. It is two margins narrower, and its right edge is
        // moved in by one margin, which leaves the other margin on the left.
        title.Rect.SizeDelta = new(-2 * Theme.Margin, 120);
        title.Rect.AnchoredPosition = new(-Theme.Margin, Theme.GroupGap);
        return new SceneObject("Header")
        {
            Components = { new Mask(), new HitArea(), new LayoutElement(), _header },
            Children = { picture, title, About(), Counter() },
        };
    }

    private SceneObject Counter()
    {
        var label = new Label { Style = Theme.Note with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Right) } };
        var counter = Theme.Text(label, "Counter").Filling(Theme.Margin, Theme.Margin, Theme.TinyGap);
        // The count changes while the page scrolls, so the text is written anew in each frame.
        counter.Components.Add(new EachFrame(() => label.Text = $"{DrawnSections} of {Sections} sections drawn"));
        return counter;
    }

    /// <summary>A line in the header that fades out as the header collapses, because there is no room for it then.</summary>
    private SceneObject About()
    {
        var about = Theme.Text("A lighthouse, a storm, a room grown out of salt.", Theme.Body);
        // The group is kept in a field so that Play can check that its alpha has reached 0.
        about.Components.Add(_about);
        about.Components.Add(new AiOCanvasGroup());
        about.Rect.AnchorMin = default;
        about.Rect.AnchorMax = about.Rect.Pivot = new(1, 0);
        about.Rect.SizeDelta = new(-2 * Theme.Margin, 50);
        // The title ends at Theme.GroupGap + 120, so this line, from 170 to 220, stays clear of it
        // while that gap is at most 50.
        about.Rect.AnchoredPosition = new(-Theme.Margin, 170);
        return about;
    }

    private SceneObject Chapter(int number)
    {
        var section = Section(number, Theme.Button($"Chapter {number}", () => _pressed = number));
        // A chapter takes its margin from the section. A row doesn't, so its cards can scroll up
        // to the edge, and its title and cards have margins of their own.
        section.Get<LayoutGroup>()!.Padding = new(Theme.Margin, 0);
        return section;
    }

    private SceneObject Row(int number)
    {
        var cards = Theme.Row("Cards", Theme.CardGap);
        cards.Get<LayoutGroup>()!.Padding = new(Theme.Margin, 0);
        // Card numbers run on from row to row: section 3 is the second row and holds cards 15 to
        // 29.
        for (int i = 0; i < CardsInRow; i++)
            cards.Children.Add(Card(number / 3 * CardsInRow + i));
        var row = AIOHorizontalScrollRect.Template($"Row {number}", cards);
        row.Sized(height: 464);
        // Keeps only the first row, which is in view when the list is at its top.
        _row ??= row.Get<AIOHorizontalScrollRect>()!;
        var title = Theme.Row("Title", 0, Theme.Text($"Shelf {number / 3 + 1}", Theme.SectionTitle));
        title.Get<LayoutGroup>()!.Padding = new(Theme.Margin, 0);
        return Section(number, title, row);
    }

    private SceneObject Card(int number)
    {
        // Six stories repeat over all cards: card 15 shows index 3.
        int story = number % _pictures.Length;
        var picture = new SceneObject("Cover") { Components = { new Picture { Sprite = _pictures[story], CatchesPointer = false } } }.Filling();
        var shade = new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling();
        return Theme.Card($"Card {number}", () => _pressed = number, _lights[story], picture, shade,
            Theme.Text($"Story {number}", Theme.CardTitle).Filling(32, 32, 380, 24))
            .Sized(352, 464);
    }

    /// <summary>
    /// Adds the canvas to _sections at each call, so sections have to be made in the order in which
    /// they stand on the page.
    /// </summary>
    private SceneObject Section(int number, params SceneObject[] content)
    {
        var canvas = new Canvas();
        _sections.Add(canvas);
        var section = new SceneObject($"Section {number}")
        {
            Components = { canvas, new LayoutGroup { Flow = Flow.Column, Spacing = Theme.CardGap, Widths = ChildSize.Fit } },
        };
        section.Children.AddRange(content);
        return section;
    }

    private sealed class EachFrame(Action what) : Component
    {
        protected override void OnFrame() => what();
    }
}
