using Corvelle.Engine;

namespace Corvelle;

/// <summary>Loads a scene while a picture fades in over everything. The alpha of the picture is the progress of loading.</summary>
internal sealed class Preloader : Component
{
    internal required string lvlName;
    internal required Picture fadeTexture;
    internal float progress;
    internal int fadeDir = 1;

    /// <summary>Depth of the picture; smaller values are in front.</summary>
    internal int depth = -1000;

    public static SceneObject Template(string lvlName, Sprite? picture)
    {
        var fade = new Picture { Sprite = picture, Color = Color.White.WithAlpha(0) };
        var preloader = new Preloader { lvlName = lvlName, fadeTexture = fade };
        return new SceneObject(nameof(Preloader)) { Components = { new Canvas { Order = -preloader.depth }, fade, preloader } };
    }

    public async Coroutine loadLevel(string name)
    {
        await Wait.Seconds(0.5);
        StartRoutine(loadLevelAsync(Scenes.Load(name)));
    }

    public async Coroutine loadLevelAsync(SceneLoad operation)
    {
        while (!operation.IsDone)
        {
            progress = operation.Progress;
            await Wait.Frame;
        }
    }

    protected override void OnFirstFrame() => StartRoutine(loadLevel(lvlName));

    protected override void OnFrame() => fadeTexture.Color = fadeTexture.Color.WithAlpha(progress * fadeDir);
}
