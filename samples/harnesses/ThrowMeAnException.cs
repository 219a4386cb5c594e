namespace Corvelle.Samples;

/// <summary>Throws an exception that isn't caught, to show that it is logged and that the app continues.</summary>
internal sealed class ThrowMeAnException : VantorComponent
{
    public void CrashForMe() => throw new InvalidOperationException("Button press exception");
}
