namespace Corvelle.Engine;

/// <summary>Plays sounds for its object. What it plays ends when the object or the source is switched off; only one-shots play to their end.</summary>
public sealed class SoundSource : Component
{
    private SoundClip? _clip;
    private Voice? _voice;
    private float _volume = 1;
    private bool _loop;

    /// <summary>Another clip begins at once if the old one was playing.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            bool wasPlaying = IsPlaying;
            Stop();
            _clip = value;
            if (wasPlaying)
                Play();
        }
    }

    /// <summary>From 0 to 1. Changes are smoothed, so a fade may simply set it every frame.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            if (_voice != null)
                _voice.Volume = _volume;
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (_voice != null)
                _voice.Loop = value;
        }
    }

    /// <summary>Started, and neither paused nor at its end. <see cref="Mixer.Paused"/> doesn't change it.</summary>
    public bool IsPlaying => _voice is { HasEnded: false, Held: false };

    /// <summary>Seconds into the clip, 0 when it isn't started. Writing it moves a sound that plays or is paused.</summary>
    public float Position
    {
        get => _voice is { HasEnded: false } ? _voice.Position : 0;
        set
        {
            if (_voice is { HasEnded: false } old)
                Begin(_clip!, value, old.Held);
        }
    }

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        if (_clip != null && Enabled && Owner.ActiveInTree)
            Begin(_clip, 0, isHeld: false);
    }

    /// <summary>Plays a clip once, in addition to all other sounds. Does nothing while all sound is paused, because it would be heard too late.</summary>
    public void PlayOneShot(SoundClip clip)
    {
        if (Enabled && Owner.ActiveInTree && !Mixer.Instance.Paused)
            Mixer.Instance.Play(new Voice(clip) { Volume = _volume });
    }

    public void Pause()
    {
        if (_voice != null)
            _voice.Held = true;
    }

    public void Resume()
    {
        if (_voice != null)
            _voice.Held = false;
    }

    public void Stop()
    {
        if (_voice != null)
            _voice.Leaving = true;
        _voice = null;
    }

    protected override void OnDeactivate() => Stop();

    private void Begin(SoundClip clip, float position, bool isHeld)
    {
        Stop();
        _voice = new Voice(clip, position) { Volume = _volume, Loop = _loop, Held = isHeld };
        Mixer.Instance.Play(_voice);
    }
}
