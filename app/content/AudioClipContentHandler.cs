/*
 * Finds a sound by its short path, trying the game's file, then the universe's, then a built-in
 * clip, with the search and the second attempt left to Find in the base class.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A sound of the content network.</summary>
internal sealed class AudioClipContentHandler(string name, string? hash) : ContentHandler(name, hash)
{
    /// <returns>The clip with this path (without extension); null if there is none that can be played.</returns>
    public static async Coroutine<SoundClip?> GetResource(string path, string? gameName = null, string? universName = null, bool doFallback = true)
    {
        // Before the manifests are complete, a lookup could miss content that exists.
        await Wait.Until(() => VersionManager.Instance.IsFullInitialized);
        var owners = ContentOwners.Of(gameName, universName);
        var candidates = new List<string> { $"{owners.Game}/assets/{path}" };
        if (owners.Universe != null)
            candidates.Add($"{owners.Universe}/assets/{path}");
        var clip = await Find<AudioClipContentHandler, SoundClip>(
            candidates, static handler => handler.GetAudioClip(), () => GetBuiltInClip(path), doFallback, recheck: true);
        if (clip == null)
            Log.Error("Asset can't be found", path);
        return clip;
    }

    public override ContentManager.ContentType GetContentType() => ContentManager.ContentType.Audio;

    public async Coroutine<SoundClip?> GetAudioClip()
    {
        await GetReady();
        // FromResources is valid only after GetReady; it selects exactly one source, the
        // downloaded file or the built-in copy.
        return await LocalContentManager.LoadAudioClip(GetName(), !FromResources, FromResources);
    }

    /// <summary>
    /// A built-in sound is either a clip itself or the clip of a sound source in a template, which
    /// is tried second.
    /// </summary>
    private static async Coroutine<SoundClip?> GetBuiltInClip(string path) =>
        await LocalContentManager.LoadAudioClip(path, fromLocal: false, fromResources: true)
        ?? Resources.Instance.Record<Template>(path)?.Make().Get<SoundSource>()?.Clip;
}
