using System.Numerics;

namespace Corvelle.Engine;

/// <summary>How the device is held. A desktop lies still until somebody plays the phone.</summary>
public sealed class Tilt
{
    public static Tilt Instance => Services.Get<Tilt>();

    /// <summary>To the right and upwards, in parts of the earth's pull.</summary>
    public Vector2 Acceleration { get; set; }
}
