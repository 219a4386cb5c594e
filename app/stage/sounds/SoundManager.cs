/*
 * Plays sounds on the SoundSource that an object already has, and remembers the state of each
 * object in two sets. LaunchSoundIfNeeded marks an object as playing, which makes a running
 * FadeOut give up. StopSound removes that mark and starts the fade. The fades run as routines of
 * the single manager; without one, the requests to start or stop do nothing.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Fades sounds on any object in and out.</summary>
internal sealed class SoundManager : VantorComponent, ISingleton<SoundManager>
{
    private const float VolumeASecond = 0.3f;
    private const float NextVolume = 0.4f;

    private readonly HashSet<SceneObject> _playing = [];
    private readonly HashSet<SceneObject> _fadingOut = [];

    public static SoundManager? Instance => Services.Find<SoundManager>();

    public static void PlaySound(SceneObject @object, string file, float volume) =>
        Instance?.StartRoutine(Instance.FadeIn(@object, file, volume));

    public static void StopSound(SceneObject @object)
    {
        if (Instance is not { } manager)
            return;
        // Must happen before FadeOut starts, which would otherwise end its loop at once and not
        // stop the source.
        manager._playing.Remove(@object);
        manager._fadingOut.Add(@object);
        manager.StartRoutine(manager.FadeOut(@object));
    }

    /// <summary>Starts, replaces or stops the sound of an object. If it is the same sound as before, only the volume is set.</summary>
    public static void LaunchSoundIfNeeded(string? newSound, string? oldSound, SceneObject @object, float volume)
    {
        if (Instance is not { } manager)
            return;
        if (string.IsNullOrEmpty(newSound))
        {
            // Repeated calls without a sound would otherwise start several fades on one source,
            // each lowering the volume.
            if (!manager._fadingOut.Contains(@object))
                StopSound(@object);
            return;
        }
        manager._playing.Add(@object);
        manager._fadingOut.Remove(@object);
        if (newSound == oldSound)
            AjusterVolume(@object, volume);
        else
            PlaySound(@object, newSound, volume);
    }

    public static void AjusterVolume(SceneObject @object, float volume) => @object.Get<SoundSource>()?.Volume = volume;

    private async Coroutine FadeIn(SceneObject target, string file, float volume)
    {
        var clip = await AudioClipContentHandler.GetResource($"sounds/{file}");
        if (clip == null)
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"sounds/{file}", MissingAssetType.SOUND);
        // The object may have been destroyed while the clip was loading, so it is checked after
        // the wait.
        if (clip == null || !Alive(target) || target.Get<SoundSource>() is not { } source)
            return;
        source.Clip = clip;
        source.Volume = 0;
        source.Play();
        // At 0.3 a second, a volume of 0.6 is reached after 2 seconds. The limit of 1 applies to
        // the gradual part only.
        for (; source.Volume < Math.Min(volume, 1) && Alive(target); source.Volume += VolumeASecond * Host.FrameLength)
            await Wait.Frame;
        source.Volume = volume;
    }

    private async Coroutine FadeOut(SceneObject target)
    {
        if (target.Get<SoundSource>() is not { } source)
            return;
        for (; source.Volume > 0 && !_playing.Contains(target) && Alive(target); source.Volume -= VolumeASecond * Host.FrameLength)
            await Wait.Frame;
        // Asked again, because the loop also ends when the object has got a new sound, which must
        // not be stopped.
        if (!_playing.Contains(target))
            source.Stop();
        _fadingOut.Remove(target);
        source.Volume = NextVolume;
    }
}
