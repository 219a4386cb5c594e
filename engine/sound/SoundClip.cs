namespace Corvelle.Engine;

/// <summary>
/// A sound to play. It is decoded on another thread; if it is played before that is done, it starts as soon as it is ready.
/// A damaged one is logged and stays silent, with a length of 0.
/// </summary>
public sealed class SoundClip
{
    private SoundClip(string name) => Name = name;

    /// <summary>The file's name without folder and extension.</summary>
    public string Name { get; }

    /// <summary>True if the sound is decoded, or if this has failed.</summary>
    public bool IsReady => Samples != null;

    /// <summary>Seconds; 0 until it is ready.</summary>
    public float Length => (Samples?.Length ?? 0) / 2f / Mixer.Rate;

    /// <summary>Left and right in turn, at the mixer's rate.</summary>
    internal short[]? Samples { get; private set; }

    /// <summary>Opens a WAV, MP3 or Ogg Vorbis file.</summary>
    public static SoundClip Load(string file)
    {
        var clip = new SoundClip(Path.GetFileNameWithoutExtension(file));
        MainThread.Run(
            () => SoundDecoder.Decode(File.ReadAllBytes(file)),
            samples => clip.Samples = samples,
            failure =>
            {
                clip.Samples = [];
                PlatformLog.Error(nameof(SoundClip), $"The sound {file} can't be played: {failure.Message}");
            });
        return clip;
    }
}
