using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays the short sounds of the interface, and keeps the app silent where it has to be. The newest one of a scene does it.</summary>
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
