/*
 * Opens the log console with its keys and password, runs commands in it, and checks what each
 * press of Escape closes. Build sets the password's hash and offers a button that fills the log;
 * Play presses it first, so that the console has something to show. Open and Command then do the
 * typing for Play. The order of the steps counts, since each Escape is meant for the panel or list
 * opened just before it, and the last one for the console itself.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The log console, which three keys and a password open: filters for a full log, and commands.</summary>
internal sealed class ConsoleSample : Sample
{
    private const string Password = "sample";

    public override SceneObject Build()
    {
        // The console holds a hash and not the password, so it has to be set before Open types the
        // plain text.
        ConsoleUI.Instance._passwordMD5 = MD5.Md5Sum(Password);
        return Parts.Page("Console",
            Parts.Text($"Both Shift keys and the right Ctrl together ask for the password: {Password}", Parts.Body).At(96, 96, 1600, 50),
            Parts.Button("Fill the log", FillLog).At(96, 200, 400, 88));
    }

    public override async Coroutine Play()
    {
        await Tap("Fill the log");
        await Open("wrong");
        Check(!ConsoleUI.Instance._consoleRootUI.Active, "a wrong password closes the console");
        await Open(Password);
        await Wait.Seconds(0.3);
        await Command("/help");
        await Picture("help");
        await Command("/ids");
        // Tapped again after the picture, so that the rest is played with the toggle as it was.
        await Tap("DebugToggle");
        await Wait.Seconds(0.4);
        await Picture("warnings");
        await Tap("DebugToggle");
        await Command("/share");
        await Picture("share");
        await Press(Key.Escape);
        await Wait.Seconds(0.4);
        Check(ConsoleUI.Instance._consoleLogUI.Active, "Escape closes the panel for sharing, but not the console");
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(0.5);
        await Picture("tall");
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(0.5);
        await Tap("Source");
        await Picture("sources");
        await Press(Key.Escape);
        Check(ConsoleUI.Instance._consoleLogUI.Active, "Escape closes the open list, but not the console");
        await Press(Key.Escape);
        Check(!ConsoleUI.Instance._consoleRootUI.Active, "the next Escape closes the console");
    }

    private static void FillLog()
    {
        var log = LogManager.Instance;
        // Numbers 0, 400 and 800 become warnings among 1100 lines, few enough to show whether the
        // filter works. Every third line, from 0 on, has the source Energie.
        for (int i = 0; i < 1100; i++)
            log.Log(i % 3 == 0 ? "Energie" : "HistoireGoogleFU", i % 400 == 0 ? LogLevel.WARNING : LogLevel.DEBUG, $"Line {i}",
                "You came! I thought the sea had kept you.\nSit by the lamp.");
        // The size tag is never closed, which would enlarge the lines after it if the console let
        // it reach beyond its own entry.
        log.Log("Story", LogLevel.WARNING, "Somebody forgot to close this: <size=300%>", "It stays where it is.");
    }

    private static async Coroutine Open(string password)
    {
        Key[] chord = [Key.LeftShift, Key.RightShift, Key.RightControl];
        // All keys go down before a frame passes, so that they are seen held together, and come up
        // before the password is typed.
        foreach (var key in chord)
            Host.Current.Tell(new InputEvent.KeyPressed(key));
        await Wait.Frame;
        foreach (var key in chord)
            Host.Current.Tell(new InputEvent.KeyReleased(key));
        await Wait.Frame;
        await Type(password);
        await Press(Key.Enter);
    }

    private static async Coroutine Command(string line)
    {
        await Type(line);
        await Press(Key.Enter);
        await Wait.Seconds(0.4);
    }
}
