namespace Corvelle.Engine;

/// <summary>Lets the pointer reach a canvas. A canvas without one inside another uses that one's.</summary>
public sealed class HitTester : Component;
