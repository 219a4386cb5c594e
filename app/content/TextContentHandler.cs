/*
 * Serves texts by path: GetResource builds candidate names and hands them to the inherited Find,
 * with GetText as loader and the built-in resource as fallback. A handler keeps its text after the
 * first successful load; SetHash and Dispose drop it, so that the next GetText reads it again.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A text of the content network. It stays in memory until another version is announced.</summary>
internal sealed class TextContentHandler(string name, string? hash) : ContentHandler(name, hash)
{
    private string? _text;

    /// <returns>The text with this path (without extension); null if there is none.</returns>
    public static async Coroutine<string?> GetResource(string path, string? gameName = null, string? universName = null, bool doFallback = true)
    {
        var candidates = new List<string>();
        // A preview build passes no candidates and doesn't wait for the lists.
        if (!ConfigSettings.Settings.previewBuild)
        {
            await Wait.Until(() => VersionManager.Instance.IsFullInitialized);
            var owners = ContentOwners.Of(gameName, universName);
            // With path "a/b" and game "g", these are "a/b" and "g/g_resources/a/b".
            candidates.AddRange(path, $"{owners.Game}/{owners.Game}_resources/{path}");
            if (owners.HasBook)
                candidates.Add($"{owners.Universe}/{owners.Universe}_resources/{path}");
        }
        string? text = await Find<TextContentHandler, string>(
            candidates, static handler => handler.GetText(), () => GetBuiltInText(path), doFallback, recheck: false);
        if (text == null)
            Log.Error("Asset can't be found", path);
        return text;
    }

    public override ContentManager.ContentType GetContentType() => ContentManager.ContentType.Text;

    public override bool IsInMemory() => _text != null;

    public override void SetHash(string? hash)
    {
        base.SetHash(hash);
        _text = null;
    }

    public override void Dispose() => _text = null;

    public async Coroutine<string?> GetText()
    {
        await GetReady();
        // FromResources selects exactly one of the two places. A null result isn't kept, so the
        // next call tries again.
        return _text ??= LocalContentManager.LoadText(GetName(), !FromResources, FromResources);
    }

    private static async Coroutine<string?> GetBuiltInText(string path) => Resources.Instance.Text(path);
}
