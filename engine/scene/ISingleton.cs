namespace Corvelle.Engine;

/// <summary>See <see cref="ISingleton{T}"/>.</summary>
public interface ISingleton
{
    internal void Register();
}

/// <summary>A component that there is one of: from just before its creation until its end, <c>Services.Find</c> gives it.</summary>
public interface ISingleton<T> : ISingleton where T : Component, ISingleton<T>
{
    void ISingleton.Register() => Services.Set((T)this);
}
