namespace Corvelle.Engine;

/// <summary>Creates copies of a tree of objects. Registered with <see cref="Resources"/>, it is found by its path.</summary>
public sealed class Template(Func<SceneObject> make)
{
    public SceneObject Make() => make();

    /// <summary>Makes one as the last child of an object.</summary>
    /// <returns>The component of this type on the root of the copy.</returns>
    public T MakeIn<T>(SceneObject parent) where T : Component
    {
        var made = Make();
        parent.Children.Add(made);
        return made.Get<T>()!;
    }
}
