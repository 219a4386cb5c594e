namespace Corvelle.Engine;

/// <summary>See <see cref="IOnly{T}"/>.</summary>
public interface IOnly
{
    internal void Settle();
}

/// <summary>A component that there is one of: from just before its creation until its end, <c>Services.Find</c> gives it.</summary>
public interface IOnly<T> : IOnly where T : Component, IOnly<T>
{
    void IOnly.Settle() => Services.Set((T)this);
}
