/*
 * Puts story rows on the reading screen and takes pictures of them in a wide and a tall window.
 * Build adds one Life component, which sets the current book and palette and then adds the stage,
 * the energy and the interface to the scene. Play hands JSON rows to Show, which calls Stage to
 * load and launch them and then takes the pictures. Subclasses change the book, the screens in
 * front or the steps. The rows share one HistoireDB, so a new Stage takes the place of the scene
 * before it.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The reading screen over its stage: lines of the narrator and of figures, answers with a time limit, a name to type, a secret scene.</summary>
internal class ReadingSample : Sample
{
    private const string Lamp = "\"bg1img\":\"lamproom\",\"looks\":\"\"";
    private const string Both = $"{Lamp},\"pnj1img\":\"mara_happy\",\"pnj1x\":-3.4,\"pnj2img\":\"idris_calm\",\"pnj2x\":5.2,\"pnjspeaking\":\"1\"";

    private readonly HistoireDB _rows = new();

    /// <summary>The machine names of the universe and of a story in it.</summary>
    protected virtual (string Universe, string Story) Book => ("saltlight", "lantern");

    /// <summary>Additional screens in front of the reading screen.</summary>
    protected virtual SceneObject[] Over() => [];

    public override SceneObject Build() => new("Reading") { Components = { new Life(Book, Over()) } };

    public override async Coroutine Play()
    {
        await Show("told", $$"""{ {{Lamp}},"text":"Eleven days without a voice on the radio. This morning, the plants had been watered."}""");
        await Show("said", $$"""{ {{Both}},"pnj":"Mara","text":"You came! I thought the sea had kept you. Sit by the lamp, and don’t touch the salt on the door."}""");
        await Show("long", $$"""{ {{Both}},"pnj":"$firstname","text":"Je suis restée parce que la lampe brûlait encore. Quelqu’un l’avait remplie, quelqu’un avait laissé le livre ouvert à la page de cette nuit, et ce quelqu’un connaissait mon nom avant que je ne l’aie dit à personne sur cette île."}""");
        const string asked = "\"bg1img\":\"lamproom\",\"pnj1img\":\"mara_surprised\",\"pnj1x\":0";
        await Show("choice", $$"""{ {{asked}},"type":"timer,12,10;choix","text":"Light the lamp"}""",
            $$"""{ {{asked}},"phrase":2,"type":"choix","text":"Wait in the dark"}""");
        // Show has let 6.5 seconds pass since the rows were staged (5 + 1 + 0.5), so this picture
        // shows the timed choice at a later moment than the first two.
        await Picture("choice-late");
        // Uses Stage and not Show, because this question only has to be on the screen for the
        // steps that follow; no picture of it is needed.
        await Stage($$"""{ {{asked}},"pnj":"Mara","text":"You can’t shout a number at the sea! Give her a name!"}""");
        await Wait.Seconds(3);
        var (page, field) = (UI_Dialogue.Instance!, UI_Dialogue.Instance!._inputUI);
        // Opens the field with a name already in it, as if the reader had been asked before.
        page.ShowInputDialogue("Petrel");
        await Wait.Seconds(0.3);
        await Picture("name-again");
        Check(field._inputPro!.Label.Rect.AnchoredPosition.X == 0, "the name from an earlier reading is visible from its first letter");
        await Type("Kestrel");
        Check(field.TextInput == "Kestrel", "typing replaces the name from an earlier reading");
        // Empties the field, so that the tap on Confirm below submits no name.
        field.Clear();
        await Show("name", $$"""{ {{asked}},"type":"input","var":"$boat"}""");
        await Tap("Confirm");
        await Wait.Seconds(0.3);
        await Picture("name-refused");
        // The input row has no text of its own. The words looked for come from the question staged
        // earlier, so they prove that it was neither replaced nor removed.
        Check(field._fault!.ActiveInTree && page._mainDialogue.Text!.Contains("Give her a name"),
            "an empty name is refused with a message, and the question stays visible");
        // Types without tapping the field first; the letter arrives only if the refusal has left
        // the focus there.
        await Type("P");
        Check(field.TextInput == "P" && !field._fault.ActiveInTree, "the field keeps the focus: typing a letter enters it and hides the message");
        await Show("secret", """{"bg1img":"saltroom","pnj1img":"mara_calm","pnj1x":-3,"type":"in_secretscene","pnj":"Mara","text":"My father built the lamp. This room built itself, one night at a time. Tell nobody."}""");
    }

    protected async Coroutine Show(string name, params string[] rows)
    {
        await Stage(rows);
        await Wait.Seconds(5);
        await Picture(name);
        Host.Current.SetScreenSize(720, 1280);
        await Wait.Seconds(1);
        await Picture($"{name}-tall");
        // Goes back to a fixed 1280 x 720, not to the size found at the start, so a sample that
        // uses Show is expected to run in a window of that size.
        Host.Current.SetScreenSize(1280, 720);
        await Wait.Seconds(0.5);
    }

    protected async Coroutine Stage(params string[] rows)
    {
        // The rows are joined into one array, so two answers become {"HistoireDB":[{...},{...}]}.
        // At least one row is needed, because the first is launched below.
        _rows.LoadJSONStory($$"""{"HistoireDB":[{{string.Join(',', rows)}}]}""");
        DialogueController.Instance.HistoireDB = _rows;
        var row = _rows.GetFirstRow()!;
        // The scenery is launched only after its assets have loaded, and the interface is updated
        // last, when the row is in place.
        await HistoireGoogleFU.LoadScenery(row);
        await HistoireGoogleFU.WaitForSceneryAssetsLoading();
        HistoireGoogleFU.LaunchScenery(row);
        UI_Dialogue.Instance!.UpdateUI();
    }

    /// <summary>Builds the scene, with a book of the universe whose pictures are used, and some energy for the reader.</summary>
    private sealed class Life((string Universe, string Story) book, SceneObject[] over) : Component
    {
        protected override void OnCreate()
        {
            var universe = new Universe();
            VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = book.Universe }));
            Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = book.Story }));
            // Book, palette and quality are set before the templates below are built, so whatever
            // they read while being built already has its value.
            Theme.Palette = Theme.Of(book.Universe);
            Performance.Instance.Quality = PerformanceQuality.HIGH;
            var energy = new Energie { MaxEnergy = 50 };
            var scene = Owner.Scene!;
            scene.Add(StageTemplate.Build());
            scene.Add(new SceneObject("Energy") { Components = { energy } });
            scene.Add(AppScenes.Root("UI", null, [UI_Vignetting.Template(), GameScene.Interface(), .. over]));
            energy.DisplayNRJ(0, 41, 0);
        }
    }
}
