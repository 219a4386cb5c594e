using System.Diagnostics.CodeAnalysis;

namespace Corvelle.Engine;

/// <summary>A part of a scene object that does something.</summary>
public abstract class Component
{
    internal bool IsDestroyed { get; set; }

    /// <summary>The one test whether a thing is still there: a destroyed component or object counts as none.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) => thing is not null and not Component { IsDestroyed: true };
}
