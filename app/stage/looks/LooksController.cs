/*
 * Turns mood expressions into colour corrections for two shared materials, one for backgrounds and
 * one for figures. Load parses the text and hands the moods to LooksPlayer, which writes the
 * Grading property frame by frame until the target is reached. The shader is chosen separately,
 * from the useLooks setting and the device quality, and decides how much of the grading becomes
 * visible.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Gives the stage its colour mood. Figures take half of what the backgrounds get.</summary>
internal sealed class LooksController : VantorComponent, ISingleton<LooksController>
{
    private const float DefaultTime = 2;

    /// <summary>
    /// The names become keys, so a duplicate or null name in LooksParameters.All would throw here.
    /// </summary>
    private readonly Dictionary<string, LooksParameters> _looks = LooksParameters.All.ToDictionary(static look => look.name!);
    private readonly LooksPlayer _player = new();

    public static LooksController Instance => GetOrCreateInScene<LooksController>();

    public IReadOnlyDictionary<string, LooksParameters> Looks => _looks;

    public LooksParameters CurrentLook => _player.CurrentLook;

    /// <summary>
    /// Both materials are separate copies, so that figures can have weaker colours than backgrounds
    /// and the registered material stays unchanged.
    /// </summary>
    public SpriteMaterial BackgroundMaterial { get; } = Resources.Instance.Record<SpriteMaterial>(SpriteMaterial.Path)!.Copy();

    public SpriteMaterial CharactersMaterial { get; } = Resources.Instance.Record<SpriteMaterial>(SpriteMaterial.Path)!.Copy();

    /// <summary>The colour correction of the backgrounds. Setting it also changes that of the figures.</summary>
    public Grading Grading
    {
        get => BackgroundMaterial.Grading;
        set
        {
            BackgroundMaterial.Grading = value;
            // A temperature of 0.1 for the backgrounds becomes 0.05 for the figures.
            CharactersMaterial.Grading = value * 0.5f;
        }
    }

    /// <summary>0 where there is no Android.</summary>
    public static int GetAndroidSDKLevel() => OperatingSystem.IsAndroid() ? Environment.OSVersion.Version.Major : 0;

    /// <param name="expression">"mood(percent)|t1|t2" or "loop(mood,mood)|t1|t2". The change takes between t1 and t2 seconds.</param>
    public void Load(string? expression)
    {
        if (!ConfigSettings.Settings.useLooks || string.IsNullOrEmpty(expression))
            return;
        string[] fields = expression.Split('|');
        string[] parts = fields[0].Split('(');
        var time = ReadTimes(fields);
        if (fields[0].Contains("loop(") && parts.Length > 1)
        {
            // Drops the last character, which is the closing bracket: "loop(warm, cold)|2|4" gives
            // "warm" and "cold". Math.Max keeps the range valid if nothing follows the opening
            // bracket.
            var names = parts[1][..Math.Max(0, parts[1].Length - 1)].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            var moods = names.Select(name => Find(name, 1)).ToList();
            // An empty list isn't looped: the player changes to neutral once and ends.
            PlayMoods(moods, time, loop: moods.Count > 0);
            return;
        }
        // "sepia(50)" gives 0.5, and "sepia" without a bracket gives 1.
        float opacity = parts.Length > 1 ? MathAndConversions.FloatParse(parts[1].Replace(")", "")) * 0.01f : 1;
        PlayMood(Find(parts[0], opacity), time);
    }

    public void PlayMood(LooksParameters look, Between timeRange) => PlayMoods([look], timeRange, loop: false);

    public void PlayMoods(List<LooksParameters> looks, Between timeRange, bool loop)
    {
        // Reset has to come first, because it clears the range, the loop mode and the list that
        // the next calls set.
        _player.Reset();
        _player.SetTimeRange(timeRange);
        _player.SetLoopMode(loop);
        _player.AddMoods(looks);
        _player.Play();
    }

    /// <summary>Resets the stage to neutral colours, without a transition.</summary>
    public void ResetParameters()
    {
        if (!ConfigSettings.Settings.useLooks)
        {
            SetShader(SpriteMaterial.Plain);
            return;
        }
        if (Performance.Instance.Quality == PerformanceQuality.LOW)
            SetShader(SpriteMaterial.ForSlowDevices);
        // The default range has a maximum of 0, so the player skips its gradual change and sets
        // neutral after waiting one frame.
        PlayMood(LooksParameters.Default, default);
    }

    protected override void OnCreate()
    {
        // The player reads the controller's Grading as soon as it runs, so it must know the
        // controller before ResetParameters starts it below.
        _player.SetController(this);
        Owner.Children.Add(new SceneObject(nameof(LooksPlayer)) { Components = { _player } });
        Performance.Instance.OnPerformanceQualityChangedEvent += OnPerformanceQualityChanged;
        // Without this, the event would keep calling a destroyed controller.
        WhenDestroyed(() => Performance.Instance.OnPerformanceQualityChangedEvent -= OnPerformanceQualityChanged);
        ResetParameters();
    }

    /// <summary>Subscribes to the story player, which may not exist yet in <see cref="OnCreate"/>.</summary>
    protected override void OnFirstFrame()
    {
        HistoireGoogleFU.GetInstance()?.OnReloadEvent += ResetParameters;
        WhenDestroyed(() => HistoireGoogleFU.GetInstance()?.OnReloadEvent -= ResetParameters);
    }

    private static Between ReadTimes(string[] fields)
    {
        float Read(int field) => Math.Max(0, MathAndConversions.FloatParse(fields[field]));
        // No time means 2 seconds, and one time is used alone. With two, the lower end can't
        // exceed the upper: "|1|3" gives 1 to 3, but "|4|2" gives 2 to 2. Negative times count as
        // 0.
        return fields.Length switch
        {
            1 => new(DefaultTime),
            2 => new(Read(1)),
            _ => new(Math.Min(Read(1), Read(2)), Read(2)),
        };
    }

    /// <summary>An unknown name looks neutral.</summary>
    private LooksParameters Find(string name, float opacity) => _looks.GetValueOrDefault(name.Trim().ToLowerInvariant()) with { opacity = opacity };

    /// <summary>
    /// The setting is tested first, so switched-off looks give the plain shader at any quality.
    /// </summary>
    private void OnPerformanceQualityChanged(PerformanceQuality quality) => SetShader(quality switch
    {
        _ when !ConfigSettings.Settings.useLooks => SpriteMaterial.Plain,
        PerformanceQuality.MEDIUM => SpriteMaterial.WithoutContrast,
        PerformanceQuality.LOW => SpriteMaterial.ForSlowDevices,
        _ => SpriteMaterial.Full,
    });

    private void SetShader(string shader)
    {
        BackgroundMaterial.Shader = CharactersMaterial.Shader = shader;
        if (shader == SpriteMaterial.Plain)
            Log.Debug("Using default shader", shader);
    }
}
