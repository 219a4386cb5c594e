namespace Corvelle.Engine;

/// <summary>A tree that can be made again and again. Registered with <see cref="Resources"/>, it is found by its path.</summary>
public sealed class Template(Func<SceneObject> make)
{
    public SceneObject Make() => make();
}
