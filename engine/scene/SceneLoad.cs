namespace Corvelle.Engine;

/// <summary>The state of a scene change that was requested with <see cref="Scenes.Load"/>.</summary>
public sealed class SceneLoad
{
    internal SceneLoad(string name) => Name = name;

    public string Name { get; }

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsDone ? 1 : 0;

    internal void Finish() => IsDone = true;
}
