/*
 * Lays out the buttons, counters, cards, toggles, fields and text styles of the theme on one page,
 * and then brings them into the states that need input or loaded art. Build fixes what is known
 * from the start, such as disabled parts and warning colours. Play adds the rest: pictures, a
 * refused text, the pointer over a part, a held button, typing and focus by keys. It finds the
 * parts by the names given in Build, so a name must be changed in both places.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The parts of <see cref="Theme"/> from which all screens are built, in all their states.</summary>
internal sealed class ThemeSample : Sample
{
    private readonly Toggle _off = new(), _on = new() { IsOn = true }, _disabled = new() { Interactable = false };
    private readonly TextField _field = new(), _refused = new();
    private readonly ProgressBar _read = new() { Value = 0.63f }, _time = new() { Value = 0.57f }, _last = new() { Value = 0.19f };

    /// <summary>
    /// These two are fields because Play gives them their art only after Build has put them on the
    /// page.
    /// </summary>
    private readonly Picture _cover = new();
    private readonly RoomLight _light = new();

    public override SceneObject Build()
    {
        _last.Color = Theme.WarningColor;
        // The track is the same colour at 35 percent, so the empty part of the bar also carries
        // the warning.
        _last.Track = Theme.WarningColor.WithAlpha(0.35f);
        var page = new SceneObject("Theme")
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Picture { Color = Theme.Saltlight.Background } },
        };
        // The positions are absolute, on a page 2208 wide, so a part that grows doesn't push its
        // neighbours away: a button at 96 with a width of 284 ends at 380, and the next column
        // starts at 420. The light is the first child, so that the other parts lie over it. The
        // card Awaited gets a picture that is never filled, and so keeps showing its placeholder,
        // while the one of Cover is filled in Play.
        page.Children.AddRange(
        [
            new SceneObject("Light") { Components = { _light } }.At(0, 0, 2208, RoomLight.Depth),
            Theme.Button("Continue", kind: ButtonKind.Primary).At(96, 64, 284, 88),
            Theme.Button("Discover").At(96, 184, 284, 88),
            Theme.Button("Look inside", kind: ButtonKind.Main).At(420, 64, 284, 88),
            Theme.Button("Not now", kind: ButtonKind.Words).At(420, 184, 284, 88),
            Off(Theme.Button("Finished", kind: ButtonKind.Primary)).At(744, 64, 284, 88),
            Theme.Button("Chapter 4 · Continue", kind: ButtonKind.Primary, icon: IconName.Play, palette: Theme.FarOrbit).At(744, 184, 420, 88),
            Theme.IconButton("Back", IconName.Back).At(1204, 64, 72, 72),
            Theme.Counter(IconName.Energy, new Label { Text = "42" }).At(1316, 64, 120, 72),
            Theme.Counter(IconName.Diamonds, new Label { Text = "128" }).At(1440, 64, 120, 72),
            Line(_read, 6).At(1820, 78, 300, 6), Line(_time, 10).At(1820, 134, 300, 10), Line(_last, 10).At(1820, 190, 300, 10),
            Theme.Card("Cover", null, Theme.Saltlight.AccentDeep, Theme.PictureWithPlaceholder(_cover), new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), Theme.Text("The Lantern Keeper", Theme.CardTitle).Filling(24, 24, 230, 24)).At(96, 330, 268, 352),
            Theme.Card("Orbit", null, Theme.FarOrbit.Main, Shaded(), Theme.Text("Vesper Station", Theme.CardTitle).Filling(24, 24, 270, 24))
                .At(424, 330, 268, 352),
            Theme.Card("Awaited", null, Color.Clear, Theme.PictureWithPlaceholder(new Picture())).At(1700, 330, 268, 352),
            TabLine.Build("Choice", new TabsWidget(), Tab("Chapters", isChosen: true), Tab("Bonus stories"), Tab("Notes")).At(800, 330, 700, 64),
            Theme.Toggle("Off", _off).At(800, 440, 108, 60), Theme.Toggle("On", _on).At(950, 440, 108, 60),
            Theme.Toggle("Disabled", _disabled).At(1100, 440, 108, 60),
            Theme.TextField("Boat", _field, "Name of your boat").At(800, 560, 404, 88),
            Theme.TextField("Taken", _refused, "Name of your boat").At(1250, 560, 404, 88),
            Theme.Panel(Theme.Text("You have read chapter 3 of season 1.\nBegin it again from the first line?",
                Theme.Body with { Alignment = Theme.Centered })).At(96, 760, 960, 400),
            Theme.Text("Aa112", Theme.StoryName).At(1120, 760, 400, 110), Theme.Text("Aa72", Theme.PageTitle).At(1500, 790, 200, 80),
            Theme.Text("Aa44", Theme.SectionTitle).At(1700, 810, 150, 60), Theme.Text("Said 46", Theme.Said).At(1120, 900, 200, 66),
            Theme.Text("Told 46", Theme.Told).At(1320, 900, 200, 66),
            Theme.Text("Text 32", Theme.Body).At(1520, 910, 200, 46), Theme.Text("Label 28", Theme.Note).At(1700, 910, 200, 46),
            Theme.Text("25", Theme.Small).At(1860, 910, 200, 46),
        ]);
        return page;
    }

    public override async Coroutine Play()
    {
        _refused.SetQuietly("This one is taken");
        // The face that marks a field as refused is found through the scene, which is possible
        // only once the page is in it. That is why this is done here and not in Build.
        Scenes.Find("Taken")!.Get<FieldFace>()!.IsRefused = true;
        // The same sprite serves as the cover and as the source of the light. The picture must
        // exist among the resources, since its path is used without a check for null.
        var art = new Sprite(Texture.Load(Resources.Instance.FileOf("shop/pack_start", ResourceKind.Picture)!));
        _cover.DisplayAsyncSprite(art, null, 1, Theme.ArriveTime);
        _light.Source = art;
        await Wait.Seconds(0.3);
        await Picture("rest");
        // Each name must belong to an object on the page. The pointer is only moved to its centre
        // and not pressed, so the pictures show the parts with the pointer over them.
        foreach (string name in new[] { "Continue", "Discover", "Cover", "Off", "Boat" })
        {
            Host.Current.Tell(new InputEvent.PointerMoved(Scenes.Find(name)!.Rect.WorldCenter));
            await Wait.Seconds(0.3);
            await Picture($"pointer-{name}");
        }
        // The picture has to be taken between Hold and Release, as a plain tap would be over
        // before it.
        await Hold("Continue");
        await Picture("pressed");
        await Release("Continue");
        await Tap("Bonus stories");
        // The tap gives the field the focus, and the typed letters go to the focused field.
        await Tap("Boat");
        await Type("Petrel");
        await Wait.Seconds(0.3);
        await Picture("typing");
        // Takes the pointer to an empty corner, so that the last picture shows the focus by keys
        // and not a part under the pointer.
        Host.Current.Tell(new InputEvent.PointerMoved(new Vector2(5, 5)));
        await Press(Key.Tab);
        Check(Selection.Current?.Name == "Taken", "Tab moves the focus to the next text field");
        for (int i = 0; i < 3; i++)
            await Press(Key.Tab);
        await Wait.Seconds(0.3);
        await Picture("keys");
    }

    private static SceneObject Line(ProgressBar line, float height) => new SceneObject("Line") { Components = { line } }.Sized(height: height);

    /// <summary>
    /// Fills a card that has no picture: a plain colour with a shade that rises from the bottom.
    /// </summary>
    private static SceneObject Shaded() =>
        new SceneObject("Shade") { Components = { new Picture { Color = Theme.FarOrbit.Main }, new Shade { From = FillSide.Bottom } } }.Filling();

    /// <summary>
    /// The id and the visible text are the same string. The text is set only after TabLine.Tab has
    /// built the item around the button.
    /// </summary>
    private static SceneObject Tab(string text, bool isChosen = false)
    {
        var tab = new TabButton { _id = text, _selected = isChosen };
        var item = TabLine.Tab(tab);
        tab.Text = text;
        return item;
    }

    /// <summary>
    /// Changes the button it is given and returns the same object, so that it can be used inside
    /// the list of children. The object must have a Button.
    /// </summary>
    private static SceneObject Off(SceneObject button)
    {
        button.Get<Button>()!.Interactable = false;
        return button;
    }
}
