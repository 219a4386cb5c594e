using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The stage of the reading scene, with the lines of a small file on it. Each press brings the next one.</summary>
internal sealed class StagingSample : Sample
{
    private readonly HistoireDB _rows = new();
    private readonly Label _words = new() { Style = Look.Said };
    private int _at = -1;
    private bool _isReady = true;

    private HistoireDBRow Row => _rows.Rows.GetAt(_at).Value;

    public override SceneObject Build()
    {
        string rows = File.ReadAllText(Path.Join(AppContext.BaseDirectory, "rows", "stage.json"));
        _rows.LoadJSONStory($$"""{"HistoireDB":{{rows}}}""");
        var page = new SceneObject("Page")
        {
            Components = { new Canvas(), new CanvasScaler(), new HitTester(), new Life { Sample = this }, new Button { Clicked = Next } },
            Children = { UI_Vignetting.Template(), new SceneObject("Words") { Components = { _words } }.Filling(300, 300, 0, 60) },
        };
        return page;
    }

    public override IEnumerator<Wait> Steps()
    {
        for (int i = 0; i < _rows.Rows.Count; i++)
        {
            int before = _at;
            Next();
            yield return Wait.Until(() => _at > before && _isReady);
            yield return Wait.Seconds(0.5);
            yield return Picture($"{_at + 1:00}a");
            yield return Wait.Seconds(1);
            yield return Picture($"{_at + 1:00}b");
        }
    }

    private void Next()
    {
        IEnumerator<Wait> Play()
        {
            _isReady = false;
            _at = (_at + 1) % _rows.Rows.Count;
            yield return Wait.For(HistoireGoogleFU.LoadScenery(Row));
            yield return Wait.For(HistoireGoogleFU.WaitForSceneryAssetsLoading());
            HistoireGoogleFU.LaunchScenery(Row);
            _words.Text = Row._TEXT;
            _isReady = true;
        }
        if (_isReady)
            VantorRoutineHost.Start(Play());
    }

    private sealed class Life : Component
    {
        private readonly SceneObject _stage = StageTemplate.Build();

        public required StagingSample Sample { get; init; }

        protected override void OnCreate()
        {
            var universe = new Universe();
            VantorRoutineHost.Start(universe.SetData(new Json { ["m_name"] = "saltlight" }));
            Progression.Instance.SetCurrentBook(universe.CreateGame(new Json { ["m_name"] = "lantern" }));
            Performance.Instance.Quality = PerformanceQuality.HIGH;
            Owner.Scene!.Add(_stage);
        }

        protected override void OnDestroy()
        {
            _stage.Destroy();
            Progression.Instance.SetCurrentBook(null);
        }
    }
}
