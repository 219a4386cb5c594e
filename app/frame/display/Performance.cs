using Corvelle.Engine;

namespace Corvelle;

/// <summary>How much the device can draw. Automatic: not measured yet, or chosen so.</summary>
internal enum PerformanceQuality { AUTO, LOW, MEDIUM, HIGH }

/// <summary>Measures the frame rate, and keeps what it says about the quality of effects.</summary>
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

    /// <summary>Kept from start to start.</summary>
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

    /// <summary>True only while somebody watches it.</summary>
    public int CurrentFPS { get; private set; }

    /// <summary>Of the last check.</summary>
    public int LastAverageFPS { get; private set; }

    public static PerformanceQuality GetSavedQualityOnPrefs() => GetPerformanceQualityBasedOnInt(MyPrefs.GetInt(VantorPrefs.APP_PERFORMANCE, -1));

    public static int GetPerformanceQualityBasedOnEnum(PerformanceQuality level) => Enum.IsDefined(level) ? (int)level : -1;

    public static PerformanceQuality GetPerformanceQualityBasedOnInt(int number) =>
        Enum.IsDefined((PerformanceQuality)number) ? (PerformanceQuality)number : PerformanceQuality.AUTO;

    public void SendEventPerformanceQuality() => OnPerformanceQualityChangedEvent?.Invoke(_currentQuality);

    /// <summary>Draws in every frame until what it gives is disposed of: a screen at rest isn't drawn, which would look like a slow device.</summary>
    public IDisposable Watch() => new Watcher(this);

    /// <summary>Watches the frame rate for 2.5 s and sets the quality by it. Until then it is automatic, which nobody is told.</summary>
    public void StartFPSCheck(Action<PerformanceQuality>? callback) => _currentFPSChecking = VantorRoutineHost.Start(CheckFPS(callback));

    /// <summary>The quality stays automatic; the one that is kept comes back with the next start.</summary>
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
