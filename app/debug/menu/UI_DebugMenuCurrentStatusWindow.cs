/*
 * Keeps one label up to date with the reader's score and the position in the story. The first
 * frame subscribes to the story's new-screen event, but only in a test build with debug tools and
 * with a story present; otherwise the label stays as it is. Each event stores the current row,
 * starts a score request and redraws at once, and the request redraws again when its answer
 * arrives.
 */
using System.Globalization;
using System.Text;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The page that shows the score which the game server has counted for the answers in this chapter, and the current line of the story.</summary>
internal sealed class UI_DebugMenuCurrentStatusWindow : UI_SelectionWindow
{
    internal readonly Label _label = new() { Style = Theme.Body };

    private readonly StringBuilder _strBuilder = new();
    private readonly SortedDictionary<string, int> _score = [];
    private HistoireGoogleFU? _story;
    private HistoireDBRow? _currentDBRow;

    public SceneObject Content() => DebugParts.Page(Theme.Column("Status", 0, Theme.Text(_label)));

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (ConfigSettings.Settings is not { testBuild: true, debugToolsOnTest: true } || HistoireGoogleFU.GetInstance() is not { } story)
            return;
        _story = story;
        story.OnNewScreenEvent += OnNewScreenEventHandler;
        WhenDestroyed(() => story.OnNewScreenEvent -= OnNewScreenEventHandler);
        VantorRoutineHost.Start(StartDelayed());
    }

    /// <summary>
    /// The event reports later screens only, so this runs the handler once for the screen that is
    /// already there. The page may be destroyed during the wait, hence the check.
    /// </summary>
    private async Coroutine StartDelayed()
    {
        await Wait.Seconds(1);
        if (Alive(this))
            OnNewScreenEventHandler();
    }

    private void OnNewScreenEventHandler()
    {
        _currentDBRow = _story?.CurrentScreenDBRow;
        StartRoutine(nameof(AskForScore), AskForScore());
        UpdateLabel();
    }

    private async Coroutine AskForScore()
    {
        var form = new RequestForm
        {
            ["lg"] = i18n.GetInstance().GetCurrentAppLanguage(),
            ["id"] = Progression.Instance.CurrentBook?.GetJIDFromSave() ?? SavesManager.Instance._currentSaveId,
        };
        if (await GetWWWCrypt.Ask(ConfigSettings.URL.SCORE, form) is not { } answer)
            return;
        // Cleared only after an answer has come, so a failed request leaves the last score on the
        // page.
        _score.Clear();
        foreach (var (influence, count) in Json.Parse(answer["score"].Text ?? "0", "The score").Members)
            _score[influence] = count.Int ?? 0;
        UpdateLabel();
    }

    private void UpdateLabel()
    {
        _strBuilder.Clear().Append("<b>Influence</b>\n");
        foreach (var (influence, count) in _score)
        {
            string color = count < 0 ? Theme.Loss : count > 0 ? Theme.Gain : Theme.Even;
            // A key of "_" appears as "default": with a count of 3 its line reads "default : 3" in
            // the gain colour.
            _strBuilder.Append(CultureInfo.InvariantCulture, $"   <color={color}>{influence.Replace("_", "default")} : {count}</color>\n");
        }
        _strBuilder.Append("\n<b>Timecode : </b>");
        if (_currentDBRow is { } row)
        {
            _strBuilder.Append(CultureInfo.InvariantCulture,
                $"   <color={Theme.ChapterNumber}>{row._CHAPITRE}</color>_<color={Theme.SceneNumber}>{row._SCENE}</color>_<color={Theme.PhraseNumber}>{row._PHRASE}</color>\n\n{row.ToStringDictionary().ToLogConsole()}");
        }
        _label.Text = _strBuilder.ToString();
    }
}
