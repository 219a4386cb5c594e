/*
 * Shows the end of the log in a label that is rewritten with each new entry, next to a counter of
 * starts and a text with markup. Play makes entries through the app's log, the platform's log and
 * a button, then reads the label to see that they arrived. LastLines connects the two sides by
 * listening to LogManager for as long as it exists.
 */
using System.Text;
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The last lines of the log in their colours, a text with icons, and a stored number that counts the starts.</summary>
internal sealed class LogSample : Sample
{
    /// <summary>
    /// Counts entries, not lines on the screen: the button's entry contains a line break but takes
    /// one place.
    /// </summary>
    private const int Lines = 6;

    public override SceneObject Build()
    {
        // The new number is stored at once, so each Build counts as a start. With 4 stored, the
        // page says "Start 5".
        int launch = MyPrefs.GetInt(VantorPrefs.PLAYER_LAUNCH_COUNT) + 1;
        MyPrefs.SetInt(VantorPrefs.PLAYER_LAUNCH_COUNT, launch);
        return Parts.Page("Log",
            Parts.Text($"Start {launch}", Parts.Body).At(96, 64, 900, 50),
            Parts.Text("Tap ** then [ICON_ENERGY]".FormatAllMarkup(), Parts.Body).At(96, 130, 900, 50),
            Parts.Button("Say something", () => Log.Debug("Something", "with a detail\nand another", source: Name)).At(96, 212, 400, 88),
            new SceneObject("Lines") { Components = { new Label { Style = Parts.Note with { Font = new("Roboto") } }, new LastLines() } }
                .At(96, 350, 2016, 800));
    }

    public override async Coroutine Play()
    {
        Log.Warning("A picture is missing", "bg/pier", source: Name);
        PlatformLog.Info("Engine", "A word from the engine");
        await Tap("Say something");
        string text = Scenes.Find("Lines")!.Get<Label>()!.Text;
        Check(text.Contains("A word from the engine") && text.Contains("and another"), "the log contains entries of the app and of the engine");
        await Picture("lines");
    }

    private sealed class LastLines : VantorComponent
    {
        protected override void OnCreate()
        {
            LogManager.Instance.OnLogUpdate += Refresh;
            // Shows the entries that were made before this object existed; the event reports only
            // later ones.
            Refresh(null);
        }

        /// <summary>
        /// Without this, the log would keep the object alive and go on calling it after its end.
        /// </summary>
        protected override void OnDestroy() => LogManager.Instance.OnLogUpdate -= Refresh;

        /// <summary>
        /// The argument isn't used, as the text is built anew from the whole log. That is why
        /// OnCreate can pass null.
        /// </summary>
        private void Refresh(LogInfos? newLog)
        {
            var text = new StringBuilder();
            foreach (var line in LogManager.Instance.GetLogs().TakeLast(Lines))
                LogFormatAsset.Instance.AppendLogTextWithColors(text, line, DisplayType.UI);
            Owner.Get<Label>()!.Text = text.ToString();
        }
    }
}
