using Corvelle.Engine;

namespace Corvelle;

/// <summary>The sounds of the stage. Looped ones continue as long as each new line contains them; the others play once.</summary>
internal sealed class SoundsController : VantorComponent, ISingleton<SoundsController>
{
    private readonly StageSlots<SoundInstance> _slots = new();
    private bool _isLoading;

    /// <summary>Whether the line was launched before its sounds were loaded. They are launched after loading then.</summary>
    private bool _isLaunchDue;

    public static SoundsController Instance => GetOrCreateInScene<SoundsController>();

    public bool IsAllLoaded => !_isLoading;

    /// <summary>The sounds of the last request.</summary>
    public IReadOnlyList<SceneryParameters>? CurrentParameters { get; private set; }

    /// <summary>Only one load runs at a time. If this is called meanwhile, the running load continues with the new sounds.</summary>
    public async Coroutine LoadSounds(IReadOnlyList<SceneryParameters>? parameters)
    {
        CurrentParameters = parameters;
        if (_isLoading)
            return;
        _isLoading = true;
        try
        {
            do
            {
                parameters = CurrentParameters;
                _slots.BeginLoad();
                foreach (var sound in Mixer.Instance.Paused ? [] : parameters ?? [])
                    await LoadSound(sound);
                _slots.EndLoad(newFirst: true);
            }
            while (parameters != CurrentParameters);
        }
        finally
        {
            _isLoading = false;
        }
        if (_isLaunchDue)
            Launch();
    }

    /// <summary>Plays the sounds of the line, as soon as they are loaded.</summary>
    public void Launch()
    {
        _isLaunchDue = _isLoading;
        if (_isLoading)
            return;
        foreach (var leaving in _slots.TakeLeaving())
        {
            Log.Debug("Destroying sound", leaving.Owner.Name);
            leaving.Destroy();
        }
        foreach (var sound in _slots.All)
            sound.Play();
    }

    private SoundInstance? GetInstance(string nameInst) => _slots.Get(nameInst);

    private async Coroutine LoadSound(SceneryParameters sound)
    {
        string name = sound.soundName!;
        // Only looped sounds continue. A sound that plays once is started again.
        if (sound.soundLoop && GetInstance(name) is { SceneryParameters.soundLoop: true } known)
        {
            known.SceneryParameters = sound;
            _slots.Keep(name, known);
            return;
        }
        if (await SoundInstance.Create(name, sound, Owner) is { } created)
            _slots.Add(name, created);
    }
}
