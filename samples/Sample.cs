using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>
/// Base of the samples. Each shows one screen or widget, and has steps that press, type and check as a reader would.
/// You can open it in the browser of samples; the tests play the same steps without a window.
/// </summary>
internal abstract class Sample
{
    /// <summary>Every sample, by name.</summary>
    public static IReadOnlyList<Sample> All =>
        [.. typeof(Sample).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(Sample)) && !type.IsAbstract)
            .OrderBy(static type => type.Name, StringComparer.Ordinal)
            .Select(static type => (Sample)Activator.CreateInstance(type)!)];

    public string Name => GetType().Name.Replace(nameof(Sample), "");

    /// <summary>Called with the name of each picture that the steps take, when the frame is complete. Null if no pictures are needed.</summary>
    public Action<string>? Camera { get; set; }

    /// <summary>Builds the tree of the sample, which becomes a root of the scene.</summary>
    public abstract SceneObject Build();

    /// <summary>The steps of a reader, and checks of their results.</summary>
    public virtual async Coroutine Play()
    {
        await Picture("start");
    }

    public override string ToString() => Name;

    protected static void Check(bool holds, string rule)
    {
        if (!holds)
            throw new InvalidOperationException($"Check failed: {rule}");
    }

    /// <summary>Takes a picture of the screen at the end of the current frame.</summary>
    protected async Coroutine Picture(string name)
    {
        await Wait.EndOfFrame;
        Camera?.Invoke($"{Name}-{name}");
    }

    /// <summary>Taps the middle of the object with this name, as soon as no <see cref="PopupInputBlocker"/> blocks it (for 30 frames at most).</summary>
    protected static async Coroutine Tap(string name)
    {
        var target = Scenes.Find(name) ?? throw new InvalidOperationException($"There is no \"{name}\" to tap.");
        for (int frames = 0; frames < 30 && Pointer.Find(target.Rect.WorldCenter)?.Name == nameof(PopupInputBlocker); frames++)
            await Wait.Frame;
        await Tap(target.Rect.WorldCenter);
    }

    /// <summary>Presses and releases a place, in pixels from the lower left corner.</summary>
    protected static async Coroutine Tap(Vector2 place)
    {
        Host.Current.Tell(new InputEvent.PointerMoved(place));
        Host.Current.Tell(new InputEvent.PointerPressed(place));
        await Wait.Frame;
        Host.Current.Tell(new InputEvent.PointerReleased(place));
        await Wait.Frame;
        await Wait.Frame;
    }

    /// <summary>Presses the middle of the object of this name and doesn't let go.</summary>
    protected static Wait Hold(string name)
    {
        var place = Scenes.Find(name)!.Rect.WorldCenter;
        Host.Current.Tell(new InputEvent.PointerMoved(place));
        Host.Current.Tell(new InputEvent.PointerPressed(place));
        return Wait.Seconds(0.3);
    }

    protected static Wait Release(string name)
    {
        Host.Current.Tell(new InputEvent.PointerReleased(Scenes.Find(name)!.Rect.WorldCenter));
        return Wait.Frame;
    }

    /// <summary>Drags the pointer from one place to another within this number of frames.</summary>
    protected static async Coroutine Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Host.Current.Tell(new InputEvent.PointerMoved(from));
        Host.Current.Tell(new InputEvent.PointerPressed(from));
        await Wait.Frame;
        for (int i = 1; i <= frames; i++)
        {
            Host.Current.Tell(new InputEvent.PointerMoved(Vector2.Lerp(from, to, i / (float)frames)));
            await Wait.Frame;
        }
        Host.Current.Tell(new InputEvent.PointerReleased(to));
        await Wait.Frame;
    }

    /// <summary>Waits until animations have ended and pictures are loaded. Loading takes real time, even where the sample's clock is moved by hand.</summary>
    protected static async Coroutine Settle()
    {
        await Wait.Seconds(1);
        await Wait.RealSeconds(0.3);
        await Wait.Seconds(1.5);
    }

    /// <summary>Takes pictures of a page in a portrait window and in French, which has longer texts.</summary>
    protected async Coroutine InAllShapes(string page)
    {
        Host.Current.SetScreenSize(720, 1280);
        i18n.GetInstance().ChangeLanguage("FR");
        await Settle();
        await Picture($"{page} tall");
        Host.Current.SetScreenSize(1280, 720);
        await Settle();
        await Picture($"{page} french");
        i18n.GetInstance().ChangeLanguage("EN");
        await Settle();
    }

    protected static async Coroutine Press(Key key, Modifiers modifiers = Modifiers.None)
    {
        Host.Current.Tell(new InputEvent.KeyPressed(key, modifiers));
        await Wait.Frame;
        Host.Current.Tell(new InputEvent.KeyReleased(key));
        await Wait.Frame;
    }

    protected static Wait Type(string text)
    {
        Host.Current.Tell(new InputEvent.Typed(text));
        return Wait.Frame;
    }
}
