using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One effect on the stage. Its template defines its appearance; the line that contains it can change the parameters.</summary>
internal abstract partial class FXInstance : VantorComponent
{
    /// <summary>Whether to log the parameters that the line doesn't contain.</summary>
    internal bool _debugLogs;

    private Dictionary<string, string>? _parameters;

    /// <summary>The full name: "rain_2" is a second rain.</summary>
    public string ID { get; set; } = "";

    /// <summary>The values in use.</summary>
    public FXParameters Parameters { get; } = new();

    /// <summary>Whether it is part of a UI screen and not of the stage.</summary>
    protected bool _uiParticles { get; private set; }

    protected PerformanceQuality _currentQuality { get; private set; } = PerformanceQuality.HIGH;

    public static FXInstance? Create(string name, string parameters, SceneObject parent)
    {
        name = name.Trim();
        string key = name.Split('_')[0];
        if (Resources.Instance.Record<Template>($"Scenery/FX/{key}")?.Make() is not { } made)
        {
            Log.Error("There is no effect of this name.", key);
            return null;
        }
        if (made.Get<FXInstance>() is not { } instance)
        {
            Log.Error("FX script could not be found", name);
            return null;
        }
        instance.ID = name;
        made.Name = name;
        parent.Children.Add(made);
        instance.SetParameters(parameters);
        return instance;
    }

    /// <param name="text">"key=value,key=value". All other parameters are reset to their defaults.</param>
    public void SetParameters(string text)
    {
        _parameters = [];
        foreach (string piece in text.Replace("(", "").Replace(")", "").Trim().Split(','))
        {
            if (piece.Split('=') is [var key, var value])
                _parameters.TryAdd(key.Trim(), value.Trim());
        }
        ApplyParameters();
    }

    public virtual void Destroy() => Owner.Destroy();

    public virtual void ApplyParameters() { }

    public float GetFloatParameter(string key, float otherwise)
    {
        if (GetStringParameter(key) is { } value)
            return MathAndConversions.FloatParse(value);
        if (_debugLogs)
            Log.Error("Could not find parameter name", key, source: GetType().Name);
        return otherwise;
    }

    public string? GetStringParameter(string key) => _parameters?.GetValueOrDefault(key.ToLowerInvariant());

    public Color GetColorParameter(string key, Color otherwise) =>
        GetStringParameter(key) is { } value && TryReadColor(value, out var color) ? color : otherwise;

    /// <summary>"x|y"; anything else is 0.</summary>
    public Vector2 GetVector3Parameter(string key) => GetStringParameter(key)?.Split('|') is [var x, var y]
        ? new(MathAndConversions.FloatParse(x), MathAndConversions.FloatParse(y))
        : Vector2.Zero;

    public static string GetLayerSorting(string? layer) => layer switch
    {
        "ch" => LayerSorting.LayerChFx,
        "fg" => LayerSorting.LayerFgFx,
        _ => LayerSorting.LayerBgFx,
    };

    protected override void OnCreate()
    {
        _uiParticles = Owner.GetAbove<Canvas>() != null;
        Performance.Instance.OnPerformanceQualityChangedEvent += OnPerformanceQualityChangedEventHandler;
        // On a new device effects are hidden until the benchmark has determined its quality level.
        if (Performance.GetSavedQualityOnPrefs() == PerformanceQuality.AUTO && !_uiParticles && !FXController.Instance.IsMeasuring)
            Owner.Active = false;
    }

    protected override void OnDestroy() => Performance.Instance.OnPerformanceQualityChangedEvent -= OnPerformanceQualityChangedEventHandler;

    protected virtual void OnPerformanceQualityChangedEventHandler(PerformanceQuality quality)
    {
        _currentQuality = quality;
        Owner.Active = quality is PerformanceQuality.MEDIUM or PerformanceQuality.HIGH;
        ApplyParameters();
    }

    /// <summary>Reads "#" with 3, 4, 6 or 8 digits, or the name of a web colour.</summary>
    private static bool TryReadColor(string text, out Color color)
    {
        if (text.StartsWith('#'))
            return Color.TryHex(text.Length is 4 or 5 ? string.Concat(text[1..].Select(static digit => $"{digit}{digit}")) : text, out color);
        var named = System.Drawing.Color.FromName(text);
        color = new(named.R / 255f, named.G / 255f, named.B / 255f);
        return named.IsKnownColor;
    }
}
