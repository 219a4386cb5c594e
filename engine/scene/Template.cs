namespace Corvelle.Engine;

/// <summary>A tree that can be made again and again. Registered with <see cref="Resources"/>, it is found by its path.</summary>
public sealed class Template(Func<SceneObject> make)
{
    public SceneObject Make() => make();

    /// <summary>Makes one as the last child of an object.</summary>
    /// <returns>The component that it is about.</returns>
    public T MakeIn<T>(SceneObject parent) where T : Component
    {
        var made = Make();
        parent.Children.Add(made);
        return made.Get<T>()!;
    }
}
