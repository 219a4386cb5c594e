namespace Corvelle.Samples;

/// <summary>Shows what becomes of a mistake that nobody catches: the log tells of it, and the app goes on.</summary>
internal sealed class ThrowMeAnException : VantorComponent
{
    public void CrashForMe() => throw new InvalidOperationException("Button press exception");
}
