using System.Globalization;

namespace Corvelle.Engine;

/// <summary>Raises an event when the system runs low on memory, so that unused objects can be freed.</summary>
public sealed class MemoryNotice : IDisposable
{
    private const double LowShare = 0.05;
    private const double FineShare = 0.10;

    private static readonly TimeSpan _pause = TimeSpan.FromSeconds(5);

    private Timer? _timer;
    private bool _isLow;

    public event Action? Low;

    public static MemoryNotice Instance => Services.Get<MemoryNotice>();

    /// <summary>Raises <see cref="Low"/>, then collects what its handlers have released.</summary>
    public void Raise()
    {
        PlatformLog.Guard(nameof(MemoryNotice), () => Low?.Invoke());
        GC.Collect();
    }

    public void Dispose() => _timer?.Dispose();

    /// <summary>Looks at the system's memory every few seconds.</summary>
    internal void Watch()
    {
        if (OperatingSystem.IsLinux())
            _timer ??= new Timer(_ => Look(), null, _pause, _pause);
    }

    /// <summary>The share of memory that programs can still get, from the text of Linux's memory table.</summary>
    internal static double FreeShare(string table)
    {
        double Amount(string name) => table.Split('\n').Where(line => line.StartsWith(name, StringComparison.Ordinal))
            .Select(line => double.Parse(line[name.Length..^"kB".Length], CultureInfo.InvariantCulture)).FirstOrDefault(1);
        return Amount("MemAvailable:") / Amount("MemTotal:");
    }

    private void Look()
    {
        double free = FreeShare(File.ReadAllText("/proc/meminfo"));
        if (free < LowShare && !_isLow)
            MainThread.Post(Raise);
        _isLow = free < (_isLow ? FineShare : LowShare);
    }
}
