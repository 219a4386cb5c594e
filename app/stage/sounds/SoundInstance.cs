/*
 * Loads a clip into a new stage object and controls its volume from start to removal. Create
 * attaches the object to its parent, Play starts the source and a fade-in, and Destroy fades out
 * before the object goes. IsPlaying is the switch between the fades: each one ends itself when the
 * flag no longer matches its direction.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>One sound of the stage. It fades in and out, and plays at half the volume that its line gives.</summary>
internal sealed class SoundInstance : VantorComponent
{
    private const float Loudness = 0.5f;

    /// <summary>
    /// The share of the length left for the closing fade: at 0.1, a 20-second sound starts to fade
    /// at 18 seconds.
    /// </summary>
    internal float _fadePercent = 0.1f;
    internal float _fadeTimeNoLoop = 1.5f;
    internal float _fadeTimeLoop = 3;
    private float _targetVolume = 1;

    public SoundSource? AudioSource { get; private set; }

    public SceneryParameters SceneryParameters { get; set; }

    /// <summary>Whether it plays and isn't fading out yet.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Depends on the record, not on the loop argument of Play.
    /// </summary>
    private float FadeTime => SceneryParameters.soundLoop ? _fadeTimeLoop : _fadeTimeNoLoop;

    public static SceneObject Template() => new("sound") { Components = { new SoundSource { Volume = 0 }, new SoundInstance() } };

    /// <returns>Null if there is no such sound.</returns>
    public static async Coroutine<SoundInstance?> Create(string name, SceneryParameters sceneryParameters, SceneObject parent)
    {
        name = name.Trim();
        var source = CrossOver.Read(name);
        // Awaited before the source's game and universe are used for the request below.
        await source.EnsureCDNConfigForCrossOver();
        var clip = await AudioClipContentHandler.GetResource($"sounds/{source.Name}", source.Game, source.Universe);
        if (clip == null)
            RuntimeMissingAssetsStacktrace.Instance.AddMissingAsset($"sounds/{source.Name}", MissingAssetType.SOUND);
        // The object joins the parent only after all these checks, so a failed load leaves nothing
        // on the stage.
        if (clip == null || Resources.Instance.Record<Template>("sound")?.Make() is not { } made || made.Get<SoundInstance>() is not { } instance)
            return null;
        made.Name = name;
        made.Get<SoundSource>()?.Clip = clip;
        instance.SceneryParameters = sceneryParameters;
        parent.Children.Add(made);
        return instance;
    }

    public void Play() => Play(SceneryParameters.soundVolume, SceneryParameters.soundLoop);

    /// <summary>Starts the sound, or fades it to another volume if it is playing.</summary>
    public void Play(float volume, bool loop)
    {
        // The source is null until OnCreate has found it.
        if (AudioSource == null)
            return;
        AudioSource.Loop = loop;
        // A line volume of 0.8 becomes 0.4.
        _targetVolume = volume * Loudness;
        if (!AudioSource.IsPlaying)
        {
            AudioSource.Play();
            IsPlaying = true;
        }
        StartRoutine(nameof(FadeIn), FadeIn());
        // Looped sounds have no end to fade towards, so only the others are watched.
        if (!SceneryParameters.soundLoop)
            StartRoutine(nameof(FadeNearEnd), FadeNearEnd(AudioSource));
    }

    public void Destroy()
    {
        // Cleared before the fade starts, because FadeOut gives up while this is true. It also
        // ends a running FadeIn.
        IsPlaying = false;
        StartRoutine(nameof(FadeOut), FadeOut(Owner.Destroy));
    }

    protected override void OnCreate()
    {
        AudioSource = Owner.Get<SoundSource>();
        AudioSource?.Volume = 0;
    }

    private Coroutine FadeIn() => Glide(AudioSource!.Volume, _targetVolume, isWanted: true, null);

    private Coroutine FadeOut(Action? done) => Glide(AudioSource?.Volume ?? 0, 0, isWanted: false, done);

    /// <summary>Changes the volume gradually. Stops early if the opposite fade has started meanwhile.</summary>
    private async Coroutine Glide(float from, float to, bool isWanted, Action? done)
    {
        // With a fade time of 1.5 seconds and frames of 0.05, this takes about 30 steps.
        for (float t = 0; t < 1; t += Host.FrameLength / FadeTime)
        {
            AudioSource?.Volume = float.Lerp(from, to, t);
            await Wait.Frame;
            // Leaving here also skips the final volume and the done action, so an interrupted
            // fade-out doesn't destroy the object.
            if (IsPlaying != isWanted)
                return;
        }
        AudioSource?.Volume = to;
        done?.Invoke();
    }

    private async Coroutine FadeNearEnd(SoundSource source)
    {
        while (source.IsPlaying && IsPlaying)
        {
            // The length is compared only once the clip is ready.
            if (source.Clip is { IsReady: true, Length: var length } && source.Position >= length * (1 - _fadePercent))
            {
                IsPlaying = false;
                // Null leaves the object in place after the fade; only Destroy removes it.
                StartRoutine(nameof(FadeOut), FadeOut(null));
            }
            await Wait.Frame;
        }
    }
}
