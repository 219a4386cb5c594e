/*
 * Loads a picture or a text through its content handler and logs when the download has finished.
 * The two loading methods have buttons of their own, while LaunchTest only frees unused textures.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Gets a picture and a text by their content paths.</summary>
internal sealed class GetResourceTest : SingleTest
{
    internal string _textureAssetPath = "files/avatars/farorbit_cometyear_first";
    internal string _textAssetPath = "files/config/aio_sections_test";

    public override void LaunchTest() => Texture.FreeUnused();

    public void LaunchGetTexture()
    {
        // An empty field means that there is nothing to load.
        if (_textureAssetPath != "")
            StartRoutine(GetTexture(_textureAssetPath));
    }

    public void LaunchGetText()
    {
        if (_textAssetPath != "")
            StartRoutine(GetText(_textAssetPath));
    }

    private static async Coroutine GetTexture(string path)
    {
        var sprite = await TextureContentHandler.GetResource(path);
        // Without a sprite, the entry still appears but ends without a name.
        PlatformLog.Error(nameof(GetResourceTest), $"download finished : {path} : {sprite?.Name}");
    }

    private static async Coroutine GetText(string path)
    {
        await TextContentHandler.GetResource(path);
        PlatformLog.Error(nameof(GetResourceTest), $"download finished : {path}");
    }
}
