namespace Corvelle.Engine;

/// <summary>An animation that any object can play: changes of scale, position, alpha and rotation, and actions at certain times.</summary>
/// <param name="length">Seconds.</param>
public sealed class MotionClip(string name, float length)
{
    public string Name => name;

    public float Length => length;

    /// <summary>Goes on until it is stopped.</summary>
    public bool Loops { get; init; }

    public Track Scale { get; } = [];

    /// <summary>Offset from the object's own position, in units of its parent.</summary>
    public Track Position { get; } = [];

    /// <summary>Of the object's canvas group, or else of what it draws.</summary>
    public Track Alpha { get; } = [];

    /// <summary>Degrees, counter-clockwise.</summary>
    public Track Rotation { get; } = [];

    /// <summary>Actions and their times in seconds. They receive the object that plays the clip.</summary>
    public List<(float Time, Action<SceneObject> What)> Calls { get; } = [];
}
