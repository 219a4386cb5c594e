using Corvelle.Engine;

namespace Corvelle;

/// <summary>The sounds of the stage: some go on from line to line as long as the lines name them, others are heard once.</summary>
internal sealed class SoundsController : VantorComponent, ISingleton<SoundsController>
{
    private readonly StageSlots<SoundInstance> _slots = new();
    private bool _isLoading;

    /// <summary>The line is on the stage, but its sounds weren't there yet.</summary>
    private bool _isLaunchDue;

    public static SoundsController Instance => GetOrCreateInScene<SoundsController>();

    public bool IsAllLoaded => !_isLoading;

    /// <summary>What was asked for last.</summary>
    public IReadOnlyList<SceneryParameters>? CurrentParameters { get; private set; }

    /// <summary>While one load runs, no other begins: it goes on to what was asked for last.</summary>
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

    /// <summary>Plays them as soon as they are there.</summary>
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
        // One that is heard once fades out before its end, whatever follows.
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
