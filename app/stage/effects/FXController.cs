using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays the effects of a line, such as dust, rain and light. Effects that are also in the next line continue.</summary>
internal sealed class FXController : VantorComponent
{
    private const string HeavyExpression = "rain(speed=2,density=1);fog(density=2);dust(density=3)";

    /// <summary>The particles of a transition, which play each time this object is activated.</summary>
    internal SceneObject? _transition;

    private OrderedDictionary<string, FXInstance> _dictFX = [];
    private string? _currentExpression;

    /// <summary>The effects to restore after the benchmark.</summary>
    private string? _previousExpression;

    public static FXController Instance => GetOrCreateInScene<FXController>();

    public IReadOnlyDictionary<string, FXInstance> FXInstances => _dictFX;

    /// <summary>Whether the benchmark is running. Its effects are shown even if the device's quality level has none.</summary>
    public bool IsMeasuring { get; private set; }

    public static string GetDefaultExpression() => "dust(density=15);godrays";

    /// <param name="expression">"name(key=value,key=value);name". If it is empty, the default effects are played, or none on a black stage.</param>
    public void LoadEffects(string? expression)
    {
        _currentExpression = expression;
        if (!ConfigSettings.Settings.canFX)
        {
            DestroyAll(_dictFX.Values);
            _dictFX = [];
            return;
        }
        if (string.IsNullOrEmpty(expression))
            expression = BackgroundsController.Instance.IsBlack ? "" : GetDefaultExpression();
        var kept = new OrderedDictionary<string, FXInstance>();
        var created = new OrderedDictionary<string, FXInstance>();
        foreach (string item in expression.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = [.. item.Split('(').Select(static part => part.Trim().ToLowerInvariant())];
            string name = parts[0];
            if (kept.ContainsKey(name) || created.ContainsKey(name))
            {
                RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"Duplicate FX {name} in {expression}", MissingAssetType.BACKGROUND);
            }
            else if (GetInstance(name) is { } known)
            {
                if (parts.Length > 1)
                    known.SetParameters(parts[1]);
                Log.Debug("Keeping fx", known.Owner.Name);
                kept[name] = known;
            }
            else if (FXInstance.Create(name, parts.Length == 2 ? parts[1] : "", Owner) is { } made)
            {
                Log.Debug("Creating fx", made.Owner.Name);
                created[name] = made;
            }
        }
        DestroyAll(_dictFX.Where(entry => !kept.ContainsKey(entry.Key)).Select(static entry => entry.Value));
        _dictFX = new(kept.Concat(created));
    }

    /// <summary>Measures how fast the device draws heavy effects. If effects are switched off, it does nothing and doesn't call back.</summary>
    public void LaunchBenchmark(Action? callback)
    {
        if (!ConfigSettings.Settings.canFX)
            return;
        if (!IsMeasuring)
            _previousExpression = _currentExpression;
        IsMeasuring = true;
        Log.Debug("Launch FX Benchmark");
        LoadEffects(HeavyExpression);
        Performance.Instance.StopFPSCheck();
        Performance.Instance.StartFPSCheck(quality =>
        {
            EndBenchmark();
            callback?.Invoke();
            Log.Debug("FX Benchmark finished", quality.ToString());
        });
    }

    public void StopBenchmark()
    {
        Performance.Instance.StopFPSCheck();
        EndBenchmark();
    }

    public void StartTransition()
    {
        if (!ConfigSettings.Settings.canFX || _transition == null)
            return;
        _transition.Active = false;
        _transition.Active = true;
    }

    public FXInstance? GetInstance(string name) => _dictFX.GetValueOrDefault(name) is { } known && Alive(known) ? known : null;

    protected override void OnCreate()
    {
        if (Services.Find<FXController>() == null)
            Services.Set(this);
    }

    private static void DestroyAll(IEnumerable<FXInstance> effects)
    {
        foreach (var effect in effects.Where(Alive).ToList())
        {
            Log.Debug("Destroying fx", effect.Owner.Name);
            effect.Destroy();
        }
    }

    private void EndBenchmark()
    {
        if (!IsMeasuring)
            return;
        IsMeasuring = false;
        LoadEffects(_previousExpression);
        _previousExpression = null;
    }
}
