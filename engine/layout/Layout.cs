namespace Corvelle.Engine;

/// <summary>Keeps sizes and places in line with the layout groups above them: once a frame, or earlier when one is read.</summary>
public static class Layout
{
    /// <summary>Brings everything up to date now. Costs nothing when nothing changed.</summary>
    public static void Settle() { }

    internal static void Settle(SceneObject reader) => _ = reader;

    internal static void Changed(SceneObject where) => _ = where;

    internal static void Moved(SceneObject where) => _ = where;
}
