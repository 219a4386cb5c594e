namespace Corvelle.Engine;

/// <summary>A short scene that any object can play: how it moves, fades and turns, and what happens meanwhile.</summary>
/// <param name="length">Seconds.</param>
public sealed class MotionClip(string name, float length)
{
    public string Name => name;

    public float Length => length;

    /// <summary>Goes on until it is stopped.</summary>
    public bool Loops { get; init; }

    public Track Scale { get; } = [];

    /// <summary>Away from the place that the object has by itself, in units of its parent.</summary>
    public Track Position { get; } = [];

    /// <summary>Of the object's canvas group, or else of what it draws.</summary>
    public Track Alpha { get; } = [];

    /// <summary>Degrees, counter-clockwise.</summary>
    public Track Rotation { get; } = [];

    /// <summary>What is done at a time, with the object that plays.</summary>
    public List<(float Time, Action<SceneObject> What)> Calls { get; } = [];
}
