namespace Corvelle.Samples;

/// <summary>Base of the harnesses for trying out a service by hand. Setting <see cref="_launchTest"/> runs the test once.</summary>
internal abstract class SingleTest : VantorComponent
{
    internal bool _launchTest;

    public abstract void LaunchTest();

    protected override void OnFrame()
    {
        if (!_launchTest)
            return;
        _launchTest = false;
        LaunchTest();
    }

    private protected void Log(string infos, object? details = null, LogLevel level = LogLevel.DEBUG) =>
        Corvelle.Log.Add(level, infos, $"{details}", source: GetType().Name);
}
