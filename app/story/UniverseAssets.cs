using Corvelle.Engine;

namespace Corvelle;

/// <summary>The pictures of a universe.</summary>
internal sealed class UniverseAssets(Universe universe)
{
    private const float SecondsToFadeIn = 0.2f;

    /// <summary>Fades the universe's name, written in its own hand, into a picture when it has arrived.</summary>
    public void SetAsyncSpriteTextImage(Picture targetImage, Action? callback)
    {
        if (AssetsFilesService.Instance.GetAssetFilePathFormat("universe_logo_full", universe.MachineName) is not { } path)
            return;
        VantorRoutineHost.Start(TextureContentHandler.GetResource(path, sprite => targetImage.DisplayAsyncSprite(sprite, callback, 1, SecondsToFadeIn)));
    }
}
