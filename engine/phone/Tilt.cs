using System.Numerics;

namespace Corvelle.Engine;

/// <summary>The acceleration sensor of the device. On a desktop it stays at 0, unless a phone is simulated.</summary>
public sealed class Tilt
{
    public static Tilt Instance => Services.Get<Tilt>();

    /// <summary>To the right and upwards, as a fraction of gravity.</summary>
    public Vector2 Acceleration { get; set; }
}
