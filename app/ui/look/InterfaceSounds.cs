/*
 * Each property asks Get for a fixed name, and Get looks in a dictionary before it searches the
 * resources under "sounds/" and loads the clip.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The short sounds of buttons and popups, each read at its first use.</summary>
internal static class InterfaceSounds
{
    private static readonly PerRun<Dictionary<string, SoundClip?>> _clips = new(static () => []);

    public static SoundClip? Press => Get("press");

    public static SoundClip? Tab => Get("tab");

    public static SoundClip? Open => Get("open");

    public static SoundClip? Close => Get("close");

    /// <summary>Ticks while the reader has to choose.</summary>
    public static SoundClip? Clock => Get("clock");

    public static SoundClip? Gift => Get("gift");

    public static SoundClip? Reveal => Get("reveal");

    public static SoundClip? Success => Get("success");

    public static SoundClip? Failure => Get("failure");

    private static SoundClip? Get(string name)
    {
        var clips = _clips.Value;
        // A sound without a file is stored as null, so the next call finds the entry and doesn't
        // search again. Callers have to expect null.
        if (!clips.TryGetValue(name, out var clip))
            clips[name] = clip = Resources.Instance.FileOf($"sounds/{name}", ResourceKind.Sound) is { } file ? SoundClip.Load(file) : null;
        return clip;
    }
}
