namespace Corvelle.Engine;

/// <summary>See <see cref="ISingleton{T}"/>.</summary>
public interface ISingleton
{
    internal void Register();
}

/// <summary>A component of which there is only one. <c>Services.Find</c> returns it from just before its <c>OnCreate</c> until it is destroyed.</summary>
public interface ISingleton<T> : ISingleton where T : Component, ISingleton<T>
{
    void ISingleton.Register() => Services.Set((T)this);
}
