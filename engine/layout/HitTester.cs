namespace Corvelle.Engine;

/// <summary>Makes the objects on a canvas reachable for the pointer. A nested canvas without its own one uses that of the canvas around it.</summary>
public sealed class HitTester : Component;
