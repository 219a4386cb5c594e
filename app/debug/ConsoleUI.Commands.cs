/*
 * Executes the line typed into the command field. DoCommand splits it into words, picks an action
 * by the first one and writes any answer through Log. For /autobot, DriveAutobot takes the options
 * one by one and SetUp turns each value into an Autobot setting. Copy formats into _builder, which
 * the log view uses too, so TakeText has to empty it afterwards.
 */
using System.Globalization;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The commands that can be typed into the console.</summary>
internal sealed partial class ConsoleUI
{
    private const int MaxCopyToClipboardLines = 100;
    private const string LogSharingFilename = "console.txt";

    /// <summary>
    /// TextOf keeps the tags of an entry only if its infos equals this text, so it has to be logged
    /// unchanged, without a prefix.
    /// </summary>
    private const string Help = """
        Console help:
        <b>/help</b> : this help
        <b>/clear</b> : clear the log
        <b>/copy</b> : copy the log to clipboard
        <b>/share</b> : write the log to a temp file and share it
        <b>/ids</b> : display user ids
        <b>/remote [KEY1] [KEY2] ...</b> : display remote config keys values
        <b>/debuglog [LEVEL]</b> : change the device debug log level 0 = ALL, 1 = WARNING, 2 = ERROR, 3 = NONE
        <b>/autobot [OPTIONS]</b> : 
        	<b>-start</b> : start the autobot
        	<b>-stop</b> : stop the autobot
        	<b>-speed</b> [VALUE]: set the autobot speed (value = veryslow, slow, normal, fast, veryfast)
        	<b>-choice</b> [VALUE]: set the autobot choice mode (value = first, second, best, worst, none)
        	<b>-secret</b> [VALUE]: set the autobot secret scene mode (value = unlock, lock, none)

        """;

    public void DoCommand()
    {
        string line = _commandInput.Text;
        if (string.IsNullOrWhiteSpace(line))
            return;
        _commandInput.Text = "";
        // Repeated spaces yield no empty words: "/remote  A B" gives /remote, A and B. Blank lines
        // have already returned, so there is at least one word.
        switch (line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["/clear", ..]:
                _logLines.Text = "";
                LogManager.Instance.Clear();
                break;
            case ["/remote", _, ..] remote:
                foreach (string key in remote[1..])
                    Log.Debug($"KEY {key} = ", FirebaseRemoteConfigHandler.Instance.GetConfigValue(key));
                break;
            case ["/debuglog", var level, ..]:
                // Text that isn't a number, or a number that LogLevel doesn't define, leaves the
                // level unchanged without a message.
                if (int.TryParse(level, CultureInfo.InvariantCulture, out int number) && Enum.IsDefined((LogLevel)number))
                    DebugLogManager.Instance.SetPPDebugLogLevel((LogLevel)number);
                break;
            // /remote and /debuglog get here only without an argument, because the cases above
            // take the longer forms first.
            case ["/help" or "/remote" or "/debuglog", ..]:
                Log.Debug(Help);
                break;
            case ["/share", ..]:
                Share();
                break;
            case ["/ids", ..]:
                DisplayIds();
                break;
            case ["/copy", ..]:
                Copy();
                break;
            case ["/autobot", .. var options]:
                DriveAutobot(new(options));
                break;
            default:
                Log.Error($"Unknown command {line}");
                break;
        }
    }

    public void DisplayIds() => StartRoutine(LogIds());

    private static async Coroutine LogIds()
    {
        await Wait.Frame;
        Log.Debug($"Save ID : {SavesManager.Instance._currentSaveId}\nDevice Unique ID : {Device.Instance.Id}\n");
    }

    /// <summary>
    /// Applies the options from left to right: if the autobot is stopped, "-speed slow -start"
    /// starts it with the new interval already set.
    /// </summary>
    private static void DriveAutobot(Queue<string> options)
    {
        var autobot = Autobot.Instance;
        while (options.TryDequeue(out string? option))
        {
            // Only the three options with a value take a second word from the queue, whatever it
            // is. If none is left, the option has no effect.
            if (option == "-start")
                autobot.PlayAutobot();
            else if (option == "-stop")
                autobot.StopAutobot();
            else if (option is "-speed" or "-choice" or "-secret" && options.TryDequeue(out string? value))
                SetUp(autobot, option, value);
        }
    }

    /// <summary>
    /// Each assignment goes through Autobot.Set, which stores the settings in the preferences. An
    /// unknown value selects the last arm of its switch.
    /// </summary>
    private static void SetUp(Autobot autobot, string option, string value)
    {
        switch (option)
        {
            case "-speed":
                // SLOW, for example, is 0.75 of the range from 0.001 to 2 seconds: 0.001 + 1.999 *
                // 0.75, about 1.5 seconds.
                autobot.Speed = value switch
                {
                    "veryfast" => Autobot.SpeedMode.VERY_FAST,
                    "fast" => Autobot.SpeedMode.FAST,
                    "slow" => Autobot.SpeedMode.SLOW,
                    "veryslow" => Autobot.SpeedMode.VERY_SLOW,
                    _ => Autobot.SpeedMode.NORMAL,
                };
                break;
            case "-choice":
                autobot.ChoiceMode = value switch
                {
                    "first" => Autobot.ChoiceType.ALWAYS_1ST,
                    "second" => Autobot.ChoiceType.ALWAYS_2ND,
                    "best" => Autobot.ChoiceType.BEST,
                    "worst" => Autobot.ChoiceType.WORST,
                    "random" => Autobot.ChoiceType.RANDOM,
                    _ => Autobot.ChoiceType.NONE,
                };
                break;
            default:
                // With NONE the autobot takes no further step at a secret scene; with "lock" it
                // hides the screen and reads on.
                autobot.SecretSceneChoiceMode = value switch
                {
                    "unlock" => Autobot.SecretSceneChoiceType.ALWAYS_UNLOCK,
                    "lock" => Autobot.SecretSceneChoiceType.ALWAYS_NON_UNLOCK,
                    _ => Autobot.SecretSceneChoiceType.NONE,
                };
                break;
        }
    }

    /// <summary>
    /// Takes the text as last shown, so the filters apply, and removes the zero-width spaces that
    /// Plain inserted.
    /// </summary>
    private void Share()
    {
        string file = DataFolder.Instance.PathOf(LogSharingFilename);
        if (AtomicFile.Write(file, _logLines.Text.Replace(NoTag, "")))
            SharePanel.Open("Console log", "", file);
    }

    /// <summary>
    /// Ignores the filters: of 250 entries in the log, it copies the last 100.
    /// </summary>
    private void Copy()
    {
        foreach (var entry in LogManager.Instance.GetLogs().TakeLast(MaxCopyToClipboardLines))
        {
            LogFormatAsset.Instance.AppendLogTextWithColors(_builder, entry, DisplayType.Device);
            _builder.AppendLine();
        }
        TakeText().CopyToClipboard();
    }
}
