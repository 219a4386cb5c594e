/*
 * Steps through the rows of a JSON file, with a scenery and a text for each. A press on the page
 * calls Next, which moves _at on, loads and launches the scenery of that row, and then shows its
 * words. _isReady is false during this work: presses are ignored meanwhile, and Play waits for it
 * before it takes pictures. Build must load the rows before the first press, and the nested
 * component adds the stage to the scene and later removes it.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The stage of the reading scene, which shows the lines of a small file. Each press shows the next one.</summary>
internal sealed class StagingSample : Sample
{
    private readonly HistoireDB _rows = new();
    private readonly Label _words = new() { Style = Theme.Said with { Alignment = new(VerticalAlignment.Top, HorizontalAlignment.Center) } };
    /// <summary>
    /// Next adds one before it reads a row, so -1 makes the first press show row 0. Row has no
    /// valid index until then.
    /// </summary>
    private int _at = -1;
    private bool _isReady = true;

    private HistoireDBRow Row => _rows.Rows.GetAt(_at).Value;

    public override SceneObject Build()
    {
        string rows = File.ReadAllText(Path.Join(AppContext.BaseDirectory, "rows", "stage.json"));
        // The file holds only the value, so it is wrapped into an object with the key HistoireDB.
        // With $$ single braces are plain text, and only the double ones are filled in.
        _rows.LoadJSONStory($$"""{"HistoireDB":{{rows}}}""");
        return new SceneObject("Page")
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Life(), new Button { Clicked = Next } },
            Children =
            {
                StageEdge.Template(),
                StageSides.Template(),
                UI_Vignetting.Template(),
                FGUI_CameraRecord.Template(),
                new SceneObject("Words") { Components = { _words } }.Filling(96, 96, 24, 0),
            },
        };
    }

    public override async Coroutine Play()
    {
        for (int i = 0; i < _rows.Rows.Count; i++)
        {
            await Tap("Page");
            await Wait.Until(() => _isReady);
            await Watch(1.5f);
            await Picture($"{_at + 1:00}");
        }
        var (width, height) = ((int)Host.Current.ScreenSize.X, (int)Host.Current.ScreenSize.Y);
        // The press that follows shows the row after this key, as Next adds one first. A key that
        // isn't found gives -1, and thus row 0.
        _at = _rows.Rows.Keys.ToList().IndexOf("PHRASE_0_0_12");
        Host.Current.SetScreenSize(720, 1280);
        await Tap("Page");
        await Wait.Until(() => _isReady);
        await Wait.Seconds(1);
        await Picture("tall");
        Host.Current.SetScreenSize(1280, 480);
        await Wait.Seconds(0.5);
        await Picture("very wide");
        Host.Current.SetScreenSize(width, height);
    }

    /// <summary>Checks in each frame that the backgrounds fill the camera's view, however they move.</summary>
    private static async Coroutine Watch(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Host.FrameLength)
        {
            await Wait.EndOfFrame;
            foreach (var background in BackgroundsController.Instance.ListBackgroundInstances)
            {
                var (min, max) = background.Owner.Get<SpriteController>()!.Bounds;
                // The limits are half the width and height of the view around the origin. Each
                // edge must lie beyond them: a background that ends exactly at 9.77 doesn't pass.
                Check(min.X < -9.77f && max.X > 9.77f && min.Y < -5.49f && max.Y > 5.49f, $"the background {background.Owner.Name} fills the camera's view");
            }
        }
    }

    private void Next()
    {
        async Coroutine Play()
        {
            _isReady = false;
            // The last row is followed by the first: with 3 rows, 2 becomes 0. There has to be at
            // least one row.
            _at = (_at + 1) % _rows.Rows.Count;
            await HistoireGoogleFU.LoadScenery(Row);
            await HistoireGoogleFU.WaitForSceneryAssetsLoading();
            HistoireGoogleFU.LaunchScenery(Row);
            _words.Text = Row._TEXT;
            _isReady = true;
        }
        if (_isReady)
            VantorRoutineHost.Start(Play());
    }

    /// <summary>Adds the stage to the scene, and opens a book of the universe whose pictures are used.</summary>
    private sealed class Life : Component
    {
        private readonly SceneObject _stage = StageTemplate.Build();

        protected override void OnCreate()
        {
            var universe = new Universe();
            VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = "saltlight" }));
            Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = "lantern" }));
            Performance.Instance.Quality = PerformanceQuality.HIGH;
            Owner.Scene!.Add(_stage);
        }

        /// <summary>
        /// The stage was added to the scene itself and not under this component's owner, so it
        /// needs its own removal. The current book is held by a shared instance and is cleared too.
        /// </summary>
        protected override void OnDestroy()
        {
            _stage.Destroy();
            Progression.Instance.SetCurrentBook(null);
        }
    }
}
