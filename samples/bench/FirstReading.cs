/*
 * Runs the app in a window and measures the time from a tap on a line of dialogue until the next
 * line. TimeLines starts the app with a temporary data folder, attaches Read as a routine and
 * stays in window.Run until Read quits the window. Read deals with one screen per turn, whichever
 * is shown, and leaves the timing to TapLine, which adds to _lines or _pictures. Only _lines
 * counts towards the wanted number, and both lists are read after the window has stopped running.
 */
using System.Diagnostics;
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The whole app with a game server of its own, and a reader who taps through the first story.</summary>
internal sealed class FirstReading(WindowHost window)
{
    /// <summary>
    /// Counted from the start of Read and compared only between turns of its loop, so a turn that
    /// has begun is finished first.
    /// </summary>
    private static readonly TimeSpan _patience = TimeSpan.FromMinutes(3);

    private readonly List<double> _lines = [], _pictures = [];
    /// <summary>
    /// Backgrounds and figures met so far; it only grows, so each counts as new once in a reading.
    /// </summary>
    private readonly HashSet<string> _seen = [];

    private Vector2 Middle => window.ScreenSize / 2;

    /// <summary>Returns the milliseconds from a tap to the frame with the next line. Lines with a new background or figure are in a separate list.</summary>
    public static (List<double> Lines, List<double> Pictures) TimeLines(int count)
    {
        var folder = Directory.CreateTempSubdirectory("corvelle-bench-");
        try
        {
            using var window = new WindowHost("Corvelle: bench");
            PlatformLog.Instance.Threshold = Severity.Error;   // reading this fast causes warnings
            App.Start(new Options { DataFolder = folder.FullName });
            KnownReader.Enter();
            AppScenes.Define();
            Scenes.Load(Splash.Name);
            var reading = new FirstReading(window);
            var reader = new SceneObject("Reader");
            // The object is one of the survivors, so that its routine goes on when the splash
            // gives way to other scenes.
            Scenes.Instance.Survivors.Add(reader);
            reader.StartRoutine(reading.Read(count));
            window.Run();
            // A turn adds one line at most and the loop ends at the wanted number, so a different
            // count means that the reading ended too early.
            return reading._lines.Count == count
                ? (reading._lines, reading._pictures)
                : throw new TimeoutException($"Only {reading._lines.Count} lines were read within {_patience.TotalMinutes} minutes.");
        }
        finally
        {
            // The window is declared inside the try block, so it is already disposed when the
            // folder is deleted.
            folder.Delete(recursive: true);
        }
    }

    private async Coroutine Read(int count)
    {
        long start = Stopwatch.GetTimestamp();
        await Wait.Until(static () => AIO_LoadProgression.Instance is { IsDoneInitializing: true });
        Progression.Instance.GetGame("lantern")!.Seasons[0].Chapters[0].Play();
        while (_lines.Count < count && Stopwatch.GetElapsedTime(start) < _patience)
        {
            await Wait.Seconds(0.5);             // screens ignore input until they are visible
            // Tutorials, gifts and the avatar page are asked for before the dialogue, because the
            // dialogue can exist at the same time and a tap meant for it would miss.
            if (UI_AdvancedTutorials.Instance is { IsShown: true } card)
                card.ClickOnPopup();
            else if (AIORewardDisplay.Instance is { IsShown: true } gift)
                Tap(gift._rewardDisplayPage.IsShown ? Scenes.Find("Take")!.Rect.WorldCenter : Middle);
            else if (AIOAvatarSettings.Instance is { IsShown: true } page)
                Sign(page.Owner, "ConfirmName");
            else if (UI_Dialogue.Instance is not { } dialogue)
                continue;
            else if (dialogue._choiceDialogue.IsShown)
                Tap("Answer1");
            else if (dialogue._inputUI.IsShown)
                Sign(dialogue._inputUI.Owner, "Confirm");
            else if (Pointer.Find(Middle)?.Get<TapArea>() != null)
                await TapLine(dialogue, dialogue._mainDialogue);
        }
        window.Quit();
    }

    /// <summary>Measures a tap only if it leads to another line of the same scene, because pauses before answers, gifts and new scenes are intended.</summary>
    private async Coroutine TapLine(UI_Dialogue dialogue, UI_DialogueSubframe paper)
    {
        // A tap while the line is still being typed is sent but not timed, because it needn't lead
        // to another line.
        bool isWhole = paper.IsShown && !dialogue.TypeWriterInProgress;
        // The values are read from left to right, so the clock starts last and the lookups aren't
        // measured.
        var (line, scene, start) = (paper.Text, Progression.Instance.ProgressionValues.sceneId, Stopwatch.GetTimestamp());
        Tap(Middle);
        await Wait.EndOfFrame;
        if (!isWhole)
            return;
        while (paper.Text == line && Stopwatch.GetElapsedTime(start).TotalSeconds < 5)
            await Wait.EndOfFrame;
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // Asked even if the time is then dropped, so that the pictures of this line are known from
        // now on.
        bool isNew = BringsNewPicture();
        if (paper.Text != line && paper.IsShown && Progression.Instance.ProgressionValues.sceneId == scene)
            (isNew ? _pictures : _lines).Add(time);
    }

    private bool BringsNewPicture()
    {
        var row = HistoireGoogleFU.GetInstance()!.CurrentScreenDBRow!;
        int before = _seen.Count;
        _seen.UnionWith(row.GetBackgroundsParameters().Select(static place => place.AssetName));
        // Only the part before the first underscore counts: "anselm_a" and "anselm_b" are the same
        // figure, so a change between them isn't a new picture.
        _seen.UnionWith(row.GetCharactersParameters().Select(static figure => figure.AssetName.Split('_')[0]));
        return _seen.Count > before;
    }

    private void Sign(SceneObject page, string button)
    {
        // Every field on the page gets a name, so that the button finds none of them empty.
        foreach (var field in page.GetBelow<TextField>())
            field.Text = "Ada";
        Tap(button);
    }

    private void Tap(string name) => Tap(Scenes.Find(name)!.Rect.WorldCenter);

    private void Tap(Vector2 place)
    {
        window.Tell(new InputEvent.PointerPressed(place));
        window.Tell(new InputEvent.PointerReleased(place));
    }
}
