/*
 * Puts the shared parts of the screens on one page at fixed places, then shows how they react to
 * pointer, press and keys. Parts whose state is changed by code are fields, and Build hands them
 * to the helpers of Look. Play finds the others by name, so a name changed in Build has to be
 * changed there too. Its steps build on each other: the pointer moves first, then a button is
 * held, and at last the keyboard goes on from the field that was tapped.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The parts that all screens are made of, in all their states.</summary>
internal sealed class LookSample : Sample
{
    /// <summary>
    /// The disabled toggle differs only in Interactable, so its look can be compared with that of
    /// the first.
    /// </summary>
    private readonly Toggle _off = new(), _on = new() { IsOn = true }, _disabled = new() { Interactable = false };
    private readonly TextField _field = new(), _refused = new();
    private readonly LitLine _read = new() { Value = 0.63f }, _time = new() { Value = 0.57f }, _last = new() { Value = 0.19f };

    /// <summary>
    /// Starts without a sprite and gets one in Play, which shows a picture arriving. The card named
    /// Awaited has a picture that gets none, so it stays in its waiting state.
    /// </summary>
    private readonly Picture _cover = new();
    private readonly RoomLight _light = new();

    public override SceneObject Build()
    {
        // Only this line gets its own colour. Its track has the same one at 35 percent opacity, so
        // the two belong together visibly.
        _last.Color = Look.Ember;
        _last.Track = Look.Ember.WithAlpha(0.35f);
        var page = new SceneObject("Look")
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Picture { Color = Look.Saltlight.Night } },
        };
        // The columns of buttons are 40 units apart: the first ends at 96 + 284 = 380 and the
        // second begins at 420. A wider button has to move the parts to its right.
        page.Children.AddRange(
        [
            new SceneObject("Light") { Components = { _light } }.At(0, 0, 2208, RoomLight.Depth),
            Look.Button("Continue", kind: ButtonKind.Lit).At(96, 64, 284, 88),
            Look.Button("Discover").At(96, 184, 284, 88),
            Look.Button("Look inside", kind: ButtonKind.Main).At(420, 64, 284, 88),
            Look.Button("Not now", kind: ButtonKind.Words).At(420, 184, 284, 88),
            Off(Look.Button("Finished", kind: ButtonKind.Lit)).At(744, 64, 284, 88),
            Look.Button("Chapter 4 · Continue", kind: ButtonKind.Lit, icon: IconName.Play, palette: Look.FarOrbit).At(744, 184, 420, 88),
            Look.IconButton("Back", IconName.Back).At(1204, 64, 72, 72),
            Look.Counter(IconName.Energy, new Label { Text = "42" }).At(1316, 64, 120, 72),
            Look.Counter(IconName.Diamonds, new Label { Text = "128" }).At(1440, 64, 120, 72),
            Line(_read, 6).At(1820, 78, 300, 6), Line(_time, 10).At(1820, 134, 300, 10), Line(_last, 10).At(1820, 190, 300, 10),
            Look.Card("Cover", null, Look.Saltlight.AccentDeep, Look.Awaited(_cover), new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling(), Look.Text("The Lantern Keeper", Look.CardTitle).Filling(24, 24, 230, 24)).At(96, 330, 268, 352),
            Look.Card("Orbit", null, Look.FarOrbit.Main, Shaded(), Look.Text("Vesper Station", Look.CardTitle).Filling(24, 24, 270, 24)).At(424, 330, 268, 352),
            Look.Card("Awaited", null, Color.Clear, Look.Awaited(new Picture())).At(1700, 330, 268, 352),
            TabLine.Build("Choice", new TabsWidget(), Tab("Chapters", isChosen: true), Tab("Bonus stories"), Tab("Notes")).At(800, 330, 700, 64),
            Look.Toggle("Off", _off).At(800, 440, 108, 60), Look.Toggle("On", _on).At(950, 440, 108, 60), Look.Toggle("Disabled", _disabled).At(1100, 440, 108, 60),
            Look.TextField("Boat", _field, "Name of your boat").At(800, 560, 404, 88),
            Look.TextField("Taken", _refused, "Name of your boat").At(1250, 560, 404, 88),
            Look.Panel(Look.Text("You have read chapter 3 of season 1.\nBegin it again from the first line?", Look.Body with { Alignment = Look.Centered })).At(96, 760, 960, 400),
            Look.Text("Aa112", Look.StoryName).At(1120, 760, 400, 110), Look.Text("Aa72", Look.PageTitle).At(1500, 790, 200, 80),
            Look.Text("Aa44", Look.SectionTitle).At(1700, 810, 150, 60), Look.Text("Said 46", Look.Said).At(1120, 900, 200, 66), Look.Text("Told 46", Look.Told).At(1320, 900, 200, 66),
            Look.Text("Text 32", Look.Body).At(1520, 910, 200, 46), Look.Text("Label 28", Look.Note).At(1700, 910, 200, 46), Look.Text("25", Look.Small).At(1860, 910, 200, 46),
        ]);
        return page;
    }

    public override async Steps Play()
    {
        _refused.SetQuietly("This one is taken");
        // The refused look is switched on directly, because no rule here examines the text.
        Scenes.Find("Taken")!.Get<FieldFace>()!.IsRefused = true;
        // The picture has to exist among the resources, since the result of FileOf is used without
        // a test for null.
        var art = new Sprite(Texture.Load(Resources.Instance.FileOf("shop/pack_start", ResourceKind.Picture)!));
        _cover.DisplayAsyncSprite(art, null, 1, Look.ArriveTime);
        // The light uses the same sprite as the cover, so both show the same picture as their
        // source.
        _light.Source = art;
        await Wait.Seconds(0.3);
        await Picture("rest");
        // The pointer stays on a part until the next round moves it, so each picture shows one
        // part under the pointer. The pause leaves time for the change of its look.
        foreach (string name in new[] { "Continue", "Discover", "Cover", "Off", "Boat" })
        {
            Host.Current.Tell(new InputEvent.PointerMoved(Scenes.Find(name)!.Rect.WorldCenter));
            await Wait.Seconds(0.3);
            await Picture($"pointer-{name}");
        }
        await Hold("Continue");
        await Picture("pressed");
        // The button is let go only after its picture. Without this, the following taps would
        // happen while it is still held.
        await Release("Continue");
        await Tap("Bonus stories");
        // The tap selects the field, so that the typed text goes there and Tab later starts from
        // it.
        await Tap("Boat");
        await Type("Petrel");
        await Wait.Seconds(0.3);
        await Picture("typing");
        // Moves the pointer away from the field, so that the last picture shows the selection by
        // keys without a part lit by the pointer.
        Host.Current.Tell(new InputEvent.PointerMoved(new Vector2(5, 5)));
        await Press(Key.Tab);
        Check(Selection.Current?.Name == "Taken", "Tab goes on to the next part");
        // Three more presses carry the selection past the field named Taken before the picture is
        // taken.
        for (int i = 0; i < 3; i++)
            await Press(Key.Tab);
        await Wait.Seconds(0.3);
        await Picture("keys");
    }

    private static SceneObject Line(LitLine line, float height) => new SceneObject("Line") { Components = { line } }.Sized(height: height);

    /// <summary>
    /// Stands in for a cover: a plain colour lies under the shade, so the card's title can be
    /// judged without a picture.
    /// </summary>
    private static SceneObject Shaded() => new SceneObject("Shade") { Components = { new Picture { Color = Look.FarOrbit.Main }, new Shade { From = FillSide.Bottom } } }.Filling();

    /// <summary>
    /// The text also serves as the id. It is assigned after TabLine.Tab has built the item around
    /// the button, so keep this order.
    /// </summary>
    private static SceneObject Tab(string text, bool isChosen = false)
    {
        var tab = new TabButton { _id = text, _selected = isChosen };
        var item = TabLine.Tab(tab);
        tab.Text = text;
        return item;
    }

    /// <summary>
    /// Returns the same object, so the call can stand within the list and be followed by At.
    /// </summary>
    private static SceneObject Off(SceneObject button)
    {
        button.Get<Button>()!.Interactable = false;
        return button;
    }
}
