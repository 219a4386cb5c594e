using Corvelle.Engine;

namespace Corvelle;

/// <summary>A sound of the content network.</summary>
internal sealed class AudioClipContentHandler(string name, string? hash) : ContentHandler(name, hash)
{
    /// <summary>Hands over the clip of a path without extension, when it can be played; none when there is none.</summary>
    public static async Steps GetResource(
        string path, Action<SoundClip?> callback, string? gameName = null, string? universName = null, bool doFallback = true)
    {
        await Wait.Until(() => VersionManager.Instance.IsFullInitialized);
        var owners = ContentOwners.Of(gameName, universName);
        var candidates = new List<string> { $"{owners.Game}/assets/{path}" };
        if (owners.Universe != null)
            candidates.Add($"{owners.Universe}/assets/{path}");
        SoundClip? clip = null;
        await Wait.For(Find<AudioClipContentHandler, SoundClip>(
            candidates, (handler, result) => handler.GetAudioClip(result), result => GetBuiltInClip(path, result), doFallback, recheck: true, result => clip = result));
        if (clip == null)
            LogManager.Instance.Log(nameof(AudioClipContentHandler), LogLevel.ERROR, "Asset can't be found", path);
        callback(clip);
    }

    public override ContentManager.ContentType GetContentType() => ContentManager.ContentType.Audio;

    public async Steps GetAudioClip(Action<SoundClip?> callback)
    {
        await GetReady();
        await LocalContentManager.LoadAudioClip(GetName(), callback, !FromResources, FromResources);
    }

    private static async Steps GetBuiltInClip(string path, Action<SoundClip?> callback)
    {
        SoundClip? clip = null;
        await LocalContentManager.LoadAudioClip(path, result => clip = result, fromLocal: false, fromResources: true);
        callback(clip ?? Resources.Instance.Record<Template>(path)?.Make().Get<SoundSource>()?.Clip);
    }
}
