/*
 * Plays one-shot interface clips through a SoundSource that Template puts on the same object.
 * Callers reach the player through Services, where an instance registers itself on creation and
 * takes itself out on destruction.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays the short sounds of the interface. The newest one of a scene does it.</summary>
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
        // Only the older component goes; its object and its SoundSource stay.
        if (Instance is { } older && older != this)
            older.Owner.Components.Remove(older);
        Services.Set(this);
    }

    protected override void OnDestroy() => Services.Remove(this);
}
