using Corvelle.Engine;

namespace Corvelle;

/// <summary>The sounds of the stage: some go on from line to line as long as the lines name them, others are heard once.</summary>
internal sealed class SoundsController : VantorComponent
{
    private readonly StageSlots<SoundInstance> _slots = new();
    private bool _isLoading;

    public static SoundsController Instance => InScene<SoundsController>();

    public bool IsAllLoaded => !_isLoading;

    /// <summary>What was asked for last.</summary>
    public IReadOnlyList<SceneryParameters>? CurrentParameters { get; private set; }

    /// <summary>While one load runs, further ones are dropped.</summary>
    public IEnumerator<Wait> LoadSounds(IReadOnlyList<SceneryParameters>? parameters)
    {
        if (_isLoading)
            yield break;
        _isLoading = true;
        try
        {
            CurrentParameters = parameters;
            _slots.BeginLoad();
            foreach (var sound in Mixer.Instance.Paused ? [] : parameters ?? [])
                yield return Wait.For(LoadSound(sound));
            _slots.EndLoad(newFirst: true);
        }
        finally
        {
            _isLoading = false;
        }
    }

    public void Launch()
    {
        foreach (var leaving in _slots.TakeLeaving())
        {
            LogManager.Instance.Log(nameof(SoundsController), LogLevel.DEBUG, "Destroying sound", leaving.Owner.Name);
            leaving.Destroy();
        }
        foreach (var sound in _slots.All)
            sound.Play();
    }

    protected override void OnCreate() => Services.Set(this);

    private SoundInstance? GetInstance(string nameInst) => _slots.Get(nameInst);

    private IEnumerator<Wait> LoadSound(SceneryParameters sound)
    {
        string name = sound.soundName!;
        if (sound.soundLoop && GetInstance(name) is { } known)
        {
            known.SceneryParameters = sound;
            _slots.Keep(name, known);
            yield break;
        }
        yield return Wait.For(SoundInstance.Create(name, sound, Owner, created =>
        {
            if (created != null)
                _slots.Add(name, created);
        }));
    }
}
