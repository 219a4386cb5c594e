using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays short interface sounds, and pauses all sounds while the app is in the background. A new instance replaces the previous one.</summary>
internal sealed class UISoundManager : VantorComponent
{
    internal SoundSource? _uiAudioSource;

    public static UISoundManager? Instance => Services.Find<UISoundManager>();

    public static SceneObject Template()
    {
        var source = new SoundSource();
        return new SceneObject(nameof(UISoundManager)) { Components = { source, new UISoundManager { _uiAudioSource = source } } };
    }

    public void PlayOneShot(SoundClip? clip)
    {
        if (clip != null)
            _uiAudioSource?.PlayOneShot(clip);
    }

    protected override void OnCreate()
    {
        if (Instance is { } older && older != this)
            older.Owner.Components.Remove(older);
        Services.Set(this);
        SoundMute.Apply();
    }

    protected override void OnPause(bool paused) => SoundMute.Apply(paused);
}
