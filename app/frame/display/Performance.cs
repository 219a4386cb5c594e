using Corvelle.Engine;

namespace Corvelle;

/// <summary>Graphics performance of the device. AUTO means that it still has to be measured.</summary>
internal enum PerformanceQuality { AUTO, LOW, MEDIUM, HIGH }

/// <summary>Measures the frame rate, and stores the quality of effects that is suitable for it.</summary>
internal sealed class Performance : VantorComponent, ISingleton<Performance>
{
    private const float RefreshTime = 0.1f;
    private const int QueueSize = 25;

    private readonly List<int> _fpsStatsList = [];
    private PerformanceQuality _currentQuality;
    private Routine? _currentFPSChecking;
    private int _watchers;

    public event Action<PerformanceQuality>? OnPerformanceQualityChangedEvent;

    public static Performance Instance => GetOrCreate<Performance>();

    /// <summary>Quality of effects; stored in the preferences.</summary>
    public PerformanceQuality Quality
    {
        get => _currentQuality;
        set
        {
            if (_currentQuality == value)
                return;
            _currentQuality = value;
            MyPrefs.SetInt(VantorPrefs.APP_PERFORMANCE, GetPerformanceQualityBasedOnEnum(value));
            SendEventPerformanceQuality();
        }
    }

    /// <summary>Frames per second. Only accurate while a <see cref="Watch"/> is active.</summary>
    public int CurrentFPS { get; private set; }

    /// <summary>Average frame rate in the last check.</summary>
    public int LastAverageFPS { get; private set; }

    public static PerformanceQuality GetSavedQualityOnPrefs() => GetPerformanceQualityBasedOnInt(MyPrefs.GetInt(VantorPrefs.APP_PERFORMANCE, -1));

    public static int GetPerformanceQualityBasedOnEnum(PerformanceQuality level) => Enum.IsDefined(level) ? (int)level : -1;

    public static PerformanceQuality GetPerformanceQualityBasedOnInt(int number) =>
        Enum.IsDefined((PerformanceQuality)number) ? (PerformanceQuality)number : PerformanceQuality.AUTO;

    public void SendEventPerformanceQuality() => OnPerformanceQualityChangedEvent?.Invoke(_currentQuality);

    /// <summary>
    /// Makes the engine draw every frame until the returned object is disposed. Normally
    /// a screen without changes isn't redrawn, which would look like a slow device.
    /// </summary>
    public IDisposable Watch() => new Watcher(this);

    /// <summary>Measures the frame rate for 2.5 s, and sets the quality accordingly. Meanwhile the quality is AUTO, for which no event is raised.</summary>
    public void StartFPSCheck(Action<PerformanceQuality>? callback) => _currentFPSChecking = VantorRoutineHost.Start(CheckFPS(callback));

    /// <summary>Cancels the check. The quality stays AUTO; the next start of the app restores the stored one.</summary>
    public void StopFPSCheck()
    {
        VantorRoutineHost.Stop(_currentFPSChecking);
        _currentFPSChecking = null;
    }

    protected override void OnCreate() => Quality = GetSavedQualityOnPrefs();

    protected override void OnActivate() => StartRoutine(nameof(SampleFPS), SampleFPS());

    protected override void OnDeactivate() => StopRoutine(nameof(SampleFPS));

    private static PerformanceQuality QualityFor(int averageFps) => averageFps switch
    {
        > 25 => PerformanceQuality.HIGH,
        >= 1 and < 15 => PerformanceQuality.LOW,
        _ => PerformanceQuality.MEDIUM,
    };

    private async Coroutine SampleFPS()
    {
        while (true)
        {
            CurrentFPS = (int)(1 / Host.Current.DrawnFrameLength);
            await Wait.Seconds(RefreshTime);
        }
    }

    private async Coroutine CheckFPS(Action<PerformanceQuality>? callback)
    {
        _currentQuality = PerformanceQuality.AUTO;
        _fpsStatsList.Clear();
        LastAverageFPS = 0;
        using (Watch())
        {
            while (_fpsStatsList.Count < QueueSize)
            {
                _fpsStatsList.Add(CurrentFPS);
                await Wait.Seconds(RefreshTime);
            }
        }
        LastAverageFPS = _fpsStatsList.Sum() / _fpsStatsList.Count;
        Quality = QualityFor(LastAverageFPS);
        callback?.Invoke(Quality);
        _currentFPSChecking = null;
    }

    private sealed class Watcher : IDisposable
    {
        private readonly Performance _performance;
        private bool _isOver;

        public Watcher(Performance performance)
        {
            _performance = performance;
            performance._watchers++;
            Host.Current.DrawsEveryFrame = true;
        }

        public void Dispose()
        {
            if (_isOver)
                return;
            _isOver = true;
            Host.Current.DrawsEveryFrame = --_performance._watchers > 0;
        }
    }
}
